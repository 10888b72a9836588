/*
 * Keeps the loaded ad in a flag of its own beside the state, so that a banner that is shown,
 * hidden or paused can still count as ready for its next show. A load's success sets the flag; a
 * failure, a show, an expiry or a release clears it. Wishes go to the host under the ad key, and
 * answers update the flag before the base class handles them.
 */
#include "hollix_sdk/HolliXClass/Classes_Ad/units/AdAdapterBanner.h"

#include "hollix_sdk/HolliXClass/Classes_Ad/AdFlowLogHandle.h"
#include "hollix_sdk/HolliXClass/Classes_Ad/bridge/AdPlatformUtils.h"

namespace ad {

using enum AdAdapterState;

void AdAdapterBanner::releaseRes() {
    AdAdapter::releaseRes();
    _isBannerLoaded = false;
}

bool AdAdapterBanner::isReady() {
    return !isExpired() && _state != Unavailable && isEcmpAndCountryReady() && _isBannerLoaded;
}

bool AdAdapterBanner::isExpired() {
    // Not a mere question: an ad found too old also loses its flag, and `isReady()` comes through
    // here first.
    if (!AdAdapter::isExpired()) return false;
    _isBannerLoaded = false;
    return true;
}

void AdAdapterBanner::preload() {
    _state = Loading;
    AdPlatformUtils::preload(_adKey);
}

// ---- On the screen

void AdAdapterBanner::showBanner(AdBannerShowListener* listener) {
    _state = Showing;
    _bannerListener = listener;
    oweShow();
    AdPlatformUtils::showBanner(_adKey);
}

void AdAdapterBanner::visibleShow() {
    _state = Showing;
    AdPlatformUtils::visibleShowBanner(_adKey);
}

void AdAdapterBanner::visibleHide() {
    _state = Hide;
    AdPlatformUtils::visibleHideBanner(_adKey);
}

void AdAdapterBanner::pauseBanner() {
    enter(Paused, AdFlowLogState::Paused);
    AdPlatformUtils::visibleHideBanner(_adKey);
}

void AdAdapterBanner::resumeBanner() {
    enter(Showing, AdFlowLogState::Shown);
    AdPlatformUtils::visibleShowBanner(_adKey);
}

// ---- Answers

void AdAdapterBanner::sdkCallbackOnAdLoaded() {
    // Set first, so that whoever the base class tells of the load already finds the unit ready.
    _isBannerLoaded = true;
    AdAdapter::sdkCallbackOnAdLoaded();
}

void AdAdapterBanner::sdkCallbackOnAdLoadError(bool flag, const std::string& message) {
    _isBannerLoaded = false;
    AdAdapter::sdkCallbackOnAdLoadError(flag, message);
}

void AdAdapterBanner::sdkCallbackChangeLoadedState2Failed() {
    _isBannerLoaded = false;
    AdAdapter::sdkCallbackChangeLoadedState2Failed();
}

void AdAdapterBanner::sdkCallbackOnAdShow() {
    _isBannerLoaded = false;
    AdAdapter::sdkCallbackOnAdShow();
    if (_bannerListener) _bannerListener->onBannerAdShown(this);
}

// Replaces the base form, so a banner's failure runs no video callback and doesn't uncover the
// banner.
void AdAdapterBanner::tellShowFailed(const std::string& reason) {
    if (_bannerListener) _bannerListener->onBannerAdShowFailed(reason);
}

}  // namespace ad
