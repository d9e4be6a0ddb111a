package com.wrenhollow.facebook;

import android.os.Bundle;

/** The dialogs that run in a browser, "feed" and "apprequests". They answer with JSON, which the app reads. */
public final class WebDialog {
    private WebDialog() {}

    public static void show(long code, String dialog, Bundle parameters) {
        Network.thread.execute(() -> {
            Network.Answer answer = Network.show(dialog, parameters);
            if (answer.outcome() == Network.DONE)
                nativeCompleteAppRequest(code, Network.DONE, "", answer.text());
            else
                nativeCompleteAppRequest(code, answer.outcome(), answer.text(), "");
        });
    }

    private static native void nativeCompleteAppRequest(long code, int outcome, String error, String resultJson);
}
