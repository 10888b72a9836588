#include "hollix_sdk/HolliXClass/tools/ThreadPool.h"

#include <cstdio>
#include <cstdlib>

namespace HollixSDK {

ThreadPool& ThreadPool::shared() {
    static ThreadPool* const pool = [] {
        std::atexit([] { shared().dropWaiting(); });
        return new ThreadPool(2);
    }();
    return *pool;
}

ThreadPool::ThreadPool(unsigned count) {
    try {
        while (_workers.size() < count) _workers.emplace_back([this] { workerThreadFunc(); });
    } catch (...) {
        finish();
        throw;
    }
}

ThreadPool::~ThreadPool() {
    finish();
}

void ThreadPool::enqueue(int priority, std::function<void()> func) {
    const std::lock_guard guard(_queueMutex);
    _tasks.emplace(priority, Task{{}, std::move(func)});
    _condition.notify_one();
}

ThreadPool::Queue::node_type ThreadPool::takeTask() {
    std::unique_lock guard(_queueMutex);
    _condition.wait(guard, [this] { return _stop || !_tasks.empty(); });
    return _tasks.empty() ? Queue::node_type() : _tasks.extract(_tasks.begin());
}

void ThreadPool::workerThreadFunc() {
    while (const auto task = takeTask()) {
        try {
            task.mapped().func();
        } catch (const std::exception& problem) {
            std::fprintf(stderr, "Task threw an exception: %s\n", problem.what());
        } catch (...) {
            std::fputs("Task threw an unknown exception.\n", stderr);
        }
    }
}

void ThreadPool::dropWaiting() {
    Queue dropped;
    const std::lock_guard guard(_queueMutex);
    dropped.swap(_tasks);
}

void ThreadPool::finish() {
    {
        const std::lock_guard guard(_queueMutex);
        _stop = true;
    }
    _condition.notify_all();
    for (std::thread& worker : _workers) worker.join();
}

}  // namespace HollixSDK
