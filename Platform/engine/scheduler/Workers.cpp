#include "engine/scheduler/Workers.h"

#include <condition_variable>
#include <deque>
#include <thread>

namespace engine {

class Workers::Worker {
public:
    ~Worker() {
        {
            const std::lock_guard lock(_mutex);
            _ending = true;
        }
        _changed.notify_all();
        _thread.join();
    }

    void run(std::function<void()> work) {
        {
            const std::lock_guard lock(_mutex);
            _works.push_back(std::move(work));
        }
        _changed.notify_all();
    }

    void finish() {
        std::unique_lock lock(_mutex);
        _changed.wait(lock, [this] { return _works.empty() && !_busy; });
    }

private:
    void loop() {
        std::unique_lock lock(_mutex);
        while (true) {
            _changed.wait(lock, [this] { return !_works.empty() || _ending; });
            if (_works.empty()) return;
            _busy = true;
            std::function<void()> work = std::move(_works.front());
            _works.pop_front();
            lock.unlock();
            work();
            work = nullptr;
            lock.lock();
            _busy = false;
            _changed.notify_all();
        }
    }

    std::mutex _mutex;
    std::condition_variable _changed;
    std::deque<std::function<void()>> _works;
    bool _busy = false, _ending = false;
    std::thread _thread{&Worker::loop, this};
};

Workers::Workers() = default;
Workers::~Workers() = default;

void Workers::run(std::string_view queue, std::function<void()> work) {
    const std::lock_guard lock(_mutex);
    auto found = _workers.find(queue);
    if (found == _workers.end()) found = _workers.emplace(queue, std::make_unique<Worker>()).first;
    found->second->run(std::move(work));
}

void Workers::finish(std::string_view queue) {
    std::unique_lock lock(_mutex);
    const auto found = _workers.find(queue);
    if (found == _workers.end()) return;
    Worker& worker = *found->second;
    lock.unlock();
    worker.finish();
}

void Workers::finish() {
    std::unique_lock lock(_mutex);
    for (auto& [queue, worker] : _workers) {
        // Workers are never taken away, and what a worker does may ask for another.
        lock.unlock();
        worker->finish();
        lock.lock();
    }
}

}  // namespace engine
