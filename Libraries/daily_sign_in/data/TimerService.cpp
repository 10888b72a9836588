#include "daily_sign_in/data/TimerService.h"

#include "engine/scheduler/Scheduler.h"

namespace dsi_activity {

namespace {

/// Visits the entries below `endId` in their order, whatever the visitor adds and removes.
template <class Timers, class Visitor>
void visitBelow(int endId, Timers& timers, Visitor visit) {
    int id = 0;
    for (auto at = timers.begin(); at != timers.end() && at->first < endId; at = timers.upper_bound(id)) {
        id = at->first;
        visit(id, at->second);
    }
}

}  // namespace

TimerService::~TimerService() {
    engine::Scheduler::get().unschedule(this, TIMER_SERVICE_SCHEDULE_KEY);
}

void TimerService::launch() {
    if (std::exchange(_launched, true)) return;
    engine::Scheduler::get().schedule([this](float dt) { update(dt); }, this, TIMER_SERVICE_SCHEDULE_KEY, 0.f);
}

void TimerService::update(const float& dt) {
    const int firstNew = _nextId;
    visitBelow(firstNew, _timers, [&](int, const auto copy) { copy(dt); });
    visitBelow(firstNew, _oneShots, [&](int id, OneShot& shot) {
        if ((shot.remaining -= dt) <= 0) _oneShots.extract(id).mapped().callback();
    });
}

int TimerService::registerTimer(const std::function<void(const float&)>& callback) {
    if (!callback) return 0;
    _timers[_nextId] = callback;
    return _nextId++;
}

int TimerService::scheduleOnce(float delay, const std::function<void()>& callback) {
    if (delay < 0 || !callback) return 0;
    _oneShots[_nextId] = {delay, callback};
    return _nextId++;
}

}  // namespace dsi_activity
