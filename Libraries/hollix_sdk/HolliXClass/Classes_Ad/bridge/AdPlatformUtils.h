#pragma once

#include <string>

namespace ad {

/// The way out to the ad networks, which live in the host. It answers later, through `AdJniHelper.cpp`, under the same
/// ad id. Where the host lacks a method, nothing happens and the answer is false or "".
class AdPlatformUtils {
    using Text = const std::string&;

public:
    // ---- Networks and units

    static void initPlatformAdapters(int platform, Text appId) { callNativePlatformAdapters(platform, appId); }
    static void initPlatformAdapters(int platform, Text appId, Text extra) {
        callNativePlatformAdapters(platform, appId, extra);
    }
    static void init(Text adId, Text adKey, int adType) { callNativeInit(adId, adKey, adType); }
    static bool release(Text adId) { return callNativeRelease(adId); }

    // ---- Whatever waits for its turn in the `PreloadLimiter`

    static void preload(Text adId);
    static void preload(Text adId, Text poolIdentifier);
    static void bidQueryPrice(Text adId);

    // ---- Bids

    static void bidNotifyWin(Text adId, float price);
    static void bidNotifyLoss(Text adId, float price);
    /// The network may drop the unit's open request.
    static void destructCallback(Text adId);
    /// Asks for a token to bid with on a server.
    static void notifyAddRequestTiming(Text adId, int showType) { callNativeAddRequestTiming(adId, showType); }

    // ---- Shows

    static void show(Text adId);
    static void showVideo(Text adId) { show(adId); }
    static void showBanner(Text adId) { show(adId); }
    static void showWithAlpha(Text adId, float alpha);
    /// For a banner that has been shown.
    static void visibleShowBanner(Text adId);
    static void visibleHideBanner(Text adId);

    // ---- Ads that the game draws itself

    static std::string getNativeAdContent(Text adId);
    static std::string getFacebookAdCacheDir();
    static void nativeAdShow(Text adId);
    static void nativeAdClicked(Text adId);
    static void nativeAdClosed(Text adId);
    static void nativeAdChoiceClicked(Text adId);

    // ---- Consent and switches

    static void initGDPRCMP(Text rulesetId);
    /// Where consent isn't needed, it is settled inside the call. This platform doesn't ask for the right to track.
    static void autoShowPrivacyBanner(bool isNeeded, bool asksToTrack);
    static void manualShowGDPRBanner();
    static void updateATT() {}
    static void setMuteAd(bool mute);
    static void setDebugMode(bool on);

    // ---- The calls behind those above, each at once

    static void callNativePlatformAdapters(int platform, Text appId);
    static void callNativePlatformAdapters(int platform, Text appId, Text extra);
    static void callNativeInit(Text adId, Text adKey, int adType);
    static bool callNativeRelease(Text adId);
    static void callNativePreload(Text adId);
    static void callNativePreload(Text adId, Text poolIdentifier);
    static void callNativeBidQueryPrice(Text adId);
    static void callNativeAddRequestTiming(Text adId, int showType);
};

}  // namespace ad
