#pragma once

#include "particles/math/Matrix3x3f.h"
#include "particles/math/Numbers.h"

namespace engine {
class Node;
}

/// Where a node stands in space. All answers are finite, also under a scale of 0.
namespace PXS::Transform {

Mat4 GetLocalToWorldMatrix(const engine::Node& node);
void GetLocalToWorldMatrix(const engine::Node& node, Mat4& matrix);
/// Its turn and its true place. What stands above it may mirror it.
Mat4 GetLocalToWorldMatrixNoScale(const engine::Node& node);

Vec3 GetPosition(const engine::Node& node);
Quaternion GetRotation(const engine::Node& node);

// Nodes have no scale along z. Here it is 1.
Matrix3x3f GetWorldRotationAndScale(const engine::Node& node);
Matrix3x3f GetWorldScale(const engine::Node& node);
Vec3 GetWorldScaleLossy(const engine::Node& node);

/// Takes each node's mean of x and y, without sign, so that an effect shrinks as a whole.
Vec3 GetEffectScale(const engine::Node& node);
/// What all nodes above this one come to.
Vec3 GetEffectScaleAbove(const engine::Node& node);

}  // namespace PXS::Transform
