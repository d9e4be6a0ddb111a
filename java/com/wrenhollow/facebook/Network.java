package com.wrenhollow.facebook;

import static java.nio.charset.StandardCharsets.UTF_8;

import android.os.Bundle;
import java.io.IOException;
import java.net.HttpURLConnection;
import java.net.URI;
import java.net.URLDecoder;
import java.net.URLEncoder;
import java.util.HashMap;
import java.util.Map;
import java.util.StringJoiner;
import java.util.concurrent.Executor;
import java.util.concurrent.Executors;

/**
 * Stands for the social network's library and for the parent in front of its dialogs. A dialog is a form, posted to
 * /dialog/NAME of the server that TALLYCOVE_SOCIAL_SERVER names ("http://127.0.0.1:8080"). The status 200 says that
 * the parent agreed, 204 that they closed it. Without a server every dialog fails.
 */
public final class Network {
    // The outcomes, as the app numbers them.
    static final int DONE = 0;
    static final int FAILED = 1;
    static final int CANCELLED = 2;

    /** As on a device, answers come one after the other, on a thread that isn't the app's. */
    static final Executor thread = Executors.newSingleThreadExecutor(work -> {
        Thread made = new Thread(work, "social network");
        made.setDaemon(true);
        return made;
    });

    private static volatile String server = System.getenv().getOrDefault("TALLYCOVE_SOCIAL_SERVER", "");
    private static volatile int patience = 5000;  // milliseconds
    private static volatile boolean hasOwnApp = true;

    /** The text is the server's when the dialog is done, otherwise the reason. */
    record Answer(int outcome, String text) {
        /** Reads "a=1&b=2"; what is broken is left out. */
        Map<String, String> fields() {
            Map<String, String> fields = new HashMap<>();
            if (outcome != DONE) return fields;
            for (String field : text.split("&")) {
                String[] sides = field.split("=", 2);
                try {
                    if (sides.length == 2) fields.put(sides[0], URLDecoder.decode(sides[1], UTF_8));
                } catch (IllegalArgumentException broken) {
                    continue;
                }
            }
            return fields;
        }
    }

    private Network() {}

    public static void setServer(String origin, int milliseconds) {
        server = origin;
        patience = milliseconds;
    }

    /** Whether the network's own app is on the device, with its share dialog. */
    public static void setHasOwnApp(boolean has) {
        hasOwnApp = has;
    }

    static boolean hasOwnApp() {
        return hasOwnApp;
    }

    static Answer show(String dialog, Bundle parameters) {
        if (server.isEmpty()) return new Answer(FAILED, "no server is set");
        try {
            var connection = (HttpURLConnection) URI.create(server + "/dialog/" + dialog).toURL().openConnection();
            connection.setConnectTimeout(patience);
            connection.setReadTimeout(patience);
            connection.setDoOutput(true);
            connection.getOutputStream().write(form(parameters).getBytes(UTF_8));
            int status = connection.getResponseCode();
            if (status == HttpURLConnection.HTTP_NO_CONTENT) return new Answer(CANCELLED, "");
            if (status != HttpURLConnection.HTTP_OK) return new Answer(FAILED, "status " + status);
            byte[] body = connection.getInputStream().readAllBytes();
            if (body.length < connection.getContentLength()) return new Answer(FAILED, "the answer broke off");
            return new Answer(DONE, new String(body, UTF_8));
        } catch (IOException | RuntimeException e) {
            return new Answer(FAILED, e.toString());
        }
    }

    private static String form(Bundle parameters) {
        StringJoiner form = new StringJoiner("&");
        for (String key : parameters.keySet())
            form.add(URLEncoder.encode(key, UTF_8) + "=" + URLEncoder.encode(parameters.get(key).toString(), UTF_8));
        return form.toString();
    }
}
