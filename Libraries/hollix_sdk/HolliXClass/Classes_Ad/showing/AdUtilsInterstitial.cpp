/*
 * Takes a request for an interstitial through a row of checks, shows the best ad of the page and
 * passes the outcome to the caller's callback. A refusal answers at once and leaves a running show
 * alone. An accepted request calls beginShow, then _showInterstitial stores the callback and the
 * chosen unit, whose later reports arrive in the onIntersitialAd methods. Closing and failing both
 * end the show first and then go through answer, which empties _showCallback so that it hears
 * once.
 */
#include "hollix_sdk/HolliXClass/Classes_Ad/showing/AdUtilsInterstitial.h"

#include <utility>

#include "engine/scheduler/Scheduler.h"
#include "hollix_sdk/HolliXClass/AdWorth/AdWorthLogSender.h"
#include "hollix_sdk/HolliXClass/AdWorth/events/AdWorthEventDataUtils.h"
#include "hollix_sdk/HolliXClass/AdWorth/events/AdWorthEventUtils.h"
#include "hollix_sdk/HolliXClass/Classes_Ad/AdUtils.h"
#include "hollix_sdk/HolliXClass/Classes_Ad/rules/AdRule.h"
#include "hollix_sdk/HolliXClass/Classes_Ad/server_bids/AdServerBidPreloader.h"
#include "hollix_sdk/HolliXClass/Classes_Ad/showing/AdConditionGameResume.h"
#include "hollix_sdk/HolliXClass/analytics/VornGoogleAnalytics.h"
#include "hollix_sdk/HolliXClass/bridge/HollixPlatform.h"
#include "hollix_sdk/HolliXClass/player/HollixFile.h"
#include "hollix_sdk/HolliXClass/statistics/tables/HollixAdStatistics.h"
#include "hollix_sdk/HolliXClass/tools/HollixTool.h"

namespace ad {

using enum AdType;
using enum InterstitialShowResult::Code;
using engine::Scheduler;
using vornAnalytics::VornGoogleAnalytics;

namespace {

constexpr char Disabled[] = "AdPage is disabled", NotFound[] = "AdPage not found";
constexpr char LostEndJob[] = "interstitial_lost_end";

/// The clicks of these two networks are also counted apart.
bool isAdmobs(const AdAdapter* adapter) {
    // Bidders are left out of this count, while the Facebook check below has no such exclusion.
    // Null, which stands for a request without a unit, belongs to neither.
    return adapter && isAdTypeAdmobAd(adapter->_adType) && !isAdBidder(adapter->_adType);
}

bool isFacebooks(const AdAdapter* adapter) {
    return adapter && isAdTypeFacebookAd(adapter->_adType);
}

}  // namespace

AdUtilsInterstitial::~AdUtilsInterstitial() {
    // The job from onResume captures this object and must not outlive it.
    Scheduler::get().unscheduleAll(this);
}

std::vector<std::string> AdUtilsInterstitial::getPageNames() {
    std::vector<std::string> names;
    for (const auto& [name, page] : _pages) names.push_back(name);
    return names;
}

// ---- The request

void AdUtilsInterstitial::show(const std::string& page, const Callback& shown, const Callback& failed) {
    // The callbacks are copied into the lambda because the result may come long after this call.
    // `shown` runs when the ad has closed, not when it appears, and either callback may be empty.
    show(page, [=](const InterstitialShowResult& result) {
        if (const Callback& callback = result.success ? shown : failed) callback();
    });
}

// The checks run from the general to the particular, and the first that fails decides the code.
// None of them touches _showCallback or _unit, so a request refused during another show can't take
// that show's answer away.
void AdUtilsInterstitial::show(const std::string& name, const ShowCallback& done) {
    logRequest(name);
    const auto refuse = [&](int code, const char* message) {
        if (done) done({false, code, message});
    };
    if (!AdUtils::shared()->_initialized) return refuse(NotInitialized, "AdUtils not initialized");
    AdRule::getInstance()->updateGroup();
    if (_isAdPageDisabled(name)) return refuse(PageDisabled, Disabled);
    // makeRoom goes first because it may end a show whose end was lost, which also takes back the
    // shared flag set by setShowing.
    if (!makeRoom() || AdUtils::shared()->getAdShowing()) return refuse(NotNow, Disabled);
    if (!HollixTool::isMemorySafe()) return refuse(LowMemory, "Memory not safe");
    AdPage* page = findPage(name, NotFound);
    if (!page) return refuse(PageNotFound, NotFound);
    if (!page->isCheckChainOK()) {
        refuse(NotNow, Disabled);
        return reportFailedCheck();
    }
    if (isStoppedByShowRule()) return refuse(NotNow, Disabled);
    if (isStoppedByPreloadRule()) return refuse(NotNow, "Ad is stopped by stopPreload");

    // The job of an earlier ad may still be waiting. If the player returned at second 0, that ad
    // closed at 1 and this show begins at 2, the job would give up the new show at 3.
    Scheduler::get().unschedule(this, LostEndJob);
    beginShow(page);
    AdWorthLogSender::getInstance()->onAdShouldShow_Interstitial();
    VornGoogleAnalytics::getInstance()->onAdShouldShow(VornGoogleAnalytics::InterstitialAd, name, 0);
    event::AdWorthEventDataUtils::getInstance()->interShouldShow();
    event::AdWorthEventUtils::getInstance()->sendWithInterAdShouldShow();
    _showInterstitial(page->getMaxPriceBiddable(), done);
}

void AdUtilsInterstitial::_showInterstitial(const AdBiddable& best, const ShowCallback& done) {
    _showCallback = done;
    // Without an adapter the failure takes the same way as a unit's own, so beginShow is undone
    // and `done` is answered inside the call.
    if (!best._adapter) {
        const std::string reason = HollixPlatform::isNetworkAvailable() ? AdAdapter::NoAd : "No network";
        reportFailure(reason);
        return onIntersitialAdShowFailed(reason);
    }

    countShow(best);
    // This is set before the unit is told to show, so that a unit reporting during that very call
    // already passes isAsked.
    _unit = best._adapter;
    if (best._isBidder) {
        best._bidder->showAd(this);
    } else {
        if (best._adapter->_adType == AdType_AppOpenAds_Admob) AdUtils::shared()->getBannerAdUtils()->_setHide();
        best._adapter->show(this);
    }
    event::AdWorthEventUtils::getInstance()->sendWithInterAdShow();
}

void AdUtilsInterstitial::answer(const InterstitialShowResult& result) {
    // The member is emptied before the call, since `done` may call show again and store a new
    // callback there. A second report for the same request then finds nothing to call.
    if (const ShowCallback done = std::exchange(_showCallback, nullptr)) done(result);
}

// The job does nothing when the ad has ended within the 3 s, because giveUpLostShow looks at
// _isShowing first.
void AdUtilsInterstitial::onResume() {
    AdUtilsFullScreen::onResume();
    // The scheduler stands still while an ad is really there.
    if (_isShowing)
        Scheduler::get().scheduleOnce([this](float) { giveUpLostShow(); }, this, LostEndJob, LatestEndSeconds);
}

// ---- What the unit says

void AdUtilsInterstitial::onIntersitialAdShown(AdAdapter* adapter) {
    countShown(adapter);
    if (adapter->_adType != AdType_Native_Hollix) event::AdWorthEventDataUtils::getInstance()->interShow();
    coverGame();
    AdGlobalData::getInstance()->updateLastInstersitialAdShowTime();
}

void AdUtilsInterstitial::onIntersitialAdShowFailed(const std::string& reason) {
    // The show must be over before the answer, or a callback that asks for the next ad would be
    // refused with NotNow.
    endShow();
    AdServerBidPreloader::getInstance()->notifyAdShowFailed(_format);
    answer({false, ShowFailed, reason});
    askForCycle();
}

void AdUtilsInterstitial::onIntersitialAdClosed(AdAdapter* adapter) {
    // A late close from the unit of an earlier request is dropped here, so it can't end the
    // present show or use up its callback.
    if (!isAsked(adapter)) return;
    endShow();
    answer({true, Closed, ""});
    if (adapter) askForCycle();
    AdConditionGameResume::shared()->_isAdShowing = false;
    if (countValidClick()) {
        if (isAdmobs(adapter)) HollixFile::getInstance()->addTotalInterstitialAdValidClickNum_admob();
        if (isFacebooks(adapter)) HollixFile::getInstance()->addTotalInterstitialAdValidClickNum_facebook();
    }
    // countValidClick leaves a click in place that is younger than 5 s, so it is dropped here with
    // the ad.
    forgetClick();
    uncoverGame();
    AdGlobalData::getInstance()->updateLastInstersitialAdShowTime();
}

void AdUtilsInterstitial::onIntersitialAdClicked(AdAdapter* adapter) {
    HollixAdStatistics::getInstance()->sendAdVipUser();
    HollixFile& file = *HollixFile::getInstance();
    file.addTotalInterstitialAdClickNum();
    if (isAdmobs(adapter)) file.addTotalInterstitialAdClickNum_admob();
    if (isFacebooks(adapter)) file.addTotalInterstitialAdClickNum_facebook();
    countClick();
}

}  // namespace ad
