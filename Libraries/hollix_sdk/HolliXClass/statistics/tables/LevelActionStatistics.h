#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "base/Clock.h"

/// What happens to a level. The numbers are stored and sent.
enum LEVEL_STATE : int { LEVEL_START = 1, LEVEL_FINISH = 2, LEVEL_FAIL = 3, LEVEL_QUIT = 4, LEVEL_REPLAY = 5 };

/// One attempt at a level. Times are the device's seconds, and the background counts as play.
struct LevelAction {
    static constexpr int NeverStarted = -1, Interrupted = 0;

    int level_id = 0;
    int level_type = 0;
    int start_time = 0;
    int end_time = 0;
    int end_state = NeverStarted;  ///< `NeverStarted`, or another end, or a `LEVEL_STATE`.
    int play_time = 0;
};

/// A row for each attempt, by the second of its start. What can't be written, and the attempt that runs when the game
/// goes to the background, wait in the settings for the next launch. When the database fails, a count is 0.
class LevelActionStatistics {
public:
    static LevelActionStatistics* getInstance();

    /// Levels below 1 get no row, and neither does an end without a start.
    void levelActionHandle(int levelType, int levelId, int state);
    void onPause();

    // ---- Levels that were completed: won or failed

    int getLevelCountInDay() const;
    int getLevelCountInDayUTC() const;
    int getSessionLevelCount() const;
    /// Dates of UTC.
    int getLevelFinishedDays() const;

    // ---- Ranges include both ends

    int getTotalLevelOpenNum(int64_t from, int64_t to) const;
    int getTotalLevelFinishNum(int64_t from, int64_t to) const;
    int getTotalLevelFinishDistinctNum(int64_t from, int64_t to) const;
    int getTotalLevelPlayTime() const;
    int getTotalLevelPlayTime(int fromId, int toId) const;
    std::vector<LevelAction> _queryLevelAction(int fromId, int toId) const;
    /// The newest that ended, took more than 20 s and had an id below 10,000.
    std::vector<LevelAction> getLastLevelAction(int count) const;

    void testRecreateTable();
    void testPrintData(const LevelAction&) const {}

private:
    void _init();
    void _setScheduler();
    void _levelStartHandle(int levelType, int levelId);
    void _levelEndHandle(int levelId, int state);

    LevelAction endedNow(int state) const;

    LevelAction _levelAction;
    base::clock::Moment _start = base::clock::Moment::now();
};
