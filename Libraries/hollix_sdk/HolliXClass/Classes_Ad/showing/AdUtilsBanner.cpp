/*
 * Runs the banner's life: a first show, then a repeating refresh that puts up the best ad of the
 * single banner page. Both ways, and the start of a level, end in _showBanner(), which sets the
 * current banner and the pace of the refresh. What the player sees depends on two flags, the
 * game's wish and whether a full-screen ad covers the banner, and hiding leaves the current banner
 * in place for later. The scheduler entry belongs to this object and can be paused, in which case
 * a level start resumes it.
 */
#include "hollix_sdk/HolliXClass/Classes_Ad/showing/AdUtilsBanner.h"

#include <utility>

#include "base/Log.h"
#include "engine/scheduler/Scheduler.h"
#include "hollix_sdk/HolliXClass/AdWorth/AdWorthLogSender.h"
#include "hollix_sdk/HolliXClass/Classes_Ad/AdTimeCountUtils.h"
#include "hollix_sdk/HolliXClass/Classes_Ad/AdUtils.h"
#include "hollix_sdk/HolliXClass/Classes_Ad/configuration/Mistakes.h"
#include "hollix_sdk/HolliXClass/Classes_Ad/rules/AdRule.h"
#include "hollix_sdk/HolliXClass/Classes_Ad/server_bids/AdServerBidPreloader.h"
#include "hollix_sdk/HolliXClass/analytics/VornGoogleAnalytics.h"
#include "hollix_sdk/HolliXClass/bridge/HollixPlatform.h"
#include "hollix_sdk/HolliXClass/entry/HollixDelegate.h"
#include "hollix_sdk/HolliXClass/entry/HollixSdk.h"
#include "hollix_sdk/HolliXClass/statistics/tools/Common.h"

namespace ad {

using engine::Scheduler;
using vornAnalytics::VornGoogleAnalytics;

namespace {

constexpr char PageName[] = "banner";
/// Until the first banner has been shown.
constexpr float FirstRefreshSeconds = 50;

}  // namespace

AdUtilsBanner::~AdUtilsBanner() {
    // The refresh callback holds a bare `this`, so it must not outlive the object.
    Scheduler::get().unscheduleAll(this);
}

void AdUtilsBanner::init(json::Value section, int refreshSeconds) {
    _bannerRefreshTime = refreshSeconds;
    // Has to be read before the section is moved from. A missing section is no mistake, unlike one
    // with the wrong pages.
    const bool isMissing = section.isNull();
    readSection(std::move(section));
    _bannerPage = _pages.contains(PageName) ? _pages.at(PageName) : nullptr;
    if (!isMissing && (!_bannerPage || _pages.size() > 1)) logMistake("Banner的page应该只有一个，且名字为banner");
    // _bannerPage holds its own reference, so the page outlives the map. From here on the page is
    // reached through that member, not by name.
    _pages.clear();
    onBannerAdReadyToShow();
}

float AdUtilsBanner::getMaxReadyPrice(const std::string&) const {
    return _bannerPage ? _bannerPage->getMaxPriceBiddable().getRealPrice() : 0;
}

void AdUtilsBanner::setRefreshFacebook(bool refresh) {
    _isRefreshFacebook = refresh;
    if (!_bannerPage || !_bidders.contains("facebook")) return;
    for (const auto& bidder : _bidders.at("facebook")) bidder->_isShowOnlyWithinLevel = !refresh;
}

// ---- Seen or not

void AdUtilsBanner::visibleShow() {
    base::log::info("ad", "banner on");
    // The wish is kept even if nothing can be shown now; _setShow() looks at it when the covering
    // ad has gone.
    _isVisibleWanted = true;
    if (_currentBanner && _isNotCovered && !isStoppedByRule()) _currentBanner->visibleShow();
}

void AdUtilsBanner::visibleHide() {
    base::log::info("ad", "banner off");
    _isVisibleWanted = false;
    _hideLastBanner();
}

void AdUtilsBanner::_setShow() {
    _isNotCovered = true;
    if (_currentBanner && _isVisibleWanted) _currentBanner->visibleShow();
}

void AdUtilsBanner::_setHide() {
    _isNotCovered = false;
    _hideLastBanner();
}

void AdUtilsBanner::_hideLastBanner() {
    if (_currentBanner) _currentBanner->visibleHide();
}

// The banner set aside also stays the current one until another takes its place.
void AdUtilsBanner::_pauseBanner() {
    if (!_currentBanner) return;
    _currentBanner->pauseBanner();
    _pausedBanner = _currentBanner;
}

void AdUtilsBanner::_resumeBanner() {
    // Another banner may have been shown meanwhile. It must go before _currentBanner is
    // overwritten, as nothing here could hide it afterwards.
    _hideLastBanner();
    if (!_pausedBanner) return;
    _currentBanner = std::exchange(_pausedBanner, nullptr);
    _currentBanner->resumeBanner();
}

// ---- Shows

void AdUtilsBanner::onBannerAdReadyToShow() {
    if (_isFirstShowPending && isBannerVisible()) showFirst();
    // Starts the refresh only if none is scheduled. After a successful first show, _showBanner()
    // has already set the configured pace, and this changes nothing.
    setScheduleAutoRefresh(FirstRefreshSeconds);
}

void AdUtilsBanner::showFirst() {
    // A failure here leaves the first show pending, so the next ad that becomes ready tries again.
    if (!_bannerPage || !_bannerPage->isCheckChainOK()) return reportFailedCheck();
    _sendOnAdShouldShow();
    const AdBiddable best = _bannerPage->getMaxPriceBiddable();
    if (!best._adapter) return reportFailure("no_loaded");
    _showBanner(best);
    _isFirstShowPending = false;
    if (HollixDelegate* game = HollixSdk::getInstance()->getHollixDelegate()) game->bannerFirstShowCallback();
}

void AdUtilsBanner::_showBanner(const AdBiddable& best) {
    if (isStoppedByRule()) return;
    _currentBanner = best._adapter;
    // showFirst() and _refreshBanner() have already ruled this out; the start of a level passes on
    // the best ad without looking.
    if (!best._adapter) {
        reportNoAd();
        return AdServerBidPreloader::getInstance()->notifyAdShowFailed(_format);
    }

    countShow(best);
    if (HollixPlatform::isNetworkAvailable()) VornGoogleAnalytics::getInstance()->onInternetOKShouldShowAd(PageName);
    _isFirstShowPending = false;
    if (best._isBidder)
        best._bidder->showBanner(this);
    else
        best._adapter->showBanner(this);
    // Moves from the pace used before the first banner to the configured one.
    resetScheduleAutoRefresh(float(_bannerRefreshTime));
}

void AdUtilsBanner::_sendOnAdShouldShow() const {
    AdWorthLogSender::getInstance()->onAdShouldShow_Banner();
    VornGoogleAnalytics::getInstance()->onAdShouldShow(VornGoogleAnalytics::BannerAd, PageName, 0);
}

void AdUtilsBanner::onBannerAdShown(AdAdapter* adapter) {
    // The shown ad is used up, so loading is asked for at once to have another for the next
    // refresh.
    if (adapter) askForCycle();
    AdServerBidPreloader::getInstance()->notifyAdShow(_format);
}

// ---- The refresh

void AdUtilsBanner::setScheduleAutoRefresh(float seconds) {
    if (!Scheduler::get().isScheduled(this, _autoRefreshKey)) _scheduleAutoRefresh(seconds);
}

void AdUtilsBanner::resetScheduleAutoRefresh(float seconds) {
    if (Scheduler::get().isPaused(this)) return;
    // A refresh that already has this pace runs on undisturbed. With a refresh time of 30, the
    // first show finds -1 and schedules; later shows find 30 and leave the timer alone.
    if (float(_scheduledRefreshTime) != seconds) _scheduleAutoRefresh(seconds);
    _scheduledRefreshTime = int(seconds);
}

void AdUtilsBanner::_scheduleAutoRefresh(float seconds) {
    hollix::statistics::scheduleEvery(seconds, this, _autoRefreshKey, [this] { refresh(); });
}

void AdUtilsBanner::refresh() {
    // The rules are brought up to date first, since _showBanner() asks them whether to stop.
    AdRule::getInstance()->updateGroup();
    if (!_bannerPage) return;
    // This and the next check only skip one round. The timer stays, and its next tick tries again.
    if (!_bannerPage->isCheckChainOK()) return reportFailedCheck();
    if (!isBannerVisible()) return reportFailure("banner_set_hide");
    _sendOnAdShouldShow();
    _refreshBanner(_bannerPage->getMaxPriceBiddable());
}

void AdUtilsBanner::_refreshBanner(const AdBiddable& best) {
    if (!best._adapter) {
        // The banner now on the screen is not hidden: an old one is kept when there is nothing to
        // replace it.
        reportFailure("no_loaded");
        AdServerBidPreloader::getInstance()->notifyAdShowFailed(_format);
        return askForCycle();
    }
    // _showBanner() overwrites _currentBanner, so a different old banner must be hidden before.
    // The same adapter is left visible.
    if (_currentBanner != best._adapter) _hideLastBanner();
    _showBanner(best);
}

void AdUtilsBanner::onLevelStartCheckIsShowOnlyInLevelReady() {
    if (!AdUtils::shared()->_initialized || !_bannerPage) return;
    if (isBannerVisible()) {
        // A refresh that is not paused needs no help from the start of a level.
        if (Scheduler::get().isPaused(this)) _levelChangeToSchedule();
    } else if (!_bannerPage->isCheckChainOK()) {
        reportFailedCheck();
    }
}

void AdUtilsBanner::_levelChangeToSchedule() {
    // Must come first, because resetScheduleAutoRefresh(), called by _showBanner(), does nothing
    // while the refresh is paused.
    Scheduler::get().resume(this);
    AdTimeCountUtils::getInstance()->setFacebookShowTime(false);
    // A banner set aside comes back if it is still valid, without counting as a new show. An
    // expired one is forgotten, loading is asked for, and the best ad takes its place.
    if (_pausedBanner && !_pausedBanner->isExpired()) return _resumeBanner();
    if (std::exchange(_pausedBanner, nullptr)) askForCycle();
    _showBanner(_bannerPage->getMaxPriceBiddable());
}

}  // namespace ad
