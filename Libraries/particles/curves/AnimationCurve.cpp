#include "particles/curves/AnimationCurve.h"

#include <type_traits>

namespace PXS {

namespace {

template <class T>
constexpr int Components = sizeof(T) / sizeof(float);

template <class T>
auto& component(T& value, int index) {
    if constexpr (std::is_arithmetic_v<T>)
        return value;
    else
        return value[index];
}

template <class T>
bool steps(const KeyframeTpl<T>& lhs, const KeyframeTpl<T>& rhs, int index) {
    return component(lhs.outSlope, index) == Infinity || component(rhs.inSlope, index) == Infinity;
}

template <class T>
void replaceStepped(const KeyframeTpl<T>& lhs, const KeyframeTpl<T>& rhs, T& target, const T& with) {
    for (int i = 0; i < Components<T>; ++i) {
        if (!steps(lhs, rhs, i)) continue;
        if constexpr (std::is_same_v<T, Quaternion>)
            target = with;
        else
            component(target, i) = component(with, i);
    }
}

float wrapped(float time, float length) {
    return time - std::floor(time / length) * length;
}

}  // namespace

template <class T>
void SetupStepped(std::array<T, 4>& coefficients, const KeyframeTpl<T>& lhs, const KeyframeTpl<T>& rhs) {
    for (size_t i = 0; i < 4; ++i) replaceStepped(lhs, rhs, coefficients[i], i == 3 ? lhs.value : T{});
}

template <class T>
void HandleSteppedCurve(const KeyframeTpl<T>& lhs, const KeyframeTpl<T>& rhs, T& value) {
    replaceStepped(lhs, rhs, value, lhs.value);
}

template <class T>
void HandleSteppedTangent(const KeyframeTpl<T>& lhs, const KeyframeTpl<T>& rhs, T& tangent) {
    for (int i = 0; i < Components<T>; ++i)
        if (steps(lhs, rhs, i)) component(tangent, i) = Infinity;
}

// ---- Keys

template <class T>
std::vector<KeyframeTpl<T>>& AnimationCurveTpl<T>::EditKeys() {
    InvalidateCache();
    return m_Curve;
}

template <class T>
int AnimationCurveTpl<T>::AddKey(const Keyframe& key) {
    auto place = std::ranges::lower_bound(EditKeys(), key.time, {}, &Keyframe::time);
    if (place != m_Curve.end() && place->time == key.time) return -1;
    place = m_Curve.insert(place, key);
    return int(place - m_Curve.begin());
}

template <class T>
void AnimationCurveTpl<T>::RemoveKeys(int first, int end) {
    EditKeys().erase(m_Curve.begin() + first, m_Curve.begin() + end);
}

template <class T>
void AnimationCurveTpl<T>::Assign(std::span<const Keyframe> keys) {
    EditKeys().assign(keys.begin(), keys.end());
}

template <class T>
Vec2 AnimationCurveTpl<T>::GetRange() const {
    return m_Curve.empty() ? Vec2(Infinity, -Infinity) : Vec2(m_Curve.front().time, m_Curve.back().time);
}

template <class T>
void AnimationCurveTpl<T>::SetPreInfinity(int code) {
    m_PreInfinity = ToInternalInfinity(code);
    InvalidateCache();
}

template <class T>
void AnimationCurveTpl<T>::SetPostInfinity(int code) {
    m_PostInfinity = ToInternalInfinity(code);
    InvalidateCache();
}

// ---- Values

template <class T>
T AnimationCurveTpl<T>::Evaluate(float time) const {
    return evaluateThrough(_cache, time, time < GetRange().x ? m_PreInfinity : m_PostInfinity);
}

template <class T>
T AnimationCurveTpl<T>::EvaluateClamp(float time) const {
    return evaluateThrough(_clampCache, time, Clamp);
}

template <class T>
T AnimationCurveTpl<T>::evaluateThrough(Cache& cache, float time, int outside) const {
    T value{};
    if (!(time >= cache.startTime && time < cache.endTime)) {
        if (m_Curve.size() < 2) return m_Curve.empty() ? T{} : m_Curve[0].value;
        const auto [first, last] = GetRange();
        const bool inside = time >= first && time < last;
        if (!inside && outside == PingPong) {
            EvaluateWithoutCache(time, value);
            return value;
        }
        if (inside || (outside == Repeat && first < last)) {
            const float within = inside ? time : first + wrapped(time - first, last - first);
            int lhs, rhs;
            FindIndexForSampling(cache, within, lhs, rhs);
            CalculateCacheData(cache, std::max(lhs, 0), rhs, time - within);
        } else if (time < first) {
            cache = {0, time - 1000, first, {T{}, T{}, T{}, m_Curve.front().value}};
        } else {
            cache = {0, last, Infinity, {T{}, T{}, T{}, m_Curve.back().value}};
        }
    }
    EvaluateCache<T>(cache, time, value);
    return value;
}

template <class T>
void AnimationCurveTpl<T>::EvaluateWithoutCache(float time, T& value) const {
    if (m_Curve.empty()) {
        value = T{};
        return;
    }
    time = WrapTime(time);
    int left, right;
    FindIndexForSampling(_cache, time, left, right);
    const Keyframe &lhs = m_Curve[size_t(std::max(left, 0))], &rhs = m_Curve[size_t(right)];
    const float span = rhs.time - lhs.time;
    value = span == 0 ? lhs.value
                      : HermiteInterpolate<T>((time - lhs.time) / span, lhs.value, lhs.outSlope * span,
                                              rhs.inSlope * span, rhs.value);
    HandleSteppedCurve(lhs, rhs, value);
}

template <class T>
float AnimationCurveTpl<T>::WrapTime(float time) const {
    const auto [first, last] = GetRange();
    if (time >= first && time <= last) return time;
    const float length = last - first;
    const int outside = time < first ? m_PreInfinity : m_PostInfinity;
    if (length > 0 && outside == Repeat) return first + wrapped(time - first, length);
    if (length > 0 && outside == PingPong)
        return first + (length - std::abs(wrapped(time - first, 2 * length) - length));
    return time < first ? first : last;
}

// ---- Segments

template <class T>
void AnimationCurveTpl<T>::FindIndexForSampling(const Cache& hint, float time, int& lhs, int& rhs) const {
    const int last = int(m_Curve.size()) - 1;
    for (const int step : {0, 1, 2, -1, -2}) {
        lhs = hint.segmentIndex + step;
        rhs = lhs + 1;
        if (lhs >= 0 && lhs < last && time >= m_Curve[size_t(lhs)].time && time < m_Curve[size_t(rhs)].time) return;
    }
    const int after = int(std::ranges::upper_bound(m_Curve, time, {}, &Keyframe::time) - m_Curve.begin());
    lhs = after - 1;
    rhs = std::min(after, last);
}

template <class T>
int AnimationCurveTpl<T>::FindIndex(float time) const {
    const auto [first, last] = GetRange();
    return time > first && time < last ? FindIndex({.segmentIndex = -1}, time) : -1;
}

template <class T>
int AnimationCurveTpl<T>::FindIndex(const Cache& hint, float time) const {
    const int count = int(m_Curve.size()), near = hint.segmentIndex;
    if (near >= 0 && near + 1 < count && time > m_Curve[size_t(near)].time && time <= m_Curve[size_t(near) + 1].time)
        return near;
    const int reached = int(std::ranges::lower_bound(m_Curve, time, {}, &Keyframe::time) - m_Curve.begin());
    return std::max(0, std::min(reached - 1, count - 2));
}

template <class T>
void AnimationCurveTpl<T>::CalculateCacheData(Cache& cache, int left, int right, float offset) const {
    const Keyframe &lhs = m_Curve[size_t(left)], &rhs = m_Curve[size_t(right)];
    const float span = std::max(rhs.time - lhs.time, 1e-4f);
    const T rise = rhs.value - lhs.value, out = lhs.outSlope * span, in = rhs.inSlope * span;
    cache = {left,
             lhs.time + offset,
             rhs.time + offset,
             {(out + in - rise * 2.f) / (span * span * span), (rise * 3.f - out * 2.f - in) / (span * span),
              lhs.outSlope, lhs.value}};
    SetupStepped(cache.coefficients, lhs, rhs);
}

#define CURVES_OF(T)                                                                             \
    template class AnimationCurveTpl<T>;                                                         \
    template void SetupStepped(std::array<T, 4>&, const KeyframeTpl<T>&, const KeyframeTpl<T>&); \
    template void HandleSteppedCurve(const KeyframeTpl<T>&, const KeyframeTpl<T>&, T&);          \
    template void HandleSteppedTangent(const KeyframeTpl<T>&, const KeyframeTpl<T>&, T&)
CURVES_OF(float);
CURVES_OF(Vec3);
CURVES_OF(Quaternion);
#undef CURVES_OF

// ---- Whole curves

void ScaleCurveValue(AnimationCurve& curve, float scale) {
    for (Keyframe& key : curve.EditKeys())
        key = {key.time, key.value * scale, key.inSlope * scale, key.outSlope * scale};
}

void OffsetCurveValue(AnimationCurve& curve, float offset) {
    for (Keyframe& key : curve.EditKeys()) key.value += offset;
}

void ScaleCurveTime(AnimationCurve& curve, float scale) {
    for (Keyframe& key : curve.EditKeys())
        key = {key.time * scale, key.value, key.inSlope / scale, key.outSlope / scale};
}

void OffsetCurveTime(AnimationCurve& curve, float offset) {
    for (Keyframe& key : curve.EditKeys()) key.time += offset;
}

}  // namespace PXS
