#include "particles/curves/PolynomialCurve.h"

namespace PXS {

namespace {

Cubic scaled(const Cubic& c, float scale) {
    return {c[0] * scale, c[1] * scale, c[2] * scale, c[3] * scale};
}

/// The integral is this times x.
Cubic integrated(const Cubic& c) {
    return {c[0] / 4, c[1] / 3, c[2] / 2, c[3]};
}

/// The double integral is this times x².
Cubic integratedTwice(const Cubic& c) {
    return {c[0] / 20, c[1] / 12, c[2] / 6, c[3] / 2};
}

/// An integral turns where its segment crosses 0.
template <class Curve>
void widenByIntegral(Vec2& range, const Curve& curve, const Cubic& c, float start, float end) {
    float roots[3];
    const int count = CubicPolynomialRootsGeneric(roots, 4 * c[0], 3 * c[1], 2 * c[2], c[3]);
    for (int i = 0; i < count; ++i)
        if (const float t = start + roots[i]; t >= start && t < end)
            CalculateMinMax(range, curve.EvaluateIntegrated(t));
    CalculateMinMax(range, curve.EvaluateIntegrated(end));
}

template <class Curve>
Vec2 sampleDoubleIntegral(const Curve& curve) {
    Vec2 range;
    float t = 0;
    for (int i = 0; i < 20; ++i) CalculateMinMax(range, curve.EvaluateDoubleIntegrated(t += 0.05f));
    return range;
}

/// The count of segments for a time after the end.
size_t findSegment(const PolynomialCurve& curve, float t) {
    size_t i = 0;
    while (i < curve.segmentCount && t > curve.segmentEndTimes[i]) ++i;
    return i;
}

}  // namespace

Cubic GetSegment(const AnimationCurve& curve, size_t key) {
    AnimationCurve::Cache cache;
    curve.CalculateCacheData(cache, int(key), int(key) + 1, 0);
    return cache.coefficients;
}

// ---- Two cubics

bool OptimizedPolynomialCurve::BuildOptimizedCurve(const AnimationCurve& curve, float scale) {
    if (!IsValidPolynomialCurve(curve)) return false;
    const std::vector<Keyframe>& keys = curve.GetKeys();
    segments[0] = scaled(keys.size() < 2 ? Cubic{0, 0, 0, curve.Evaluate(0)} : GetSegment(curve, 0), scale);
    segments[1] = keys.size() < 3 ? segments[0] : scaled(GetSegment(curve, 1), scale);
    splitTime = keys.size() < 3 ? 1 : keys[1].time;
    return true;
}

void OptimizedPolynomialCurve::Integrate() {
    for (Cubic& segment : segments) segment = integrated(segment);
}

float OptimizedPolynomialCurve::EvaluateIntegrated(float t) const {
    const float u = std::min(t, splitTime), v = std::max(t - splitTime, 0.f);
    return u * EvaluateCubic(segments[0], u) + v * EvaluateCubic(segments[1], v);
}

Vec2 OptimizedPolynomialCurve::FindMinMaxIntegrated() const {
    Vec2 range;
    widenByIntegral(range, *this, segments[0], 0, splitTime);
    widenByIntegral(range, *this, segments[1], splitTime, 1);
    return range;
}

void OptimizedPolynomialCurve::DoubleIntegrate() {
    integralAtSplit = splitTime * EvaluateCubic(integrated(segments[0]), splitTime);
    for (Cubic& segment : segments) segment = integratedTwice(segment);
}

float OptimizedPolynomialCurve::EvaluateDoubleIntegrated(float t) const {
    const float u = std::min(t, splitTime), v = std::max(t - splitTime, 0.f);
    return u * u * EvaluateCubic(segments[0], u) + integralAtSplit * v + v * v * EvaluateCubic(segments[1], v);
}

Vec2 OptimizedPolynomialCurve::FindMinMaxDoubleIntegrated() const {
    return sampleDoubleIntegral(*this);
}

// ---- Up to eight

bool PolynomialCurve::IsValidCurve(const AnimationCurve& curve) {
    const std::vector<Keyframe>& keys = curve.GetKeys();
    return keys.empty() || keys.size() - 1 + (keys.front().time != 0) + (keys.back().time != 1) <= MostSegments;
}

bool PolynomialCurve::BuildCurve(const AnimationCurve& curve, float scale) {
    *this = {};
    if (!IsValidCurve(curve)) return false;
    const std::vector<Keyframe>& keys = curve.GetKeys();
    if (keys.size() < 2) {
        segments[0][3] = curve.Evaluate(0) * scale;
        return true;
    }
    segmentCount = 0;
    const auto add = [&](const Cubic& cubic, float end) {
        segments[segmentCount] = scaled(cubic, scale);
        segmentEndTimes[segmentCount++] = end;
    };
    if (keys.front().time != 0) add({0, 0, 0, keys.front().value}, keys.front().time);
    for (size_t i = 0; i + 1 < keys.size(); ++i) add(GetSegment(curve, i), keys[i + 1].time);
    if (keys.back().time != 1) add({0, 0, 0, keys.back().value}, End);
    segmentEndTimes[segmentCount - 1] = End;
    return true;
}

void GenerateIntegrationCache(PolynomialCurve& curve) {
    curve.integrationCache[0] = 0;
    for (size_t i = 0; i + 1 < curve.segmentCount; ++i) {
        const float length = curve.segmentEndTimes[i] - curve.GetStart(i);
        curve.integrationCache[i + 1] =
            curve.integrationCache[i] + length * EvaluateCubic(integrated(curve.segments[i]), length);
    }
}

void GenerateDoubleIntegrationCache(PolynomialCurve& curve) {
    float sum = 0;
    for (size_t i = 0; i < curve.segmentCount; ++i) {
        curve.doubleIntegrationCache[i] = sum;
        const float length = std::max(curve.segmentEndTimes[i] - curve.GetStart(i), 0.f);
        sum += length * length * EvaluateCubic(curve.segments[i], length) + length * curve.integrationCache[i];
    }
}

void PolynomialCurve::Integrate() {
    GenerateIntegrationCache(*this);
    for (Cubic& segment : segments) segment = integrated(segment);
}

float PolynomialCurve::EvaluateIntegrated(float t) const {
    const size_t i = findSegment(*this, t);
    if (i == segmentCount) return 1;
    const float x = t - GetStart(i);
    return integrationCache[i] + x * EvaluateCubic(segments[i], x);
}

Vec2 PolynomialCurve::FindMinMaxIntegrated() const {
    Vec2 range;
    for (size_t i = 0; i < segmentCount; ++i)
        widenByIntegral(range, *this, segments[i], GetStart(i), segmentEndTimes[i]);
    return range;
}

void PolynomialCurve::DoubleIntegrate() {
    GenerateIntegrationCache(*this);
    for (Cubic& segment : segments) segment = integratedTwice(segment);
    GenerateDoubleIntegrationCache(*this);
}

float PolynomialCurve::EvaluateDoubleIntegrated(float t) const {
    const size_t i = findSegment(*this, t);
    if (i == segmentCount) return 1;
    const float x = t - GetStart(i);
    return doubleIntegrationCache[i] + integrationCache[i] * x + x * x * EvaluateCubic(segments[i], x);
}

Vec2 PolynomialCurve::FindMinMaxDoubleIntegrated() const {
    return sampleDoubleIntegral(*this);
}

// ---- The keys behind two cubics

bool IsValidPolynomialCurve(const AnimationCurve& curve) {
    const size_t count = curve.GetKeys().size();
    const auto [first, last] = curve.GetRange();
    return count < 2 || (count < 4 && std::abs(first) < 1e-4f && std::abs(last - 1) < 1e-4f);
}

void ConstrainToPolynomialCurve(AnimationCurve& curve) {
    std::vector<Keyframe>& keys = curve.EditKeys();
    if (keys.size() > 3) keys.resize(3);
    if (keys.size() < 2) return;
    keys.front().time = 0;
    keys.back().time = 1;
}

bool SetPolynomialCurveToValue(AnimationCurve& curve, OptimizedPolynomialCurve& polynomial, float value) {
    curve.EditKeys() = {{0, value}, {1, value}};
    return polynomial.BuildOptimizedCurve(curve, 1);
}

bool SetPolynomialCurveToLinear(AnimationCurve& curve, OptimizedPolynomialCurve& polynomial) {
    curve.EditKeys() = {{0, 0, 0, 1}, {1, 1, 1, 0}};
    return polynomial.BuildOptimizedCurve(curve, 1);
}

}  // namespace PXS
