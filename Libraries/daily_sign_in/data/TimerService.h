#pragma once

#include <functional>
#include <map>
#include <string>

namespace dsi_activity {

/// Timers that count the time of frames, so they stand still in the background. Their callbacks may add and cancel
/// timers; new ones count from the next frame on.
class TimerService {
public:
    static inline const std::string TIMER_SERVICE_SCHEDULE_KEY = "TimerServiceSchedule";

    static TimerService* create() { return new TimerService; }
    /// What is pending is dropped uncalled.
    void release() { delete this; }
    ~TimerService();

    /// From now on each frame calls `update`. Again is harmless.
    void launch();
    void update(const float& dt);

    /// Hears of every frame. Answers its id, or 0 for an empty callback.
    int registerTimer(const std::function<void(const float& dt)>& callback);
    void unregisterTimer(const int& id) { _timers.erase(id); }

    /// Answers its id, or 0 for an empty callback or a negative delay.
    int scheduleOnce(float delay, const std::function<void()>& callback);
    void cancelScheduleOnce(int id) { _oneShots.erase(id); }

private:
    struct OneShot {
        double remaining;  ///< A float that holds a day can't count sixtieths of a second.
        std::function<void()> callback;
    };

    int _nextId = 1;
    std::map<int, std::function<void(const float&)>> _timers;
    std::map<int, OneShot> _oneShots;
    bool _launched = false;
};

}  // namespace dsi_activity
