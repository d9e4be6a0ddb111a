package com.wrenhollow.facebook;

import android.os.Bundle;
import java.util.Map;

/** Signs in by the dialog "login", which answers "access_token=...&expires_in=SECONDS&granted=a,b". Keeps nothing. */
public final class Session {
    // The states, as the app numbers them.
    private static final int CREATED = 1;
    private static final int OPENING = 3;
    private static final int OPENED = 4;
    private static final int CLOSED_LOGIN_FAILED = 6;
    private static final int CLOSED = 7;

    private static final String[] WANTED = {"public_profile", "email", "user_friends"};

    private Session() {}

    public static void start() {
        Helper.nativeInit();
        nativeInit(CREATED, "", WANTED, "", 0);
    }

    public static void open(boolean allowsLoginUi, int audience, int behavior) {
        Bundle parameters = new Bundle();
        parameters.putString("wanted", String.join(",", WANTED));
        parameters.putString("asks", String.valueOf(allowsLoginUi));
        Network.thread.execute(() -> {
            report(OPENING);
            Map<String, String> answer = Network.show("login", parameters).fields();
            String token = answer.getOrDefault("access_token", "");
            String seconds = answer.getOrDefault("expires_in", "");
            if (token.isEmpty() || !seconds.matches("\\d{1,10}")) {
                report(CLOSED_LOGIN_FAILED);
                return;
            }
            long expiry = System.currentTimeMillis() + Long.parseLong(seconds) * 1000;
            nativeUpdateState(OPENED, answer.getOrDefault("granted", "").split(","), token, expiry);
        });
    }

    public static void close() {
        Network.thread.execute(() -> report(CLOSED));
    }

    private static void report(int state) {
        nativeUpdateState(state, new String[0], "", 0);
    }

    private static native void nativeInit(int state, String appId, String[] permissions, String token, long expiry);

    private static native void nativeUpdateState(int state, String[] permissions, String token, long expiry);
}
