#include "engine/scheduler/Scheduler.h"

#include <cmath>
#include <mutex>
#include <string>
#include <vector>

#include "base/Busy.h"
#include "engine/nodes/Node.h"
#include "engine/scheduler/JobCount.h"
#include "engine/scheduler/Turns.h"
#include "engine/scheduler/Workers.h"

namespace engine {

namespace {

constexpr std::string_view UpdateKey = "\x01update";

/// Times that differ by less are equal: sums of frames are not exact.
constexpr double Grace = 1e-6;

struct Entry : Turn<Entry> {
    std::string key;
    Scheduler::Job job;
    double interval = 0;
    double due = 0;  ///< Seconds from the last run to the next.
    double elapsed = 0;
    unsigned runsLeft = 0;
};

/// Seconds that make sense. An interval so short that a frame would hold hundreds of runs counts as "every frame".
double sound(float seconds) {
    return seconds > 1e-4f && std::isfinite(seconds) ? seconds : 0;
}

}  // namespace

struct Scheduler::State {
    Turns<Entry> jobs;
    Workers workers;

    std::mutex postedMutex;
    std::vector<std::function<void()>> posted, running;

    Entry* find(const void* target, std::string_view key) {
        Entry* entry = jobs.first(target);
        while (entry && entry->key != key) entry = entry->nextOfTarget;
        return entry;
    }

    void remove(Entry* entry) {
        if (!entry) return;
        scheduledJobs -= !entry->removed;
        jobs.remove(*entry);
        // Destroyed last: the closure may hold what schedules and cancels as it goes. A running one is not here.
        const Job gone = std::exchange(entry->job, nullptr);
    }

    void add(Job job, const Target& target, std::string_view key, const Timing& timing, int priority) {
        remove(find(target.address, key));
        const bool waits = target.node && (!target.node->isRunning() || target.node->isPaused());
        Entry& entry = jobs.add(target.address, priority, timing.paused || waits);
        ++scheduledJobs;
        entry.key = key;
        entry.job = std::move(job);
        entry.interval = sound(timing.interval);
        entry.due = sound(timing.delay);
        entry.runsLeft = timing.repeat;
    }

    void takeTurn(Entry& entry, float dt) {
        entry.elapsed += dt;
        while (!entry.removed && !entry.paused && entry.elapsed + Grace >= entry.due) {
            const double sinceLast = entry.due > 0 ? entry.due : entry.elapsed;
            entry.elapsed -= sinceLast;
            entry.due = entry.interval;

            // The closure lives until it returns, whatever it cancels.
            Job job = std::exchange(entry.job, nullptr);
            if (entry.runsLeft == 0) {
                --scheduledJobs;
                jobs.remove(entry);
            } else if (entry.runsLeft != Forever) {
                --entry.runsLeft;
            }
            if (job) job(float(sinceLast));
            if (!entry.removed) entry.job = std::move(job);
            if (entry.interval == 0) return;
        }
    }

    void runPosted() {
        {
            const std::lock_guard lock(postedMutex);
            std::swap(posted, running);
        }
        for (auto& work : running) std::exchange(work, nullptr)();
        running.clear();
    }
};

Scheduler& Scheduler::get() {
    static Scheduler& scheduler = *new Scheduler;
    return scheduler;
}

Scheduler::Scheduler() : _state(std::make_unique<State>()) {}

Scheduler::~Scheduler() {
    reset();
}

void Scheduler::schedule(Job job, Target target, std::string_view key, const Timing& timing) {
    _state->add(std::move(job), target, key, timing, 0);
}

void Scheduler::schedule(Job job, Target target, std::string_view key, float interval, bool paused) {
    schedule(std::move(job), target, key, {.interval = interval, .delay = interval, .paused = paused});
}

void Scheduler::scheduleOnce(Job job, Target target, std::string_view key, float delay) {
    schedule(std::move(job), target, key, {.repeat = 0, .delay = delay});
}

void Scheduler::scheduleUpdate(Job job, Target target, int priority, bool paused) {
    if (isScheduled(target, UpdateKey)) return;
    _state->add(std::move(job), target, UpdateKey, {.paused = paused}, priority);
}

bool Scheduler::isScheduled(Target target, std::string_view key) const {
    return _state->find(target.address, key) != nullptr;
}

void Scheduler::unschedule(Target target, std::string_view key) {
    _state->remove(_state->find(target.address, key));
}

void Scheduler::unscheduleUpdate(Target target) {
    unschedule(target, UpdateKey);
}

void Scheduler::unscheduleAll(Target target) {
    while (Entry* entry = _state->jobs.first(target.address)) _state->remove(entry);
}

void Scheduler::pause(Target target) {
    _state->jobs.setPaused(target.address, true);
}

void Scheduler::resume(Target target) {
    _state->jobs.setPaused(target.address, false);
}

bool Scheduler::isPaused(Target target) const {
    const Entry* entry = _state->jobs.first(target.address);
    return entry && entry->paused;
}

void Scheduler::runOnMainThread(std::function<void()> work) {
    if (!work) return;
    const std::lock_guard lock(_state->postedMutex);
    _state->posted.push_back(std::move(work));
}

void Scheduler::runAsync(std::string_view queue, std::function<void()> work, std::function<void()> done) {
    _state->workers.run(queue, [this, work = std::move(work), done = std::move(done), busy = base::Busy()]() mutable {
        if (work) work();
        runOnMainThread([work = std::move(work), done = std::move(done)] {
            if (done) done();
        });
    });
}

void Scheduler::finishWork(std::string_view queue) {
    _state->workers.finish(queue);
}

void Scheduler::beginFrame() {
    _state->jobs.beginFrame();
}

void Scheduler::update(float dt) {
    beginFrame();
    _state->runPosted();
    _state->jobs.run([&](Entry& entry) { _state->takeTurn(entry, dt); });
}

void Scheduler::reset() {
    _state->workers.finish();
    std::vector<std::function<void()>> dropped;
    {
        const std::lock_guard lock(_state->postedMutex);
        dropped.swap(_state->posted);
    }
    while (Entry* entry = _state->jobs.any()) _state->remove(entry);
}

}  // namespace engine
