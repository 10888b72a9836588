#include "particles/math/Transform.h"

#include "engine/nodes/Node.h"

namespace PXS::Transform {

using engine::Node;

namespace {

Quaternion ownRotation(const Node& node) {
    const Vec3 angles = glm::radians(node.getRotation3D());
    if (angles == Vec3(0)) return {1, 0, 0, 0};
    return glm::angleAxis(angles.x, Vec3(1, 0, 0)) * glm::angleAxis(angles.y, Vec3(0, 1, 0)) *
           glm::angleAxis(-angles.z, Vec3(0, 0, 1));
}

/// The turns and scales of a node, which may be none, and of all above it.
Matrix3x3f chain(const Node* node, Vec3 (*scaleOf)(const Node&)) {
    Matrix3x3f below;
    for (; node; node = node->getParent()) {
        Matrix3x3f own = glm::mat3_cast(ownRotation(*node));
        own.Scale(scaleOf(*node));
        below = own *= below;
    }
    return below;
}

Vec3 mirrorOf(const Node& node) {
    return {node.getScaleX() < 0 ? -1 : 1, node.getScaleY() < 0 ? -1 : 1, 1};
}

}  // namespace

Mat4 GetLocalToWorldMatrix(const Node& node) {
    return node.getNodeToWorldTransform();
}

void GetLocalToWorldMatrix(const Node& node, Mat4& matrix) {
    matrix = GetLocalToWorldMatrix(node);
}

Mat4 GetLocalToWorldMatrixNoScale(const Node& node) {
    Mat4 matrix(chain(node.getParent(), mirrorOf).Plain() * glm::mat3_cast(ownRotation(node)));
    matrix[3] = Vec4(GetPosition(node), 1);
    return matrix;
}

Vec3 GetPosition(const Node& node) {
    return Vec3(GetLocalToWorldMatrix(node)[3]);
}

Quaternion GetRotation(const Node& node) {
    return node.getParent() ? GetRotation(*node.getParent()) * ownRotation(node) : ownRotation(node);
}

Matrix3x3f GetWorldRotationAndScale(const Node& node) {
    return chain(&node, [](const Node& each) { return Vec3(each.getScaleX(), each.getScaleY(), 1); });
}

Matrix3x3f GetWorldScale(const Node& node) {
    return glm::mat3_cast(glm::conjugate(GetRotation(node))) * GetWorldRotationAndScale(node).Plain();
}

Vec3 GetWorldScaleLossy(const Node& node) {
    const Matrix3x3f scale = GetWorldScale(node);
    return {scale[0].x, scale[1].y, scale[2].z};
}

Vec3 GetEffectScale(const Node& node) {
    const float x = node.getScaleX(), y = node.getScaleY();
    return {x, y, (std::abs(x) + std::abs(y)) / 2};
}

Vec3 GetEffectScaleAbove(const Node& node) {
    const Matrix3x3f above = chain(node.getParent(), GetEffectScale);
    return {glm::length(above[0]), glm::length(above[1]), glm::length(above[2])};
}

}  // namespace PXS::Transform
