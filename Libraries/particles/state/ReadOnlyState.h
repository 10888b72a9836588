#pragma once

#include <cstdint>

#include "particles/math/Numbers.h"

namespace engine {
class Node;
}

namespace PXS {

/// What the author says of a system as a whole. The simulation only reads it.
struct ParticleSystemReadOnlyState {
    enum ScalingMode { Hierarchy, Local, Shape };

    float lengthInSec = 5;  ///< Of one cycle.
    float startDelay = 0;
    float speed = 1;          ///< Of its time.
    uint32_t randomSeed = 0;  ///< At 0 every start is another.
    bool looping = true;
    bool prewarm = false;  ///< Skips the delay, and simulates nothing.
    int scalingMode = Hierarchy;
    bool playOnAwake = true;
    bool moveWithTransform = true;  ///< Particles live in the node's space and move with it.
    float renderScale = 1;          ///< Points for each unit.
    Vec3 globalScale{0};            ///< `renderScale` times the scale of the nodes.

    /// The scales of the node and of those above it count by the scaling mode.
    void SetGlobalScale(const engine::Node& node);
    float GetRenderScale() const { return renderScale; }
    /// A value in points as one in units. An axis without a scale stays as it is.
    Vec3 WithoutGlobalScale(const Vec3& value) const {
        return value / glm::mix(Vec3(1), globalScale, glm::greaterThan(glm::abs(globalScale), Vec3(0.00001f)));
    }
    float WithoutRenderScale(float value) const { return renderScale != 0 ? value / renderScale : 0; }

    /// The share of a cycle that so many seconds are.
    float Normalize(float time) const { return lengthInSec > 0 ? time / lengthInSec : 0; }
    /// A time within the cycle.
    float Wrap(float time) const { return lengthInSec > 0 ? std::fmod(time, lengthInSec) : 0; }
    /// The system's own seed, or else a fresh one.
    uint32_t TakeSeed() const;

    void CheckConsistency();
    template <class Archive>
    void Transfer(Archive& archive) {
        archive.Transfer(lengthInSec, "lengthInSec");
        archive.Transfer(startDelay, "startDelay");
        archive.Transfer(speed, "speed");
        archive.Transfer(randomSeed, "randomSeed");
        archive.Transfer(looping, "looping");
        archive.Transfer(prewarm, "prewarm");
        archive.Transfer(playOnAwake, "playOnAwake");
        archive.Transfer(moveWithTransform, "moveWithTransform");
    }
};

}  // namespace PXS
