#pragma once

#include <condition_variable>
#include <functional>
#include <future>
#include <map>
#include <memory>
#include <mutex>
#include <thread>
#include <vector>

#include "base/Busy.h"

namespace HollixSDK {

/// A few threads for work that may take long. The highest priority runs first, and among equals the oldest task. The
/// pool knows nothing of the main thread: a task posts there what it has to tell.
class ThreadPool {
public:
    /// With two workers. At the program's end it drops what waits, and nobody waits for what runs.
    static ThreadPool& shared();

    explicit ThreadPool(unsigned count);
    /// Runs all that was submitted first.
    ~ThreadPool();

    /// From any thread. The future holds the result, or what was thrown; it may be dropped.
    template <class Function, class... Arguments>
    auto submit(int priority, Function&& function, Arguments&&... arguments) {
        auto call = std::bind_front(std::forward<Function>(function), std::forward<Arguments>(arguments)...);
        const auto task = std::make_shared<std::packaged_task<decltype(call())()>>(std::move(call));
        auto future = task->get_future();
        enqueue(priority, [task] { (*task)(); });
        return future;
    }

private:
    struct Task {
        base::Busy busy;
        std::function<void()> func;
    };
    using Queue = std::multimap<int, Task, std::greater<>>;

    void enqueue(int priority, std::function<void()> func);
    /// Waits for one. Empty when the pool stops and none is left.
    Queue::node_type takeTask();
    void workerThreadFunc();
    void dropWaiting();
    void finish();

    std::mutex _queueMutex;
    std::condition_variable _condition;
    Queue _tasks;
    bool _stop = false;
    std::vector<std::thread> _workers;
};

}  // namespace HollixSDK
