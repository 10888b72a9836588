#pragma once

#include <string>

#include "drovik/actions/InstantWith.h"
#include "skeleton/SkeletonNode.h"

namespace drovik {

/// A moment of a skeleton's animation.
struct SkeletonFrame {
    std::string animation;  ///< None when it is empty or "Null".
    float progress = 0;     ///< Seconds.
    bool loop = true;

    bool hasAnimation() const { return !animation.empty() && animation != "Null"; }
};

/// Plays an animation from its start, or clears the skeleton when there is none.
class SpineActionInstant : public InstantWith<SpineActionInstant, SkeletonFrame> {
public:
    bool initWithSkeletonFrame(SkeletonFrame frame) { return initWith(std::move(frame)); }
    void update(float t) override;
};

/// Shows the first moment of an animation, or clears the skeleton when there is none.
void handleSkeletonAnimation(skeleton::SkeletonNode& node, const std::string& animation);

}  // namespace drovik
