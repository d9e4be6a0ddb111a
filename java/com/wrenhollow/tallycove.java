package com.wrenhollow;

/** The app's main activity. Its name is the app's in the store, so it is written as that is. */
public final class tallycove {
    private tallycove() {}

    public static void rateMe() {
        Desk.note("rateMe");
    }

    public static void rateMeInApp() {
        Desk.note("rateMeInApp");
    }

    public static void setMultipleTouchEnabled(boolean enabled) {
        Desk.note("setMultipleTouchEnabled", enabled);
    }

    public static String getCampaignUri() {
        return "";
    }
}
