package com.facebook.appevents.a;

import static runner.Calls.answer;
import static runner.Calls.note;

/** All that the game asks of the ad networks. None of them answers by itself. */
public final class AdUtils {
    public static void initPlatformAdapters(int platform, String appId) { note(platform, appId); }
    public static void initPlatformAdapters(int platform, String appId, String extra) { note(platform, appId, extra); }
    public static void init(String adId, String adKey, int adType) { note(adId, adKey, adType); }
    public static boolean release(String adId) { return answer(true, adId); }

    public static void preload(String adId) { note(adId); }
    public static void preload(String adId, String poolIdentifier) { note(adId, poolIdentifier); }
    public static void bidQueryPrice(String adId) { note(adId); }
    public static void bidNotifyWin(String adId, float price) { note(adId, price); }
    public static void bidNotifyLoss(String adId, float price) { note(adId, price); }
    public static void destructCallback(String adId) { note(adId); }
    public static void notifyAddRequestTiming(String adId, int showType) { note(adId, showType); }

    public static void show(String adId) { note(adId); }
    public static void showWithAlpha(String adId, float alpha) { note(adId, alpha); }
    public static void showBanner(String adId) { note(adId); }
    public static void hideBanner(String adId) { note(adId); }

    public static String getNativeAdContent(String adId) { return answer("content of " + adId, adId); }
    public static String getFacebookAdCacheDir() { return answer((String) null); }
    public static void nativeAdShow(String adId) { note(adId); }
    public static void nativeAdClicked(String adId) { note(adId); }
    public static void nativeAdClosed(String adId) { note(adId); }
    public static void nativeAdChoiceClicked(String adId) { note(adId); }

    public static void nativeInitGDPRCMP(String rulesetId) { note(rulesetId); }
    public static void nativeAutoShowGDPR() { note(); }
    public static void nativeManualShowGDPR() { note(); }
    public static void setMuteAd(boolean mute) { note(mute); }
    public static void setDebugMode(boolean on) { note(on); }
}
