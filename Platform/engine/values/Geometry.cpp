/*
 * Carries points and rectangles through matrices and inverts matrices without letting infinite or
 * undefined numbers out. Inverting tries the exact way first and repairs lost axes only when that
 * fails.
 */
#include "engine/values/Geometry.h"

#include <algorithm>

namespace engine {

namespace {

// A finite number times 0 is 0, while infinity and NaN give NaN, which spoils the sum. This needs
// strict floating-point rules; fast-math options may fold it away.
bool isFinite(const Mat4& matrix) {
    float sum = 0;
    for (int column = 0; column < 4; ++column) {
        for (int row = 0; row < 4; ++row) sum += matrix[column][row] * 0;
    }
    return sum == 0;
}

/// Gives each axis that a scale of 0 has taken a length far below what can be seen.
Mat4 withoutLostAxes(Mat4 transform) {
    constexpr float sliver = 1e-6f;
    for (int axis = 0; axis < 3; ++axis) {
        if (glm::length(Vec3(transform[axis])) > 0) continue;
        // Perpendicular to the other two axes, in cyclic order to keep the handedness. A scale of
        // (2, 0, 1) gets (0, 1, 0) back for y, a millionth long. If a second axis is lost too, the
        // product is 0 and the plain unit axis serves.
        Vec3 direction = glm::cross(Vec3(transform[(axis + 1) % 3]), Vec3(transform[(axis + 2) % 3]));
        if (!(glm::length(direction) > 0)) direction = Vec3(axis == 0, axis == 1, axis == 2);
        transform[axis] = Vec4(glm::normalize(direction) * sliver, 0);
    }
    return transform;
}

}  // namespace

// A rectangle without size still counts as a point, so uniting with a default one draws in (0, 0).
Rect Rect::united(const Rect& other) const {
    const Vec2 low(std::min(minX(), other.minX()), std::min(minY(), other.minY()));
    const Vec2 high(std::max(maxX(), other.maxX()), std::max(maxY(), other.maxY()));
    return {low, Size(high - low)};
}

Vec2 transformed(Vec2 point, const Mat4& transform) {
    // The point lies at z = 0. The result's w is ignored, so there is no perspective division.
    const Vec4 result = transform * Vec4(point.x, point.y, 0, 1);
    return {result.x, result.y};
}

Rect transformed(const Rect& rect, const Mat4& transform) {
    const Vec2 corners[] = {transformed(rect.origin, transform), transformed({rect.maxX(), rect.minY()}, transform),
                            transformed({rect.minX(), rect.maxY()}, transform),
                            transformed({rect.maxX(), rect.maxY()}, transform)};
    // Starts from a corner and not from an empty rectangle, which would pull in the origin.
    Rect result(corners[0], {});
    for (const Vec2 corner : corners) result = result.united({corner, {}});
    return result;
}

Mat4 inverse(const Mat4& transform) {
    const Mat4 exact = glm::inverse(transform);
    if (isFinite(exact)) return exact;
    const Mat4 near = glm::inverse(withoutLostAxes(transform));
    return isFinite(near) ? near : Mat4(1);
}

}  // namespace engine
