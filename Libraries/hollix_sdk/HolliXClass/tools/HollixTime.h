#pragma once

#include <atomic>
#include <mutex>

#include "base/Clock.h"
#include "hollix_sdk/HolliXClass/tools/HollixTimeInfo.h"

/// A clock that the player can't set: a time server's last answer, and the time that has passed since. It asks every
/// 100 s until it has an answer, and every 500 s from then on. Before the first, it goes by the device's time at start.
class HollixTime {
public:
    /// The first call belongs to the main thread; then any thread may read the clock.
    static HollixTime* getInstance();

    /// The device's own clock, in seconds since 1970.
    static int64_t getClientTimestamp();
    HollixTimeInfo getTimeInfo() const;

    /// Asks the server on a thread that nobody waits for, unless a question is under way.
    void calibrateTime();

private:
    struct Base {
        int64_t time;
        base::clock::Moment taken;
        bool hasSynced;
    };

    HollixTime();
    void tick();
    void workerFunction();
    bool _updateTimeInfoWithServer();

    mutable std::mutex _mutex;
    Base _base;
    std::atomic<bool> _calibrating = false;
    int _tickCount = 0;
};
