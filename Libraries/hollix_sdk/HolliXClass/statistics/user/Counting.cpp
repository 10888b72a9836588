// How `GTUser` counts games, time, levels, gems and placements.

#include <algorithm>

#include "base/Log.h"
#include "base/Numbers.h"
#include "hollix_sdk/HolliXClass/AdWorth/AdWorthLogSender.h"
#include "hollix_sdk/HolliXClass/analytics/VornGoogleAnalytics.h"
#include "hollix_sdk/HolliXClass/bridge/HollixPlatform.h"
#include "hollix_sdk/HolliXClass/player/HollixFile.h"
#include "hollix_sdk/HolliXClass/statistics/GTUser.h"
#include "hollix_sdk/HolliXClass/statistics/tables/LocalEventLogDB.h"
#include "hollix_sdk/HolliXClass/statistics/tools/Common.h"
#include "hollix_sdk/HolliXClass/statistics/tools/GTTools.h"
#include "hollix_sdk/HolliXClass/tools/HXAssert.h"

namespace gtuser2 {

using base::clock::Moment;
using namespace hollix::statistics;
using vornAnalytics::VornGoogleAnalytics;

namespace {

constexpr char LastLevelKey[] = "user_data_gt_last_startLevel_201";
// Both keys outlast the app's run, so that the first game after a launch can still note which
// level came before it and how that ended.
constexpr char LastResultKey[] = "user_data_gt_last_startLevel_finishState_201";
// In whole seconds: after a pause of 120 the same game goes on, after 121 a new one is counted.
constexpr int LongestPause = 120;

/// By `GTDataDay::FinishState`.
constexpr int GTDataDay::*LevelCounters[] = {&GTDataDay::startLevelCount, &GTDataDay::winLevelCount,
                                             &GTDataDay::failLevelCount, &GTDataDay::replayLevelCount,
                                             &GTDataDay::quitLevelCount};

// The lowest int has no positive counterpart, so it is raised by one first: INT32_MIN gives
// INT32_MAX, and 5 gives -5.
int negated(int amount) {
    return -std::max(amount, -INT32_MAX);
}

// Quotes are cut out as well as asserted against, so the result has none even where the assertion
// lets the text pass.
std::string withoutQuotes(const std::string& text) {
    HXASSERT(text.find('\'') == text.npos, "不可以包含特殊字符【'】");
    return GTReplace(text, "'", "");
}

}  // namespace

GTUser* GTUser::getInstance() {
    static auto* user = new GTUser;
    return user;
}

// The order matters. The record is loaded before the flag is set, since playToday and _saveToFile
// do nothing without the flag, and the counting at the end needs both.
void GTUser::setup(int userGroup) {
    _record = base::make<GTDataUser>();
    _record->init();
    _record->userGroup = userGroup;
    _isSetUp = true;
    if (std::ranges::count(_statisticsBlacklist, _record->deviceId)) {
        _inStatisticsBlacklist = true;
        HollixFile::getInstance()->setGTStatisticsUser(false);
    }

    _lastSendTime = 0;
    // Without a last pause, _checkOnResumeTimeCount below takes the launch for a new game. The
    // last level has to be read before that call, because the new game notes it.
    _lastPause.reset();
    _lastStartLevel = settings().getInt(LastLevelKey, -1);
    _lastStartLevelFinishState = settings().getInt(LastResultKey);
    _timer = {};
    _checkOnResumeTimeCount();
    _checkIsUpdatedOldUserSubmitCount();
    _initTodaySendCount();
    _testSendCustomIntForGameCount();
    _saveToFile();
}

bool GTUser::_loadCurrentDayIndex() {
    if (!_isSetUp) return false;
    // The local day of the first login is day 0, so a login on the 3rd makes the 5th day 2. A
    // clock set back before the first login gives a negative index, which is refused like one past
    // the last day kept.
    _dayIndex = todayTo19000101() - localDayTo19000101(_record->firstLoginTime);
    if (_dayIndex < 0 || _dayIndex >= GTDataUser::DayCount) return false;
    _record->todayIndex = _dayIndex;
    // The first call on a new day makes its entry, without marking it played, and starts the count
    // of sendings again from 0.
    if (!_record->day(_dayIndex)) {
        _record->changeDay(_dayIndex);
        _todaySendCount = 0;
        _saveTodaySendCount();
    }
    return true;
}

// Null before setup and outside the days kept, so callers have to check. Otherwise the day is
// marked played and its cached line is dropped. Callers should change the day at once: a line
// built in between would stay cached without their change.
GTDataDay* GTUser::playToday() {
    return _loadCurrentDayIndex() ? _record->changeDay(_dayIndex).loginGame() : nullptr;
}

void GTUser::_saveToFile() {
    if (_isSetUp) settings().set(GTDataUser::Key, _record->toJsonString());
}

// ---- Games and time

void GTUser::onPause() {
    _lastPause = Moment::now();
    if (playToday()) _timer.pause = Moment::now();
    _sendDataToServer();
    // Set after the sending, because _checkUserTimeAndCount adds no time once the flag is up.
    _isPaused = true;
}

void GTUser::onResume() {
    _checkOnResumeTimeCount();
    _sendDataToServer();
}

void GTUser::_checkOnResumeTimeCount() {
    if (!_lastPause || int(_lastPause->seconds()) > LongestPause) _addGameCount();
    _gameTimeStart = Moment::now();
    // A further resume without a pause in between is therefore measured from this one.
    _lastPause = _gameTimeStart;
    _gameTimeCounted = 0;
    _isPaused = false;
    // The exchange empties the pause, so that no pause is added twice. Pauses of 30 and 10 seconds
    // within one level leave 40 in the timer.
    if (const auto pause = std::exchange(_timer.pause, std::nullopt)) _timer.paused += pause->seconds();
}

void GTUser::_addGameCount() {
    GTDataDay* day = playToday();
    if (!day) return;
    increase(day->useCount);
    increase(_record->totalUseCount);
    // The level is -1 when none has ever been started.
    day->interruptedLevel.push_back({_lastStartLevel, _lastStartLevelFinishState});
    db::LocalEventLogDB::getInstance()->recordEventLog(db::LOG_EVENT_GT_LOGIN);
}

void GTUser::_checkUserTimeAndCount() {
    // Only the time since the last call is added: with 100 seconds since the start and 60 already
    // counted, 40 are new. The mark moves before the checks below, so a span that they refuse is
    // dropped and not made up for later.
    const int total = int(_gameTimeStart.seconds()), seconds = total - std::exchange(_gameTimeCounted, total);
    if (_isPaused || seconds < 1 || seconds >= SecondsPerDay) return;
    if (GTDataDay* day = playToday()) {
        increase(day->gameTime, seconds);
        increase(_record->totalMin, seconds);
    }
}

// ---- Levels

void GTUser::addStartLevel(int level) {
    if (!_isSetUp) return;
    ad::AdWorthLogSender::getInstance()->onLevelStart(level);
    VornGoogleAnalytics::getInstance()->onLevelStart(level);
    GTDataDay* day = playToday();
    if (!day) return;
    increase(day->startLevelCount);
    // The entry starts as unfinished with 0 seconds; endLevel fills in the last entry of the list.
    day->levelList.push_back({level, GTDataDay::Unfinished, 0});
    _sendDataToServer();
    _lastStartLevel = level;
    _lastStartLevelFinishState = GTDataDay::Unfinished;
    _saveLastLevelInfo();
    // A fresh timer, so that pauses from an earlier level don't shorten this one.
    _timer = {.start = Moment::now()};
}

void GTUser::endLevel(int level, GTDataDay::FinishState result, int moves, const Extras& extras) {
    if (!_isSetUp) return;
    // Reading the timer also clears it, so a second end without a new start reports 0 seconds.
    const int seconds = _getLevelSeconds();
    const auto endType = VornGoogleAnalytics::ANA_LEVEL_END_TYPE(result);
    VornGoogleAnalytics::getInstance()->onLevelEnd(level, endType, seconds, moves, extras);
    GTDataDay* day = playToday();
    if (!day) return;
    // The result is the index into LevelCounters, whose order must follow FinishState: Won is 1
    // and raises winLevelCount.
    increase(day->*LevelCounters[result]);
    // The end of a level other than the last one started raises its counter but leaves the list
    // and the stored result alone. The list can be empty here when the day has changed since the
    // start.
    if (level == _lastStartLevel) {
        if (!day->levelList.empty()) {
            day->levelList.back().finishState = result;
            day->levelList.back().seconds = seconds;
        }
        _lastStartLevelFinishState = result;
        _saveLastLevelInfo();
    }
    _sendDataToServer();
}

int GTUser::_getLevelSeconds() {
    const LevelTimer timer = std::exchange(_timer, {});
    // A level begun 100 seconds ago with 40 of them paused took 60.
    return timer.start ? int(timer.start->seconds() - timer.paused) : 0;
}

void GTUser::_saveLastLevelInfo() const {
    settings().set(LastLevelKey, _lastStartLevel);
    settings().set(LastResultKey, _lastStartLevelFinishState);
}

void GTUser::setMaxLv(int level) {
    // Needs setup to have made the record.
    _record->maxLevel = level;
    _saveToFile();
}

// ---- Gems, and the text for developers

void GTUser::userGotGem(int amount) {
    base::log::info("sdk", "%d coins", amount);
    changeGems(amount, 0);
}

void GTUser::userCostGem(int amount) {
    // Spending 5 lowers the gems held by 5 and raises both totals of spent gems by 5.
    changeGems(negated(amount), amount);
}

void GTUser::userAlterGem(int amount) {
    // A loss counts as spending and a gain doesn't: -30 becomes (-30, 30), and 30 becomes (30, 0).
    // An amount of 0 doesn't even mark the day played.
    if (amount != 0) changeGems(amount, std::max(negated(amount), 0));
}

void GTUser::changeGems(int gained, int spent) {
    GTDataDay* day = playToday();
    if (!day) return;
    increase(_record->gemCount, gained);
    increase(_record->totalCostGem, spent);
    increase(day->costGem, spent);
    _sendDataToServer();
}

void GTUser::dbgInfo(Text text) {
    // Asks only for the day's index, so a note for developers doesn't mark the day played.
    if (!_loadCurrentDayIndex()) return;
    _record->dbg = withoutQuotes(text);
    _sendDataToServer();
}

void GTUser::appendDbgInfo(Text text) {
    _record->dbg += withoutQuotes(text);
    _sendDataToServer();
}

// ---- Placements

void GTUser::shouldDisplayPlacement(Text name) {
    if (_isSetUp) HollixFile::getInstance()->aASSN();
    GTDataDay* day = playToday();
    if (!day) return;
    // Asked once, so that the count and the report agree even if the network changes in between.
    const bool isOnline = HollixPlatform::isNetworkAvailable();
    day->shouldDisplayPlacement(name);
    if (isOnline) day->netShouldDisplayPlacement(name);
    _saveToFile();
    if (isOnline) VornGoogleAnalytics::getInstance()->onInternetOKShouldShowAd(name);
}

void GTUser::cancelDisplayPlacement(Text name) {
    // Takes back one expected display but never goes below 0, as GTDataDay::count sees to it.
    if (HollixPlatform::isNetworkAvailable()) countPlacement(&GTDataDay::cancelDisplayPlacement, name);
}

void GTUser::hasDisplayPlacement(Text name, bool isHouseAd, Text) {
    GTDataDay* day = playToday();
    if (!day) return;
    day->hasDisplayPlacement(name);
    // A house ad counts twice over: among all displays and among its own.
    if (isHouseAd) day->hollixDisplayPlacement(name);
    increase(_record->totalAdShow);
    _saveToFile();
}

// Stores the record on the device but sends nothing.
void GTUser::countPlacement(void (GTDataDay::*count)(Text), Text name) {
    GTDataDay* day = playToday();
    if (!day) return;
    (day->*count)(name);
    _saveToFile();
}

std::pair<int, int> GTUser::getInterShouldShowCount(const std::vector<std::string>& names) {
    std::pair sums(0, 0);
    for (int index = getTodayIndex(); index >= 0; --index) {
        const GTDataDay* day = _record->day(index);
        for (const std::string& name : names) {
            // Names are looked up as they are stored, without the characters that
            // _checkPlacementName removes. A name listed twice is summed twice.
            if (!day || !day->placementMap.contains(name)) continue;
            increase(sums.first, day->placementMap.at(name).shouldDisplayCount);
            increase(sums.second, day->placementMap.at(name).netShouldDisplayCount);
        }
    }
    return sums;
}

// ---- Questions

bool GTUser::isOneDayUserLoginAndPlay(int index) const {
    const GTDataDay* day = dayUpToToday(index);
    if (!day || !day->played) return false;
    int events = 0;
    for (const auto counter : LevelCounters) increase(events, day->*counter);
    // A single event isn't enough: a level started and won makes 2 and counts, one merely started
    // makes 1 and doesn't.
    return events > 1;
}

int GTUser::getUserTotalUseDays() const {
    int days = 0;
    // A day can exist without having been played, so existence alone adds nothing.
    for (int index = 0; index < GTDataUser::DayCount; ++index)
        if (const GTDataDay* day = _record->day(index)) days += day->played;
    return days;
}

int GTUser::getUserTotalGotGems() const {
    // What is held plus what was spent: 70 gems left after spending 30 means 100 received.
    return base::addClamped(_record->totalCostGem, _record->gemCount);
}

}  // namespace gtuser2
