#include "particles/curves/MinMaxCurve.h"

namespace PXS {

namespace {

const AnimationCurve& lowerKeys(const MinMaxAnimationCurves& curves, int16_t state) {
    const bool random = state == MinMaxCurve::RandomBetweenCurves || state == MinMaxCurve::RandomBetweenConstants;
    return random ? curves.minCurve : curves.maxCurve;
}

float firstValue(const AnimationCurve& curve) {
    return curve.GetKeys().empty() ? 0 : curve.GetKeys().front().value;
}

void widenByCurve(Vec2& range, const AnimationCurve& curve) {
    const std::vector<Keyframe>& keys = curve.GetKeys();
    CalculateMinMax(range, firstValue(curve));
    for (size_t key = 0; key + 1 < keys.size(); ++key) {
        const Cubic c = GetSegment(curve, key);
        const float length = keys[key + 1].time - keys[key].time;
        float turns[3];
        const int count = CubicPolynomialRootsGeneric(turns, 0, 3 * c[0], 2 * c[1], c[2]);
        for (int i = 0; i < count; ++i)
            if (turns[i] >= 0 && turns[i] < length) CalculateMinMax(range, EvaluateCubic(c, turns[i]));
        CalculateMinMax(range, EvaluateCubic(c, length));
    }
}

}  // namespace

bool BuildCurves(MinMaxOptimizedPolyCurves& pair, const MinMaxAnimationCurves& curves, float scalar, int16_t state) {
    return pair.upper.BuildOptimizedCurve(curves.maxCurve, scalar) &&
           pair.lower.BuildOptimizedCurve(lowerKeys(curves, state), scalar);
}

bool BuildCurves(MinMaxPolyCurves& pair, const MinMaxAnimationCurves& curves, float scalar, int16_t state) {
    const bool fits = pair.upper.BuildCurve(curves.maxCurve, scalar);
    return pair.lower.BuildCurve(lowerKeys(curves, state), scalar) && fits;
}

bool CurvesSupportProcedural(const MinMaxAnimationCurves& curves, int16_t state) {
    return PolynomialCurve::IsValidCurve(curves.maxCurve) && PolynomialCurve::IsValidCurve(lowerKeys(curves, state));
}

MinMaxCurve::MinMaxCurve() {
    SetPolynomialCurveToValue(keyCurves.maxCurve, optimizedCurves.upper, 1);
    SetPolynomialCurveToValue(keyCurves.minCurve, optimizedCurves.lower, 0);
}

void MinMaxCurve::LimitScalar(float least, float most) {
    scalar = Within(scalar, least, most);
    Rebuild();
}

ParticleSystemCurveEvalMode MinMaxCurve::GetEvalMode() const {
    if (minMaxState == Scalar) return EvalConstant;
    if (!usesOptimizedCurves) return EvalKeyframes;
    return IsRandom() ? EvalOptimizedRandom : EvalOptimized;
}

Vec2 MinMaxCurve::FindMinMax() const {
    Vec2 range(Infinity, -Infinity);
    widenByCurve(range, keyCurves.maxCurve);
    if (IsRandom()) widenByCurve(range, keyCurves.minCurve);
    return range * scalar;
}

Vec2 MinMaxCurve::FindMinMaxIntegrated() const {
    return UpdateProceduralTpl(*this, usesOptimizedCurves, [](auto pair) {
        pair.Integrate();
        return pair.FindMinMaxIntegrated();
    });
}

Vec2 MinMaxCurve::FindMinMaxDoubleIntegrated() const {
    return UpdateProceduralTpl(*this, usesOptimizedCurves, [](auto pair) {
        pair.DoubleIntegrate();
        return pair.FindMinMaxDoubleIntegrated();
    });
}

float Evaluate(const MinMaxCurve& curve, float t, float r) {
    if (curve.minMaxState == MinMaxCurve::Scalar) return curve.scalar;
    if (curve.minMaxState == MinMaxCurve::RandomBetweenConstants)
        return Lerp(firstValue(curve.keyCurves.minCurve) * curve.scalar,
                    firstValue(curve.keyCurves.maxCurve) * curve.scalar, r);
    return curve.usesOptimizedCurves ? Evaluate<EvalOptimizedRandom>(curve, t, r)
                                     : Evaluate<EvalKeyframes>(curve, t, r);
}

float CurveGetMaxValue(const MinMaxCurve& curve) {
    if (curve.minMaxState != MinMaxCurve::RandomBetweenConstants) return curve.scalar;
    return std::max(Evaluate(curve, 0, 0), Evaluate(curve, 0, 1));
}

}  // namespace PXS
