#include "hollix_sdk/HolliXClass/Classes_Ad/bridge/PreloadLimiter.h"

#include <utility>

#include "engine/scheduler/Scheduler.h"
#include "hollix_sdk/HolliXClass/statistics/tools/Common.h"

namespace ad {

namespace {

constexpr char Key[] = "PreloadLimiterTask";
constexpr float Spacing = 0.6f;

}  // namespace

PreloadLimiter* PreloadLimiter::getInstance() {
    static auto* limiter = new PreloadLimiter;
    return limiter;
}

void PreloadLimiter::addTask(const std::function<void()>& task) {
    _tasks.push_back(task);
    if (std::exchange(_isRunning, true)) return;
    hollix::statistics::scheduleEvery(Spacing, this, Key, [this] { processTask(Spacing); });
}

void PreloadLimiter::processTask(float) {
    if (!_tasks.empty()) {
        const std::function<void()> task = std::move(_tasks.front());
        _tasks.pop_front();
        if (task) task();
    }
    if (!_tasks.empty()) return;
    _isRunning = false;
    engine::Scheduler::get().unschedule(this, Key);
}

}  // namespace ad
