// A unit's shows: the wish, and what the network says of them.

#include <utility>

#include "hollix_sdk/HolliXClass/AdWorth/AdWorthLogSender.h"
#include "hollix_sdk/HolliXClass/AdWorth/events/AdWorthEventUtils.h"
#include "hollix_sdk/HolliXClass/Classes_Ad/AdUtils.h"
#include "hollix_sdk/HolliXClass/Classes_Ad/bridge/AdPlatformUtils.h"
#include "hollix_sdk/HolliXClass/Classes_Ad/units/AdAdapter.h"
#include "hollix_sdk/HolliXClass/analytics/VornGoogleAnalytics.h"
#include "hollix_sdk/HolliXClass/player/HollixFile.h"
#include "hollix_sdk/HolliXClass/statistics/tables/HollixAdStatistics.h"

namespace ad {

namespace {

/// Of a copy, so that a callback may replace itself.
void run(AdAdapter::Callback callback) {
    if (callback) callback();
}

}  // namespace

void AdAdapter::show(AdIntersitialShowListener* listener) {
    if (listener) _interstitialListener = listener;
    // Marked before the host is asked: if the answer came within the call, marking afterwards
    // would leave an answered show owed.
    oweShow();
    AdPlatformUtils::show(_adKey);
}

void AdAdapter::showVideo(AdVideoShowListener* listener) {
    if (listener) _videoListener = listener;
    oweShow();
    AdPlatformUtils::showVideo(_adKey);
}

// Both callbacks are replaced, even by empty ones, while the null passed on keeps the last video
// listener, which then hears of this show too. The qualified call stays with the base form even
// where a subclass overrides it.
void AdAdapter::showVideo(const Callback& rewarded, const Callback& closed) {
    _videoRewardCallback = rewarded;
    _videoClosedCallback = closed;
    AdAdapter::showVideo(nullptr);
}

void AdAdapter::nativeAdShow() {
    AdPlatformUtils::nativeAdShow(_adKey);
}

void AdAdapter::nativeAdClicked() {
    AdPlatformUtils::nativeAdClicked(_adKey);
}

void AdAdapter::nativeAdClosed() {
    AdPlatformUtils::nativeAdClosed(_adKey);
}

void AdAdapter::nativeAdChoiceClicked() {
    AdPlatformUtils::nativeAdChoiceClicked(_adKey);
}

// ---- Answers

void AdAdapter::giveUpShow(Text reason) {
    // The exchange stands first so that the debt is cleared in either case. Only an owed or
    // running show turns the state to failed; a unit that is merely loading, say, keeps its state,
    // though the listeners are still told.
    if (std::exchange(_isShowOwed, false) || _state == AdAdapterState::Showing) _state = AdAdapterState::LoadFailed;
    tellShowFailed(reason);
}

void AdAdapter::tellShowFailed(Text reason) {
    // The callback for a closed video also serves a failure, so whoever waits for the video's end
    // goes on without a reward.
    run(_videoClosedCallback);
    if (_interstitialListener) _interstitialListener->onIntersitialAdShowFailed(reason);
    if (_videoListener) _videoListener->onVideoAdRewardCanceled(this);
    uncoverBanner();
}

void AdAdapter::sdkCallbackOnAdShow() {
    // The debt and the state are settled before anyone is told, so a callback that asks the unit
    // finds it showing.
    _isShowOwed = false;
    enter(AdAdapterState::Showing, AdFlowLogState::Shown);
    run(_onAdShowCallback);
    AdWorthLogSender::getInstance()->onAdShow(_adId);
    _showEvent->sdkCallbackOnAdShow();
    if (_interstitialListener) _interstitialListener->onIntersitialAdShown(this);
    if (_videoListener) _videoListener->onVideoAdShown(this);
    event::AdWorthEventUtils::getInstance()->sendEventsInTimePoint(event::AWESendingTime::adShow);
}

void AdAdapter::sdkCallbackOnAdmobPaidEvent(float value) {
    _showEvent->sdkCallbackOnAdmobPaidEvent(value);
}

void AdAdapter::sdkCallbackOnAdClicked() {
    run(_onAdClickedCallback);
    AdWorthLogSender::getInstance()->onAdClicked(_adId);
    vornAnalytics::VornGoogleAnalytics::getInstance()->onAdClicked(_adId);
    HollixAdStatistics::getInstance()->sendAdVipUser();
    if (isAdTypeBannerAd(_adType)) HollixFile::getInstance()->addTotalBannerAdClickNum();
    if (_interstitialListener) _interstitialListener->onIntersitialAdClicked(this);
    if (_videoListener) _videoListener->onVideoAdClicked(this);
}

// The common end of a reward and a close. If the host reports both for one video, this runs twice:
// first with the reward callback, then with the closed one, and `_onAdClosedCallback` runs each
// time, so it must bear a second call.
void AdAdapter::endShow(const Callback& videoCallback) {
    _isShowOwed = false;
    enter(AdAdapterState::Closed, AdFlowLogState::Closed);
    run(_onAdClosedCallback);
    run(videoCallback);
}

void AdAdapter::sdkCallbackOnAdVideoAdRewardGot() {
    // The banner isn't uncovered here; that is left to the close.
    endShow(_videoRewardCallback);
    if (_videoListener) _videoListener->onVideoAdRewardGot(this);
}

void AdAdapter::sdkCallbackOnAdClosed() {
    endShow(_videoClosedCallback);
    if (_interstitialListener) _interstitialListener->onIntersitialAdClosed(this);
    if (_videoListener) _videoListener->onVideoAdClosed(this);
    // Comes after the listeners, so that what they do to the banner counts when its visibility is
    // checked.
    uncoverBanner();
    if (_adType == AdType::AdType_AppOpenAds_Admob) AdUtils::shared()->setAppOpenAdsShowing(false);
}

void AdAdapter::uncoverBanner() {
    AdUtilsBanner& banner = *AdUtils::shared()->getBannerAdUtils();
    if (!banner.isBannerVisible()) banner._setShow();
}

}  // namespace ad
