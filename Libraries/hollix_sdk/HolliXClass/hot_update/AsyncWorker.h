#pragma once

#include <condition_variable>
#include <deque>
#include <functional>
#include <mutex>
#include <optional>

#include "base/Busy.h"
#include "base/Worker.h"

/// A worker that tells whether it is busy and can drop what waits. Its thread starts with its first task.
class AsyncWorker {
public:
    ~AsyncWorker() { cancelPendingTasks(); }

    void submitTask(std::function<void()> task);
    /// Whether a task waits or runs.
    bool isBusy() const;

    /// Drops what waits, takes no more, and waits for the running task, at most so many real seconds.
    void cancelPendingTasks(std::optional<double> patience = std::nullopt);

private:
    void run();

    mutable std::mutex _mutex;
    std::condition_variable _becameIdle;
    std::deque<std::function<void()>> _tasks;
    bool _isStopped = false;
    std::optional<base::Busy> _busy;  ///< One for all tasks: while the first pauses, the others aren't due either.
    std::optional<base::Worker> _thread;
};
