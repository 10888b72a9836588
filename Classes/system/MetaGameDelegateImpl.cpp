#include "system/MetaGameDelegateImpl.h"

#include "JigsawGame/JigsawGameController.h"
#include "base/Numbers.h"
#include "config/VornABTest.h"
#include "engine/files/StoredTogether.h"
#include "engine/nodes/Scene.h"
#include "engine/stage/Director.h"
#include "events/Wiring.h"
#include "features/DailySignInActivityDelegateImpl.h"
#include "features/InGamePauseDelegateImpl.h"
#include "hollix_sdk/HolliXClass/statistics/HollixLevelStatistics.h"
#include "puzzle/MetaGameController.h"
#include "puzzle/MetaGameUI.h"
#include "sdk/hollixSDKObj.h"
#include "system/WareloomSystem.h"
#include "tidemere_utils/AccountModule/AccountSystem.h"

using Vellora::LevelIdentity;

namespace {

int firstGroup() {
    return VornABTest::getInstance()->getInitialGroup();
}

HollixLevelStatistics& statistics() {
    return *HollixLevelStatistics::getInstance();
}

bool isNumbered() {
    return !WL::WareloomSystem::getInstance()->isDailyChallenge();
}

/// Whether won levels bring pieces of the jigsaw now.
bool collectsPieces() {
    return VornABTest::getInstance()->isEnableDeruvo() && isNumbered();
}

}  // namespace

MetaGameDelegateImpl::MetaGameDelegateImpl() = default;
MetaGameDelegateImpl::~MetaGameDelegateImpl() = default;

MetaGameDelegateImpl* MetaGameDelegateImpl::getInstance() {
    if (!_instance) _instance = new MetaGameDelegateImpl;
    return _instance;
}

void MetaGameDelegateImpl::destroyInstance() {
    delete std::exchange(_instance, nullptr);
}

// ---- How a level goes

void MetaGameDelegateImpl::onGameStarted(const LevelIdentity& identity) {
    _levelSuccess = false;
    _showInterstitialOnExit = true;
    _jigsawPieceGranted = false;
    statistics().levelStart_statistics(firstGroup(), identity.levelId);
    if (VornABTest::getInstance()->isNenSettingUI()) preparePause();
}

void MetaGameDelegateImpl::preparePause() {
    if (!_pauseSystem) {
        _pauseSystem.reset(InGamePauseSystem::create());
        _pauseDelegate = std::make_unique<InGamePauseDelegateImpl>();
        _pauseDelegate->resumeCallback = [] { MetaGameController::getInstance()->resumeGame(); };
        _pauseSystem->setUp({_pauseDelegate.get()});
    }
    _pauseSystem->setNodes({getUILayer(), getPopupLayer(), nullptr});
}

void MetaGameDelegateImpl::onGameFinished(const LevelIdentity& identity) {
    const bool isNews = !std::exchange(_levelSuccess, true);
    statistics().levelFinish_statistics(firstGroup(), identity.levelId, 0, 0, 0, 0, 0, "", {});
    const engine::StoredTogether levelWithAllThatItBrings;
    WL::wlUserData* player = WL::WareloomSystem::getInstance()->getUserData();
    if (player->getLevel() <= identity.levelId) {
        player->setLevel(base::addClamped(identity.levelId, 1));
        player->saveDataNoDelay();
    }
    if (isNews && isNumbered()) events::levelWon(identity.levelId);
    if (!isNumbered() && !events::dailyLevelWon())
        dsi_activity::DailySignInActivityDelegateImpl::getInstance()->onChallengeSucceed();
    if (_jigsawPieceGranted || !collectsPieces()) return;
    JigsawGameController::getInstance()->onNewJigsawPieceCollected();
    _jigsawPieceGranted = true;
}

void MetaGameDelegateImpl::onGameFailed(const LevelIdentity& identity) {
    statistics().levelFail_statistics(firstGroup(), identity.levelId, 0, 0, "", {});
    if (isNumbered()) events::levelLost(identity.levelId);
}

void MetaGameDelegateImpl::onGameExited(const LevelIdentity&) {
    auto* system = WL::WareloomSystem::getInstance();
    system->metaGameFinished(_levelSuccess);
    MetaGameController::getInstance()->quitMetaGame(_levelSuccess);
    if (_showInterstitialOnExit)
        hollixSDKObj::getInstance()->showAD("Before", [goOn = events::hold()](const auto&) { goOn(); });
    if (_levelSuccess) system->checkRatedStarLayer();
    if (!VornABTest::getInstance()->isEnableSaveData()) return;
    if (AccountSystem* account = AccountSystem::getInstance())
        account->onAutoSaveProgress(engine::Director::get().getRunningScene());
}

void MetaGameDelegateImpl::onGameQuitRequested(const LevelIdentity& identity) {
    _showInterstitialOnExit = false;
    statistics().levelQuit_statistics(firstGroup(), identity.levelId, 0, 0, "", {});
}

void MetaGameDelegateImpl::onNextLevelRequested(const LevelIdentity&) {
    _jigsawPieceGranted = false;
    if (_levelSuccess && collectsPieces()) JigsawGameController::getInstance()->markSkippedHomeAnimationForNextLevel();
}

void MetaGameDelegateImpl::onGameRestartRequested(const LevelIdentity& identity) {
    MetaGameController::getInstance()->tryAgainGame(identity.levelId);
}

// ---- What the puzzle asks for

void MetaGameDelegateImpl::onRequestRewardAd(const std::string&, std::function<void(bool)> done) {
    const auto answer = [done](bool rewarded) {
        return [done, rewarded] {
            if (done) done(rewarded);
        };
    };
    hollixSDKObj::getInstance()->showVideo("PropVideo", answer(true), answer(false));
}

engine::Node* MetaGameDelegateImpl::getBackgroundLayer() {
    return MetaGameUI::getInstance()->getLayer(MetaGameUI::Background);
}

engine::Node* MetaGameDelegateImpl::getGameLayer() {
    return MetaGameUI::getInstance()->getLayer(MetaGameUI::Game);
}

engine::Node* MetaGameDelegateImpl::getUILayer() {
    return MetaGameUI::getInstance()->getLayer(MetaGameUI::Buttons);
}

engine::Node* MetaGameDelegateImpl::getPopupLayer() {
    return MetaGameUI::getInstance()->getLayer(MetaGameUI::Popups);
}

bool MetaGameDelegateImpl::isRewardCollectionEnabled() {
    return VornABTest::getInstance()->isEnableRewaedCollection();
}

bool MetaGameDelegateImpl::isNewSettingUI() {
    return VornABTest::getInstance()->isNenSettingUI() && _pauseSystem;
}

void MetaGameDelegateImpl::showNewPausePopup() {
    if (_pauseSystem) _pauseSystem->show();
}
