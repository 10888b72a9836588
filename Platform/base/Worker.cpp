/*
 * Runs queued jobs on one thread. `_isBusy` says that somebody is working outside the lock, be it
 * the thread or a caller of `runBetweenJobs`, and both wait until it is false.
 */
#include "base/Worker.h"

namespace base {

Worker::Worker() : _thread([this] { loop(); }) {}

Worker::~Worker() {
    {
        std::lock_guard guard(_mutex);
        _isEnding = true;
    }
    _changed.notify_all();
    _thread.join();
}

void Worker::post(std::function<void()> job) {
    {
        std::lock_guard guard(_mutex);
        _jobs.push_back(std::move(job));
    }
    _changed.notify_all();
}

void Worker::runBetweenJobs(const std::function<void()>& work) {
    if (std::this_thread::get_id() == _thread.get_id()) return work();
    std::unique_lock guard(_mutex);
    _changed.wait(guard, [this] { return !_isBusy && _jobs.empty(); });
    _isBusy = true;
    guard.unlock();
    work();
    guard.lock();
    _isBusy = false;
    guard.unlock();
    _changed.notify_all();
}

void Worker::loop() {
    std::unique_lock guard(_mutex);
    while (true) {
        _changed.wait(guard, [this] { return !_isBusy && (_isEnding || !_jobs.empty()); });
        // An empty queue here means that the worker is ending; jobs still queued are done first.
        if (_jobs.empty()) return;
        std::function<void()> job = std::move(_jobs.front());
        _jobs.pop_front();
        _isBusy = true;
        guard.unlock();
        job();
        // Destroys what the job captured before the worker counts as idle, and outside the lock,
        // so that a destructor may call `post`.
        job = nullptr;
        guard.lock();
        _isBusy = false;
        _changed.notify_all();
    }
}

}  // namespace base
