#pragma once

#include "ActivityLib/Daily/DailyRounds.h"

namespace actlib {

/// The rounds of the daily task, and what holds in the current one. Rounds count from 1. Pointers last until `init`.
class DailyTaskConfig {
public:
    using Text = const std::string&;

    static DailyTaskConfig* getInstance();

    void init(Text fileName) { _rounds = readDailyRounds(fileName); }
    void updateRoundIdx(int round) { _current = round; }
    int getRoundSize() const { return int(_rounds.size()); }

    // ---- The current round, which there may not be

    /// Below 0, no level starts it.
    int getTriLevel() const { return round() ? round()->triLevel : -1; }
    int getTotalDays2Finish() const { return round() ? round()->finishAllDays : 365; }
    bool bNeedFinish(int days) const { return round() && days == round()->finishAllDays; }
    const std::vector<int>* getAwardDays() const { return round() ? &round()->awardDays : nullptr; }
    std::string getOffsetItemName() const { return round() ? round()->offsetCenterItem : "OutOfRange"; }
    std::string getHiddenPre() const { return round() ? round()->hiddenReward : ""; }
    const _plotdata4Day* getPlots(int day) const;
    /// Whether the day has plots, and no award.
    bool isNeedPlotDay(int day) const;
    const SnapshotInfo* getSnapshots(int day) const;
    /// The first day with one, or 0.
    int getFirstSnapshotDay() const;

    bool hAwardEnabled() const { return true; }
    bool snapshotsEnabled() const { return true; }
    bool needFlyStar() const { return true; }

    // ---- Any round. One that there isn't, such as -1, means the current one.

    /// Appends the pictures of its album.
    void getSnapshotsFNs(std::vector<std::string>& out, int round) const;
    /// A screen's scene on that day, or with a node's name what takes that node's place. May be "".
    std::string getConfigInfo(Text className, int day, int round, Text nodeName) const;
    std::vector<_uiReplace> getReplaceArray(Text className, int day) const {
        return condition(className, day, -1).replaceArray;
    }
    engine::Vec2 getOffset(Text className, int day, int round) const { return condition(className, day, round).offset; }
    float getScale(Text className, int day, int round) const { return condition(className, day, round).scale; }

private:
    const _dailyConfig* round(int index = -1) const;
    /// An empty one when none fits.
    _uicondition condition(Text className, int day, int round) const;

    std::vector<_dailyConfig> _rounds;
    int _current = 0;
};

inline DailyTaskConfig& dailyConfig() {
    return *DailyTaskConfig::getInstance();
}

}  // namespace actlib
