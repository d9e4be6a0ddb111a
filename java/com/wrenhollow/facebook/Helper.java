package com.wrenhollow.facebook;

public final class Helper {
    private Helper() {}

    /** Lets the app look up the classes of this package. */
    static native void nativeInit();
}
