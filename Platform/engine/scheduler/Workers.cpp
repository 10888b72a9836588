#include "engine/scheduler/Workers.h"

namespace engine {

void Workers::run(std::string_view queue, std::function<void()> work) {
    const std::lock_guard lock(_mutex);
    auto found = _workers.find(queue);
    if (found == _workers.end()) found = _workers.try_emplace(std::string(queue)).first;
    found->second.post(std::move(work));
}

void Workers::finish(std::string_view queue) {
    std::unique_lock lock(_mutex);
    const auto found = _workers.find(queue);
    if (found == _workers.end()) return;
    lock.unlock();
    found->second.runBetweenJobs([] {});
}

void Workers::finish() {
    std::unique_lock lock(_mutex);
    for (auto& [queue, worker] : _workers) {
        // Workers are never taken away, and what a worker does may ask for another.
        lock.unlock();
        worker.runBetweenJobs([] {});
        lock.lock();
    }
}

}  // namespace engine
