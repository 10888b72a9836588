#pragma once

#include <type_traits>

#include "particles/curves/PolynomialCurve.h"

namespace PXS {

struct MinMaxAnimationCurves {
    AnimationCurve maxCurve, minCurve;
};

/// The two polynomials between which particles choose.
template <class Polynomial>
struct PolynomialPair {
    void Integrate() {
        upper.Integrate();
        lower.Integrate();
    }
    void DoubleIntegrate() {
        upper.DoubleIntegrate();
        lower.DoubleIntegrate();
    }

    float EvaluateIntegrated(float t, float r) const {
        return Lerp(lower.EvaluateIntegrated(t), upper.EvaluateIntegrated(t), r);
    }
    float EvaluateDoubleIntegrated(float t, float r) const {
        return Lerp(lower.EvaluateDoubleIntegrated(t), upper.EvaluateDoubleIntegrated(t), r);
    }
    Vec2 FindMinMaxIntegrated() const { return around(upper.FindMinMaxIntegrated(), lower.FindMinMaxIntegrated()); }
    Vec2 FindMinMaxDoubleIntegrated() const {
        return around(upper.FindMinMaxDoubleIntegrated(), lower.FindMinMaxDoubleIntegrated());
    }

    Polynomial upper, lower;

private:
    static Vec2 around(Vec2 a, Vec2 b) { return {std::min(a.x, b.x), std::max(a.y, b.y)}; }
};
using MinMaxOptimizedPolyCurves = PolynomialPair<OptimizedPolynomialCurve>;
using MinMaxPolyCurves = PolynomialPair<PolynomialCurve>;

/// False when the keys don't fit. Unless the state is a random one, both polynomials are made of the upper keys.
bool BuildCurves(MinMaxOptimizedPolyCurves& pair, const MinMaxAnimationCurves& curves, float scalar,
                 int16_t minMaxState);
bool BuildCurves(MinMaxPolyCurves& pair, const MinMaxAnimationCurves& curves, float scalar, int16_t minMaxState);
/// Whether they can be integrated.
bool CurvesSupportProcedural(const MinMaxAnimationCurves& curves, int16_t minMaxState);

/// The quickest way to a curve's values. A module chooses one for each call, and has a loop for each.
enum ParticleSystemCurveEvalMode { EvalConstant, EvalOptimized, EvalOptimizedRandom, EvalKeyframes };

/// A number that may change over time and differ between particles. At first it is 1.
struct MinMaxCurve {
    enum State : int16_t { Scalar, Curve, RandomBetweenCurves, RandomBetweenConstants };

    MinMaxCurve();
    /// Follows every change of the keys, the scalar or the state.
    void Rebuild() { usesOptimizedCurves = BuildCurves(optimizedCurves, keyCurves, scalar, minMaxState); }
    void LimitScalar(float least, float most = Infinity);

    bool IsRandom() const { return minMaxState == RandomBetweenCurves || minMaxState == RandomBetweenConstants; }
    bool SupportsProcedural() const { return CurvesSupportProcedural(keyCurves, minMaxState); }
    ParticleSystemCurveEvalMode GetEvalMode() const;

    /// What the keys reach, times the scalar: the wrong way round when that is negative.
    Vec2 FindMinMax() const;
    Vec2 FindMinMaxIntegrated() const;
    Vec2 FindMinMaxDoubleIntegrated() const;

    template <class Archive>
    void Transfer(Archive& archive) {
        archive.Transfer(scalar, "scalar");
        archive.Transfer(keyCurves.maxCurve, "maxCurve");
        archive.Transfer(keyCurves.minCurve, "minCurve");
        archive.Transfer(minMaxState, "minMaxState");
        if (Archive::IsReading) Rebuild();
    }

    MinMaxOptimizedPolyCurves optimizedCurves;  ///< With the scalar in them.
    float scalar = 1;                           ///< The value in the state `Scalar`, else a factor.
    int16_t minMaxState = Scalar;
    bool usesOptimizedCurves = false;
    MinMaxAnimationCurves keyCurves;  ///< Two constants are their first keys.
};

/// At time `t`, for a particle that has drawn `r` from 0 to 1.
float Evaluate(const MinMaxCurve& curve, float t, float r);
/// The larger of two constants, and else the scalar.
float CurveGetMaxValue(const MinMaxCurve& curve);

template <ParticleSystemCurveEvalMode Mode>
float Evaluate(const MinMaxCurve& curve, float t, float r) {
    if constexpr (Mode == EvalConstant) {
        return curve.scalar;
    } else if constexpr (Mode == EvalOptimized) {
        return curve.optimizedCurves.upper.Evaluate(t);
    } else if constexpr (Mode == EvalOptimizedRandom) {
        return Lerp(curve.optimizedCurves.lower.Evaluate(t), curve.optimizedCurves.upper.Evaluate(t), r);
    } else {
        const float upper = curve.keyCurves.maxCurve.Evaluate(t) * curve.scalar;
        if (curve.minMaxState != MinMaxCurve::RandomBetweenCurves) return upper;
        return Lerp(curve.keyCurves.minCurve.Evaluate(t) * curve.scalar, upper, r);
    }
}

/// Runs a loop that is made for this mode. `loop` gets the function that evaluates a curve in it.
template <class Loop>
void UpdateTpl(ParticleSystemCurveEvalMode mode, Loop loop) {
    const auto run = [&]<ParticleSystemCurveEvalMode Mode> {
        loop([](const MinMaxCurve& curve, float t, float r) { return Evaluate<Mode>(curve, t, r); });
    };
    switch (mode) {
        case EvalConstant:
            return run.template operator()<EvalConstant>();
        case EvalOptimized:
            return run.template operator()<EvalOptimized>();
        case EvalOptimizedRandom:
            return run.template operator()<EvalOptimizedRandom>();
        case EvalKeyframes:
            return run.template operator()<EvalKeyframes>();
    }
}

/// Runs `work` with a copy of the curve's polynomials, to integrate: the two cubics when `optimized`, else the eight.
template <class Work>
auto UpdateProceduralTpl(const MinMaxCurve& curve, bool optimized, Work work) {
    if (optimized) return work(curve.optimizedCurves);
    MinMaxPolyCurves pair;
    BuildCurves(pair, curve.keyCurves, curve.scalar, curve.minMaxState);
    return work(pair);
}

}  // namespace PXS
