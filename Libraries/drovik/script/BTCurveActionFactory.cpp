/*
 * Slows or speeds up an action along a curve that is chosen by name. The name is looked up in a
 * fixed table, the rate is brought into the range that fits the curve, and both go to
 * engine::Ease.
 */
#include "drovik/script/BTCurveActionFactory.h"

#include <algorithm>
#include <cmath>

#include "engine/actions/Ease.h"

namespace {

using engine::Curve;

// One row of the table. Names are compared exactly, so upper and lower case count.
struct NamedCurve {
    std::string_view name;
    Curve curve;
};

// clang-format off
constexpr NamedCurve Curves[] = {
    {"EaseIn", Curve::RateIn},                            {"EaseOut", Curve::RateOut},                            {"EaseInOut", Curve::RateInOut},
    {"EaseSineIn", Curve::SineIn},                        {"EaseSineOut", Curve::SineOut},                        {"EaseSineInOut", Curve::SineInOut},
    {"EasingBounceIn", Curve::BounceIn},                  {"EasingBounceOut", Curve::BounceOut},                  {"EasingBounceInOut", Curve::BounceInOut},
    {"EasingElasticIn", Curve::ElasticIn},                {"EasingElasticOut", Curve::ElasticOut},                {"EasingElasticInOut", Curve::ElasticInOut},
    {"EasingBackIn", Curve::BackIn},                      {"EasingBackOut", Curve::BackOut},                      {"EasingBackInOut", Curve::BackInOut},
    {"EaseExponentialIn", Curve::ExponentialIn},          {"EaseExponentialOut", Curve::ExponentialOut},          {"EaseExponentialInOut", Curve::ExponentialInOut},
    {"EaseCircleActionIn", Curve::CircleIn},              {"EaseCircleActionOut", Curve::CircleOut},              {"EaseCircleActionInOut", Curve::CircleInOut},
    {"EaseQuadraticActionIn", Curve::QuadraticIn},        {"EaseQuadraticActionOut", Curve::QuadraticOut},        {"EaseQuadraticActionInOut", Curve::QuadraticInOut},
    {"EaseCubicActionIn", Curve::CubicIn},                {"EaseCubicActionOut", Curve::CubicOut},                {"EaseCubicActionInOut", Curve::CubicInOut},
    {"EaseQuarticActionIn", Curve::QuarticIn},            {"EaseQuarticActionOut", Curve::QuarticOut},            {"EaseQuarticActionInOut", Curve::QuarticInOut},
    {"EaseQuinticActionIn", Curve::QuinticIn},            {"EaseQuinticActionOut", Curve::QuinticOut},            {"EaseQuinticActionInOut", Curve::QuinticInOut},
};
// clang-format on

float parameterOf(Curve curve, float rate) {
    // Zero, negative, infinite and NaN rates count as not given. NaN has to be caught here, since
    // std::clamp can't bring it into a range.
    const bool given = std::isfinite(rate) && rate > 0;
    // Depends on the order of the enumerators: those up to RateInOut take an exponent. No rate
    // gives 2, a rate of 3 stays 3, 25 becomes 10 and 0.05 becomes 0.1.
    if (curve <= Curve::RateInOut) return std::clamp(given ? rate : 2.0f, 0.1f, 10.0f);
    // The remaining curves all get a period, whether they use one or not: 8 becomes 5, and 0.001
    // becomes 0.01.
    return std::clamp(given ? rate : engine::Ease::ElasticPeriod, 0.01f, 5.0f);
}

}  // namespace

engine::IntervalAction* BTCurveActionFactory::createEaseAction(engine::IntervalAction* action, std::string_view name,
                                                               float rate) {
    if (!action) return nullptr;
    const auto found =
        std::find_if(std::begin(Curves), std::end(Curves), [&](const NamedCurve& row) { return row.name == name; });
    // The caller gets the same pointer back and no sign that the name was unknown.
    if (found == std::end(Curves)) return action;
    return engine::Ease::create(action, found->curve, parameterOf(found->curve, rate));
}
