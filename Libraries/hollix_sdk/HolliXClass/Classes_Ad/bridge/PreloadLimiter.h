#pragma once

#include <deque>
#include <functional>

namespace ad {

/// Spreads requests to the networks out: one every 0.6 s, in the order in which they came. The first waits as long.
class PreloadLimiter {
public:
    static PreloadLimiter* getInstance();

    void addTask(const std::function<void()>& task);
    /// Runs the oldest, which may add more.
    void processTask(float dt);
    size_t countTasks() const { return _tasks.size(); }

private:
    std::deque<std::function<void()>> _tasks;
    bool _isRunning = false;
};

}  // namespace ad
