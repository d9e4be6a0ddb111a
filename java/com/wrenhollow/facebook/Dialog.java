package com.wrenhollow.facebook;

import android.os.Bundle;

/** The share dialogs of the network's own app, "share" and "share_action", which answer "post_id=...". */
public final class Dialog {
    private Dialog() {}

    public static boolean canPresentShareDialog() {
        return Network.hasOwnApp();
    }

    public static void presentShareDialog(long code, Bundle parameters) {
        present(code, "share", parameters);
    }

    public static void presentShareOpenGraphActionDialog(long code, Bundle parameters) {
        present(code, "share_action", parameters);
    }

    private static void present(long code, String dialog, Bundle parameters) {
        Network.thread.execute(() -> {
            Network.Answer answer = Network.show(dialog, parameters);
            String postId = answer.fields().get("post_id");
            if (answer.outcome() == Network.CANCELLED)
                nativeCompleteDialog(code, true, "cancel", "", Network.DONE);  // closing it is no error here
            else if (postId == null)
                nativeCompleteDialog(code, false, "", "", Network.FAILED);
            else
                nativeCompleteDialog(code, false, "post", postId, Network.DONE);
        });
    }

    private static native void nativeCompleteDialog(
            long code, boolean didCancel, String gesture, String postId, int outcome);
}
