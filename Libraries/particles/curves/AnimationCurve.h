#pragma once

#include <array>
#include <span>
#include <vector>

#include "particles/math/Numbers.h"

namespace PXS {

/// A slope of `Infinity` makes a step: the value holds until the next key.
template <class T>
struct KeyframeTpl {
    float time = 0;
    T value{}, inSlope{}, outSlope{};
    int32_t reserved = 0;

    template <class Archive>
    void Transfer(Archive& archive) {
        archive.Transfer(time, "time");
        archive.Transfer(value, "value");
        archive.Transfer(inSlope, "inSlope");
        archive.Transfer(outSlope, "outSlope");
    }
};

/// What a curve does outside its keys, as it keeps that. Callers say 4 for to and fro, 2 for repeat and 8 for clamp.
enum InternalInfinity { PingPong = 0, Repeat = 1, Clamp = 2 };

constexpr int ToInternalInfinity(int code) {
    return code == 2 ? Repeat : code == 4 ? PingPong : Clamp;
}

constexpr int FromInternalInfinity(int code) {
    return code == Repeat ? 2 : code == PingPong ? 4 : 8;
}

/// Keys in the order of their times, joined by cubics. It remembers the cubic it used last, so it belongs to one
/// thread. There are curves of `float`, `Vec3` and `Quaternion`.
template <class T>
class AnimationCurveTpl {
public:
    using Keyframe = KeyframeTpl<T>;

    /// The cubic that holds from `startTime` until `endTime`, in the time since its start; the highest power is first.
    struct Cache {
        int segmentIndex = 0;
        float startTime = Infinity, endTime = 0;
        std::array<T, 4> coefficients{};
    };

    // ---- Keys

    /// Answers its place, or -1 when a key of this time is there.
    int AddKey(const Keyframe& key);
    void RemoveKeys(int first, int end);
    void Assign(std::span<const Keyframe> keys);
    const std::vector<Keyframe>& GetKeys() const { return m_Curve; }
    /// For a change right now, before the next evaluation.
    std::vector<Keyframe>& EditKeys();
    /// The first time and the last; infinite, the wrong way round, without keys.
    Vec2 GetRange() const;

    void SetPreInfinity(int code);
    void SetPostInfinity(int code);
    int GetPreInfinity() const { return FromInternalInfinity(m_PreInfinity); }
    int GetPostInfinity() const { return FromInternalInfinity(m_PostInfinity); }

    // ---- Values. Without keys they are 0.

    T Evaluate(float time) const;
    /// Holds the ends, whatever the curve does outside its keys.
    T EvaluateClamp(float time) const;
    void EvaluateWithoutCache(float time, T& value) const;
    /// The time within the keys that stands for this one.
    float WrapTime(float time) const;

    // ---- Segments

    /// The keys around a time. Before the first key `lhs` is -1; from the last on both are the last.
    void FindIndexForSampling(const Cache& hint, float time, int& lhs, int& rhs) const;
    /// The segment that ends at or after a time; -1 unless it lies strictly within the keys.
    int FindIndex(float time) const;
    /// Outside the keys this one answers the nearest segment.
    int FindIndex(const Cache& hint, float time) const;
    void CalculateCacheData(Cache& cache, int lhs, int rhs, float offset) const;
    void InvalidateCache() { _cache = _clampCache = {}; }

    template <class Archive>
    void Transfer(Archive& archive) {
        archive.Transfer(EditKeys(), "m_Curve");
        archive.Transfer(m_PreInfinity, "m_PreInfinity");
        archive.Transfer(m_PostInfinity, "m_PostInfinity");
    }

private:
    T evaluateThrough(Cache& cache, float time, int outside) const;

    mutable Cache _cache, _clampCache;
    std::vector<Keyframe> m_Curve;
    int m_PreInfinity = Clamp, m_PostInfinity = Clamp;
};

using Keyframe = KeyframeTpl<float>;
using AnimationCurve = AnimationCurveTpl<float>;

/// From `p0` to `p1` as `s` goes from 0 to 1, with the slopes `m0` and `m1`.
template <class T>
T HermiteInterpolate(float s, const T& p0, const T& m0, const T& m1, const T& p1) {
    const float s2 = s * s, s3 = s2 * s;
    return p0 * (2 * s3 - 3 * s2 + 1) + m0 * (s3 - 2 * s2 + s) + m1 * (s3 - s2) + p1 * (3 * s2 - 2 * s3);
}

template <class T>
T EvaluateCubic(const std::array<T, 4>& c, float x) {
    return ((c[0] * x + c[1]) * x + c[2]) * x + c[3];
}

template <class T>
void EvaluateCache(const typename AnimationCurveTpl<T>::Cache& cache, float time, T& value) {
    value = EvaluateCubic(cache.coefficients, time - cache.startTime);
}

// The target changes only where the two keys make a step. A vector steps by component, a quaternion as a whole.
template <class T>
void SetupStepped(std::array<T, 4>& coefficients, const KeyframeTpl<T>& lhs, const KeyframeTpl<T>& rhs);
template <class T>
void HandleSteppedCurve(const KeyframeTpl<T>& lhs, const KeyframeTpl<T>& rhs, T& value);
/// By component for quaternions too.
template <class T>
void HandleSteppedTangent(const KeyframeTpl<T>& lhs, const KeyframeTpl<T>& rhs, T& tangent);

void ScaleCurveValue(AnimationCurve& curve, float scale);
void OffsetCurveValue(AnimationCurve& curve, float offset);
void ScaleCurveTime(AnimationCurve& curve, float scale);
void OffsetCurveTime(AnimationCurve& curve, float offset);

}  // namespace PXS
