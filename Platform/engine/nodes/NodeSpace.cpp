// Where a node is: place, shape, and the way between spaces.

#include <cmath>

#include "engine/events/Touch.h"
#include "engine/nodes/Node.h"

namespace engine {

void Node::setPosition(Vec2 position) {
    setPosition(position.x, position.y);
}

void Node::setPosition(float x, float y) {
    _position = {x, y};
    // Setters only mark the matrix as stale. It is rebuilt once, at the next
    // getNodeToParentTransform, however many of them ran before.
    markTransformDirty();
}

void Node::setPositionZ(float z) {
    _positionZ = z;
    markTransformDirty();
}

void Node::setScale(float scale) {
    _scaleX = _scaleY = scale;
    markTransformDirty();
}

void Node::setScale(float x, float y) {
    setScaleX(x);
    setScaleY(y);
}

void Node::setScaleX(float scale) {
    _scaleX = scale;
    markTransformDirty();
}

void Node::setScaleY(float scale) {
    _scaleY = scale;
    markTransformDirty();
}

void Node::setRotation(float degrees) {
    // A plain turn is the same angle for both axes. The z of the 3D rotation mirrors it, as
    // setRotation3D does the other way round.
    _rotationSkewX = _rotationSkewY = degrees;
    _rotation3D.z = degrees;
    markTransformDirty();
}

void Node::setRotation3D(const Vec3& degrees) {
    _rotation3D = degrees;
    _rotationSkewX = _rotationSkewY = degrees.z;
    markTransformDirty();
}

void Node::setRotationSkewX(float degrees) {
    _rotationSkewX = degrees;
    markTransformDirty();
}

void Node::setRotationSkewY(float degrees) {
    _rotationSkewY = degrees;
    markTransformDirty();
}

void Node::setSkewX(float degrees) {
    _skewX = degrees;
    markTransformDirty();
}

void Node::setSkewY(float degrees) {
    _skewY = degrees;
    markTransformDirty();
}

void Node::setContentSize(const Size& size) {
    _contentSize = size;
    markTransformDirty();
}

void Node::setAnchorPoint(Vec2 anchor) {
    _anchorPoint = anchor;
    markTransformDirty();
}

void Node::setIgnoreAnchorPointForPosition(bool ignore) {
    _ignoreAnchor = ignore;
    markTransformDirty();
}

Rect Node::getBoundingBox() const {
    // The box starts at the node's own origin, and the result lies in the parent's space.
    return transformed(Rect({}, getOwnSize()), getNodeToParentTransform());
}

// ---- Transforms

/// From the innermost: away from the anchor, skew, scale, turn, to the position.
const Mat4& Node::getNodeToParentTransform() const {
    // Reads and clears the flag in one step. The reference returned is to the cached matrix, so
    // its content changes with the next rebuild.
    if (!std::exchange(_transformDirty, false)) return _toParent;

    // Where the node's two axes end up in the parent; they become the first two columns.
    Vec2 right(_scaleX, 0), up(0, _scaleY);
    if (_rotationSkewX != 0 || _rotationSkewY != 0) {
        // The right axis goes by the Y angle and the up axis by the X angle. Equal angles turn the
        // node as a whole, different ones shear it.
        right = right.rotated(-toRadians(_rotationSkewY));
        up = up.rotated(-toRadians(_rotationSkewX));
    }
    if (_skewX != 0 || _skewY != 0) {
        // The next line changes `right`, but `up` has to be skewed by the axis as it was. With
        // scale 1 and a skewX of 45, right stays (1, 0) and up becomes (1, 1).
        const Vec2 straight = right;
        right += up * std::tan(toRadians(_skewY));
        up += straight * std::tan(toRadians(_skewX));
    }

    Mat4& to = _toParent;
    to = Mat4(1);
    to[0] = {right.x, right.y, 0, 0};
    to[1] = {up.x, up.y, 0, 0};
    // The z angle is left out here because the two axes already contain it. The flat shape is
    // turned about y first and then about x.
    if (_rotation3D.x != 0 || _rotation3D.y != 0) {
        const Mat4 turned = glm::rotate(Mat4(1), toRadians(_rotation3D.x), Vec3(1, 0, 0));
        to = glm::rotate(turned, toRadians(_rotation3D.y), Vec3(0, 1, 0)) * to;
    }

    const Vec2 anchor = getAnchorPointInPoints();
    // When the anchor is ignored, adding it here makes up for its removal below, so an unscaled
    // and unturned node has its origin at its position.
    const Vec2 place = _ignoreAnchor ? _position + anchor : _position;
    // Shifts the node so that its anchor lands on `place`. With an anchor of 50 points, scale 2
    // and position 100, the shift is 100 - 2 * 50 = 0, and point 50 lands on 100. The columns are
    // used after scale and turn, so it holds for those too.
    to[3] = Vec4(place.x, place.y, _positionZ, 1) - to[0] * anchor.x - to[1] * anchor.y;
    return to;
}

Mat4 Node::getNodeToWorldTransform() const {
    Mat4 transform = getNodeToParentTransform();
    for (const Node* above = _parent; above; above = above->_parent) {
        // The ancestor stands on the left, so a point passes through the node's own transform
        // first and the root's last.
        transform = above->getNodeToParentTransform() * transform;
    }
    return transform;
}

Mat4 Node::getWorldToNodeTransform() const {
    return inverse(getNodeToWorldTransform());
}

// ---- Spaces

Vec2 Node::convertToNodeSpace(Vec2 worldPoint) const {
    return transformed(worldPoint, getWorldToNodeTransform());
}

Vec2 Node::convertToWorldSpace(Vec2 nodePoint) const {
    return transformed(nodePoint, getNodeToWorldTransform());
}

Vec2 Node::convertToNodeSpaceAR(Vec2 worldPoint) const {
    // Measured from the anchor, so the anchor itself gives zero.
    return convertToNodeSpace(worldPoint) - getAnchorPointInPoints();
}

Vec2 Node::convertToWorldSpaceAR(Vec2 nodePoint) const {
    // The anchor is added before the transform, so that scale and turn apply to it as well.
    return convertToWorldSpace(nodePoint + getAnchorPointInPoints());
}

Vec2 Node::convertTouchToNodeSpace(const Touch* touch) const {
    return convertToNodeSpace(touch->getLocation());
}

Rect Node::convertToWorldSpace(const Rect& nodeRect) const {
    return transformed(nodeRect, getNodeToWorldTransform());
}

Vec2 Node::getPositionIn(const Node* other) const {
    // The position is given in the parent's space, so the parent converts it, not the node.
    // Without a parent it already is a world position, and a null `other` asks for just that.
    const Vec2 world = _parent ? _parent->convertToWorldSpace(_position) : _position;
    return other ? other->convertToNodeSpace(world) : world;
}

}  // namespace engine
