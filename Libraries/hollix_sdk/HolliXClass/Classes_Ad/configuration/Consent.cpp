// When `AdConfig` has the host ask for the player's consent, and what starts once that is settled.

#include <algorithm>
#include <utility>

#include "base/Log.h"
#include "engine/scheduler/Scheduler.h"
#include "hollix_sdk/HolliXClass/AdSource/AdSourceUtils.h"
#include "hollix_sdk/HolliXClass/AdWorth/AdWorthUtils.h"
#include "hollix_sdk/HolliXClass/Classes_Ad/AdUtils.h"
#include "hollix_sdk/HolliXClass/Classes_Ad/bridge/AdPlatformUtils.h"
#include "hollix_sdk/HolliXClass/Classes_Ad/configuration/AdConfig.h"
#include "hollix_sdk/HolliXClass/config/HollixAppConfig.h"
#include "hollix_sdk/HolliXClass/entry/HollixDelegate.h"
#include "hollix_sdk/HolliXClass/entry/HollixSdk.h"
#include "hollix_sdk/HolliXClass/tools/HXAssert.h"

namespace ad {

namespace {

constexpr std::string_view Region[] = {"AT", "BE", "BG", "CY", "CZ", "DE", "DK", "EE", "ES", "FI",
                                       "FR", "GB", "GR", "HR", "HU", "IE", "IT", "LT", "LU", "LV",
                                       "MT", "NL", "PL", "PT", "RO", "SE", "SI", "SK"};
constexpr float CountrySeconds = 10, AnswerSeconds = 180;

/// The automatic check has asked the player, or has given up.
bool isDecided = false;

void showBanner(bool isNeeded) {
    HollixDelegate* game = HollixSdk::getInstance()->getHollixDelegate();
    AdPlatformUtils::autoShowPrivacyBanner(isNeeded, game && game->shouldAutoShowATT());
}

void later(const char* key, float seconds, engine::Scheduler::Job job) {
    engine::Scheduler::get().scheduleOnce(std::move(job), &isDecided, key, seconds);
}

}  // namespace

void AdConfig::initGDPR() {
    _rulesetID = HollixAppConfig::getInstance()->getUsercentricsRulesetID();
    _minBannerLevel = int(HollixAppConfig::getInstance()->getGDPRMinLevel());
    _privacyBannerChecked = _gdprDialogFinished = false;
    AdPlatformUtils::initGDPRCMP(_rulesetID);
}

void AdConfig::autoCheckPrivacyBanner(int level) {
    if (isDecided || _privacyBannerChecked) return;
    const std::string known = AdWorthUtils::getInstance()->getUserCountry();
    if (!known.empty() && !needsGDPRConsent(known)) return showBanner(false);
    if (level < _minBannerLevel) return;

    AdWorthUtils::getInstance()->getCountry([](const std::string& country) {
        if (!_privacyBannerChecked && !std::exchange(isDecided, true)) showBanner(needsGDPRConsent(country));
    });
    later("getCountryTimeoutCheck", CountrySeconds, [](float) {
        if (std::exchange(isDecided, true)) return;
        _isGetCountryTimeOut = true;
        showBanner(false);
    });
    later("autoCheckPrivacyBanner", AnswerSeconds, [](float) {
        if (_privacyBannerChecked) return;
        isDecided = true;
        showBanner(false);
    });
}

void AdConfig::updateGDPRConsentCallBack() {
    _privacyBannerChecked = true;
    AdUtils::shared()->passGDPRCheck();
    adsource::AdSourceUtils::getInstance()->callGoogleS2SAPI();
}

bool AdConfig::shouldShowGDPR() {
    return needsGDPRConsent(AdWorthUtils::getInstance()->getUserCountry());
}

void AdConfig::manualShowGDPRBanner() {
    base::log::info("sdk", "privacy settings");
    AdPlatformUtils::manualShowGDPRBanner();
}

bool AdConfig::isEUCountry(Text country) {
    return std::ranges::binary_search(Region, country);
}

void AdConfig::canShowATT(const std::function<void()>&) {
    HXASSERT(false, "canShowATT should only be called on iOS platform");
}

void AdConfig::setDebugMode(bool on) {
    AdPlatformUtils::setDebugMode(on);
}

}  // namespace ad
