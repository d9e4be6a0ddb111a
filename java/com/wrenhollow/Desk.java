package com.wrenhollow;

import java.util.ArrayList;
import java.util.List;

/** Stands for the device: notes what the app asked of it. */
public final class Desk {
    private static final int KEPT = 200;
    private static final List<String> calls = new ArrayList<>();

    private Desk() {}

    public static synchronized void note(String call, Object... arguments) {
        StringBuilder line = new StringBuilder(call);
        for (Object argument : arguments) line.append(' ').append(argument);
        System.err.println("java: " + line);
        calls.add(line.toString());
        if (calls.size() > KEPT) calls.remove(0);
    }

    /** What was asked since the last call, a line each. */
    public static synchronized String takeCalls() {
        String all = String.join("\n", calls);
        calls.clear();
        return all;
    }
}
