package android.os;

import java.util.Arrays;
import java.util.Map;
import java.util.TreeMap;

/** Stands for the device's class of this name, as far as the app fills it. */
public final class Bundle {
    private final Map<String, Object> entries = new TreeMap<>();

    public void putString(String key, String text) {
        entries.put(key, text);
    }

    public void putStringArray(String key, String[] texts) {
        entries.put(key, Arrays.asList(texts));
    }

    public void putBundle(String key, Bundle bundle) {
        entries.put(key, bundle);
    }

    public Iterable<String> keySet() {
        return entries.keySet();
    }

    public Object get(String key) {
        return entries.get(key);
    }

    @Override
    public String toString() {
        return entries.toString();
    }
}
