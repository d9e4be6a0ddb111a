package com.wrenhollow.twitter;

import com.wrenhollow.Desk;

/** The app expects this method to be there, and doesn't call it. */
public final class Twitter {
    private Twitter() {}

    public static void tweet(String text, String link) {
        Desk.note("tweet", text, link);
    }
}
