#include "map/MapUIController.h"

#include <algorithm>
#include <string>

#include "engine/scheduler/Scheduler.h"

namespace {

constexpr char EnterJob[] = "SCH_UIMOD_While_Enter", ReadyJob[] = "SCH_UIMOD_IS_READY_";
constexpr float EnterDelay = 0.5f, ReadyDelay = 0.01f;
/// From here on, a module need not wait for the map to come to rest.
constexpr int AtOncePriority = 1'000'000;

}  // namespace

MapUIController::~MapUIController() {
    engine::Scheduler::get().unscheduleAll(this);
    if (_instance == this) _instance = nullptr;
}

void MapUIController::forgetPass() {
    engine::Scheduler::get().unscheduleAll(this);
    ++_pass;
    _nextIndex = 0;
    _pending = 0;
    _blocking.clear();
}

void MapUIController::checkAllMods() {
    forgetPass();
    _passRunning = true;
    if (_modules.empty()) return allModsChecked();

    std::ranges::stable_sort(_modules, std::greater(), &MapUIModule::getPriority);
    for (MapUIModule* module : _modules) {
        bool nonBlocking = true;
        if (module->needDoWhileMapIsReady(nonBlocking) && !nonBlocking) _blocking.insert(module);
    }
    if (!_blocking.empty()) enableBtnMask();

    bool ignored = false;
    if (_modules.front()->getPriority() >= AtOncePriority && _modules.front()->needDoWhileMapIsReady(ignored))
        return checkNextMod();
    engine::Scheduler::get().scheduleOnce([this](float) { checkNextMod(); }, this, EnterJob, EnterDelay);
}

void MapUIController::checkNextMod() {
    if (_pending > 0) return;
    const int pass = _pass;
    while (_nextIndex < _modules.size()) {
        MapUIModule* module = _modules[_nextIndex];
        const size_t index = _nextIndex++;
        bool ignored = false;
        if (!module->needDoWhileMapIsReady(ignored)) continue;
        const bool excludesOthers = module->isOtherExcluded();
        start(index);
        if (excludesOthers || pass != _pass) return;
    }
    if (_pending == 0) allModsChecked();
}

void MapUIController::start(size_t index) {
    ++_pending;
    _modules[index]->doWhileMapIsReady([this, index, pass = _pass] {
        if (pass == _pass) moduleDone(index);
    });
}

void MapUIController::moduleDone(size_t index) {
    _blocking.erase(_modules[index]);
    if (_blocking.empty()) disableBtnMask();
    const auto goOn = [this](float) {
        --_pending;
        checkNextMod();
    };
    engine::Scheduler::get().scheduleOnce(goOn, this, ReadyJob + std::to_string(index), ReadyDelay);
}

void MapUIController::allModsChecked() {
    _allChecked = true;
    _passRunning = false;
    disableBtnMask();
    doAfterAllModsChecked();
}

void MapUIController::skipAllMods() {
    for (MapUIModule* module : _modules) module->skip();
}

void MapUIController::endPass() {
    forgetPass();
    _passRunning = false;
    disableBtnMask();
    for (MapUIModule* module : _modules) {
        bool nonBlocking = true;
        module->needDoWhileMapIsReady(nonBlocking);
        if (nonBlocking) module->skip();
        module->passEnded();
    }
}
