#include "skeleton/Pose.h"

namespace skeleton {
namespace {

float mix(float a, float b, float t) {
    return a + (b - a) * t;
}

}  // namespace

void Pose::blend(const Pose& other, float weight) {
    for (size_t i = 0; i < bones.size(); ++i) {
        bones[i].position = bones[i].position.lerp(other.bones[i].position, weight);
        bones[i].scale = bones[i].scale.lerp(other.bones[i].scale, weight);
        bones[i].rotation = mix(bones[i].rotation, other.bones[i].rotation, weight);
    }
    for (size_t i = 0; i < slots.size(); ++i) {
        SlotPose& slot = slots[i];
        const SlotPose& to = other.slots[i];
        slot.color = {mix(slot.color.r, to.color.r, weight), mix(slot.color.g, to.color.g, weight),
                      mix(slot.color.b, to.color.b, weight), mix(slot.color.a, to.color.a, weight)};
        slot.attachment = to.attachment;
        slot.bend = to.bend;
    }
    order = other.order;
}

}  // namespace skeleton
