#pragma once

#include <cstdint>
#include <vector>

#include "engine/values/Color.h"

/// Curves, gradients and bursts of particles as scenes store them.
namespace PXS {

struct KeyframeData {
    float time = 0, value = 0;
    float inSlope = 0, outSlope = 0;
    int32_t reserved = 0;
};

struct AnimationCurveData {
    std::vector<KeyframeData> keys;
    int preInfinity = 0, postInfinity = 0;  ///< Outside the keys: 2 repeats, 4 goes to and fro, else the end holds.
};

enum class MinMaxCurveState : int32_t { Scalar = 0, Curve = 1, TwoCurves = 2, TwoScalars = 3 };

/// A number that may change over time or differ between particles.
struct MinMaxCurveData {
    MinMaxCurveData() = default;
    MinMaxCurveData(MinMaxCurveState state, float scalar, AnimationCurveData lower, AnimationCurveData upper)
        : scalar(scalar), maxCurve(std::move(upper)), minCurve(std::move(lower)), minMaxState(state) {}

    float scalar = 0;  ///< The value itself in the state `Scalar`, else a factor.
    AnimationCurveData maxCurve, minCurve;
    MinMaxCurveState minMaxState = MinMaxCurveState::Scalar;
};

/// Colours and alphas by time, from 0 to 65535.
struct GradientNEWData {
    struct ColorKey {
        uint16_t time = 0;
        engine::Color3B color;
    };
    struct AlphaKey {
        uint16_t time = 0;
        uint16_t alpha = 0;
    };
    std::vector<ColorKey> colorKeys;
    std::vector<AlphaKey> alphaKeys;
};

struct MinMaxGradientData {
    GradientNEWData maxGradient, minGradient;
    engine::Color4B minColor, maxColor;
    int32_t minMaxState = 0;  ///< 0 `maxColor`, 1 `maxGradient`, 2 between the colours, 3 between the gradients.
};

struct EmissionData {
    struct Burst {
        float time = 0;
        uint16_t count = 0;
    };
    std::vector<Burst> bursts;
};

}  // namespace PXS
