package org.engine.cpp;

import static runner.Calls.answer;
import static runner.Calls.note;

import java.util.Arrays;
import java.util.Map;
import java.util.concurrent.ConcurrentHashMap;

import runner.GameActivity;

/** The engine's own helpers. */
public final class NativeUtils {
    private static final Map<String, String> preferences = new ConcurrentHashMap<>();

    public static native void addAssetPath(String key, String path);

    /** Pixels at the top. The safe area lies in the window's middle, so as many stay free at the bottom. */
    public static int notch = 0;

    public static int[] getSafeArea() { return answer(new int[] {GameActivity.WIDTH, GameActivity.HEIGHT - 2 * notch}); }
    public static String getRootCertificates() { return answer(""); }
    public static String getLocale() { return answer("zh_TW"); }
    public static String getPackageName() { return answer("org.example.gems"); }
    public static int getServerTime() { return answer(1_700_000_000); }
    public static double getSystemUpTime() { return answer(12.5); }

    public static void saveToSharedPreferences(String key, String value) { note(key, value); preferences.put(key, value); }
    public static String readFromSharedPreferences(String key) { return answer(preferences.get(key), key); }

    public static boolean openURL(String address) { return answer(true, address); }
    public static void showMessageBox(String title, String text) { note(title, text); }

    /** Every file holds the same: one record of three bytes under the name "a". */
    private static final byte[] file = {1, 2, 3, 10, 7, 10, 1, 'a', 18, 2, 16, 3, 3, 0, 0, 0, 9, 0, 0, 0};

    public static int[] getLastTwoIntegers(String path) { return answer(new int[] {3, 9}, path); }
    public static byte[] loadData(String path, int offset, int length) {
        return answer(Arrays.copyOfRange(file, offset, offset + length), path, offset, length);
    }

    public static void vibrate(int first, int second) { note(first, second); }
    public static void vibratePredfined(String name) { note(name); }
    public static void playVibrationSequence(String sequence) { note(sequence); }

    public static void Java_reportLog(String text) { note(text); }
    public static void Java_showDbgView() { note(); }
    public static void Java_downloadAssetPack(String name) { note(name); }
}
