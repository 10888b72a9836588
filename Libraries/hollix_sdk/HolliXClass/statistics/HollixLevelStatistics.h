#pragma once

#include <array>
#include <map>
#include <string>
#include <vector>

#include "base/Clock.h"
#include "hollix_sdk/HolliXClass/statistics/tables/LevelActionStatistics.h"
#include "json/Value.h"

/// What kind of replay is sent. The gateway gets the number as it is; the shell sends 1.
using REPLAY_STATE = int;

/// Where the game tells the SDK how its levels go. Each hook passes that on to counters, ads and the user record, sends
/// a record if the player is sampled, and writes the table of attempts.
///
/// `type` is the player's group. The numbered values are the game's own; the first of a finish is its moves.
class HollixLevelStatistics {
    using Text = const std::string&;
    using List = const std::vector<int>&;

public:
    using Details = std::map<std::string, json::Value>;

    static HollixLevelStatistics* getInstance();

    void levelStart_statistics(int type, int level) { handle({type, level, LEVEL_START}); }
    void levelFinish_statistics(int type, int level, int v1, int v2, int v3, int v4, int v5, Text replay,
                                const Details& details) {
        handle({type, level, LEVEL_FINISH, {v1, v2, v3, v4, v5}, replay, details});
    }
    void levelFail_statistics(int type, int level, int v4, int v5, Text replay, const Details& details) {
        handle({type, level, LEVEL_FAIL, {0, 0, 0, v4, v5}, replay, details});
    }
    void levelQuit_statistics(int type, int level, int v4, int v5, Text replay, const Details& details) {
        handle({type, level, LEVEL_QUIT, {0, 0, 0, v4, v5}, replay, details});
    }
    void levelReplay_statistics(int type, int level, int v4, int v5, Text replay, const Details& details) {
        handle({type, level, LEVEL_REPLAY, {0, 0, 0, v4, v5}, replay, details});
    }

    // ---- The same with up to 60 numbers and one more, in place of the level's spares

    void levelStart_statistics_v2(int type, int level, List list, int extra) {
        handle({type, level, LEVEL_START, {}, "", {}, sparesOf(list, extra)});
    }
    void levelFinish_statistics_v2(int type, int level, int v1, int v2, int v3, int v4, int v5, Text replay, List list,
                                   int extra, const Details& details) {
        handle({type, level, LEVEL_FINISH, {v1, v2, v3, v4, v5}, replay, details, sparesOf(list, extra)});
    }
    void levelFail_statistics_v2(int type, int level, int v4, int v5, Text replay, List list, int extra,
                                 const Details& details) {
        handle({type, level, LEVEL_FAIL, {0, 0, 0, v4, v5}, replay, details, sparesOf(list, extra)});
    }
    void levelQuit_statistics_v2(int type, int level, int v4, int v5, Text replay, List list, int extra,
                                 const Details& details) {
        handle({type, level, LEVEL_QUIT, {0, 0, 0, v4, v5}, replay, details, sparesOf(list, extra)});
    }
    void levelReplay_statistics_v2(int type, int level, int v4, int v5, Text replay, List list, int extra,
                                   const Details& details) {
        handle({type, level, LEVEL_REPLAY, {0, 0, 0, v4, v5}, replay, details, sparesOf(list, extra)});
    }

    /// A start without its row, and a row alone.
    void statistics_event_with_level(int type, int level) { _levelInfoEvent({type, level, LEVEL_START}); }
    void _levelAction_statistics(int type, int level, LEVEL_STATE state);

    /// What the player did, as one text. It goes only if the player is sampled.
    void statistics_uploadReplay(int type, int level, REPLAY_STATE state, Text replay, int v1, int v2, int v3, int v4,
                                 int v5, int v6, int v7, int v8);
    /// The local midnight before the first record, which the first call fixes.
    static int64_t getUpladReplayFirstTime();

    /// When the running level began; -1 outside of one.
    int getCurEnterLevelTimeSec() const { return _curEnterLevelTimeSec; }
    void setCurEnterLevelTimeSec(int time) { _curEnterLevelTimeSec = time; }

    // ---- Numbers that go with every record: 50 of the level and 6 of the player. Other indexes change nothing.

    int* getLevelGameSpareList() { return _levelGameSpare.data(); }
    int* getPlayerGameSpareList() { return _playerGameSpare.data(); }
    void setLevelGameSpareForIndex(int index, int value);
    void setPlayerGameSpareForIndex(int index, int value);

private:
    struct Event {
        int type, level;
        LEVEL_STATE kind;
        std::array<int, 5> values = {};
        std::string replay = {};
        Details details = {};
        std::vector<int> spares = {};  ///< Empty: the level's own.
    };

    static std::vector<int> sparesOf(std::vector<int> list, int extra);
    void handle(const Event& event);
    void _levelInfoEvent(const Event& event);
    static void count(const Event& event);
    int takeDuration(const Event& event);
    void send(const Event& event, int duration) const;
    json::List levelPart(const Event& event, int duration, int age) const;
    json::List playerPart(const Event& event, int age) const;

    std::array<int, 50> _levelGameSpare{};
    std::array<int, 6> _playerGameSpare{};
    int _curEnterLevelTimeSec = -1;
    base::clock::Moment _levelStart = base::clock::Moment::now();
};
