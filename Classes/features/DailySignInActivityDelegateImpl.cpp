#include "features/DailySignInActivityDelegateImpl.h"

#include "config/VornABTest.h"
#include "features/SystemManager.h"
#include "map/MapView.h"
#include "player/Player.h"
#include "puzzle/LevelHost.h"
#include "sdk/hollixSDKObj.h"

namespace dsi_activity {

namespace {

constexpr char Placement[] = "Video_daily";

}  // namespace

DailySignInActivityDelegateImpl* DailySignInActivityDelegateImpl::getInstance() {
    static DailySignInActivityDelegateImpl delegate;
    return &delegate;
}

void DailySignInActivityDelegateImpl::onChallengeStarted(const ChallengeStartedInfo& info) {
    _challenge = info;
    _startTimeLimitedGame();
}

void DailySignInActivityDelegateImpl::_startTimeLimitedGame() {
    LevelHost::get().startMetaGame4Daily(1, _challenge.year, _challenge.month, _challenge.day);
}

void DailySignInActivityDelegateImpl::_startNormalGame() {
    LevelHost::get().startMetaGame4DailyNormal();
}

void DailySignInActivityDelegateImpl::onChallengeSucceed() {
    if (const auto done = std::exchange(_challenge.onCompleted, nullptr)) done(true);
}

int DailySignInActivityDelegateImpl::getGameLevel() const {
    return WL::currentPlayer->getLevel();
}

engine::Node* DailySignInActivityDelegateImpl::getIconNode() const {
    const MapView* map = MapView::current();
    return map ? map->getDailyEntry() : nullptr;
}

engine::Node* DailySignInActivityDelegateImpl::getPopupPageNode() const {
    const MapView* map = MapView::current();
    return map ? map->getPopupNode() : nullptr;
}

void DailySignInActivityDelegateImpl::tryShowAdToStartChallenge(std::function<void(bool)> done) {
    hollixSDKObj* sdk = hollixSDKObj::getInstance();
    if (!sdk->isHaveVideo(Placement)) return done(false);
    sdk->showVideo(
        Placement, [done] { done(true); }, [done] { done(false); });
}

void DailySignInActivityDelegateImpl::checkIconCreated() {
    auto* activity = SystemManager::getInstance()->dailySignIn.get();
    if (!activity) return;
    if (_iconCreated)
        activity->refreshIconView();
    else if (VornABTest::getInstance()->isEnableDailyChange())
        activity->createIconView();
}

}  // namespace dsi_activity
