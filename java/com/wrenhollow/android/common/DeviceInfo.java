package com.wrenhollow.android.common;

import java.util.Locale;

public final class DeviceInfo {
    private DeviceInfo() {}

    public static String getDeviceName() {
        return System.getProperty("os.name");
    }

    public static String getDeviceArch() {
        return System.getProperty("os.arch");
    }

    public static String getCountryCode() {
        return Locale.getDefault().getCountry();
    }

    public static String getMkt() {
        return Locale.getDefault().toLanguageTag();
    }

    public static String getLang() {
        return Locale.getDefault().getLanguage();
    }
}
