package common;

import static common.CallNative.*;
import static runner.Calls.answer;
import static runner.Calls.note;
import static runner.Calls.onAnotherThread;

import java.util.Map;
import java.util.concurrent.ConcurrentHashMap;

/** All that the SDK asks of the phone. A request is answered from a second thread, before it returns. */
public final class platform {
    private static final String GEM = "宝石 💎";

    // ---- Device and installation

    public static String getAndroidVersion() { return answer("13"); }
    public static String getDeviceResolution() { return answer("270x520"); }
    public static String getDeviceName() { return answer("Java"); }
    public static String getPackageName() { return answer("org.example.gems"); }
    public static String getCountryCode() { return answer("US"); }
    public static String getDeviceCountryCode() { return answer("DE"); }
    public static String getScreenOrientation() { return answer("portrait"); }
    public static String getUserChannel() { return answer("channel"); }
    public static String getUserSubChannel() { return answer("user sub"); }
    public static String getSubChannel() { return answer("sub"); }
    public static String getInstallReferrer() { return answer("referrer"); }
    public static String getLocalSharedDeviceId() { return answer("shared"); }
    public static String getGoogleS2SAgent() { return answer("s2s agent"); }
    public static String getHttpUserAgent() { return answer("agent"); }
    public static int getAndroidAPIVersion() { return answer(33); }
    public static int getAppVersion() { return answer(1); }
    public static int getReferrerMaxLevel() { return answer(9); }
    public static int getTotalMemory() { return answer(4096); }
    public static int getAvailableMemory() { return answer(2048); }
    public static int getLocalTimeZoneHour() { return answer(-5); }
    public static double getInstallTime() { return answer(1_700_000_000.9); }
    public static boolean isNetworkAvailable() { return answer(true); }
    public static boolean is3rdAppMusicPlaying() { return answer(false); }
    public static boolean isInstalledApp(String name) { return answer("a.b".equals(name), name); }

    public static void setLoadingFinished() { note(); }
    public static void setGameLaunchFinished() { note(); }
    public static void convertOldKVData() { note(); }
    public static void setCanShowAdXall() { note(); }
    public static void setMultipleTouchEnabled(boolean on) { note(on); }
    public static void setLogMode(boolean on) { note(on); }
    public static void setReturnUserGroup(int group) { note(group); }
    public static void restartApplication(int value) { note(value); }

    public static void requestDeviceId() {
        note();
        onAnotherThread(() -> nativeHollixRequestInterstitialAdMapCallback("device of Java"));
    }

    // ---- Key store and remote configuration

    private static final Map<String, Object> keys = new ConcurrentHashMap<>();

    private static int whole(String key, int missing) { return (Integer) keys.getOrDefault(key, missing); }

    public static void setIntForKey(String key, int value) { note(key, value); keys.put(key, value); }
    public static void setLongForKey(String key, int value) { note(key, value); keys.put(key, value); }
    public static void setBoolForKey(String key, boolean value) { note(key, value); keys.put(key, value); }
    public static void setStringForKey(String key, String value) { note(key, value); keys.put(key, value); }
    public static int getIntForKey(String key, int missing) { return answer(whole(key, missing), key, missing); }
    public static int getLongForKey(String key, int missing) { return answer(whole(key, missing), key, missing); }
    public static long getLongForKey(String key) { return answer(whole(key, 0), key); }
    public static boolean getBoolForKey(String key) { return answer((Boolean) keys.getOrDefault(key, false), key); }
    /** Throws when the key holds a number. */
    public static String getStringForKey(String key) { return answer((String) keys.get(key), key); }

    public static String getGoogleRemoteConfigString(String key) { return answer(key.equals("gem") ? GEM : null, key); }
    public static boolean getGoogleRemoteConfigBool(String key) { return answer(key.equals("gem"), key); }
    public static long getGoogleRemoteConfigLong(String key) { return answer(key.equals("gem") ? 1L << 40 : 0, key); }
    public static double getGoogleRemoteConfigDouble(String key) { return answer(key.equals("gem") ? 0.25 : 0, key); }

    public static void remoteConfigFetchAndActivate() {
        note();
        onAnotherThread(() -> nativeRemoteConfigFetchComplete());
    }

    // ---- Dialogs and sign-in

    public static void showDialog(String title, String text, String[] buttons) {
        note(title, text, buttons);
        onAnotherThread(() -> nativeDialogCallBack(buttons.length - 1));
    }

    public static void checkGameServiceLoginStatus() {
        note();
        onAnotherThread(() -> nativeGameServiceLoginStatus(false, null));
    }

    public static void tryGameServiceLogin() {
        note();
        onAnotherThread(() -> nativeGameServiceLoginStatus(true, GEM));
    }

    // ---- Snapshots. A plain save always meets a conflict.

    private static volatile byte[] snapshot;

    public static void saveSnapshot(String name, String description, long progress, long time, long played, byte[] data) {
        note(name, description, progress, time, played, data);
        onAnotherThread(() -> nativeSaveSnapshotResult(false, "conflict", 0, true, snapshot, GEM, 1, 2, 3));
    }

    public static void forceSaveSnapshot(String name, String description, long progress, long time, long played,
            byte[] data) {
        note(name, description, progress, time, played, data);
        snapshot = data;
        onAnotherThread(() -> nativeSaveSnapshotResult(true, null, 1L << 40, false, null, null, 0, 0, 0));
    }

    public static void loadDefaultSnapshot(String name) {
        note(name);
        onAnotherThread(() -> nativeLoadSnapshotResult(true, "", name, GEM, 4, 5, snapshot));
    }

    public static void showSavedGameUI() { note(); }
    public static String getUserDefaultFilePath() { return answer(""); }
    public static boolean prepareReloadUserDefault() { return answer(true); }
    public static void wroteToUserDefaultFileSuccess() { note(); }
    public static void wroteToUserDefaultFileFailed() { note(); }

    // ---- Notifications. The player opens each as soon as it is planned.

    private record Notification(String id, String title, String body, long triggerTime, long repeatInterval, int state) {}

    private static volatile Notification planned;

    public static void checkNotificationPermission() {
        note();
        onAnotherThread(() -> nativeNotificationPermissionResult(false));
    }

    public static void requestNotificationPermission() {
        note();
        onAnotherThread(() -> nativeNotificationPermissionResult(true));
    }

    public static void scheduleNotification(String id, String title, String body, long time, long interval,
            Map<String, String> extras) {
        note(id, title, body, time, interval, extras);
        planned = new Notification(id, title, body, time, interval, 2);
        onAnotherThread(() -> nativeOnNotificationClicked(id, extras));
    }

    public static void queryNotification(String id) {
        note(id);
        Notification one = planned;
        onAnotherThread(() -> nativeQueryNotificationResult(true, id, one.title, one.body, one.triggerTime + 999,
                one.repeatInterval, one.state));
    }

    public static void queryAllNotifications() {
        note();
        Object[] all = {planned, null, new Notification("bare", null, null, 0, 0, 0)};
        onAnotherThread(() -> nativeQueryAllNotificationsResult(all));
    }

    public static void cancelNotification(String id) { note(id); }
    public static void cancelAllNotifications() { note(); }

    // ---- Pages

    public static void showMarket(String name) { note(name); }
    public static void showMarketForHollix(String name) { note(name); }
    public static void showSelfMarket() { note(); }
    public static void showEvaluate() { note(); }
    public static void sendMail(String address, String subject, String body) { note(address, subject, body); }
    public static void showUpdateGameDialog(String name, boolean isForced) { note(name, isForced); }
    public static void forceUpdateGame(String name) { note(name); }
    public static void showPrivacySettings() { note(); }
    public static void jumpToAppSettings() { note(); }
    public static void showAutoStartPermissionDialog() { note(); }
    public static void openAutoStartSettings() { note(); }
    public static boolean isPrivacySettingsButtonEnabled() { return answer(true); }
    public static boolean isAutoStartPermissionNeeded() { return answer(true); }
    public static String getAutoStartGuideText() { return answer(null); }

    // ---- Events

    public static void SendGoogleAnalyticsEventLog(String name, String json) { note(name, json); }
    public static void SetGoogleAnalyticsUserID(String id) { note(id); }
    public static void sendOnAdShowEvent(String net, String kind, String place, float value) { note(net, kind, place, value); }
    public static void sendFacebookIAAEvent(float value) { note(value); }
    public static void EventUserAdWorthEventAllIn1(int index, float value) { note(index, value); }
    public static void logFacebookCustomEvent(String name, float value, String json) { note(name, value, json); }
    public static void EventUserLogCustomerEvent(String name, String json) { note(name, json); }
    public static void EventUserAdWorthLogCustomerEvent(String first, String second) { note(first, second); }
    public static void EventUserAdWorthChanged(float value) { note(value); }
    public static void initTiktokSDK(String first, String second) { note(first, second); }
    public static void sendTiktokEvent(String name, float value) { note(name, value); }
    public static void sendAdjustAWEEvent(String token, float value) { note(token, value); }
    public static void sendAdjustAdRevenue(float value, String net, String a, String b) { note(value, net, a, b); }
    public static void EventUserAdWorthGet0005() { note(); }
    public static void EventUserDay0Mins20() { note(); }
    public static void EventUserDay0Mins40() { note(); }
    public static void EventUserDay0Mins60() { note(); }
    public static void EventUserDay1Mins120() { note(); }
    public static void EventUserEvery10Mins() { note(); }
    public static void EventUserDay1Login() { note(); }
    public static void sendEventUserAdWorthTest11111() { note(); }
    public static void sendEventUserAdWorthTest22222() { note(); }
    public static void sendEventUserAdWorthTest33333() { note(); }
    public static void sendEventUserAdWorthTest44444() { note(); }
    public static void sendEventUserAdWorthTest55555() { note(); }
}
