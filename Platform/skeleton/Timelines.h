#pragma once

#include <cstdint>
#include <vector>

namespace skeleton {

struct Pose;

/// How a value gets from one keyframe to the next.
enum class Easing : uint8_t { Linear, Step, Smooth };

/// Changes some numbers of one bone or slot over time.
struct CurveTimeline {
    enum class Kind : uint8_t {
        Rotate,  ///< Degrees, added to the set-up pose.
        Move,    ///< x and y, added.
        Scale,   ///< x and y, multiplied.
        Color,   ///< r, g, b, a
        Bend,    ///< x and y for each vertex of an attachment.
    };

    Kind kind = Kind::Rotate;
    int target = 0;       ///< Bone or slot.
    int attachment = -1;  ///< The one to bend.
    size_t width = 1;     ///< Numbers of a keyframe.
    std::vector<float> times;
    std::vector<Easing> easings;
    std::vector<float> values;

    void apply(Pose& pose, float time) const;
};

/// Changes what a slot shows.
struct AttachmentTimeline {
    int slot = 0;
    std::vector<float> times;
    std::vector<int> attachments;

    void apply(Pose& pose, float time) const;
};

/// Changes the order in which slots are drawn.
struct OrderTimeline {
    std::vector<float> times;
    std::vector<std::vector<int>> orders;

    void apply(Pose& pose, float time) const;
};

}  // namespace skeleton
