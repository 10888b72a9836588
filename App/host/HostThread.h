#pragma once

#include <condition_variable>
#include <functional>
#include <map>
#include <mutex>
#include <thread>

namespace desktop {

/// Does jobs when the program's clock has come to their time, those of one time in the order of the calls.
class HostThread {
public:
    HostThread();
    ~HostThread() { stop(); }

    void post(double delay, std::function<void()> job);

    /// A stepped clock wakes nobody: this lets the thread do what is due, and waits for it. Otherwise it does nothing.
    void finishWhatIsDue();

    /// Drops what waits.
    void stop();

private:
    void loop();
    bool hasDueJob() const;

    std::mutex _mutex;
    std::condition_variable _changed;
    std::multimap<double, std::function<void()>> _jobs;
    bool _isAwaited = false, _isEnding = false;
    std::thread _thread;
};

}  // namespace desktop
