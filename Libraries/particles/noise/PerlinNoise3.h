#pragma once

#include "particles/noise/Vectormath.h"

namespace CurlNoise {

using Vectormath::Aos::Matrix4;
using Vectormath::Aos::Vector3;

struct NoiseSample {
    float value = 0;
    Vector3 gradient{0};
};

/// From 0 to 1 without a jump in slope or bend.
inline float fade(float t) {
    return t * t * t * (t * (6 * t - 15) + 10);
}

/// Improved gradient noise in space, with its exact derivative.
struct PerlinNoise3 {
    /// One octave. It is 0 wherever the point times the frequency is whole.
    static NoiseSample EvaluateNoise(const Vector3& point, float frequency);

    /// The mean of octaves, each `lacunarity` times as fine and `persistence` times as strong as the one before.
    static NoiseSample Noise(const Vector3& point, float frequency, int octaves, float lacunarity, float persistence);
};

}  // namespace CurlNoise
