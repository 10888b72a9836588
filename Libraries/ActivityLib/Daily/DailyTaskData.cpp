/*
 * Keeps a round's calendar in stored values, and leads from one round to the next. A day's index
 * is today, with the offset, less the stored first day; the marks of done days and the round's end
 * hang on it. `init` opens the round, loads the configuration and calls `refreshData`, which puts
 * the dates right and then either loads the day's goals and box or ends the round. The
 * configuration is told the current round from here whenever it changes.
 */
#include "ActivityLib/Daily/DailyTaskData.h"

#include "base/Numbers.h"
#include "engine/files/Files.h"
#include "vorn_utils/QCore/time/Durations.h"
#include "vorn_utils/QCore/time/NetTime.h"

namespace actlib {

namespace {

// The header reads Triggered and FinishedDays by the same texts written out, so such a key has to
// change in both places.
constexpr char Triggered[] = "STORAGE_KEY_DAILY_TRIGGER", FirstDay[] = "STORAGE_KEY_FIRST_DAY";
constexpr char FinishedDays[] = "STORAGE_KEY_TOTAL_DAY", FinishDay[] = "STORAGE_KEY_FINISH_DAILY";
constexpr char StateOfRound[] = "STORAGE_KEY_DAILY_OPEN_NEXT_ROUND", DayDone[] = "STORAGE_KEY_DAILY_COMPLETE";
constexpr char BoxEarned[] = "STORAGE_KEY_HAWARD_DAILY";

/// Only then is a stored day that lies ahead known to be wrong.
bool isDateConfirmed() {
    constexpr int64_t Day = 86400;
    vornutils::NetTime& time = *vornutils::NetTime::getInstance();
    const int64_t server = time.getCurrentTime();
    // A server time of 0 or less counts as unknown. The device may differ from it by a day either
    // way.
    return server > 0 && std::abs(server - time.getUserDeviceTime()) <= Day;
}

}  // namespace

DailyTaskData* DailyTaskData::getInstance() {
    static auto* const data = new DailyTaskData;
    return data;
}

void DailyTaskData::init(const std::string& fileName) {
    // Only None is opened, so a round that has expired or finished stays so at the next start.
    for (const int round : {1, getRoundIdx()})
        if (getRoundState(round) == DailyRoundState::None) setRoundState(round, DailyRoundState::Open);
    dailyConfig().init(fileName);
    refreshData();
}

// ---- Rounds

void DailyTaskData::refreshData() {
    const int round = getRoundIdx(), rounds = dailyConfig().getRoundSize();
    // Comes before the early return, so that the configuration follows the index even when nothing
    // else is done.
    dailyConfig().updateRoundIdx(round);
    // A file that is broken today must not end the round.
    if (rounds == 0 || (!isDailyTrigger() && round > rounds)) return;

    // Must come before the two lines below, as it may rewrite the days that they read.
    bringBackFromFuture();
    const int finishDay = number(FinishDay);
    // With day 100 as the first, day 130 has index 30 and is the last; day 131 expires the round.
    const bool expired = isDailyTrigger() && dayIndex() >= MostDays;
    // A finish day of 0 means that the last task isn't done. Done on day 120, the round lasts
    // through 120 and ends on 121.
    if (!expired && (finishDay == 0 || today() <= finishDay)) {
        initGoalInLvMes();
        return initHAwardMes();
    }
    setRoundState(round, expired ? DailyRoundState::Expired : DailyRoundState::Finished);
    if (round < rounds) startANewRound();
    // `round` is still the one that has ended. This must follow `startANewRound`, which switches
    // the trigger off. After the last round it only switches off.
    setTriggerDaily(round == 1 && round < rounds);
}

/// What was stored while the device's date was ahead. The days that were done stay the round's first ones.
void DailyTaskData::bringBackFromFuture() {
    const int tomorrow = today() + 1;
    if ((number(FirstDay) <= tomorrow && number(FinishDay) <= tomorrow) || !isDateConfirmed()) return;
    // Yesterday as the finish day lets `refreshData` end the round right away.
    if (number(FinishDay) > tomorrow) store(FinishDay, today() - 1);
    if (number(FirstDay) <= tomorrow) return;
    // Counts down to the highest day that is done. With days 0 to 2 done it stops at 3, so the
    // first day becomes today - 3 and today has index 3. With none done, the round begins today.
    int days = MostDays;
    while (days > 0 && !isTodayFinish(days - 1)) --days;
    store(FirstDay, today() - days);
}

void DailyTaskData::startANewRound() {
    const int round = getRoundIdx() + 1;
    // The marks carry no round in their keys, so old ones would make the new round's days look
    // done.
    for (int day = 0; day < MostDays; ++day)
        if (isTodayFinish(day)) store(numbered(DayDone, day), false);
    setRoundState(round, DailyRoundState::Open);
    // The plain date will do, since the offset is set to 0 along with it.
    store({{FirstDay, vornutils::getLocalToday()},
           {FinishDay, 0},
           {Triggered, false},
           {FinishedDays, 0},
           {"STORAGE_KEY_OFFSET_DAY", 0},
           {"STR_DAILY_INDEX", round}});
    _hAwardGot = false;
    initGoalInLvMes();
    dailyConfig().updateRoundIdx(round);
}

void DailyTaskData::dailyRoundFinish(bool next) {
    if (next) startANewRound();
}

DailyRoundState DailyTaskData::getRoundState(int round) const {
    // The enum's numbers are what is stored, so their order must not change. A number outside 1 to
    // 4 reads as None.
    const int state = number(numbered(StateOfRound, round));
    return state >= 1 && state <= int(DailyRoundState::Finished) ? DailyRoundState(state) : DailyRoundState::None;
}

void DailyTaskData::setRoundState(int round, DailyRoundState state) {
    store(numbered(StateOfRound, round), int(state));
}

void DailyTaskData::setTriggerDaily(bool on) {
    // The first day is set only when the trigger goes from off to on. Switching on again keeps the
    // calendar.
    if (on && !isDailyTrigger()) {
        store(FirstDay, vornutils::getLocalToday());
        setRoundState(getRoundIdx(), DailyRoundState::Open);
    }
    store(Triggered, on);
}

// ---- Days

int DailyTaskData::today() const {
    return vornutils::getLocalToday() + getOffsetDay();
}

int DailyTaskData::dayIndex() const {
    return today() - number(FirstDay);
}

bool DailyTaskData::isTodayFinish(int index) const {
    if (index == -1) index = getTodayIndex();
    // Today's index can be negative too, and then no day is done.
    return index >= 0 && flag(numbered(DayDone, index));
}

void DailyTaskData::todayFinish() {
    if (getTodayIndex() < 0) return;
    // Has to be asked before the next line marks the day.
    if (!isTodayFinish()) _firstFinish = true;
    store({{numbered(DayDone, getTodayIndex()), true}, {FinishedDays, base::addClamped(getTotalFinish(), 1)}});
    // Equal, not greater: with a goal of 7 the seventh count sets the finish day, and an eighth
    // doesn't move it.
    if (getTotalFinish() == dailyConfig().getTotalDays2Finish()) store(FinishDay, today());
}

int DailyTaskData::getCntAwardUntilDay(int days) const {
    const std::vector<int>* awards = dailyConfig().getAwardDays();
    if (!awards) return 0;
    // With awards on days 1, 3 and 7, 3 days stop at the 7 and give 2.
    return int(std::ranges::find_if(*awards, [days](int day) { return day > days; }) - awards->begin());
}

bool DailyTaskData::initGoalInLvMes() {
    const std::string text = engine::Files::get().readText("dailyGoal.json");
    // An empty text leaves the goals from the last reading in place.
    if (!text.empty()) _goals = readDailyGoals(text);
    return !text.empty();
}

int DailyTaskData::getWinNum() const {
    // The goals are looked up from 0, so the first day asks for 0.
    const auto found = _goals.find(getNowDay() - 1);
    return found == _goals.end() ? 0 : found->second;
}

// ---- The box

void DailyTaskData::initHAwardMes() {
    // The key holds the round and the day, as in "2_5", so a new day starts with its own mark.
    if (isDailyTrigger()) _hAwardGot = flag(ofToday(BoxEarned));
}

void DailyTaskData::getTodayHAward() {
    _hAwardGot = true;
    store(ofToday(BoxEarned), true);
}

void DailyTaskData::hAwardBoxOpened() {
    if (isDailyTrigger()) store(ofToday("STORAGE_KEY_HAWARD_BOX"), true);
}

// ---- Plots and snapshots

const _plotdata* DailyTaskData::plot(const char* kind, int day) const {
    const _plotdata4Day* ofDay = dailyConfig().getPlots(day);
    if (!ofDay) return nullptr;
    const auto found = ofDay->plots.find(kind);
    // A kind without lines counts as none, so a plot that is handed out has at least one.
    return found == ofDay->plots.end() || found->second.lines.empty() ? nullptr : &found->second;
}

void DailyTaskData::getSnapshotsFnCollected(std::vector<std::string>& out, int round, int minCount) const {
    const int count = std::max(getSnapshotsCollected(round), minCount);
    if (count < 1) return;
    dailyConfig().getSnapshotsFNs(out, round);
    // Only ever shortens. With 2 collected, a `minCount` of 3 and an album of 5, 3 remain. The cut
    // applies to the whole list, including what it held before the call.
    out.resize(std::min(out.size(), size_t(count)));
}

}  // namespace actlib
