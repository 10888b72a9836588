package com.facebook.appevents.a;

/** The entries through which the ad networks answer. */
public final class AdJniHelper {
    public static native void nativeOnAdStartLoading(String adId);
    public static native void nativeOnAdLoaded(String adId);
    public static native void nativeOnAdLoadError(String adId, boolean flag, String message);
    public static native void nativeOnChangeLoadedState2Failed(String adId);
    public static native void onSdkAdContinue(String adId);

    public static native void nativeOnPauseGameByAd();
    public static native void nativeOnAdShow(String adId);
    public static native void nativeOnAdmobPaidEvent(String adId, float value);
    public static native void nativeOnAdClicked(String adId);
    public static native void nativeOnVideoAdRewardGot(String adId);
    public static native void nativeOnAdClosed(String adId);

    public static native void nativeCallbackOnPriceReady(String adId, float price);
    public static native void nativeCallbackOnPriceError(String adId, String message);
    public static native void nativeCallbackOnGotEncryptCPM(String adId, String encryptedCpm);
    public static native void nativeCallbackOnGotRealEcpm(String adId, float ecpm);
    public static native void nativeCallbackOnNetworkInfo(String adId, String networkInfo);
    public static native void nativeOnGotQueryInfo(String adId, String queryInfo);
    public static native void nativeOnGotQueryInfoFailed(String adId);

    public static native void nativeUpdateGDPRConsent();
}
