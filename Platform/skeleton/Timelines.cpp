/*
 * Changes a pose to what an animation asks for at a given time. Each timeline looks up the latest
 * keyframe that has begun and writes straight into the pose. Rotation, position and scale build on
 * what the pose already holds, so applying them again without resetting it piles them up; colours,
 * attachments and the order are replaced. A bend checks the slot's current attachment, so
 * attachment changes have to be applied first.
 */
#include "skeleton/Timelines.h"

#include <algorithm>

#include "skeleton/Pose.h"

namespace skeleton {
namespace {

/// The last keyframe that is over or just begins; -1 before the first.
ptrdiff_t findKey(const std::vector<float>& times, float time) {
    // With times 0, 1 and 2, a time of 1 gives key 1, and 0.5 gives key 0.
    return std::upper_bound(times.begin(), times.end(), time) - times.begin() - 1;
}

float eased(Easing easing, float t) {
    switch (easing) {
        case Easing::Linear:
            return t;
        case Easing::Step:
            return 0;
        case Easing::Smooth:
            return t * t * (3 - 2 * t);
    }
    return t;
}

}  // namespace

void CurveTimeline::apply(Pose& pose, float time) const {
    const ptrdiff_t key = findKey(times, time);
    const size_t left = size_t(std::max<ptrdiff_t>(0, key));
    const size_t right = std::min(left + 1, times.size() - 1);
    float t = 0;
    // Before the first key and from the last one on, t stays 0: that key's values hold, and
    // nothing is divided by zero.
    if (key >= 0 && right > left) t = eased(easings[left], (time - times[left]) / (times[right] - times[left]));
    const auto value = [&](size_t i) {
        const float from = values[left * width + i], to = values[right * width + i];
        return from + (to - from) * t;
    };

    switch (kind) {
        case Kind::Rotate:
            pose.bones[size_t(target)].rotation += value(0);
            break;
        case Kind::Move:
            pose.bones[size_t(target)].position += {value(0), value(1)};
            break;
        case Kind::Scale: {
            auto& scale = pose.bones[size_t(target)].scale;
            scale = {scale.x * value(0), scale.y * value(1)};
            break;
        }
        case Kind::Color:
            pose.slots[size_t(target)].color = {value(0), value(1), value(2), value(3)};
            break;
        case Kind::Bend: {
            auto& slot = pose.slots[size_t(target)];
            // The offsets fit the vertices of one attachment, so they are skipped while the slot
            // shows another.
            if (slot.attachment != attachment) break;
            slot.bend.resize(width / 2);
            for (size_t i = 0; i < slot.bend.size(); ++i) slot.bend[i] = {value(2 * i), value(2 * i + 1)};
            break;
        }
    }
}

void AttachmentTimeline::apply(Pose& pose, float time) const {
    // Unlike a curve, this leaves the pose alone before its first keyframe.
    if (const ptrdiff_t key = findKey(times, time); key >= 0)
        pose.slots[size_t(slot)].attachment = attachments[size_t(key)];
}

void OrderTimeline::apply(Pose& pose, float time) const {
    if (const ptrdiff_t key = findKey(times, time); key >= 0) pose.order = orders[size_t(key)];
}

}  // namespace skeleton
