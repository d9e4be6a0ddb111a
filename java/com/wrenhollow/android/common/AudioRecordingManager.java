package com.wrenhollow.android.common;

import com.wrenhollow.Desk;

/** There is no microphone here. */
public final class AudioRecordingManager {
    private AudioRecordingManager() {}

    public static boolean isMicPresent() {
        return false;
    }

    public static void startRecording(String file) {
        Desk.note("startRecording", file);
    }

    public static String stopRecording() {
        Desk.note("stopRecording");
        return "";
    }

    public static String getAudioDuration(String file) {
        return "0";
    }
}
