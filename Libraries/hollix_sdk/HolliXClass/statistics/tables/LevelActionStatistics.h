#pragma once

/// Stand-in: the table of attempts at levels.
class LevelActionStatistics {
public:
    static LevelActionStatistics* getInstance() {
        static LevelActionStatistics instance;
        return &instance;
    }

    void onPause() {}
};
