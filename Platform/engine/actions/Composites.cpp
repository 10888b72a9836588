/*
 * Turns the time of a composite into the times of the actions inside it. Fractions given to update
 * become seconds and go through runTo, which drives the children. Sequence and Spawn raise a run
 * counter on every start and stop, so that a child which stops or restarts its own composite is
 * noticed once control comes back. Speed has no duration of its own and only scales the frame
 * time.
 */
#include "engine/actions/Composites.h"

#include <algorithm>

#include "base/Log.h"

namespace engine {

namespace {

/// Whether something can be made of these actions. A missing one is an error, none at all is not.
bool areUsable(const std::vector<IntervalAction*>& actions, const char* what) {
    if (std::find(actions.begin(), actions.end(), nullptr) == actions.end()) return !actions.empty();
    base::log::warning("action", "%s without one of its %zu actions", what, actions.size());
    return false;
}

IntervalAction* cloneOf(const IntervalAction& action) {
    return static_cast<IntervalAction*>(action.clone());
}

}  // namespace

Delay* Delay::create(float seconds) {
    return engine::create<Delay>(&Delay::initWithDuration, seconds);
}

Sequence* Sequence::create(const std::vector<IntervalAction*>& steps) {
    if (!areUsable(steps, "A sequence")) return nullptr;
    float duration = 0;
    for (const IntervalAction* step : steps) duration += step->getDuration();
    Sequence* sequence = engine::create<Sequence>(&Sequence::initWithDuration, duration);
    sequence->_steps.assign(steps.begin(), steps.end());
    return sequence;
}

Action* Sequence::clone() const {
    std::vector<IntervalAction*> steps;
    for (const auto& step : _steps) steps.push_back(cloneOf(*step));
    return create(steps);
}

void Sequence::startWithTarget(Node* target) {
    IntervalAction::startWithTarget(target);
    ++_run;
    _current = 0;
    _currentStart = 0;
    _currentStarted = false;
}

void Sequence::stop() {
    ++_run;
    // _currentStarted holds only while _current is a valid index, so a finished sequence has no
    // step left to stop.
    if (_currentStarted) _steps[_current]->stop();
    _currentStarted = false;
    IntervalAction::stop();
}

void Sequence::update(float t) {
    runTo(double(t) * getDuration());
}

void Sequence::runTo(double seconds) {
    const unsigned run = _run;
    // The total is a sum of floats and may round below the real end of the last step, so reaching
    // it ends all remaining steps.
    const bool allEnd = hasEnded(seconds, getDuration());
    while (_current < _steps.size()) {
        IntervalAction& step = *_steps[_current];
        if (!_currentStarted) {
            _currentStarted = true;
            step.startWithTarget(getTarget());
        }
        // With steps of 1 s and 2 s, 1.5 s ends the first at 1 and runs the second to 0.5. An
        // easing that swings back before the current step holds it at 0; finished steps are not
        // reopened.
        const double sinceStart = std::max(seconds - _currentStart, 0.0);
        const bool ends = allEnd || hasEnded(sinceStart, step.getDuration());
        step.runTo(ends ? step.getDuration() : sinceStart);
        // After a stop or restart from within the step, the fields belong to another run, and
        // going on would stop or skip the wrong step.
        if (!ends || run != _run) return;

        step.stop();
        _currentStarted = false;
        _currentStart += step.getDuration();
        ++_current;
    }
}

Spawn* Spawn::create(const std::vector<IntervalAction*>& parts) {
    if (!areUsable(parts, "A spawn")) return nullptr;
    float duration = 0;
    for (const IntervalAction* part : parts) duration = std::max(duration, part->getDuration());
    Spawn* spawn = engine::create<Spawn>(&Spawn::initWithDuration, duration);
    for (IntervalAction* part : parts) spawn->_parts.push_back({part});
    return spawn;
}

Action* Spawn::clone() const {
    std::vector<IntervalAction*> parts;
    for (const Part& part : _parts) parts.push_back(cloneOf(*part.action));
    return create(parts);
}

void Spawn::startWithTarget(Node* target) {
    IntervalAction::startWithTarget(target);
    ++_run;
    for (Part& part : _parts) {
        part.ended = false;
        part.action->startWithTarget(target);
    }
}

void Spawn::stop() {
    ++_run;
    for (Part& part : _parts) part.action->stop();
    IntervalAction::stop();
}

void Spawn::update(float t) {
    runTo(double(t) * getDuration());
}

void Spawn::runTo(double seconds) {
    const unsigned run = _run;
    for (Part& part : _parts) {
        // An easing may pass both ends and come back. Parts as long as the whole follow it, shorter ones stay within.
        const float duration = part.action->getDuration();
        const bool whole = duration == getDuration();
        const bool ends = !whole && hasEnded(std::max(seconds, 0.0), duration);
        // With parts of 1 s and 2 s, the first gets its end once and is then passed over. If an
        // easing returns to 0.8 s, it runs again.
        if (ends && part.ended) continue;
        // Noted before the part runs, as a restart from within it clears the flags and must not be
        // overwritten.
        part.ended = ends;
        part.action->runTo(whole ? seconds : std::clamp<double>(seconds, 0, duration));
        if (run != _run) return;
    }
}

Speed* Speed::create(IntervalAction* action, float speed) {
    if (!areUsable({action}, "A speed")) return nullptr;
    Speed* wrapper = new Speed;
    wrapper->_action = action;
    wrapper->_speed = speed;
    wrapper->autorelease();
    return wrapper;
}

Action* Speed::clone() const {
    return create(cloneOf(*_action), _speed);
}

void Speed::startWithTarget(Node* target) {
    Action::startWithTarget(target);
    _action->startWithTarget(target);
}

void Speed::stop() {
    _action->stop();
    Action::stop();
}

void Speed::step(float dt) {
    // A frame of 0.02 s at speed 2 moves the inner action by 0.04 s; a new factor affects only
    // later frames.
    _action->step(dt * _speed);
}

}  // namespace engine
