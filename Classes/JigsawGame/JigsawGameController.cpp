#include "JigsawGame/JigsawGameController.h"

#include "JigsawGame/JigsawGameDelegateImpl.h"
#include "config/VornABTest.h"
#include "engine/files/Settings.h"
#include "map/CtlMainView.h"
#include "system/SystemManager.h"
#include "system/WareloomSystem.h"
#include "vorn_utils/logging/Logging.h"

namespace {

void allowAlbum(bool allowed) {
    JigsawGameDelegateImpl::getInstance()->setRewardCollectionEntryInteractionEnabledForJigsawFlow(allowed);
}

/// Of the map and of the features on it, as far as they are there. The map refreshes the calendar's icon.
void allowButtons(bool allowed) {
    if (auto* calendar = SystemManager::getInstance()->dailySignIn.get()) calendar->enableIconButton(allowed);
    if (CtlMainView* map = WL::mainView()) {
        map->enableAllBtns(allowed);
        map->setTouchDisabled(!allowed);
    }
    allowAlbum(allowed);
}

}  // namespace

JigsawGameController* JigsawGameController::getInstance() {
    if (!_instance) _instance = new JigsawGameController;
    return _instance;
}

void JigsawGameController::destoryInstance() {
    delete std::exchange(_instance, nullptr);
}

ns_JigsawPlay::GameDirector* JigsawGameController::needDirector(bool isOnMap) {
    const VornABTest* group = VornABTest::getInstance();
    if (_director || !group->isEnableDeruvo()) return _director.get();
    _director = engine::RefPtr<ns_JigsawPlay::GameDirector>::adopt(ns_JigsawPlay::GameDirector::create());
    if (!_director) return nullptr;
    if (isOnMap) hearAnimations();
    _director->init(JigsawGameDelegateImpl::getInstance(), group->getJigsawConfig());
    _director->launch();
    return _director.get();
}

void JigsawGameController::hearAnimations() {
    _director->setCB_JigsawCompleted([] {
        if (CtlMainView* map = WL::mainView()) map->setTouchDisabled(true);
        allowAlbum(false);
    });
    _director->setCB_RewardAnimationCompleted([this] { freeMap(); });
    _director->setCB_JigsawAnimationCompleted([this] { freeMap(); });
}

void JigsawGameController::holdMap() {
    _holdsMap = true;
    allowButtons(false);
}

void JigsawGameController::freeMap() {
    allowButtons(true);
    if (!std::exchange(_holdsMap, false)) return;
    if (const auto callback = _mapFreed) callback();
}

void JigsawGameController::showJigsaw() {
    if (auto* director = needDirector(true)) director->draw();
}

void JigsawGameController::showJigsawAlbum() {
    if (auto* director = needDirector(false)) director->showJigsawAlbum();
}

void JigsawGameController::preInitAlbumPools(int a, int b) {
    if (_director) _director->preInitAlbumPools(a, b);
}

void JigsawGameController::onNewJigsawPieceCollected() {
    if (_director) _director->onMsg_NewJigsawPiece();
}

void JigsawGameController::markSkippedHomeAnimationForNextLevel() {
    if (_director) ++_skipAnimations;
}

void JigsawGameController::onNewJigsawPieceCollectedAnimation() {
    if (!_director) return;
    if (std::exchange(_skipAnimations, 0) > 0) return _director->draw();
    holdMap();
    _director->onMsg_NewJigsawPieceAnimation();
}

void JigsawGameController::enableAllBtns(bool enabled) {
    if (CtlMainView* map = WL::mainView()) map->enableAllBtns(enabled);
}

void JigsawGameController::releaseJigsawDirector() {
    _director = nullptr;
    _skipAnimations = 0;
}

void JigsawGameController::debugClearJigsawProgress() {
    auto& settings = engine::Settings::get();
    settings.set("JIGSAW_PROGRESS", 0);
    settings.set("JIGSAW_CURRENT_INDEX", 0);
    settings.set("JIGSAW_REWARD_TIMES", "");
    settings.flush();
    vorncore::log({"Classes/JigsawGame/JigsawGameController", 178, "debugClearJigsawProgress"}, spdlog::level::info,
                  "[{}] 已清空拼图进度（JIGSAW_PROGRESS/CURRENT_INDEX/REWARD_TIMES），请重启游戏生效", "拼图闯关");
}
