#pragma once

#include "engine/actions/Ease.h"
#include "vorn_utils/QCore/scenes/NodeHelpers.h"

namespace actlib {

/// A flight that dips before it swings to its goal, and shrinks on the way.
struct Subsidence {
    vornutils::BezierParams shape;
    float seconds = 0;
    engine::Curve easing = engine::Curve::RateInOut;
    float rate = 2;
    float scale = 1;         ///< At the end.
    float scaleSeconds = 0;  ///< 0 for the whole way.

    /// Both places are in the space of the flier's parent.
    engine::IntervalAction* between(engine::Vec2 from, engine::Vec2 to) const;
};

}  // namespace actlib
