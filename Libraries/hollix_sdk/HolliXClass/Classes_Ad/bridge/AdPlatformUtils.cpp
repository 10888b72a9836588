/*
 * Turns ad commands into calls of the host's Java class, found by method name and argument types.
 * Loads and price queries first go through PreloadLimiter, whose tasks then use the callNative
 * methods; the other commands reach the host directly. Results of a load or a query aren't
 * returned here but arrive later through the entries in AdJniHelper.cpp.
 */
#include "hollix_sdk/HolliXClass/Classes_Ad/bridge/AdPlatformUtils.h"

#include "hollix_sdk/HolliXClass/Classes_Ad/bridge/PreloadLimiter.h"
#include "hollix_sdk/HolliXClass/Classes_Ad/configuration/AdConfig.h"
#include "host/Host.h"

namespace ad {

namespace {

/// The types of the arguments are the method's signature.
template <class Result = void>
Result call(std::string_view method, const auto&... arguments) {
    // The cast lets one template serve methods with and without a result, as a cast to void is
    // allowed. Passing a double where the Java method takes a float would ask for another
    // signature.
    return static_cast<Result>(host::call<Result>("com/facebook/appevents/a/AdUtils", method, arguments...));
}

// The task may run after the caller has returned, so requests must own their strings, as the [=]
// lambdas in this file do.
void queue(const std::function<void()>& request) {
    PreloadLimiter::getInstance()->addTask(request);
}

}  // namespace

using Ads = AdPlatformUtils;

// clang-format off
void Ads::preload(Text adId)                      { queue([=] { callNativePreload(adId); }); }
void Ads::preload(Text adId, Text poolIdentifier) { queue([=] { callNativePreload(adId, poolIdentifier); }); }
// Limited like a load, though the answer is a price for a bidder and not an ad.
void Ads::bidQueryPrice(Text adId)                { queue([=] { callNativeBidQueryPrice(adId); }); }

void Ads::bidNotifyWin(Text adId, float price)  { call("bidNotifyWin", adId, price); }
void Ads::bidNotifyLoss(Text adId, float price) { call("bidNotifyLoss", adId, price); }
void Ads::destructCallback(Text adId)           { call("destructCallback", adId); }

void Ads::show(Text adId)                       { call("show", adId); }
void Ads::showWithAlpha(Text adId, float alpha) { call("showWithAlpha", adId, alpha); }
void Ads::visibleShowBanner(Text adId)          { call("showBanner", adId); }
void Ads::visibleHideBanner(Text adId)          { call("hideBanner", adId); }

// The text is the call's own result, so the caller waits for the host, unlike with a load.
std::string Ads::getNativeAdContent(Text adId) { return call<std::string>("getNativeAdContent", adId); }
std::string Ads::getFacebookAdCacheDir()       { return call<std::string>("getFacebookAdCacheDir"); }
void Ads::nativeAdShow(Text adId)              { call("nativeAdShow", adId); }
void Ads::nativeAdClicked(Text adId)           { call("nativeAdClicked", adId); }
void Ads::nativeAdClosed(Text adId)            { call("nativeAdClosed", adId); }
void Ads::nativeAdChoiceClicked(Text adId)     { call("nativeAdChoiceClicked", adId); }

void Ads::initGDPRCMP(Text rulesetId) { call("nativeInitGDPRCMP", rulesetId); }
void Ads::manualShowGDPRBanner()      { call("nativeManualShowGDPR"); }
void Ads::setMuteAd(bool mute)        { call("setMuteAd", mute); }
void Ads::setDebugMode(bool on)       { call("setDebugMode", on); }

void Ads::callNativeInit(Text adId, Text adKey, int adType)    { call("init", adId, adKey, adType); }
bool Ads::callNativeRelease(Text adId)                         { return call<bool>("release", adId); }
// Calling this directly passes by the limiter; preload() is the way that keeps to it.
void Ads::callNativePreload(Text adId)                         { call("preload", adId); }
// The second string selects the Java overload with two parameters under the same name.
void Ads::callNativePreload(Text adId, Text poolIdentifier)    { call("preload", adId, poolIdentifier); }
void Ads::callNativeBidQueryPrice(Text adId)                   { call("bidQueryPrice", adId); }
void Ads::callNativeAddRequestTiming(Text adId, int showType)  { call("notifyAddRequestTiming", adId, showType); }
void Ads::callNativePlatformAdapters(int platform, Text appId) { call("initPlatformAdapters", platform, appId); }
// clang-format on

void Ads::callNativePlatformAdapters(int platform, Text appId, Text extra) {
    // The same Java method name with one more string. AdUtils::_initPlatformAppId() chooses this
    // form when the entry has an "extra" key, even if its text is empty.
    call("initPlatformAdapters", platform, appId, extra);
}

// Without a need for the banner the consent callback runs at once, before this returns and on the
// caller's thread, since there is no answer from the player to wait for.
void Ads::autoShowPrivacyBanner(bool isNeeded, bool) {
    if (isNeeded)
        call("nativeAutoShowGDPR");
    else
        AdConfig::updateGDPRConsentCallBack();
}

}  // namespace ad
