/*
 * Keeps the state of one full-screen ad and does the counting around it, for the interstitial and
 * video classes built on it. beginShow marks the show as open and remembers its page; the ad's
 * reports then lead to countShown, coverGame and the click methods, and endShow closes it. While
 * _isShowing is set, makeRoom turns a second request away. onResume notes the player's return,
 * from which makeRoom judges whether an open show has lost its end.
 */
#include "hollix_sdk/HolliXClass/Classes_Ad/showing/AdUtilsFullScreen.h"

#include "base/Log.h"
#include "base/Numbers.h"
#include "hollix_sdk/HolliXClass/Classes_Ad/AdUtils.h"
#include "hollix_sdk/HolliXClass/Classes_Ad/server_bids/AdServerBidPreloader.h"
#include "hollix_sdk/HolliXClass/HollixAd/VornAdLayerController.h"
#include "hollix_sdk/HolliXClass/entry/HollixDelegate.h"
#include "hollix_sdk/HolliXClass/entry/HollixSdk.h"
#include "hollix_sdk/HolliXClass/entry/VornMusic.h"
#include "hollix_sdk/HolliXClass/player/HollixUserData.h"
#include "hollix_sdk/HolliXClass/statistics/GTUser.h"
#include "hollix_sdk/HolliXClass/statistics/tables/HollixAdStatistics.h"
#include "hollix_sdk/HolliXClass/tools/HollixTool.h"

namespace ad {

using gtuser2::GTUser;

namespace {

constexpr char ClickTime[] = "StatisticsAdClickedTimeSec";
constexpr int ValidClickSeconds = 5;

}  // namespace

void AdUtilsFullScreen::logRequest(const std::string& page) const {
    base::log::info("ad", "%s %s", _format == AdShowType::Video ? "video" : "interstitial", page.c_str());
}

// ---- The show

void AdUtilsFullScreen::setShowing(bool showing) {
    _isShowing = showing;
    if (_format == AdShowType::Video)
        AdUtils::shared()->setAdShowingVideo(showing);
    else
        AdUtils::shared()->setAdShowing(showing);
}

void AdUtilsFullScreen::onResume() {
    AdUtilsFormat::onResume();
    // A further return during the same show restarts the wait, so makeRoom measures from the
    // latest one.
    if (_isShowing) _returned = base::clock::Moment::now();
}

bool AdUtilsFullScreen::makeRoom() {
    if (_returned && _returned->seconds() >= LatestEndSeconds) giveUpLostShow();
    return !_isShowing;
}

void AdUtilsFullScreen::giveUpLostShow() {
    // A house ad lies in the game itself.
    if (!_isShowing || VornAdLayerController::getInstance()->isOpen()) return;
    // onIntersitialAdShowFailed doesn't uncover the game, so it is done here. _unit is set by now,
    // because a request that finds no adapter ends its show at once.
    uncoverGame();
    _unit->giveUpShow("Its end was lost");
}

void AdUtilsFullScreen::beginShow(AdPage* page) {
    // A return noted during an earlier show would otherwise let makeRoom give up this one too
    // soon.
    _returned.reset();
    setShowing(true);
    _currentPage = page;
    GTUser::getInstance()->shouldDisplayPlacement(page->getName());
}

void AdUtilsFullScreen::countShown(const AdAdapter* adapter) {
    const std::string page = getCurrentShowingPageName();
    HollixAdStatistics::getInstance()->sendAdPositionShow(page);
    // A click left over from an earlier ad must not become a valid click of this one.
    forgetClick();
    HollixFile::getInstance()->addTotalAdShowNum();
    GTUser::getInstance()->hasDisplayPlacement(page, adapter->_adType == AdType::AdType_Native_Hollix, adapter->_adKey);
}

void AdUtilsFullScreen::coverGame() {
    if (HollixDelegate* game = HollixSdk::getInstance()->getHollixDelegate()) game->hollixInterstitialAdOpen();
    AdServerBidPreloader::getInstance()->notifyAdShow(_format);
    hollix::VornMusic::getInstance()->onAdShowStart();
}

void AdUtilsFullScreen::uncoverGame() {
    if (HollixDelegate* game = HollixSdk::getInstance()->getHollixDelegate()) game->hollixInterstitialAdClose();
    hollix::VornMusic::getInstance()->onAdShowClosed();
}

// ---- Clicks

void AdUtilsFullScreen::countClick() {
    const int level = HollixUserData::getCurLevel();
    HollixFile::setLevelAdClick(level, base::addClamped(HollixFile::getLevelAdClick(level), 1));
    HollixTool::getInstance()->setStartTime(ClickTime);
    GTUser::getInstance()->clickPlacement(getCurrentShowingPageName());
}

bool AdUtilsFullScreen::countValidClick() {
    // A click at second 10 that is checked at second 14 gives 4 < 5 and stays for a later check.
    // At second 15 it counts, and forgetClick keeps it from counting again.
    if (HollixTool::getInstance()->getIntervalTimeForStart(ClickTime) < ValidClickSeconds) return false;
    HollixFile::getInstance()->addTotalInterstitialAdValidClickNum();
    forgetClick();
    return true;
}

void AdUtilsFullScreen::forgetClick() {
    HollixTool::getInstance()->resetStartTime(ClickTime);
}

}  // namespace ad
