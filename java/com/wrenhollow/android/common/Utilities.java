package com.wrenhollow.android.common;

import com.wrenhollow.Desk;
import java.net.NetworkInterface;
import java.net.SocketException;
import java.time.LocalDate;
import java.util.HashMap;
import java.util.TreeMap;
import java.util.UUID;

public final class Utilities {
    private Utilities() {}

    public static String guid() {
        return UUID.randomUUID().toString();
    }

    public static String getAppVersion() {
        return "1.0.2.6";
    }

    public static boolean isFirstDayOfTheMonth() {
        return LocalDate.now().getDayOfMonth() == 1;
    }

    public static boolean isNetworkConnected() {
        try {
            return NetworkInterface.networkInterfaces().anyMatch(Utilities::isUp);
        } catch (SocketException e) {
            return false;
        }
    }

    private static boolean isUp(NetworkInterface network) {
        try {
            return network.isUp() && !network.isLoopback();
        } catch (SocketException e) {
            return false;
        }
    }

    /** The desktop has no remote configuration and no packs to download. */
    public static String getStringFromFirebaseRemoteConfig(String key) {
        return "";
    }

    public static String getPackLocation(String pack) {
        return "";
    }

    public static native void onPackDownloadComplete(String pack);

    // --- analytics and notifications

    public static void sendFBAEvent(String name, HashMap<String, String> parameters) {
        Desk.note("event", name, new TreeMap<>(parameters));
    }

    public static void setUserProperty(String name, String value) {
        Desk.note("setUserProperty", name, value);
    }

    public static void logScreen(String name) {
        Desk.note("logScreen", name);
    }

    public static void logEvent(String category, String label) {
        Desk.note("logEvent", category, label);
    }

    public static void logEvent(String category, String action, String label) {
        Desk.note("logEvent", category, action, label);
    }

    public static void logEvent(String category, String name, String source, String target) {
        Desk.note("logEvent", category, name, source, target);
    }

    public static void subscribeToTopicForNotifications(String topic) {
        Desk.note("subscribe", topic);
    }

    public static void unsubscribeToTopicForNotifications(String topic) {
        Desk.note("unsubscribe", topic);
    }

    public static void setAppOpenAdsStatus(String enabled) {
        Desk.note("setAppOpenAdsStatus", enabled);
    }

    // --- the device

    public static void vibrateDevice(int milliseconds) {
        Desk.note("vibrateDevice", milliseconds);
    }

    public static void moveFileToPictures(String file) {
        Desk.note("moveFileToPictures", file);
    }

    public static void shareOnSocialMedia(String app, String subject, String title) {
        Desk.note("shareOnSocialMedia", app, subject, title);
    }

    // --- one looping sound, for games that listen to the microphone meanwhile

    public static void createLoopMediaPayer(String file) {
        Desk.note("createLoopMediaPayer", file);
    }

    public static void playAudio() {
        Desk.note("playAudio");
    }

    public static void pauseAudio() {
        Desk.note("pauseAudio");
    }

    public static void resumeAudio() {
        Desk.note("resumeAudio");
    }

    public static void stopAudio() {
        Desk.note("stopAudio");
    }
}
