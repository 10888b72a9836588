#include "hollix_sdk/HolliXClass/hot_update/AsyncWorker.h"

void AsyncWorker::submitTask(std::function<void()> task) {
    const std::lock_guard guard(_mutex);
    if (_isStopped) return;
    _tasks.push_back(std::move(task));
    if (_busy) return;
    _busy.emplace();
    if (!_thread) _thread.emplace();
    _thread->post([this] { run(); });
}

bool AsyncWorker::isBusy() const {
    const std::lock_guard guard(_mutex);
    return _busy.has_value();
}

void AsyncWorker::cancelPendingTasks(std::optional<double> patience) {
    std::unique_lock guard(_mutex);
    _isStopped = true;
    _tasks.clear();
    const auto isIdle = [this] { return !_busy; };
    if (!patience)
        _becameIdle.wait(guard, isIdle);
    else if (!_becameIdle.wait_for(guard, std::chrono::duration<double>(*patience), isIdle))
        return;
    _thread.reset();
}

void AsyncWorker::run() {
    std::unique_lock guard(_mutex);
    while (!_tasks.empty()) {
        const std::function<void()> task = std::move(_tasks.front());
        _tasks.pop_front();
        guard.unlock();
        task();
        guard.lock();
    }
    _busy.reset();
    _becameIdle.notify_all();
}
