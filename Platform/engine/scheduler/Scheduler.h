#pragma once

#include <functional>
#include <memory>
#include <string_view>

namespace engine {

class Node;

/// Runs jobs by name and once a frame. A job belongs to a target, which may be any object and is not retained.
///
/// What is scheduled during a frame runs in the next one at the earliest. A job may cancel anything, itself included,
/// and delete its target. Unknown targets and keys are harmless.
class Scheduler {
public:
    using Job = std::function<void(float dt)>;
    static constexpr unsigned Forever = ~0u;

    struct Timing {
        float interval = 0;  ///< Seconds between two runs; 0 runs every frame, a short one several times a frame.
        unsigned repeat = Forever;  ///< So many runs after the first.
        float delay = 0;            ///< Until the first run. 0 means the next frame.
        bool paused = false;
    };

    /// Whom a job belongs to: the object's address. Jobs of a node that is off stage start paused.
    struct Target {
        Target(const void* object) : address(object) {}
        Target(const Node* node) : address(node), node(node) {}
        Target(std::nullptr_t) : address(nullptr) {}

        const void* address;
        const Node* node = nullptr;
    };

    /// The program's own, made on first use. It outlives all static objects.
    static Scheduler& get();

    Scheduler();
    ~Scheduler();

    /// Replaces a job of the same target and key. A run is told the seconds since the one before.
    void schedule(Job job, Target target, std::string_view key, const Timing& timing);

    /// For ever; the first run comes after one interval.
    void schedule(Job job, Target target, std::string_view key, float interval, bool paused = false);

    /// The job is gone before it runs, so it may schedule its own key again.
    void scheduleOnce(Job job, Target target, std::string_view key, float delay);

    /// Every frame, lowest priority first; jobs by key count as 0. Asking twice changes nothing.
    void scheduleUpdate(Job job, Target target, int priority = 0, bool paused = false);

    bool isScheduled(Target target, std::string_view key) const;
    void unschedule(Target target, std::string_view key);
    void unscheduleUpdate(Target target);
    void unscheduleAll(Target target);

    void pause(Target target);
    void resume(Target target);
    /// Whether the target has jobs, and they wait for `resume`.
    bool isPaused(Target target) const;

    // ---- Threads

    /// From any thread. Runs later on the main thread, never inside the call, in the order of the calls.
    void runOnMainThread(std::function<void()> work);

    /// Runs `work` on a worker, after earlier work of the same queue, then `done` on the main thread. Both closures are
    /// destroyed there, so they may hold counted objects.
    void runAsync(std::string_view queue, std::function<void()> work, std::function<void()> done = nullptr);

    /// Waits until the workers have done all of a queue's work.
    void finishWork(std::string_view queue);

    // ---- The loop

    /// Comes before the frame's input: what is scheduled from now on waits for the next frame.
    void beginFrame();

    /// First what was posted to the main thread, then the jobs.
    void update(float dt);

    /// Forgets all jobs and what was posted.
    void reset();

private:
    struct State;
    std::unique_ptr<State> _state;
};

}  // namespace engine
