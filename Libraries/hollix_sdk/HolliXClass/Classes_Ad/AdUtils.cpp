/*
 * Starts, switches and pauses the ad system, and passes requests on to the banner, interstitial
 * and video formats. Callers come in through shared(), which picks the real object or its disabled
 * proxy by _isAdSystemEnabled. Consent, remote configuration and the switch all lead to init();
 * once it has finished, _initialized opens preloading, model reloads and the interstitial after a
 * return. That interstitial also needs an earlier onEnterBackground(), because onEnterForeground()
 * acts on the pause state it leaves behind.
 */
#include "hollix_sdk/HolliXClass/Classes_Ad/AdUtils.h"

#include "base/Clock.h"
#include "base/Log.h"
#include "engine/files/Settings.h"
#include "engine/scheduler/Scheduler.h"
#include "hollix_sdk/HolliXClass/AdWorth/events/AdWorthEventDataUtils.h"
#include "hollix_sdk/HolliXClass/Classes_Ad/AdUtilsDisabledProxy.h"
#include "hollix_sdk/HolliXClass/Classes_Ad/bridge/AdPlatformUtils.h"
#include "hollix_sdk/HolliXClass/Classes_Ad/configuration/AdConfig.h"
#include "hollix_sdk/HolliXClass/Classes_Ad/pricing/StrategyConfigUtils.h"
#include "hollix_sdk/HolliXClass/Classes_Ad/showing/AdConditionGameResume.h"
#include "hollix_sdk/HolliXClass/statistics/tables/HollixAdStatistics.h"

namespace ad {

using engine::make;
using engine::RefPtr;

namespace {

constexpr char SwitchKey[] = "adutils_isase_2938";
constexpr float ResumeDelay = 0.3f;
/// A game that took longer to come back has been played again already.
constexpr double LongestResume = 4;

}  // namespace

// Both objects are made on first need and never deleted. The flag is read at each call, so the
// answer changes as soon as the real object is switched on or off.
AdUtils* AdUtils::shared() {
    static auto* real = new AdUtils(make<AdUtilsVideo>(), make<AdUtilsInterstitial>(), make<AdUtilsBanner>());
    if (real->_isAdSystemEnabled) return real;
    static auto* proxy = new AdUtilsDisabledProxy(real);
    return proxy;
}

// With nothing stored under the switch's key, ads are on. AdUtilsDisabledProxy builds its base
// through here too, but shared() looks only at the real object's flag.
AdUtils::AdUtils(RefPtr<AdUtilsVideo> video, RefPtr<AdUtilsInterstitial> interstitial, RefPtr<AdUtilsBanner> banner)
    : _videoUtils(std::move(video)),
      _interstitialUtils(std::move(interstitial)),
      _bannerUtils(std::move(banner)),
      _isAdSystemEnabled(engine::Settings::get().getBool(SwitchKey, true)) {}

// The delayed start and the resume interstitial are scheduled under this object and capture it, so
// neither may outlive it.
AdUtils::~AdUtils() {
    engine::Scheduler::get().unscheduleAll(this);
}

// ---- The switch

void AdUtils::enableAdSystem(bool persist) {
    base::log::info("ad", "on");
    _isAdSystemEnabled = true;
    if (persist) engine::Settings::get().set(SwitchKey, true);
    init();
}

// Leaves _initStarted and _initialized as they are, so switching on again goes on with the ad file
// already read.
void AdUtils::disableAdSystem(bool persist) {
    base::log::info("ad", "off");
    _isAdSystemEnabled = false;
    if (persist) engine::Settings::get().set(SwitchKey, false);
}

// Consent is remembered even while ads are off, so that a later enableAdSystem() can start them.
void AdUtils::passGDPRCheck() {
    _gdprPassed = true;
    if (_isAdSystemEnabled) init();
}

void AdUtils::remoteConfigUpdateCompleted() {
    if (!_isAdSystemEnabled) return;
    if (!_initialized) return init();
    StrategyConfigUtils& pricing = *StrategyConfigUtils::getInstance();
    const bool usesModel = AdConfig::_isDynamic && AdConfig::_dyPricingAlgorithm == AdStrategyRC;
    // With model 3 in use and 4 configured the pools reload; with 4 and 4 they keep what they
    // have.
    if (usesModel && pricing.getModelCurVersion() < pricing.getModelConfigVersion()) reloadModel();
}

// ---- The formats

void AdUtils::tellFormats(void (AdUtilsFormat::*operation)()) {
    AdUtilsFormat* const formats[] = {_bannerUtils.get(), _interstitialUtils.get(), _videoUtils.get()};
    for (AdUtilsFormat* format : formats) (format->*operation)();
}

float AdUtils::getAvgPriceOfAdShow(AdShowType type, int count) {
    return HollixAdStatistics::getInstance()->getAvgPriceOfAdShow(type, count);
}

float AdUtils::getCurrentMaxReadyPrice(AdShowType type, const std::string& page) {
    if (type == AdShowType::Banner) return _bannerUtils->getMaxReadyPrice(page);
    if (type == AdShowType::Interstitial) return _interstitialUtils->getMaxReadyPrice(page);
    return type == AdShowType::Video ? _videoUtils->getMaxReadyPrice(page) : -1;
}

void AdUtils::preloadAllAdWithPageCheckFalse() {
    if (_initialized) tellFormats(&AdUtilsFormat::preloadAllAdWithPageCheckFalse);
}

void AdUtils::setMuteAd(bool mute) {
    base::log::debug("ad sound", mute ? "off" : "on");
    AdPlatformUtils::setMuteAd(mute);
}

void AdUtils::reloadModel() {
    if (!_initialized) return;
    tellFormats(&AdUtilsFormat::reloadModel);
    // Comes after the formats have been told, since remoteConfigUpdateCompleted() compares this
    // version to decide whether a reload is due.
    StrategyConfigUtils::getInstance()->updateModelCurVersion();
}

// ---- The application's life

void AdUtils::onPause() {
    onEnterBackground();
}

void AdUtils::onResume() {
    // Goes first, so isResumeCanShow() is asked before the condition itself is told of the return.
    onEnterForeground();
    AdConditionGameResume::shared()->onResume();
}

void AdUtils::onEnterBackground() {
    AdConditionGameResume::shared()->setOnPauseState(true);
    StrategyConfigUtils::getInstance()->onPause();
    event::AdWorthEventDataUtils::getInstance()->onPause();
    tellFormats(&AdUtilsFormat::onPause);
}

void AdUtils::onEnterForeground() {
    shared()->_adShowing = shared()->_adShowingVideo = false;
    StrategyConfigUtils::getInstance()->onResume();

    AdConditionGameResume& condition = *AdConditionGameResume::shared();
    // A second return without a pause in between stops here, so the formats aren't resumed twice.
    if (!condition.getOnPauseState()) return;
    condition.setOnPauseState(false);
    tellFormats(&AdUtilsFormat::onResume);
    event::AdWorthEventDataUtils::getInstance()->onResume();

    if (_skipResumeInterstitial || !_initialized || !condition.isResumeCanShow()) return;
    // The time is taken at the return, not when the timer fires: a callback after 0.3 seconds
    // shows the ad, one held up until 5 seconds drops it.
    const auto showInTime = [this, resumed = base::clock::Moment::now()](float) {
        if (resumed.seconds() <= LongestResume) showResumeInterstitial();
    };
    engine::Scheduler::get().scheduleOnce(showInTime, this, "ad_game_onResume", ResumeDelay);
}

void AdUtils::showResumeInterstitial() {
    // Works on a copy, so the callback may call setCustomOnResume() while it runs. It gets
    // _onResumePage by reference, and a change it makes stays for the next return.
    if (const auto custom = _customOnResume) return custom(_onResumePage);
    _interstitialUtils->show(_onResumePage, [] {});
}

}  // namespace ad
