/*
 * Keeps the clock, the global variables and the workspace that scripts share. Starting the game
 * notes the time and registers an update with the scheduler, which then keeps writing the elapsed
 * seconds into the workspace.
 */
#include "drovik/script/BTManger.h"

#include "base/Clock.h"
#include "engine/files/Files.h"
#include "engine/scheduler/Scheduler.h"

BTManger* BTManger::getInstance() {
    static BTManger* const instance = new BTManger;
    return instance;
}

BTManger::BTManger() : _workspace([](const std::string& path) { return engine::Files::get().readBytes(path); }) {}

void BTManger::startGame() {
    _startTime = base::clock::monotonicSeconds();
    _workspace.setSeconds(0);
    engine::Scheduler::get().scheduleUpdate([this](float seconds) { update(seconds); }, this, 0);
}

void BTManger::updateTime(float) {
    // Taken from the clock instead of summing frame times, so rounding errors don't pile up.
    _workspace.setSeconds(base::clock::monotonicSeconds() - _startTime);
}

std::string BTManger::getGlobalDataVar(const std::string& name, QuiverErrorInfo& error) const {
    if (const auto found = _globals.find(name); found != _globals.end()) return found->second;
    error.set(QuiverErrorInfo::LookUp, "没有找到全局变量[%s]", name.c_str());
    return {};
}
