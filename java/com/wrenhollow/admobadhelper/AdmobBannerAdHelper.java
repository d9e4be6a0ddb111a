package com.wrenhollow.admobadhelper;

import com.wrenhollow.Desk;

/** A banner that loads at once and shows nothing: there is no ad network on a desktop. */
public final class AdmobBannerAdHelper {
    private static String slot = "";

    /** Makes the class known to the app. */
    public static void start() {
        AdmobBannerAdHelper helper = new AdmobBannerAdHelper();
        helper.initJNI(helper);
    }

    public static void nativeInit(String unit, String slot, String isChildDirected, String width, String height) {
        Desk.note("banner", unit, slot, isChildDirected, width, height);
        AdmobBannerAdHelper.slot = slot;
    }

    public static void nativeLoadAd() {
        Desk.note("banner load", slot);
        new AdmobBannerAdHelper().AdLoadedCallback(slot);
    }

    public static void nativeHide() {
        Desk.note("banner hide", slot);
    }

    public static void nativeDispose() {
        Desk.note("banner dispose", slot);
    }

    public native void initJNI(Object helper);

    public native void AdLoadedCallback(String slot);

    public native void AdErrorCallback(String slot);

    public native void AdCompleteCallback(String slot);

    public native void AdCancelledCallback(String slot);
}
