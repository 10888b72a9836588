#pragma once

#include <algorithm>
#include <limits>

#include "engine/values/Color.h"
#include "engine/values/Geometry.h"

/// Particle effects made of modules.
namespace PXS {

using engine::Color4B, engine::Mat4, engine::Quaternion, engine::Vec2, engine::Vec3, engine::Vec4;

constexpr float Infinity = std::numeric_limits<float>::infinity();

template <class T>
T Lerp(const T& from, const T& to, float share) {
    return to * share + from * (1 - share);
}

/// What is no number becomes `least`.
inline float Within(float value, float least, float most) {
    return std::min(std::max(least, value), most);
}

/// Of length 1, or 0 for a vector that has no direction.
inline Vec3 NormalizeSafe(const Vec3& vector) {
    const float length = glm::length(vector);
    return length > std::numeric_limits<float>::epsilon() ? vector / length : Vec3(0);
}

inline Vec3 TransformPoint(const Mat4& matrix, const Vec3& point) {
    return Vec3(matrix * Vec4(point, 1));
}

inline Vec3 TransformDirection(const Mat4& matrix, const Vec3& direction) {
    return Vec3(matrix * Vec4(direction, 0));
}

/// Widens a range, whose x is the minimum and y the maximum.
inline void CalculateMinMax(Vec2& range, float value) {
    range = {std::min(range.x, value), std::max(range.y, value)};
}

/// Scale and offset that map a range onto 0 to 1. An empty range is a very short one.
inline Vec2 CalculateInverseLerpOffsetScale(Vec2 range) {
    const float span = range.y - range.x, scale = 1 / (std::abs(span) > 1e-6f ? span : 0.001f);
    return {scale, -range.x * scale};
}

/// `share` goes from 0 to 256.
inline Color4B BlendColors(Color4B from, Color4B to, int share) {
    const auto blend = [share](int a, int b) { return uint8_t(a + ((b - a) * share >> 8)); };
    return {blend(from.r, to.r), blend(from.g, to.g), blend(from.b, to.b), blend(from.a, to.a)};
}

/// White changes nothing.
inline Color4B Modulate(Color4B color, Color4B by) {
    const auto times = [](int a, int b) { return uint8_t(a * (b + 1) >> 8); };
    return {times(color.r, by.r), times(color.g, by.g), times(color.b, by.b), times(color.a, by.a)};
}

}  // namespace PXS
