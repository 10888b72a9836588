/*
 * Turns the times of frames into moments from 0 to 1 for update.
 */
#include "engine/actions/Action.h"

#include <algorithm>
#include <cmath>

namespace engine {

void Action::startWithTarget(Node* target) {
    _target = target;
}

bool IntervalAction::initWithDuration(float seconds) {
    // NaN fails the comparison and infinity the second test, so both become 0.
    _duration = seconds > 0 && std::isfinite(seconds) ? seconds : 0;
    return true;
}

void IntervalAction::startWithTarget(Node* target) {
    Action::startWithTarget(target);
    _elapsed = 0;
    _finished = false;
}

void IntervalAction::step(float dt) {
    _elapsed += dt;
    _finished = hasEnded(_elapsed, _duration);
    // Held at the duration, so that the last update gets exactly 1.
    runTo(_finished ? _duration : _elapsed);
}

void IntervalAction::runTo(double seconds) {
    // Without a length it is at its end at once, and nothing is divided by 0.
    update(_duration > 0 ? float(seconds / _duration) : 1);
}

}  // namespace engine
