/*
 * Stands between the map and the jigsaw's director, creating the director on first use, passing on
 * won levels, and locking the map's buttons while a piece flies or a finished picture is shown.
 * Showing the board or the album creates the director; the messages about new pieces reach only
 * one that exists, so one of the two has to come first. `holdMap` and `freeMap` are the two ends
 * of a lock whose state is `_holdsMap`.
 */
#include "JigsawGame/JigsawGameController.h"

#include "JigsawGame/JigsawGameDelegateImpl.h"
#include "JigsawGame/model/JigsawStore.h"
#include "config/VornABTest.h"
#include "engine/files/Settings.h"
#include "engine/scheduler/Scheduler.h"
#include "features/SystemManager.h"
#include "map/MapView.h"
#include "sdk/hollixSDKObj.h"
#include "vorn_utils/logging/Logging.h"

namespace {

constexpr char FlyJob[] = "fly_new_piece";

/// Of the map and of the features on it, as far as they are there. The map refreshes the calendar's icon.
void allowButtons(bool allowed) {
    if (auto* calendar = SystemManager::getInstance()->dailySignIn.get()) calendar->enableIconButton(allowed);
    if (MapView* map = MapView::current()) {
        map->enableAllBtns(allowed);
        map->setTouchDisabled(!allowed);
    }
    JigsawGameDelegateImpl::getInstance()->setRewardCollectionEntryInteractionEnabledForJigsawFlow(allowed);
}

}  // namespace

JigsawGameController* JigsawGameController::getInstance() {
    if (!_instance) _instance = new JigsawGameController;
    return _instance;
}

void JigsawGameController::destoryInstance() {
    // Done while `_instance` is still set, because it may free the map and so run a callback that
    // asks for the instance.
    if (_instance) _instance->releaseJigsawDirector();
    delete std::exchange(_instance, nullptr);
}

// The test group is asked on each call, so even an existing director is withheld once the group
// has no jigsaw. The callbacks are set before `init` and `launch`.
ns_JigsawPlay::GameDirector* JigsawGameController::needDirector() {
    const VornABTest* group = VornABTest::getInstance();
    if (!group->isEnableDeruvo()) return nullptr;
    if (_director) return _director.get();
    _director.reset(ns_JigsawPlay::GameDirector::create());
    _director->setCB_JigsawCompleted([this] { holdMap(); });
    _director->setCB_RewardAnimationCompleted([this] { freeMap(); });
    _director->setCB_JigsawAnimationCompleted([this] { freeMap(); });
    _director->init(JigsawGameDelegateImpl::getInstance(), group->getJigsawConfig());
    _director->launch();
    return _director.get();
}

void JigsawGameController::holdMap() {
    _holdsMap = true;
    allowButtons(false);
}

// The buttons are allowed on every call, but the callback runs only if the map was held. The flag
// is cleared first, so the callback sees `holdsMap()` as false, and a second call in a row stays
// silent.
void JigsawGameController::freeMap() {
    allowButtons(true);
    if (!std::exchange(_holdsMap, false)) return;
    if (const auto callback = _mapFreed) callback();
}

void JigsawGameController::showJigsaw() {
    if (auto* director = needDirector()) director->draw();
}

void JigsawGameController::showJigsawAlbum() {
    if (auto* director = needDirector()) director->showJigsawAlbum();
}

void JigsawGameController::preInitAlbumPools(int target, int perFrame) {
    if (_director) _director->preInitAlbumPools(target, perFrame);
}

void JigsawGameController::onNewJigsawPieceCollected() {
    if (_director) _director->onMsg_NewJigsawPiece();
}

void JigsawGameController::markSkippedHomeAnimationForNextLevel() {
    if (_director) ++_skipAnimations;
}

void JigsawGameController::onNewJigsawPieceCollectedAnimation() {
    if (!_director) return;
    // One draw makes up for any number of skipped levels: after three the count drops from 3 to 0,
    // and the map isn't held.
    if (std::exchange(_skipAnimations, 0) > 0) return _director->draw();
    holdMap();
    // The level's interstitial is asked for after this.
    const auto flyInSight = [this](float) {
        if (hollixSDKObj::getInstance()->isHouseAdOpen()) return;
        engine::Scheduler::get().unschedule(this, FlyJob);
        _director->onMsg_NewJigsawPieceAnimation();
    };
    engine::Scheduler::get().schedule(flyInSight, this, FlyJob, 0.f);
}

void JigsawGameController::enableAllBtns(bool enabled) {
    if (MapView* map = MapView::current()) map->enableAllBtns(enabled);
}

void JigsawGameController::releaseJigsawDirector() {
    // The job uses `_director` without a check, so it has to go before the director does.
    engine::Scheduler::get().unschedule(this, FlyJob);
    if (_director) _director->release();
    _director = nullptr;
    _skipAnimations = 0;
    // A flight that is cut short can't report its end any more, so the map is freed here.
    if (_holdsMap) freeMap();
}

void JigsawGameController::debugClearJigsawProgress() {
    using ns_JigsawPlay::JigsawStore;
    auto& settings = engine::Settings::get();
    settings.set(JigsawStore::KEY_PROGRESS, 0);
    settings.set(JigsawStore::KEY_CURRENT_INDEX, 0);
    settings.set(JigsawStore::KEY_REWARD_TIMES, "");
    settings.flush();
    vorncore::log({"Classes/JigsawGame/JigsawGameController", 178, "debugClearJigsawProgress"}, spdlog::level::info,
                  "[{}] 已清空拼图进度（JIGSAW_PROGRESS/CURRENT_INDEX/REWARD_TIMES），请重启游戏生效", "拼图闯关");
}
