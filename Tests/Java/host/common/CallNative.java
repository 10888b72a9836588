package common;

import java.util.Map;

/** The SDK's entries. */
public final class CallNative {
    public static native boolean nativeIsHollixHasDeviceId();
    public static native void nativeHollixRequestInterstitialAdMapCallback(String deviceId);
    public static native void nativeHollixInterstitialAdCallback(String text);
    public static native boolean nativeIsHasHollixInterstitialAd(String placement);
    public static native void nativeSendMessage2Cpp(String name, String data);
    public static native void nativeRemoteConfigFetchComplete();
    public static native void nativeDialogCallBack(int button);
    public static native void nativeGameServiceLoginStatus(boolean success, String message);

    public static native void nativeSaveSnapshotResult(boolean success, String message, long savedTime,
            boolean onConflict, byte[] data, String description, long progress, long lastModified, long playedTime);
    public static native void nativeLoadSnapshotResult(boolean success, String message, String name,
            String description, long progress, long lastModified, byte[] data);

    public static native void nativeNotificationPermissionResult(boolean granted);
    public static native void nativeQueryNotificationResult(boolean found, String id, String title, String body,
            long triggerTime, long repeatInterval, int state);
    public static native void nativeQueryAllNotificationsResult(Object[] notifications);
    public static native void nativeOnNotificationClicked(String id, Map<String, String> extras);
}
