#pragma once

#include "particles/curves/AnimationCurve.h"

/// Curves from time 0 to 1 as plain cubics, which are quick to evaluate and can be integrated. Each is in one of three
/// forms: plain as it was built, or after one call of `Integrate` or of `DoubleIntegrate`. Ask it by its form.
namespace PXS {

using Cubic = std::array<float, 4>;  ///< The highest power is first.

/// Two cubics: enough for three keys.
struct OptimizedPolynomialCurve {
    /// False, and nothing changes, for a curve that isn't `IsValidPolynomialCurve`.
    bool BuildOptimizedCurve(const AnimationCurve& curve, float scale);
    float Evaluate(float t) const {
        const bool second = t > splitTime;
        return EvaluateCubic(segments[second], second ? t - splitTime : t);
    }

    void Integrate();
    float EvaluateIntegrated(float t) const;
    Vec2 FindMinMaxIntegrated() const;

    void DoubleIntegrate();
    float EvaluateDoubleIntegrated(float t) const;
    /// By samples.
    Vec2 FindMinMaxDoubleIntegrated() const;

    std::array<Cubic, 2> segments{};
    float splitTime = 1;
    float integralAtSplit = 0;
};

/// Up to eight cubics.
struct PolynomialCurve {
    static constexpr size_t MostSegments = 8;
    static constexpr float End = 1.01f;  ///< So that time 1 lies inside.

    static bool IsValidCurve(const AnimationCurve& curve);
    /// False for a curve that isn't valid: it becomes the constant 0.
    bool BuildCurve(const AnimationCurve& curve, float scale);

    void Integrate();
    float EvaluateIntegrated(float t) const;
    Vec2 FindMinMaxIntegrated() const;

    void DoubleIntegrate();
    float EvaluateDoubleIntegrated(float t) const;
    /// By samples.
    Vec2 FindMinMaxDoubleIntegrated() const;

    float GetStart(size_t segment) const { return segment ? segmentEndTimes[segment - 1] : 0; }

    std::array<Cubic, MostSegments> segments{};
    std::array<float, MostSegments> integrationCache{}, doubleIntegrationCache{};  ///< Up to each segment's start.
    std::array<float, MostSegments> segmentEndTimes{End};
    size_t segmentCount = 1;
};

/// Of a plain curve.
void GenerateIntegrationCache(PolynomialCurve& curve);
/// Of one whose cubics are integrated twice.
void GenerateDoubleIntegrationCache(PolynomialCurve& curve);

/// Whether two cubics can stand for it: it has at most three keys, from time 0 to 1.
bool IsValidPolynomialCurve(const AnimationCurve& curve);
/// Drops and moves keys until they can.
void ConstrainToPolynomialCurve(AnimationCurve& curve);

bool SetPolynomialCurveToValue(AnimationCurve& curve, OptimizedPolynomialCurve& polynomial, float value);
/// From 0 to 1.
bool SetPolynomialCurveToLinear(AnimationCurve& curve, OptimizedPolynomialCurve& polynomial);

/// The cubic from a key to the next.
Cubic GetSegment(const AnimationCurve& curve, size_t key);

/// Writes the real roots of a x³ + b x² + c x + d, and answers how many there are.
int CubicPolynomialRootsGeneric(float roots[3], double a, double b, double c, double d);

}  // namespace PXS
