/*
 * Counts play time and sessions in lists with one number per day, held in memory and stored as
 * text in the settings. The constructor restores the lists, recovers what a killed launch left,
 * then starts the tick and treats the launch as a return to the foreground. A tick stores only
 * today's running seconds; the full lists are written when a level starts or ends, on a pause and
 * on a change of day. The time of the last tick or pause decides on return whether the session
 * goes on.
 */
#include "hollix_sdk/HolliXClass/statistics/tables/GameTimeDataMonitor.h"

#include <algorithm>
#include <numeric>
#include <span>

#include "base/Numbers.h"
#include "hollix_sdk/HolliXClass/player/HollixFile.h"
#include "hollix_sdk/HolliXClass/statistics/tools/Common.h"
#include "hollix_sdk/HolliXClass/statistics/tools/GTTools.h"
#include "hollix_sdk/HolliXClass/tools/HXAssert.h"
#include "hollix_sdk/HolliXClass/tools/HollixTool.h"

using namespace hollix::statistics;

namespace {

constexpr char SessionsKey[] = "GameLoginAndSessionNum", SessionsByDateKey[] = "GameLoginAndSessionNumRealDate";
constexpr char LastLoginKey[] = "GDTM_LastLoginSec", LastGameTimeKey[] = "GDTM_LastGameTime";
constexpr char SessionStartKey[] = "GDTM_CurrentSessionStartTime";
constexpr int TickSeconds = 5, ActiveSeconds = 600, LongestPause = 3600;

int installDayOf(int64_t time) {
    // Works in whole minutes: 1439 after the first launch is still day 0, 1440 is day 1. A clock
    // set to before the first launch gives 0, so the result can always serve as an index.
    return std::max(int((time / 60 - HollixFile::getInstance()->getFirstLaunchMin()) / (24 * 60)), 0);
}

int utcDayOf(int64_t time) {
    return std::max(HollixTool::getIntervalDayForFirstLaunchUTC(time), 0);
}

int realDate() {
    return std::max(HollixTool::getIntervalDayForFirstLaunchByRealDate(), 0);
}

/// Makes sure that there is an entry for this day.
void resizeVector(std::vector<int>& days, int day) {
    // The list only grows. Days skipped on the way get 0, which is how a day without play is
    // recorded.
    if (day >= std::ssize(days)) days.resize(day + 1);
}

std::vector<int> readDays(const char* key) {
    const json::Value stored = json::parse(settings().getText(key));
    std::vector<int> days;
    for (const json::Value& day : stored.asList()) days.push_back(day.asInt());
    return days;
}

void writeDays(const char* key, const std::vector<int>& days) {
    settings().set(key, json::Value(days).toText(json::Spacing::Blanks));
}

// `least` has 64 bits because callers turn minutes into seconds, which could overflow an int.
int countFrom(std::span<const int> days, int64_t least) {
    return int(std::ranges::count_if(days, [=](int day) { return day >= least; }));
}

int sumOf(const std::vector<int>& days) {
    return std::accumulate(days.begin(), days.end(), 0, base::addClamped);
}

/// The last day before today that has anything; else today.
int lastBefore(const std::vector<int>& days, int today) {
    // The list must reach at least to yesterday. For {0, 300, 0, 20} and today 3, day 2 is empty
    // and the result is 1.
    for (int day = today - 1; day >= 0; --day)
        if (days[day] > 0) return day;
    return today;
}

}  // namespace

GameTimeDataMonitor* GameTimeDataMonitor::getInstance() {
    static auto* monitor = new GameTimeDataMonitor;
    return monitor;
}

GameTimeDataMonitor::GameTimeDataMonitor()
    : _local{"GameLoginAndPlayTimeVector", "GameDataTimeMonitorTodayPlayTime", installDayOf},
      _utc{"GameLoginAndPlayTimeVector_UTC", "GameDataTimeMonitorTodayPlayTime_UTC", utcDayOf},
      _lastLoginSec(settings().getInt(LastLoginKey)) {
    // The order of these steps matters. The day indexes come first, because the lists are sized by
    // them. The running seconds must be recovered before `onLeverStartOrEnd` sets them to 0, or
    // the play time of a killed launch is lost.
    for (Scale* scale : {&_local, &_utc}) scale->dayIndex = scale->dayOf(getTime());
    _readVector();
    _checkVectorSize();
    for (Scale* scale : {&_local, &_utc}) _checkNoSaveData(*scale);
    onLeverStartOrEnd();
    scheduleEvery(TickSeconds, this, "GameDataTimeMonitor_ScheduleCountUserLoginAndPlayTime",
                  [this] { countPlayTime(); });
    onApplicationResume();
}

// ---- Storing

void GameTimeDataMonitor::_readVector() {
    for (Scale* scale : {&_local, &_utc}) scale->seconds = readDays(scale->key);
    _sessionCountByDay = readDays(SessionsKey);
    _sessionCountByRealDate = readDays(SessionsByDateKey);
}

void GameTimeDataMonitor::_saveVector() const {
    for (const Scale* scale : {&_local, &_utc}) writeDays(scale->key, scale->seconds);
    writeDays(SessionsKey, _sessionCountByDay);
    writeDays(SessionsByDateKey, _sessionCountByRealDate);
}

void GameTimeDataMonitor::_checkVectorSize() {
    for (Scale* scale : {&_local, &_utc}) resizeVector(scale->seconds, scale->dayIndex);
    resizeVector(_sessionCountByDay, _dayIndex);
    resizeVector(_sessionCountByRealDate, realDate());
}

/// A running value at the start is that of a launch that was killed. It belongs to the day of its last tick.
void GameTimeDataMonitor::_checkNoSaveData(Scale& scale) {
    // The running value is the day's whole total and not an addition, hence the maximum: 300
    // stored and 345 running give 345. After an orderly save it is 0 and changes nothing.
    const int day = scale.dayOf(settings().getInt(LastGameTimeKey));
    if (day < std::ssize(scale.seconds))
        scale.seconds[day] = std::max(scale.seconds[day], settings().getInt(scale.runningKey));
}

void GameTimeDataMonitor::onLeverStartOrEnd() {
    // The lists are written before the running values are cleared. If the app dies in between,
    // both hold the same total, and the maximum taken at the next start doesn't count it twice.
    _saveVector();
    for (const Scale* scale : {&_local, &_utc}) settings().set(scale->runningKey, 0);
}

void GameTimeDataMonitor::onApplicationPause() {
    onLeverStartOrEnd();
    // `_lastLoginSec` was read at the start and isn't updated here, so it keeps pointing to an
    // earlier launch.
    settings().set(LastLoginKey, getTime());
    settings().set(LastGameTimeKey, getTime());
}

// ---- Counting

void GameTimeDataMonitor::countPlayTime() {
    // The step is credited before the day is looked up again, so the five seconds that cross into
    // a new day belong to the old one.
    for (Scale* scale : {&_local, &_utc}) {
        scale->seconds[scale->dayIndex] = base::addClamped(scale->today(), TickSeconds);
        settings().set(scale->runningKey, scale->today());
    }
    settings().set(LastGameTimeKey, getTime());
    _updateSystemDay();
}

void GameTimeDataMonitor::_updateSystemDay() {
    const int localBefore = _local.dayIndex, utcBefore = _utc.dayIndex;
    // `_dayIndex` refers to the local scale's index and thus already has the new value below. The
    // lists must grow before `today()` is used again.
    for (Scale* scale : {&_local, &_utc}) scale->dayIndex = scale->dayOf(getTime());
    if (_local.dayIndex == localBefore && _utc.dayIndex == utcBefore) return;
    for (Scale* scale : {&_local, &_utc}) resizeVector(scale->seconds, scale->dayIndex);
    // Only a step of exactly one local day counts a session here; a change of the UTC day alone
    // does not.
    if (_dayIndex == localBefore + 1) _updateSessionLevelCount();
    // Clears yesterday's running seconds. The last game time already lies in the new day, so a
    // kill before the next tick would otherwise credit them to today.
    onLeverStartOrEnd();
}

void GameTimeDataMonitor::onApplicationResume() {
    _updateSessionLevelCount();
    _updateSessionLevelCountByRealDate();
}

/// False when the last session goes on.
bool GameTimeDataMonitor::countSession(Days& sessions, int day) {
    // Both session lists are checked against the same stored time, which this method doesn't
    // change, so the second call sees the same pause as the first. A clock that was set back
    // counts as no pause.
    const int lastGameTime = settings().getInt(LastGameTimeKey);
    const int64_t away = std::max<int64_t>(int64_t(getTime()) - lastGameTime, 0);
    _lastForegroundSeconds = lastGameTime > 0 ? int(away) : 0;
    resizeVector(sessions, day);
    // A pause of 3600 s goes on with the session, 3601 s starts another. Ten seconds across a
    // day's border start one too, since the new day has none yet.
    if (away <= LongestPause && sessions[day] != 0) return false;
    sessions[day] = base::addClamped(sessions[day], 1);
    return true;
}

void GameTimeDataMonitor::_updateSessionLevelCount() {
    // The start is written only for a new session and read back each time, so a session that goes
    // on after a relaunch keeps its old start.
    if (countSession(_sessionCountByDay, installDayOf(getTime()))) settings().set(SessionStartKey, getTime());
    _currentSessionStartTime = settings().getInt(SessionStartKey);
}

void GameTimeDataMonitor::_updateSessionLevelCountByRealDate() {
    countSession(_sessionCountByRealDate, realDate());
}

// ---- Play time

int GameTimeDataMonitor::getPlayTimeInDaySec(int day, bool utc) const {
    const Days& days = scale(utc).seconds;
    return day >= 0 && day < std::ssize(days) ? days[day] : -1;
}

int GameTimeDataMonitor::getTotalLoginDays(bool utc) const {
    // Today is left out of the count and added as 1, so it counts even before the first tick.
    return 1 + countFrom(std::span(scale(utc).seconds).first(scale(utc).dayIndex), 1);
}

bool GameTimeDataMonitor::isLoginDay(int day) const {
    const int seconds = getPlayTimeInDaySec(day, false);
    HXASSERT(seconds >= 0, "Day index is wrong");
    return seconds > 0;
}

int GameTimeDataMonitor::getActiveLoginDays(bool utc) const {
    return countFrom(scale(utc).seconds, ActiveSeconds);
}

int GameTimeDataMonitor::getDaysOverMinutes(int minutes, bool utc) const {
    // The added second means strictly more: 10 minutes need 601 s here, while an active day needs
    // just 600.
    return countFrom(scale(utc).seconds, int64_t(minutes) * 60 + 1);
}

double GameTimeDataMonitor::getRankPercentForLastDay(bool utc) const {
    const auto before = std::span(scale(utc).seconds).first(scale(utc).dayIndex);
    const int active = countFrom(before, ActiveSeconds);
    // Fewer than two active days must be ruled out first: that keeps `back()` off an empty span
    // and the divisor above 0. With four active days, one of them longer than yesterday, the
    // result is 100 * 1 / 3, about 33.3.
    if (active < 2 || before.back() < ActiveSeconds) return 100;
    return 100.0 * countFrom(before, int64_t(before.back()) + 1) / (active - 1);
}

int GameTimeDataMonitor::getLastLoginDay(bool utc) const {
    if (utc) return HollixTool::getIntervalDayForFirstLaunchUTC(_lastLoginSec);
    return int((_lastLoginSec - HollixFile::getInstance()->getFirstLaunchSec()) / SecondsPerDay);
}

int GameTimeDataMonitor::loginDaysBetween(int from, int to, bool utc) const {
    const Days& days = scale(utc).seconds;
    if (from < 0 || to >= std::ssize(days)) return -1;
    // Both ends count, so 2 to 4 covers three days. A reversed range is answered first because its
    // length would be negative.
    return to < from ? 0 : countFrom(std::span(days).subspan(from, to - from + 1), 1);
}

int GameTimeDataMonitor::continuousLoginDayOverTimeBetween(int from, int to, int minutes) const {
    return longestRun(from, to, int64_t(minutes) * 60);
}

int GameTimeDataMonitor::longestRun(int from, int to, int64_t leastSeconds) const {
    if (from < 0 || to >= std::ssize(_local.seconds)) return -1;
    int longest = 0;
    // One short day sets the run back to 0. With 600 s required, {700, 800, 0, 900} gives 2.
    for (int day = from, run = 0; day <= to; ++day) {
        run = _local.seconds[day] >= leastSeconds ? run + 1 : 0;
        longest = std::max(longest, run);
    }
    return longest;
}

GameTimeDataMonitor::DayAndTime GameTimeDataMonitor::_getTheDayAndTimeBeforeToday(const Scale& scale) {
    const int day = lastBefore(scale.seconds, scale.dayIndex);
    return {day, scale.seconds[day]};
}

// ---- Sessions

int GameTimeDataMonitor::getTodaySessionCount() {
    // Asking can itself count a session, when the day has moved past the end of the list.
    if (_dayIndex >= std::ssize(_sessionCountByDay)) _updateSessionLevelCount();
    resizeVector(_sessionCountByDay, _dayIndex);  // The clock may have gone back meanwhile.
    return _sessionCountByDay[_dayIndex];
}

int GameTimeDataMonitor::getTotalSessionCount() const {
    return sumOf(_sessionCountByDay);
}

int GameTimeDataMonitor::getTodaySessionCountByRealDate() {
    const int day = realDate();
    if (day >= std::ssize(_sessionCountByRealDate)) countSession(_sessionCountByRealDate, day);
    return _sessionCountByRealDate[day];
}

int GameTimeDataMonitor::getTotalSessionCountByRealDate() const {
    return sumOf(_sessionCountByRealDate);
}

int GameTimeDataMonitor::getIntervalDayForLastSession() const {
    // Works on a copy, since the list may not reach today and this method must not change it. A
    // second session today means 0 days; with {1, 0, 1} on day 2 the last one was on day 0, which
    // gives 2.
    Days sessions = _sessionCountByDay;
    resizeVector(sessions, _dayIndex);
    return sessions[_dayIndex] > 1 ? 0 : _dayIndex - lastBefore(sessions, _dayIndex);
}

std::string GameTimeDataMonitor::getCurrentSessionId() {
    return GTFormat("%d_%d", _dayIndex, getTodaySessionCount());
}
