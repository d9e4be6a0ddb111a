package com.wrenhollow.facebook;

import android.os.Bundle;
import com.wrenhollow.Desk;

/** The app expects this method to be there, and sends its requests itself. */
public final class Request {
    private Request() {}

    public static void request(long code, String path, Bundle parameters, int method) {
        Desk.note("request", path);
    }
}
