/*
 * Keeps two counters for the current day in the settings, so that they survive a restart. onInit
 * has to come first: it loads them, and runs onResume with `isLaunching` set. After that, onPause
 * stamps the time and onResume either starts a new day or judges how long the player was away. A
 * timer does the day change for a game that stays open.
 */
#include "hollix_sdk/HolliXClass/AdWorth/events/data/AWEDB_TodayLogin.h"

#include "engine/scheduler/Scheduler.h"
#include "hollix_sdk/HolliXClass/AdWorth/Common.h"
#include "hollix_sdk/HolliXClass/tools/HollixTool.h"

namespace ad::event {

using namespace worth;

namespace {

// The counters are found again by these texts, so a changed key starts from Never.
constexpr char DayKey[] = "awedb_tl_2313_lastDayIndex", PauseKey[] = "awedb_tl_2313_lastPauseTime";
constexpr char LoginsKey[] = "awedb_tl_2313_todayLoginCount", LaunchesKey[] = "awedb_tl_2313_todayLaunchCount";
constexpr int Never = -1, SecondsBetweenLogins = 1200;

}  // namespace

AWEDB_TodayLogin::~AWEDB_TodayLogin() {
    // The timer's callback holds a bare `this`, so it must be gone before the object is.
    engine::Scheduler::get().unscheduleAll(this);
}

void AWEDB_TodayLogin::onInit() {
    lastDayIndex = settings().getInt(DayKey, Never);
    todayLoginCount = settings().getInt(LoginsKey, Never);
    todayLaunchCount = settings().getInt(LaunchesKey, Never);
    lastPauseTime = settings().getInt(PauseKey, Never);
    // Set before onResume, which clears it, so that only this first call counts a launch.
    isLaunching = true;
    onResume();
    engine::Scheduler::get().schedule([this](float time) { _scheduleCheck(time); }, this, "day check", 60);
}

void AWEDB_TodayLogin::onPause() {
    lastPauseTime = _nowTime();
    _saveData();
}

void AWEDB_TodayLogin::onResume() {
    // The check also stores the new day, so it can be true only once per change and must not be
    // called twice.
    if (_updateLastDayIndex()) {
        todayLoginCount = todayLaunchCount = 1;
    } else {
        if (isLaunching) _updateTodayLaunchCount();
        _updateTodayLoginCount();
    }
    isLaunching = false;
    _saveData();
}

void AWEDB_TodayLogin::_scheduleCheck(float) {
    if (!_updateLastDayIndex()) return;
    // The player is in the game as the day turns, which makes this the new day's first launch and
    // login.
    todayLoginCount = todayLaunchCount = 1;
    _saveData();
}

bool AWEDB_TodayLogin::_updateLastDayIndex() {
    const int today = HollixTool::getIntervalDayForFirstLaunch() - 1;
    // Any difference counts as a new day, even an earlier index after the clock was set back.
    return std::exchange(lastDayIndex, today) != today;
}

void AWEDB_TodayLogin::_updateTodayLaunchCount() {
    todayLaunchCount = todayLaunchCount == Never ? 1 : base::addClamped(todayLaunchCount, 1);
}

void AWEDB_TodayLogin::_updateTodayLoginCount() {
    // A pause at 1000 and a return at 2200 make a new login, as exactly 1200 seconds are enough. A
    // return at 2199 doesn't.
    if (lastPauseTime == Never)
        todayLoginCount = 1;
    else if (int32_t(_nowTime() - lastPauseTime) >= SecondsBetweenLogins)  // Only 32 bits of the time are stored.
        increase(todayLoginCount);
}

void AWEDB_TodayLogin::_saveData() const {
    settings().set(LoginsKey, todayLoginCount);
    settings().set(LaunchesKey, todayLaunchCount);
    settings().set(DayKey, lastDayIndex);
    settings().set(PauseKey, int32_t(lastPauseTime));
}

int64_t AWEDB_TodayLogin::_nowTime() {
    return HollixTool::getCurTimeSec();
}

}  // namespace ad::event
