#pragma once

/// Stand-in: launches and play time, day by day.
class GameTimeDataMonitor {
public:
    static GameTimeDataMonitor* getInstance() {
        static GameTimeDataMonitor instance;
        return &instance;
    }

    void onApplicationPause() {}
    void onApplicationResume() {}
    void onLeverStartOrEnd() {}
};
