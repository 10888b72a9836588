#pragma once

#include <vector>

#include "engine/values/Color.h"
#include "engine/values/Geometry.h"

namespace skeleton {

/// Where a bone stands in its parent's space. Degrees turn clockwise.
struct BonePose {
    engine::Vec2 position;
    float rotation = 0;
    engine::Vec2 scale{1, 1};
};

struct SlotPose {
    int attachment = -1;  ///< Number of a name; -1 shows nothing.
    engine::Color4F color;
    std::vector<engine::Vec2> bend;  ///< Moves the attachment's vertices. Empty leaves them.
};

/// How a skeleton stands at one moment.
struct Pose {
    std::vector<BonePose> bones;
    std::vector<SlotPose> slots;
    std::vector<int> order;  ///< Slots from back to front.

    /// Goes from this pose towards another: not at all with the weight 0, all the way with 1. What can't be halfway is
    /// taken over at once.
    void blend(const Pose& other, float weight);
};

}  // namespace skeleton
