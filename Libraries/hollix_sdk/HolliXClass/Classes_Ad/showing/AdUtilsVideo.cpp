/*
 * Tells whether a page has a video ready, shows one and calls the caller back for the reward and
 * the close. showVideo stores both callbacks, and _showVideo hands the best ad to its bidder or
 * adapter, which reports through the onVideoAd methods. Those end the show by endWith, which uses
 * up one callback at a time, so a close after a reward still reaches `closed`.
 */
#include "hollix_sdk/HolliXClass/Classes_Ad/showing/AdUtilsVideo.h"

#include <utility>

#include "hollix_sdk/HolliXClass/Classes_Ad/AdUtils.h"
#include "hollix_sdk/HolliXClass/Classes_Ad/server_bids/AdServerBidPreloader.h"
#include "hollix_sdk/HolliXClass/Classes_Ad/showing/AdConditionGameResume.h"
#include "hollix_sdk/HolliXClass/analytics/VornGoogleAnalytics.h"
#include "hollix_sdk/HolliXClass/statistics/tables/HollixAdStatistics.h"

namespace ad {

using vornAnalytics::VornGoogleAnalytics;

// ---- The request

bool AdUtilsVideo::hasVideo(std::string name) {
    AdPage* page = AdUtils::shared()->_initialized ? findPage(name) : nullptr;
    if (!page) return false;
    if (page->isReady()) return true;
    // While another video is open no cycle is asked for. Asking this question can itself end a
    // lost show.
    if (makeRoom()) {
        askForCycle();
        AdServerBidPreloader::getInstance()->notifyAdShowFailed(_format);
    }
    return false;
}

void AdUtilsVideo::showVideo(std::string name, const Callback& rewarded, const Callback& closed) {
    logRequest(name);
    if (!AdUtils::shared()->_initialized) {
        if (closed) closed();
        return;
    }
    // This must come before the assignments below, which would overwrite the callbacks and the
    // unit of the video that is still open.
    if (!makeRoom()) return;
    // From here on, reward and close reports of the previous unit fail isAsked.
    _unit = nullptr;
    _rewardCallback = rewarded;
    _closeCallback = closed;

    AdPage* page = findPage(name);
    if (!page || !page->isCheckChainOK()) {
        onVideoAdRewardCanceled(nullptr);
        if (page) reportFailedCheck();
        return;
    }
    beginShow(page);
    VornGoogleAnalytics::getInstance()->onAdShouldShow(VornGoogleAnalytics::VideoAd, name, 0);
    _showVideo(*page);
}

void AdUtilsVideo::_showVideo(const AdPage& page) {
    const AdBiddable best = page.getMaxPriceBiddable();
    if (!best._adapter) {
        reportNoAd();
        AdServerBidPreloader::getInstance()->notifyAdShowFailed(_format);
        // Null passes isAsked and asks for no cycle, so the one below is the only one.
        onVideoAdClosed(nullptr);
        return askForCycle();
    }

    countShow(best);
    _unit = best._adapter;
    if (best._isBidder)
        best._bidder->showVideo(this);
    else
        best._adapter->showVideo(this);
}

void AdUtilsVideo::endWith(Callback& callback) {
    endShow();
    // The show is over and the member empty before the call, so the callback can start another
    // video and store new callbacks.
    if (const Callback taken = std::exchange(callback, nullptr)) taken();
}

// ---- What the unit says

void AdUtilsVideo::onVideoAdShown(AdAdapter* adapter) {
    countShown(adapter);
    AdGlobalData::getInstance()->updateLastVideoAdShowTime();
    coverGame();
}

void AdUtilsVideo::onVideoAdRewardGot(AdAdapter* adapter) {
    if (!isAsked(adapter)) return;
    endWith(_rewardCallback);
    // A click younger than 5 s is not forgotten here, so onVideoAdClosed can still count it.
    countValidClick();
    uncoverGame();
    AdGlobalData::getInstance()->updateLastVideoAdShowTime();
    if (adapter) askForCycle();
}

void AdUtilsVideo::onVideoAdRewardCanceled(AdAdapter* adapter) {
    endWith(_closeCallback);
    if (adapter) askForCycle();
}

void AdUtilsVideo::onVideoAdClosed(AdAdapter* adapter) {
    if (!isAsked(adapter)) return;
    endWith(_closeCallback);
    AdConditionGameResume::shared()->_isAdShowing = false;
    countValidClick();
    forgetClick();
    uncoverGame();
    if (adapter) askForCycle();
}

void AdUtilsVideo::onVideoAdClicked(AdAdapter*) {
    HollixAdStatistics::getInstance()->sendAdVipUser();
    countClick();
}

}  // namespace ad
