#pragma once

#include "ActivityLib/Base/values/StoredValues.h"
#include "ActivityLib/Daily/DailyTaskConfig.h"
#include "base/Numbers.h"

namespace actlib {

enum class DailyRoundState { None, Unused, Open, Expired, Finished };

/// What the daily task remembers, and its calendar. Every change is stored at once.
///
/// A round is open, is triggered, and ends after 31 days or on the day after its last task. The second one is triggered
/// by the end of the first; all others by a won level.
class DailyTaskData : private StoredValues {
public:
    static constexpr int MostDays = 31;

    static DailyTaskData* getInstance();
    void init(const std::string& fileName);
    /// Ends the round when its time has come.
    void refreshData();

    // ---- Rounds

    int getRoundIdx() const { return number("STR_DAILY_INDEX", 1); }
    DailyRoundState getRoundState(int round) const;
    void setRoundState(int round, DailyRoundState state);
    bool isDailyTrigger() const { return flag("STORAGE_KEY_DAILY_TRIGGER"); }
    void setTriggerDaily(bool on);
    bool isFinished() const { return getTotalFinish() >= dailyConfig().getTotalDays2Finish(); }
    void startANewRound();
    void dailyRoundFinish(bool next);

    // ---- Days

    /// From 0; less before the round's first day, to which the device's date can go back, and after its last.
    int getTodayIndex() const { return dayIndex() < MostDays ? dayIndex() : -1; }
    /// From 1, which it also is before the round.
    int getNowDay() const { return isDailyTrigger() ? std::min(dayIndex(), MostDays) + 1 : 1; }
    int getDaysLeft() const { return std::min(MostDays + 1 - getNowDay(), MostDays); }
    /// How many of them the player may still miss.
    int getSpareDays() const { return getDaysLeft() + getTotalFinish() - dailyConfig().getTotalDays2Finish(); }
    int getTotalFinish() const { return number("STORAGE_KEY_TOTAL_DAY"); }
    /// -1 means today.
    bool isTodayFinish(int dayIndex = -1) const;
    /// Each call counts a day.
    void todayFinish();
    /// Set by a day's first finish, until the bar has shown it.
    bool getFirstFinish() const { return _firstFinish; }
    void setFirstFinish(bool first) { _firstFinish = first; }
    int getCntAwardUntilDay(int days) const;
    /// For tools: days that are added to the calendar.
    int getOffsetDay() const { return number("STORAGE_KEY_OFFSET_DAY"); }
    void addOffsetDay() { store("STORAGE_KEY_OFFSET_DAY", base::addClamped(getOffsetDay(), 1)); }

    /// Reads "dailyGoal.json". False when that is empty or missing.
    bool initGoalInLvMes();
    int getWinNum() const;

    // ---- Stars, and the box that one more win earns

    bool needShowStar() const { return flag("STR_SHOW_STAR"); }
    void setShowStar(bool owed) { store("STR_SHOW_STAR", owed); }
    void initHAwardMes();
    bool isTodayHAwardGot() const { return _hAwardGot; }
    void getTodayHAward();
    bool isHAwardBoxOpened() const { return isDailyTrigger() && flag(ofToday("STORAGE_KEY_HAWARD_BOX")); }
    void hAwardBoxOpened();

    // ---- Plots, each null when there is none, and marks of the flow

    const _plotdata* plotWhileEnter(int day) const { return plot("enter", day); }
    const _plotdata* plotWhileFinish(int day) const { return plot("finish", day); }
    const _plotdata* plotAfterReward(int day) const { return plot("reward", day); }
    bool getVar4Day(const std::string& name, int n) const { return flag(numbered("Daily_" + name + "_", n)); }
    void setVar4Day(const std::string& name, int n, bool value) { store(numbered("Daily_" + name + "_", n), value); }

    // ---- Snapshots. Round 0 is the current one.

    int getSnapshotsCollected(int round) const { return number(snapshotsKey(round)); }
    void snapshotCollected(int round) { store(snapshotsKey(round), base::addClamped(getSnapshotsCollected(round), 1)); }
    /// Appends the album's pictures, and cuts the list to those collected, but to no less than `minCount`.
    void getSnapshotsFnCollected(std::vector<std::string>& out, int round, int minCount) const;
    bool isSnapshotsOpened() const { return flag("STORAGE_KEY_SNAPSHOTS_OPENED"); }
    void snapshotsOpened() { store("STORAGE_KEY_SNAPSHOTS_OPENED", true); }
    bool snapshotUnlockedAlready(const std::string& name) const { return flag("daily.sanp_" + name); }
    void unlockSnapshot(const std::string& name) { store("daily.sanp_" + name, true); }

private:
    DailyTaskData() : StoredValues("") {}

    static std::string numbered(const std::string& key, int n) { return key + std::to_string(n); }
    std::string ofToday(const char* key) const { return numbered(numbered(key, getRoundIdx()) + "_", getNowDay()); }
    std::string snapshotsKey(int round) const {
        return numbered("STORAGE_KEY_CNT_SNAPSHOTS", round == 0 ? getRoundIdx() : round);
    }
    void bringBackFromFuture();
    int today() const;
    int dayIndex() const;
    const _plotdata* plot(const char* kind, int day) const;

    std::map<int, int> _goals;
    bool _firstFinish = false, _hAwardGot = false;
};

inline DailyTaskData& dailyData() {
    return *DailyTaskData::getInstance();
}

}  // namespace actlib
