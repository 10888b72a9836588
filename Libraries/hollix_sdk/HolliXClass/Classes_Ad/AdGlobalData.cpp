/*
 * Stamps the moments of ad shows and of the launch in one shared object. An interstitial or a
 * video also stamps the time of any ad, and a stamp is handed to millisecondsSince to get its age.
 */
#include "hollix_sdk/HolliXClass/Classes_Ad/AdGlobalData.h"

#include "base/Clock.h"
#include "hollix_sdk/HolliXClass/Classes_Ad/AdCommonUtils.h"

namespace ad {

AdGlobalData* AdGlobalData::getInstance() {
    // A failed allocation gives null here instead of an exception.
    static auto* data = new (std::nothrow) AdGlobalData;
    return data;
}

void AdGlobalData::updateLastInstersitialAdShowTime() {
    _lastInterstitialShowTime = AdCommonUtils::millisecondNow();
    updateLastAnyAdShowTime();
}

void AdGlobalData::updateLastVideoAdShowTime() {
    _lastVideoShowTime = AdCommonUtils::millisecondNow();
    updateLastAnyAdShowTime();
}

void AdGlobalData::updateLastAnyAdShowTime() {
    _lastAnyAdShowTime = AdCommonUtils::millisecondNow();
}

std::optional<int64_t> AdGlobalData::millisecondsSince(int64_t lastShow) {
    const int64_t passed = AdCommonUtils::millisecondNow() - lastShow;
    // A show at 1000 asked about at 4000 gives 3000.
    return lastShow < 1 || passed < 0 ? std::nullopt : std::optional(passed);
}

void AdGlobalData::onGameLaunch() {
    _gameLaunchTime = int(base::clock::wallSeconds());
}

}  // namespace ad
