#include "drovik/actions/SkeletonActions.h"

namespace drovik {
namespace {

void clear(skeleton::SkeletonNode& node) {
    node.setEmptyAnimations(0);
    node.update(0);
}

}  // namespace

void SpineActionInstant::update(float) {
    auto* node = targetAs<skeleton::SkeletonNode>();
    if (!node) return;
    if (!_data.hasAnimation()) return clear(*node);
    node->clearTracks();
    node->setToSetupPose();
    node->setAnimation(0, _data.animation, _data.loop);
    node->scheduleUpdate();
}

void handleSkeletonAnimation(skeleton::SkeletonNode& node, const std::string& animation) {
    if (!SkeletonFrame{animation}.hasAnimation()) return clear(node);
    node.clearTrack(0);
    node.setAnimation(0, animation, false);
    node.update(0);
    node.clearTrack(0);
}

}  // namespace drovik
