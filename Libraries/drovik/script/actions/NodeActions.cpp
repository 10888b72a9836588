// Script actions that show, place, turn and scale nodes.
#include "drovik/script/actions/ActionStep.h"
#include "engine/widgets/Control.h"

namespace vorn {

using engine::Vec2;

// ---- Visible or not

void VornBehaviacTree::setVisible(Text block, const NodeName& name, bool visible) {
    // A NodeName holds either a node alone or a scene and a node, so this one method serves both
    // forms. The Step stays open until the change is made.
    Step step(*this, block);
    if (auto* node = step.node(name)) node->setVisible(visible);
}

// Goes through the scene's own showNode, while hiddenNode uses setVisible. A change to setVisible
// therefore reaches hiding a plain node but not showing it.
void VornBehaviacTree::showNode(Text block, Text node) {
    Step step(*this, block);
    step.scene().showNode(node, step.error);
}
void VornBehaviacTree::hiddenNode(Text block, Text node) {
    // The plain text turns into a NodeName without a scene; the calls below build the two-part
    // form with braces.
    setVisible(block, node, false);
}
void VornBehaviacTree::showVornNode(Text block, Text scene, Text node) {
    setVisible(block, {scene, node}, true);
}
void VornBehaviacTree::hiddenVornNode(Text block, Text scene, Text node) {
    setVisible(block, {scene, node}, false);
}

void VornBehaviacTree::showSelf(Text block) {
    // The Step is a temporary that ends once the root is fetched, before setVisible runs. That
    // works because nothing after it needs the Step. A scene without a root node is left alone.
    if (auto* root = Step(*this, block).scene().getRootNode()) root->setVisible(true);
}

void VornBehaviacTree::hiddenSelf(Text block) {
    if (auto* root = Step(*this, block).scene().getRootNode()) root->setVisible(false);
}

bool VornBehaviacTree::isHidden(const NodeName& name) {
    const auto* node = Step(*this).node(name);
    // A node that wasn't found counts as not hidden, so false doesn't prove that the node is there
    // and visible.
    return node && !node->isVisible();
}

bool VornBehaviacTree::isHiddenNode(Text node) {
    return isHidden(node);
}
bool VornBehaviacTree::isHiddenVornNode(Text scene, Text node) {
    return isHidden({scene, node});
}

// ---- Buttons

void VornBehaviacTree::setButtonEnable(Text block, Text node, bool enabled) {
    Step step(*this, block);
    // Looks up a control rather than a plain node, because setEnabled is called on the Control
    // type. Without one, nothing is switched.
    if (auto* control = step.scene().getControlByKey(node, step.error)) control->setEnabled(enabled);
}

void VornBehaviacTree::setSubvornButtonEnable(Text block, Text scene, Text node, bool enabled) {
    Step step(*this, block);
    if (auto* control = step.scene().getSubvornControlByKey(scene, node, step.error)) control->setEnabled(enabled);
}

// ---- Where a node is

Vec2 VornBehaviacTree::position(const NodeName& name) {
    const auto* node = Step(*this).node(name);
    // A missing node gives a default Vec2, which the caller can't tell from a node that really
    // stands at that position.
    return node ? node->getPosition() : Vec2();
}

float VornBehaviacTree::nodeGetPosX(Text node) {
    return position(node).x;
}
float VornBehaviacTree::nodeGetPosY(Text node) {
    return position(node).y;
}
float VornBehaviacTree::nodeGetGlobalPosX(Text node) {
    // World positions are worked out by the scene, not by position(), which gives the place
    // relative to the parent. The Step needs a name here because both its scene and its error are
    // used in the call.
    Step step(*this);
    return step.scene().getNodeGlobalPostionX(node, step.error);
}
float VornBehaviacTree::nodeGetGlobalPosY(Text node) {
    Step step(*this);
    return step.scene().getNodeGlobalPostionY(node, step.error);
}
float VornBehaviacTree::sceneNodeGetPosX(Text scene, Text node) {
    return position({scene, node}).x;
}
float VornBehaviacTree::sceneNodeGetPosY(Text scene, Text node) {
    return position({scene, node}).y;
}
float VornBehaviacTree::sceneNodeGetGlobalPosX(Text scene, Text node) {
    Step step(*this);
    return step.scene().getSubvornNodeGlobalPostionX(scene, node, step.error);
}
float VornBehaviacTree::sceneNodeGetGlobalPosY(Text scene, Text node) {
    Step step(*this);
    return step.scene().getSubvornNodeGlobalPostionY(scene, node, step.error);
}

// ---- Moving, turning and scaling. Numbers are read once the node was found.

Vec2 VornBehaviacTree::numberPair(Text x, Text y) {
    // Reading x in a statement of its own makes it plain that x is looked up before y.
    const float first = getLocalTreeFloat(x);
    return {first, getLocalTreeFloat(y)};
}

// Shared by the four position actions. Without inWorld the point is taken as relative to the
// node's parent, which is what setPosition expects; with it, the point is first converted from
// world space.
void VornBehaviacTree::place(Text block, const NodeName& name, Text x, Text y, bool inWorld) {
    Step step(*this, block);
    auto* node = step.node(name);
    if (!node) return;
    const Vec2 point = numberPair(x, y);
    // Stays null when no conversion is wanted and also when the node has no parent. In both cases
    // the point is used unchanged.
    const auto* parent = inWorld ? node->getParent() : nullptr;
    // The parent does the converting, since the node's position is measured in the parent's space.
    // If the parent's origin is at (100, 50) in the world, unturned and unscaled, the world point
    // (130, 70) becomes (30, 20).
    node->setPosition(parent ? parent->convertToNodeSpace(point) : point);
}

void VornBehaviacTree::nodeSetPos(Text block, Text node, Text x, Text y) {
    place(block, node, x, y, false);
}
void VornBehaviacTree::nodeSetGlobalPos(Text block, Text node, Text x, Text y) {
    place(block, node, x, y, true);
}

void VornBehaviacTree::sceneNodeSetPos(Text block, Text scene, Text node, Text x, Text y) {
    place(block, {scene, node}, x, y, false);
}

void VornBehaviacTree::sceneNodeSetGlobalPos(Text block, Text scene, Text node, Text x, Text y) {
    place(block, {scene, node}, x, y, true);
}

// Takes the angle as a number, so unlike place and scale it looks up no temporary variables.
void VornBehaviacTree::turn(Text block, const NodeName& name, float degrees) {
    Step step(*this, block);
    if (auto* node = step.node(name)) node->setRotation(degrees);
}

void VornBehaviacTree::setNodeRotation(Text block, Text node, float degrees) {
    turn(block, node, degrees);
}

void VornBehaviacTree::setSubvornNodeRotation(Text block, Text scene, Text node, float degrees) {
    turn(block, {scene, node}, degrees);
}

void VornBehaviacTree::scale(Text block, const NodeName& name, Text x, Text y) {
    Step step(*this, block);
    auto* node = step.node(name);
    // Leaving here means that x and y are not looked up for a node that doesn't exist.
    if (!node) return;
    const Vec2 factors = numberPair(x, y);
    node->setScale(factors.x, factors.y);
}

void VornBehaviacTree::setNodeScale(Text block, Text node, Text x, Text y) {
    scale(block, node, x, y);
}

void VornBehaviacTree::setSubvornNodeScale(Text block, Text scene, Text node, Text x, Text y) {
    scale(block, {scene, node}, x, y);
}

}  // namespace vorn
