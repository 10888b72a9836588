/*
 * Answers questions about one round of the list that `init` has read. The lookups go through
 * `round`, and give null, 0 or an empty value when it finds none, so they can be asked before a
 * file is loaded. A screen is found by its class name and then by day, where a condition holds
 * until the next one's day.
 */
#include "ActivityLib/Daily/DailyTaskConfig.h"

#include <algorithm>

namespace actlib {

namespace {

template <class Record>
const Record* ofDay(const std::map<int, Record>& days, int day) {
    const auto found = days.find(day);
    return found == days.end() ? nullptr : &found->second;
}

}  // namespace

DailyTaskConfig* DailyTaskConfig::getInstance() {
    // Never deleted, so it can still be used while other statics are destroyed at exit.
    static auto* const config = new DailyTaskConfig;
    return config;
}

const _dailyConfig* DailyTaskConfig::round(int index) const {
    // With two rounds and the second current, index 1 gives the first, while -1 or 5 gives the
    // second.
    for (const int each : {index, _current})
        if (each >= 1 && each <= getRoundSize()) return &_rounds[size_t(each - 1)];
    return nullptr;
}

const _plotdata4Day* DailyTaskConfig::getPlots(int day) const {
    return round() ? ofDay(round()->plotTasks, day) : nullptr;
}

bool DailyTaskConfig::isNeedPlotDay(int day) const {
    // Plots that aren't null prove that there is a round to dereference.
    return getPlots(day) && std::ranges::count(round()->awardDays, day) == 0;
}

const SnapshotInfo* DailyTaskConfig::getSnapshots(int day) const {
    return round() ? ofDay(round()->snapshots, day) : nullptr;
}

int DailyTaskConfig::getFirstSnapshotDay() const {
    if (!round()) return 0;
    // Skips entries for day 0 or less.
    const auto first = round()->snapshots.upper_bound(0);
    return first == round()->snapshots.end() ? 0 : first->first;
}

void DailyTaskConfig::getSnapshotsFNs(std::vector<std::string>& out, int index) const {
    if (!round(index)) return;
    // A period of 8 gives the pictures of days 1 to 7, in order of days.
    for (const auto& [day, snapshot] : round(index)->snapshots)
        if (day >= 1 && day < round(index)->period) out.push_back(snapshot.snap_big);
}

_uicondition DailyTaskConfig::condition(Text className, int day, int index) const {
    if (!round(index)) return {};
    const auto& resources = round(index)->uiResources;
    const auto found = std::ranges::find(resources, className, &_uiresourse::className);
    if (found == resources.end()) return {};
    // With conditions for days 1 and 4, day 3 finds the 4 and steps back to the 1. Day 0 finds the
    // beginning, and gets the empty one.
    const auto later = std::ranges::upper_bound(found->conditions, day, {}, &_uicondition::effectDay);
    return later == found->conditions.begin() ? _uicondition() : *std::prev(later);
}

std::string DailyTaskConfig::getConfigInfo(Text className, int day, int index, Text nodeName) const {
    const _uicondition chosen = condition(className, day, index);
    if (nodeName.empty()) return chosen.ccbiName;
    // Of several entries for one node, the last counts.
    std::string last;
    for (const _uiReplace& each : chosen.replaceArray)
        if (each.nodeName == nodeName) last = each.resName;
    return last;
}

}  // namespace actlib
