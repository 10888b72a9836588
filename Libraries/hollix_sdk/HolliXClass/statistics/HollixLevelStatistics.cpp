/*
 * Writes one line to the SDK log for each level event or replay history it is handed, and does
 * nothing further with them. The level hooks share one helper that needs just the group and the
 * level, so their other arguments stay unnamed.
 */
#include "hollix_sdk/HolliXClass/statistics/HollixLevelStatistics.h"

#include "base/Log.h"

namespace {

void note(const char* what, int group, int level) {
    // The level comes first in the text, so the arguments change places: group 2 and level 7 give
    // "level 7 started in group 2".
    base::log::info("sdk", "level %d %s in group %d", level, what, group);
}

}  // namespace

HollixLevelStatistics* HollixLevelStatistics::getInstance() {
    // Built on the first call, and the same object from then on.
    static HollixLevelStatistics statistics;
    return &statistics;
}

void HollixLevelStatistics::levelStart_statistics(int group, int level) {
    note("started", group, level);
}

void HollixLevelStatistics::levelFinish_statistics(int group, int level, int, int, int, int, int, const std::string&,
                                                   const Details&) {
    note("finished", group, level);
}

void HollixLevelStatistics::levelFail_statistics(int group, int level, int, int, const std::string&, const Details&) {
    note("failed", group, level);
}

void HollixLevelStatistics::levelQuit_statistics(int group, int level, int, int, const std::string&, const Details&) {
    note("quit", group, level);
}

void HollixLevelStatistics::levelReplay_statistics(int group, int level, int, int, const std::string&, const Details&) {
    note("replayed", group, level);
}

void HollixLevelStatistics::statistics_uploadReplay(int group, int, int, const std::string& history, int, int, int, int,
                                                    int, int, int, int) {
    base::log::info("sdk", "history of group %d: %s", group, history.c_str());
}
