#pragma once

#include <condition_variable>
#include <deque>
#include <functional>
#include <mutex>
#include <thread>

namespace base {

/// Does jobs one after another, in the order of the calls, on a thread of its own.
class Worker {
public:
    Worker();
    /// Finishes what was posted.
    ~Worker();

    void post(std::function<void()> job);

    /// Waits until all jobs are done and runs `work` on this thread, while later ones wait. On the worker itself it
    /// runs at once.
    void runBetweenJobs(const std::function<void()>& work);

private:
    void loop();

    std::mutex _mutex;
    std::condition_variable _changed;
    std::deque<std::function<void()>> _jobs;
    bool _isBusy = false, _isEnding = false;
    std::thread _thread;
};

}  // namespace base
