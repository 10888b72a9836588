#pragma once

#include <functional>
#include <memory>
#include <string_view>

namespace engine {

class Node;

/// Runs jobs by name and once a frame. A job belongs to a target, which may be any object and is not retained.
///
/// What is scheduled during a frame runs in the next one at the earliest. A job may cancel anything, itself included,
/// and delete its target.
class Scheduler {
public:
    using Job = std::function<void(float dt)>;
    static constexpr unsigned Forever = ~0u;

    struct Timing {
        float interval = 0;         ///< Seconds between two runs; 0 runs every frame.
        unsigned repeat = Forever;  ///< So many runs after the first.
        float delay = 0;            ///< Until the first run. 0 means the next frame.
        bool paused = false;
    };

    Scheduler();
    ~Scheduler();

    /// Replaces a job of the same target and key.
    void schedule(Job job, const void* target, std::string_view key, const Timing& timing);

    /// For ever; the first run comes after one interval.
    void schedule(Job job, const void* target, std::string_view key, float interval, bool paused = false);

    /// The job is gone before it runs, so it may schedule its own key again.
    void scheduleOnce(Job job, const void* target, std::string_view key, float delay);

    /// Every frame, lowest priority first; jobs by key count as 0. Asking twice changes nothing.
    void scheduleUpdate(Job job, const void* target, int priority = 0, bool paused = false);

    bool isScheduled(const void* target, std::string_view key) const;
    void unschedule(const void* target, std::string_view key);
    void unscheduleUpdate(const void* target);
    void unscheduleAll(const void* target);

    void pause(const void* target);
    void resume(const void* target);
    bool isPaused(const void* target) const;

    /// From any thread. Runs later on the main thread, never inside the call, in the order of the calls.
    void runOnMainThread(std::function<void()> work);

    /// Runs `work` on a worker, after earlier work of the same queue, then `done` on the main thread.
    void runAsync(std::string_view queue, std::function<void()> work, std::function<void()> done = nullptr);

    /// One frame: first what other threads posted, then the jobs.
    void update(float dt);

private:
    struct State;
    std::unique_ptr<State> _state;
};

}  // namespace engine
