/*
 * The small value types for places and extents, with the 3D types borrowed from glm. Points carry
 * the arithmetic; sizes and rectangles build on them, comparison included, so the tolerance of
 * points holds for all three. Angles are in radians, with two helpers at the end for degrees.
 */
#pragma once

#include <cmath>

#include <glm/glm.hpp>
#include <glm/gtc/quaternion.hpp>

namespace engine {

using Vec3 = glm::vec3;
using Vec4 = glm::vec4;
using Mat4 = glm::mat4;  ///< Column-major.
using Quaternion = glm::quat;

/// A point or a direction. Points within a millionth or so of each other are equal.
struct Vec2 {
    float x = 0, y = 0;

    constexpr Vec2() = default;
    constexpr Vec2(float x, float y) : x(x), y(y) {}

    constexpr Vec2 operator+(Vec2 other) const { return {x + other.x, y + other.y}; }
    constexpr Vec2 operator-(Vec2 other) const { return {x - other.x, y - other.y}; }
    constexpr Vec2 operator-() const { return {-x, -y}; }
    constexpr Vec2 operator*(float factor) const { return {x * factor, y * factor}; }
    constexpr Vec2 operator/(float factor) const { return {x / factor, y / factor}; }
    constexpr Vec2& operator+=(Vec2 other) { return *this = *this + other; }
    constexpr Vec2& operator-=(Vec2 other) { return *this = *this - other; }
    constexpr Vec2& operator*=(float factor) { return *this = *this * factor; }
    // The tolerance is fixed, not relative. From 16 upwards neighbouring floats lie farther apart
    // than it, so there only identical values are equal. Nearness doesn't carry over from pair to
    // pair, so don't build hashes or sorted keys on it.
    bool operator==(Vec2 other) const { return std::abs(x - other.x) < 1e-6f && std::abs(y - other.y) < 1e-6f; }

    constexpr float dot(Vec2 other) const { return x * other.x + y * other.y; }
    // Positive when `other` lies counter-clockwise from this one, with y upwards: (1, 0) and (0,
    // 1) give 1. Parallel directions give 0.
    constexpr float cross(Vec2 other) const { return x * other.y - y * other.x; }
    float length() const { return std::sqrt(dot(*this)); }
    float distance(Vec2 other) const { return (*this - other).length(); }
    // Counter-clockwise from the x axis, between −π and π; (0, 1) gives π/2.
    float angle() const { return std::atan2(y, x); }
    // `t` isn't clamped: from 0 to 10, a `t` of 1.5 gives 15.
    constexpr Vec2 lerp(Vec2 other, float t) const { return *this + (other - *this) * t; }

    /// The same direction with length 1; (0, 0) stays as it is.
    Vec2 normalized() const {
        const float size = length();
        return size > 0 ? *this / size : Vec2();
    }

    /// Turned counter-clockwise by so many radians.
    Vec2 rotated(float radians) const {
        const float c = std::cos(radians), s = std::sin(radians);
        // A quarter turn takes (1, 0) to (0, 1), but for rounding.
        return {x * c - y * s, x * s + y * c};
    }
};

struct Size {
    float width = 0, height = 0;

    constexpr Size() = default;
    constexpr Size(float width, float height) : width(width), height(height) {}
    // Explicit, so that a point isn't taken for a size by accident.
    constexpr explicit Size(Vec2 corner) : width(corner.x), height(corner.y) {}

    constexpr Size operator*(float factor) const { return {width * factor, height * factor}; }
    constexpr Vec2 asPoint() const { return {width, height}; }
    bool operator==(Size other) const { return asPoint() == other.asPoint(); }
};

struct Rect {
    Vec2 origin;
    Size size;

    constexpr Rect() = default;
    constexpr Rect(Vec2 origin, Size size) : origin(origin), size(size) {}
    constexpr Rect(float x, float y, float width, float height) : origin(x, y), size(width, height) {}

    // Taken from the origin as it is. A negative width would put `maxX` below `minX`, and
    // `contains` would then find no point inside.
    constexpr float minX() const { return origin.x; }
    constexpr float minY() const { return origin.y; }
    constexpr float maxX() const { return origin.x + size.width; }
    constexpr float maxY() const { return origin.y + size.height; }
    constexpr float midX() const { return origin.x + size.width / 2; }
    constexpr float midY() const { return origin.y + size.height / 2; }
    constexpr Vec2 center() const { return {midX(), midY()}; }

    /// Edges count as inside.
    constexpr bool contains(Vec2 point) const {
        return point.x >= minX() && point.x <= maxX() && point.y >= minY() && point.y <= maxY();
    }
    // Touching is enough: 0 to 10 and 10 to 20 intersect.
    constexpr bool intersects(const Rect& other) const {
        return maxX() >= other.minX() && other.maxX() >= minX() && maxY() >= other.minY() && other.maxY() >= minY();
    }
    /// The smallest rectangle around both.
    Rect united(const Rect& other) const;
    bool operator==(const Rect& other) const = default;
};

/// What a rectangle covers after a transform: the smallest upright rectangle around its corners.
Rect transformed(const Rect& rect, const Mat4& transform);
Vec2 transformed(Vec2 point, const Mat4& transform);

/// The inverse, or finite values near it when a scale of 0 leaves none.
Mat4 inverse(const Mat4& transform);

// The factor is π/180, so 90 becomes about 1.5708.
constexpr float toRadians(float degrees) {
    return degrees * 0.017453292519943295f;
}
constexpr float toDegrees(float radians) {
    return radians * 57.29577951308232f;
}

}  // namespace engine
