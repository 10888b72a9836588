#pragma once

#include "engine/actions/Action.h"

namespace engine {

/// How an eased action speeds up and slows down.
// clang-format off
enum class Curve {
    RateIn, RateOut, RateInOut,           ///< A power; the parameter is its exponent.
    ElasticIn, ElasticOut, ElasticInOut,  ///< The parameter is the period.
    BounceIn, BounceOut, BounceInOut,
    BackIn, BackOut, BackInOut,
    SineIn, SineOut, SineInOut,
    ExponentialIn, ExponentialOut, ExponentialInOut,
    CircleIn, CircleOut, CircleInOut,
    QuadraticIn, QuadraticOut, QuadraticInOut,
    CubicIn, CubicOut, CubicInOut,
    QuarticIn, QuarticOut, QuarticInOut,
    QuinticIn, QuinticOut, QuinticInOut,
};
// clang-format on

/// Where an eased motion is at the time `t`. A rate or period of 0 gives finite values too.
float eased(Curve curve, float t, float parameter = 0);

/// Wraps one interval action and hands on start, stop and, changed by a subclass, the time.
class EaseAction : public IntervalAction {
public:
    /// False without an action.
    bool initWithAction(IntervalAction* inner);
    IntervalAction* getInnerAction() const { return _inner.get(); }

    void startWithTarget(Node* target) override;
    void stop() override;

private:
    RefPtr<IntervalAction> _inner;
};

/// One of the 33 usual easings around an action.
class Ease : public EaseAction {
public:
    static constexpr float ElasticPeriod = 0.3f;

    /// Null without an action.
    static Ease* create(IntervalAction* inner, Curve curve, float parameter = ElasticPeriod);
    Action* clone() const override;
    void update(float t) override;

private:
    Curve _curve = Curve::RateIn;
    float _parameter = 0;
};

}  // namespace engine
