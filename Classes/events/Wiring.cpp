#include "events/Wiring.h"

#include "ActivityLib/Daily/DailySystem.h"
#include "events/ActivityManager.h"
#include "events/DailyDelegateImpl.h"
#include "map/MapUIController.h"
#include "map/MapView.h"
#include "puzzle/MetaGameController.h"

namespace events {

using engine::Scheduler;

namespace {

constexpr char WatchJob[] = "SCH_WatchMap";

bool entered = false;
std::vector<std::weak_ptr<bool>> holds;

ActivityManager& manager() {
    return *ActivityManager::getInstance();
}

void tellDailyTask(bool won, int level) {
    actlib::DailySystem* task = manager().getDailySystem();
    if (task && DailyDelegateImpl::getInstance()->takePlaces()) task->levelFinished(won, level);
}

bool isMapInSight() {
    std::erase_if(holds, [](const auto& held) { return held.expired() || !*held.lock(); });
    return holds.empty() && MapView::current()->isFree();
}

void watchMap(float) {
    if (!std::exchange(entered, true)) manager().onMapEntry();
    if (!isMapInSight()) return;
    Scheduler::get().unschedule(&entered, WatchJob);
    MapUIController::getInstance()->checkAllMods();
}

}  // namespace

void levelWon(int level) {
    if (!manager().hasAnchors()) return;
    MetaGameController& puzzle = *MetaGameController::getInstance();
    manager().metaLevelFinished(level, true, puzzle.getLevelDifficulty(level), puzzle.countGems(level));
    tellDailyTask(true, level);
}

void levelLost(int level) {
    if (!manager().hasAnchors()) return;
    manager().metaLevelFinished(level, false, MetaGameController::getInstance()->getLevelDifficulty(level), {});
    tellDailyTask(false, level);
}

bool dailyLevelWon() {
    if (!manager().getDailySystem() || !DailyDelegateImpl::getInstance()->isPlaying()) return false;
    DailyDelegateImpl::getInstance()->levelEnded(true);
    return true;
}

void mapShown() {
    if (manager().hasAnchors() && !entered) Scheduler::get().schedule(watchMap, &entered, WatchJob, 0.f);
}

void mapHidden() {
    Scheduler::get().unschedule(&entered, WatchJob);
    if (!std::exchange(entered, false)) return;
    MapUIController::getInstance()->endPass();
    manager().onMapExit();
}

bool isMapEntered() {
    return entered;
}

bool isMapBusy() {
    return Scheduler::get().isScheduled(&entered, WatchJob) || MapUIController::getInstance()->isPassRunning();
}

std::function<void()> hold() {
    const auto held = std::make_shared<bool>(true);
    holds.push_back(held);
    return [held] { *held = false; };
}

}  // namespace events
