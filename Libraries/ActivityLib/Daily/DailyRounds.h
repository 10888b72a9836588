#pragma once

#include <map>
#include <string>
#include <vector>

#include "engine/values/Geometry.h"

/// What the daily task's file says of its rounds. Days count from 1, and only those that the player has finished.
namespace actlib {

struct _plotdata {
    std::vector<std::string> lines;
};

struct _plotdata4Day {
    std::map<std::string, _plotdata> plots;  ///< By their kind: "enter", "finish", "reward".
};

struct SnapshotInfo {
    std::string res;  ///< The scene of its card.
    std::string snap_big;
    std::string snap_small;
};

struct _uiReplace {
    std::string nodeName;
    std::string resName;
};

/// How a screen looks from one day on.
struct _uicondition {
    int effectDay = 0;
    std::string ccbiName;
    std::vector<_uiReplace> replaceArray;
    engine::Vec2 offset;
    float scale = 1;
};

struct _uiresourse {
    std::string className;
    std::vector<_uicondition> conditions;  ///< By their days.
};

struct _dailyConfig {
    int period = 0;  ///< The album holds the snapshots of the days before this one.
    int triLevel = 0;
    std::vector<int> awardDays;
    int finishAllDays = 0;
    std::string offsetCenterItem;
    std::map<int, _plotdata4Day> plotTasks;
    std::map<int, SnapshotInfo> snapshots;
    std::string hiddenReward;
    std::vector<_uiresourse> uiResources;
    std::string eventConfig;
};

/// None, with a line in the log, of a file that can't be read or can't work.
std::vector<_dailyConfig> readDailyRounds(const std::string& file);
/// The number under "num" for each day. Empty for a text that is no object.
std::map<int, int> readDailyGoals(const std::string& text);

}  // namespace actlib
