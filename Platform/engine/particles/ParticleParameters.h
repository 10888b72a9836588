#pragma once

#include <string_view>

#include "engine/values/Color.h"
#include "engine/values/Geometry.h"

namespace engine {

/// How an emitter makes its particles. Of each pair, x is the value and y how far it varies to both sides.
struct ParticleParameters {
    enum Mode : int { Gravity = 0, Radius = 1 };
    enum PositionType : int {
        Free = 0,      ///< Particles stay where they were born in the world.
        Relative = 1,  ///< They move with the emitter's parent, not with the emitter.
        Grouped = 2,   ///< They move with the emitter.
    };

    Mode mode = Gravity;
    PositionType positionType = Free;

    int total = 0;           ///< So many live at once.
    float emissionRate = 0;  ///< In a second.
    float duration = 0;      ///< Seconds; -1 is for ever.
    Vec2 life;               ///< Seconds.

    /// With which so many live at once all the time. Without end where only the variance gives them life.
    float getFullRate() const;

    Vec2 sourcePosition, positionVariance;
    Vec2 angle;               ///< Degrees.
    Vec2 startSize, endSize;  ///< An end size of -1 keeps the size.
    Vec2 startSpin, endSpin;  ///< Degrees.
    Color4F startColor{0, 0, 0, 0}, startColorVariance{0, 0, 0, 0};
    Color4F endColor{0, 0, 0, 0}, endColorVariance{0, 0, 0, 0};

    // When gravity moves them
    Vec2 gravity;  ///< A direction, no pair.
    Vec2 speed, tangentialAccel, radialAccel;
    bool rotationIsDirection = false;

    // When they circle
    Vec2 startRadius, endRadius;  ///< An end radius of -1 keeps the radius.
    Vec2 rotatePerSecond;         ///< Degrees.

    int yFlip = 1;  ///< Multiplies all movement.

    /// What scene files call "posVar", "gravity", "speed", "life", "startSize", "endSize", "startSpin", "endSpin",
    /// "angle", "tangentialAccel", "radialAccel", "startRadius", "endRadius" or "rotatePerSecond". Null for other
    /// names.
    Vec2* findPair(std::string_view name);
};

}  // namespace engine
