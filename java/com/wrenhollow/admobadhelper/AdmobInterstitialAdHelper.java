package com.wrenhollow.admobadhelper;

import com.wrenhollow.Desk;

/** A full-screen ad that shows nothing. Once it was asked for, it is up until `close`. */
public final class AdmobInterstitialAdHelper {
    private static String slot = "";

    /** Makes the class known to the app. */
    public static void start() {
        AdmobInterstitialAdHelper helper = new AdmobInterstitialAdHelper();
        helper.initJNI(helper);
    }

    /** As the child does. */
    public static void close() {
        new AdmobInterstitialAdHelper().AdCompleteCallback(slot);
    }

    public static void nativeInit(String unit, String slot) {
        Desk.note("full screen", unit, slot);
        AdmobInterstitialAdHelper.slot = slot;
    }

    public static void nativeLoadAd() {
        Desk.note("full screen load", slot);
    }

    public static void nativeHide() {
        Desk.note("full screen hide", slot);
    }

    public static void nativeDispose() {
        Desk.note("full screen dispose", slot);
    }

    public native void initJNI(Object helper);

    public native void AdCompleteCallback(String slot);
}
