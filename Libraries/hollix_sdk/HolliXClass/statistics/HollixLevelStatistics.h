#pragma once

#include <map>
#include <string>

#include "json/Value.h"

/// Stand-in: counts how levels go, by the player's group.
class HollixLevelStatistics {
public:
    using Details = std::map<std::string, json::Value>;

    static HollixLevelStatistics* getInstance();

    void levelStart_statistics(int group, int level);
    void levelFinish_statistics(int group, int level, int a, int b, int c, int d, int e, const std::string& text,
                                const Details& details);
    void levelFail_statistics(int group, int level, int a, int b, const std::string& text, const Details& details);
    void levelQuit_statistics(int group, int level, int a, int b, const std::string& text, const Details& details);
    void levelReplay_statistics(int group, int level, int a, int b, const std::string& text, const Details& details);

    /// When the running level began; -1 outside of one.
    int getCurEnterLevelTimeSec() const { return -1; }

    /// What the player did since the start, as one text.
    void statistics_uploadReplay(int group, int a, int b, const std::string& history, int lives, int seconds, int coins,
                                 int c, int d, int e, int f, int g);
};
