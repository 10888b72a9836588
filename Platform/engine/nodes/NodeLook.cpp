// What a node hands on to its children: visibility, opacity, colour.

#include "engine/nodes/Node.h"

namespace engine {

void Node::setVisible(bool visible) {
    // Children are not told. Whoever needs the whole chain asks hasVisibleParents, which walks
    // upwards.
    _visible = visible;
}

bool Node::hasVisibleParents() const {
    // Starts at the parent, so the node's own flag does not count, and a node without a parent
    // gets true.
    for (const Node* node = _parent; node; node = node->_parent) {
        if (!node->_visible) return false;
    }
    return true;
}

void Node::setOpacity(uint8_t opacity) {
    _opacity = opacity;
    // 255 is the neutral value: a parent that does not cascade leaves the child with its own
    // opacity.
    updateDisplayedOpacity(_parent && _parent->_cascadeOpacity ? _parent->_displayedOpacity : 255);
}

void Node::setColor(Color3B color) {
    _color = color;
    updateDisplayedColor(_parent && _parent->_cascadeColor ? _parent->_displayedColor : Color3B::White);
}

void Node::updateDisplayedOpacity(uint8_t parentOpacity) {
    // Multiplies before dividing, in int, so nothing overflows or is lost early. 128 under a
    // parent's 128 gives 16384 / 255, cut down to 64.
    _displayedOpacity = uint8_t(_opacity * parentOpacity / 255);
    if (!_cascadeOpacity) return;
    for (const RefPtr<Node>& child : _children) child->updateDisplayedOpacity(_displayedOpacity);
}

void Node::updateDisplayedColor(Color3B parent) {
    _displayedColor = {uint8_t(_color.r * parent.r / 255), uint8_t(_color.g * parent.g / 255),
                       uint8_t(_color.b * parent.b / 255)};
    if (!_cascadeColor) return;
    for (const RefPtr<Node>& child : _children) child->updateDisplayedColor(_displayedColor);
}

void Node::setCascadeOpacityEnabled(bool enabled) {
    if (_cascadeOpacity == enabled) return;
    _cascadeOpacity = enabled;
    // Goes to the children directly, as updateDisplayedOpacity on this node would stop at the flag
    // once it is off. They then get 255 and fall back to their own opacity.
    for (const RefPtr<Node>& child : _children) child->updateDisplayedOpacity(enabled ? _displayedOpacity : 255);
}

void Node::setCascadeColorEnabled(bool enabled) {
    if (_cascadeColor == enabled) return;
    _cascadeColor = enabled;
    for (const RefPtr<Node>& child : _children) {
        child->updateDisplayedColor(enabled ? _displayedColor : Color3B::White);
    }
}

/// For a child that has just come: it may carry what its former parent handed on.
void Node::updateLookFromParent() {
    const uint8_t opacity = _parent->_cascadeOpacity ? _parent->_displayedOpacity : 255;
    // The walk through the subtree is spared when the parent hands on nothing and the child
    // already shows its own value.
    if (opacity != 255 || _displayedOpacity != _opacity) updateDisplayedOpacity(opacity);
    const Color3B color = _parent->_cascadeColor ? _parent->_displayedColor : Color3B::White;
    if (color != Color3B::White || _displayedColor != _color) updateDisplayedColor(color);
}

}  // namespace engine
