/*
 * Moves a level towards a target as time is added. `to` sets the course, `advance` lets time pass,
 * and `level` works out the present value from the curve, so nothing changes without `advance`.
 */
#include "sound/Fade.h"

#include <algorithm>
#include <cmath>

namespace sound {

namespace {
constexpr float pi = 3.14159265f;
}

float shape(Curve curve, float t) {
    // Keeps t within the range that the powers and acos below can take, and makes each curve end
    // at exactly 1, even Constant, which jumps there.
    if (t >= 1) return 1;
    if (t <= 0) return 0;
    switch (curve) {
        case Curve::LogarithmicSteep:
            return 1 - std::pow(1 - t, 3.0f);
        case Curve::Sine:
            return std::sin(t * pi / 2);
        case Curve::Logarithmic:
            return 1 - std::pow(1 - t, 1.41f);
        case Curve::InvertedS:
            return std::acos(1 - 2 * t) / pi;
        case Curve::Linear:
            return t;
        case Curve::S:
            return (1 - std::cos(t * pi)) / 2;
        case Curve::Exponential:
            return std::pow(t, 1.41f);
        case Curve::ReciprocalSine:
            return 1 - std::cos(t * pi / 2);
        case Curve::ExponentialSteep:
            return t * t * t;
        case Curve::Constant:
            return 0;
    }
    return t;
}

void Fade::to(float level, float seconds, Curve curve) {
    // Has to come first, since level() needs the old course. A fade from 1 to 0 that is turned
    // round half-way starts at 0.5 if linear, without a jump.
    _from = this->level();
    _to = level;
    _passed = 0;
    // With a length of 0 the fade isn't moving, so level() gives the target at once and doesn't
    // divide by zero.
    _length = std::max(seconds, 0.0f);
    _curve = curve;
}

void Fade::advance(float seconds) {
    _passed = std::min(_passed + seconds, _length);
}

float Fade::level() const {
    return isMoving() ? _from + (_to - _from) * shape(_curve, _passed / _length) : _to;
}

}  // namespace sound
