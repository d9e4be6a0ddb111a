package com.wrenhollow;

import com.wrenhollow.common.Common;
import java.util.Scanner;

/** The app's main activity. Its name is the app's in the store, so it is written as that is. */
public final class tallycove {
    private tallycove() {}

    /** Starts the app as a device does, given the library, the package and the data folder. It ends with the input. */
    public static void main(String[] arguments) {
        Common.load(arguments[0]);
        Thread device = new Thread(() -> {
            new Scanner(System.in).forEachRemaining(word -> {});
            finish();
        });
        device.setDaemon(true);
        device.start();
        System.exit(run(arguments[1], arguments[2]) ? 0 : 1);
    }

    /** Runs the app on this thread until it ends. False when it couldn't start. */
    private static native boolean run(String packageFolder, String dataFolder);

    private static native void finish();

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
