#pragma once

#include <array>

#include "particles/math/Numbers.h"

namespace PXS {

/// A box along the axes.
struct Box {
    /// One that any point within reason replaces.
    static Box Empty() { return {Vec3(99999), Vec3(-99999)}; }

    void Widen(const Vec3& point) {
        min = glm::min(min, point);
        max = glm::max(max, point);
    }
    /// Around the near side, then around the far one.
    std::array<Vec3, 8> GetVertices() const {
        return {min,
                {max.x, min.y, min.z},
                {max.x, max.y, min.z},
                {min.x, max.y, min.z},
                {min.x, min.y, max.z},
                {max.x, min.y, max.z},
                max,
                {min.x, max.y, max.z}};
    }

    Vec3 min{0}, max{0};
};

/// The box around the transformed corners.
inline Box TransformAABBSlow(const Box& box, const Mat4& matrix) {
    Box around = Box::Empty();
    for (const Vec3& corner : box.GetVertices()) around.Widen(TransformPoint(matrix, corner));
    return around;
}

}  // namespace PXS
