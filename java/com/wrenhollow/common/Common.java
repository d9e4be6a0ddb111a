package com.wrenhollow.common;

import com.wrenhollow.Desk;
import java.io.IOException;

public final class Common {
    private Common() {}

    /** Makes the app's native functions known, also where its library is in memory already. */
    public static void load(String library) {
        System.load(library);
    }

    public static void openUrl(String url) {
        Desk.note("openUrl", url);
        boolean isLink = url.startsWith("https://") || url.startsWith("http://");
        if (!isLink || (System.getenv("DISPLAY") == null && System.getenv("WAYLAND_DISPLAY") == null)) return;
        try {
            new ProcessBuilder("xdg-open", url).start();
        } catch (IOException e) {
            Desk.note("no browser", e.getMessage());
        }
    }

    public static String getSizeName() {
        return "large";
    }

    /** As the store's rating dialog does when the parent has finished, on a thread of its own. */
    public static void completeRating() throws InterruptedException {
        Thread store = new Thread(() -> new Common().rateUsCompleted());
        store.start();
        store.join();
    }

    public native void rateUsCompleted();

    public native void mobileAdsInitialized();
}
