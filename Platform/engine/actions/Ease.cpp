/*
 * Bends the time of an action: the fraction that comes in is mapped by a curve and handed to the
 * wrapped action's update. eased() fixes both ends, finds the formula by the curve's place in the
 * enum, so its order matters, and mirrors it for the other forms. EaseAction takes over the inner
 * duration and passes on start and stop.
 */
#include "engine/actions/Ease.h"

#include <cmath>
#include <numbers>

#include "base/Log.h"

namespace engine {

namespace {

constexpr float Pi = std::numbers::pi_v<float>;

float bounceOut(float t) {
    // The hops are parabolas in units of 1/2.75 of the time. As the steepness is 2.75 squared,
    // they meet at 1: at t = 1 / 2.75 the first gives 1 and the second 0.25 + 0.75.
    constexpr float steepness = 7.5625f;
    struct {
        float end, middle, height;
    } constexpr hops[] = {{1, 0, 0}, {2, 1.5f, 0.75f}, {2.5f, 2.25f, 0.9375f}, {2.75f, 2.625f, 0.984375f}};
    for (const auto& hop : hops) {
        if (t * 2.75f < hop.end) {
            const float away = t - hop.middle / 2.75f;
            return steepness * away * away + hop.height;
        }
    }
    return 1;
}

float elasticIn(float t, float period) {
    // The shift by a quarter period puts the sine at -1 for t = 1, so the curve ends at 1. The
    // period must not be 0 here.
    return -std::exp2(10 * (t - 1)) * std::sin((t - 1 - period / 4) * 2 * Pi / period);
}

float backIn(float t, float overshoot) {
    // Dips below 0 first: with an overshoot of 1.70158, t = 0.5 gives about -0.088.
    return t * t * ((overshoot + 1) * t - overshoot);
}

/// The "in" form of each family; `shape` is its place in `Curve`, counted in threes.
float easedIn(int shape, float t, float parameter) {
    switch (shape) {
        case 0:
            return std::pow(t, parameter);
        case 1:
            return elasticIn(t, parameter);
        case 2:
            return 1 - bounceOut(1 - t);
        case 3:
            return backIn(t, parameter);
        case 4:
            return 1 - std::cos(t * Pi / 2);
        case 5:
            return std::exp2(10 * (t - 1));
        case 6:
            return 1 - std::sqrt(1 - t * t);
        default:
            return std::pow(t, float(shape - 5));  // squares and on
    }
}

/// What a family's formula needs: the given parameter, or its own constant.
float parameterOf(Curve curve, float given) {
    switch (curve) {
        case Curve::ElasticIn:
        case Curve::ElasticOut:
            return given != 0 ? given : 0.3f;
        case Curve::ElasticInOut:
            return given != 0 ? given : 0.45f;
        case Curve::BackIn:
        case Curve::BackOut:
            return 1.70158f;
        case Curve::BackInOut:
            return 1.70158f * 1.525f;
        default:
            return given;
    }
}

}  // namespace

float eased(Curve curve, float t, float parameter) {
    // Written this way, it also turns NaN into 0.
    if (!(t > 0)) return 0;
    if (t >= 1) return 1;
    parameter = parameterOf(curve, parameter);
    // This is the inverse of RateIn, not its mirror: with an exponent of 2, 0.25 gives 0.5, where
    // the mirror would give 0.4375.
    if (curve == Curve::RateOut) return std::pow(t, 1 / parameter);

    // The other two forms mirror the first.
    const int shape = int(curve) / 3, form = int(curve) % 3;
    if (form == 0) return easedIn(shape, t, parameter);
    if (form == 1) return 1 - easedIn(shape, 1 - t, parameter);
    // QuadraticInOut at 0.25 takes 0.5 squared, halved to 0.125, and at 0.75 gives 0.875.
    return t < 0.5f ? easedIn(shape, 2 * t, parameter) / 2 : 1 - easedIn(shape, 2 - 2 * t, parameter) / 2;
}

bool EaseAction::initWithAction(IntervalAction* inner) {
    if (!inner) {
        base::log::warning("action", "An easing without an action");
        return false;
    }
    _inner = inner;
    return initWithDuration(inner->getDuration());
}

void EaseAction::startWithTarget(Node* target) {
    IntervalAction::startWithTarget(target);
    _inner->startWithTarget(target);
}

void EaseAction::stop() {
    _inner->stop();
    IntervalAction::stop();
}

Ease* Ease::create(IntervalAction* inner, Curve curve, float parameter) {
    Ease* ease = engine::create<Ease>(&Ease::initWithAction, inner);
    if (!ease) return nullptr;
    ease->_curve = curve;
    ease->_parameter = parameter;
    return ease;
}

Action* Ease::clone() const {
    return create(static_cast<IntervalAction*>(getInnerAction()->clone()), _curve, _parameter);
}

void Ease::update(float t) {
    // Elastic and back curves may leave the range 0 to 1, and the inner action gets such values
    // uncut.
    getInnerAction()->update(eased(_curve, t, _parameter));
}

}  // namespace engine
