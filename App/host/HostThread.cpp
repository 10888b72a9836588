/*
 * Runs posted jobs one after another on a thread of its own. post files each job under its due
 * time, and loop takes the earliest once that time has come. One mutex guards the queue and both
 * flags, and one condition variable carries the wake-ups in both directions.
 */
#include "host/HostThread.h"

#include "base/Busy.h"
#include "base/Clock.h"

namespace desktop {

HostThread::HostThread() : _thread([this] { loop(); }) {}

void HostThread::post(double delay, std::function<void()> job) {
    const std::lock_guard guard(_mutex);
    _jobs.emplace(base::clock::monotonicSeconds() + delay, std::move(job));
    _changed.notify_all();
}

void HostThread::finishWhatIsDue() {
    if (!base::clock::isStepped()) return;
    std::unique_lock guard(_mutex);
    if (!hasDueJob()) return;
    const base::Busy busy;
    // The loop clears this flag only when no due job is left, so a job that another one posts with
    // no delay is finished here too.
    _isAwaited = true;
    _changed.notify_all();
    _changed.wait(guard, [this] { return !_isAwaited || _isEnding; });
}

void HostThread::stop() {
    {
        const std::lock_guard guard(_mutex);
        _isEnding = true;
        _changed.notify_all();
    }
    if (_thread.joinable()) _thread.join();
}

bool HostThread::hasDueJob() const {
    constexpr double Rounding = 1e-5;  // sixty frames are a second
    // Needs _mutex. With the allowance, a job due at 0.05 still runs in a step whose sum is
    // 0.049995.
    return !_jobs.empty() && _jobs.begin()->first <= base::clock::monotonicSeconds() + Rounding;
}

void HostThread::loop() {
    std::unique_lock guard(_mutex);
    while (!_isEnding) {
        const bool isStepped = base::clock::isStepped();
        if (hasDueJob() && (_isAwaited || !isStepped)) {
            std::function<void()> job = std::move(_jobs.extract(_jobs.begin()).mapped());
            guard.unlock();
            // Without the lock, a job may post further ones. Its captures are destroyed here too,
            // before the lock is taken again.
            std::exchange(job, nullptr)();
            guard.lock();
        } else if (std::exchange(_isAwaited, false)) {
            _changed.notify_all();
        } else if (isStepped || _jobs.empty()) {
            _changed.wait(guard);
        } else {
            const double rest = _jobs.begin()->first - base::clock::monotonicSeconds();
            _changed.wait_for(guard, std::chrono::duration<double>(std::min(rest, 3600.0)));
        }
    }
}

}  // namespace desktop
