/*
 * Turns raw touches into taps on a node. The beginning of a touch decides whether the component
 * takes it and notes the place, a move may spoil the tap, and the end calls the callback if the
 * tap still stands. The listener is in the dispatcher only while touches are enabled and there is
 * an owner. The functions for nodes build on this: they block touches by adding a component that
 * swallows them.
 */
#include "component_framework/TouchComponent.h"

#include "engine/events/EventDispatcher.h"
#include "engine/nodes/Node.h"
#include "engine/widgets/InSight.h"

namespace ririr {

namespace {

constexpr int BlockerTag = 8989;

engine::EventDispatcher& dispatcher() {
    return engine::EventDispatcher::get();
}

}  // namespace

TouchComponent::TouchComponent() : _listener(engine::TouchListener::create()) {
    setName(kTouchComponentName);
    _listener->onTouchBegan = [this](auto* touch, auto* event) { return onTouchBegan(touch, event); };
    _listener->onTouchMoved = [this](auto* touch, auto* event) { onTouchMoved(touch, event); };
    _listener->onTouchEnded = [this](auto* touch, auto* event) { onTouchEnded(touch, event); };
    _listener->onTouchCancelled = [this](auto* touch, auto* event) { onTouchCancelled(touch, event); };
}

TouchComponent::~TouchComponent() {
    // The listener's callbacks hold a plain `this`, so it must leave the dispatcher before the
    // component goes.
    dispatcher().removeListener(_listener.get());
}

TouchComponent* TouchComponent::createSwallows() {
    auto* component = engine::create<TouchComponent>();
    if (component) component->setSwallowsTouches(true);
    return component;
}

void TouchComponent::setTouchEnabled(bool enable) {
    if (_touchEnabled == enable) return;
    _touchEnabled = enable;
    if (enable) {
        listen();
    } else {
        dispatcher().removeListener(_listener.get());
    }
}

void TouchComponent::onAdd() {
    if (_touchEnabled) listen();
}

void TouchComponent::listen() {
    // Removed first, so that the listener is never entered twice. Without an owner it stays out
    // until `onAdd` calls here again.
    dispatcher().removeListener(_listener.get());
    if (getOwner()) dispatcher().addListener(_listener.get(), getOwner());
}

// ---- Taps

bool TouchComponent::isInside(const engine::Touch* touch) const {
    return !_ownerBoundsOnly || isTouchedInNode(getOwner(), touch);
}

bool TouchComponent::onTouchBegan(engine::Touch* touch, engine::Event*) {
    if (!getOwner()) return true;
    if (!isEnabled() || !getOwner()->isVisibleWithParents() || !isInside(touch)) return false;
    if (_ownerBoundsOnly && !engine::isInSight(*getOwner(), touch->getLocation())) return false;
    _isTap = true;
    _start = touch->getLocation();
    return true;
}

void TouchComponent::onTouchMoved(engine::Touch* touch, engine::Event*) {
    // A spoilt tap stays spoilt, even if the finger comes back. With a limit of 10, a move by (6,
    // 8) is exactly 10 long and still a tap; (6, 9) is not.
    if (touchMoveLimit > 0 && _start.distance(touch->getLocation()) > float(touchMoveLimit)) _isTap = false;
}

void TouchComponent::onTouchEnded(engine::Touch* touch, engine::Event*) {
    // The callback may remove the node or this component, so both are held until it returns.
    const engine::RefPtr<engine::Node> owner(getOwner());
    if (!owner || !_isTap || !isInside(touch)) return;
    _isTap = false;
    const engine::RefPtr<TouchComponent> alive(this);
    // Called through a copy, since the callback may replace `touchClickCallBack` while it runs.
    if (const auto callback = touchClickCallBack) callback(owner.get(), this);
}

void TouchComponent::onTouchCancelled(engine::Touch*, engine::Event*) {
    _isTap = false;
}

// ---- Nodes

bool isTouchedInNode(const engine::Node* node, const engine::Touch* touch) {
    const engine::Vec2 place = touch->getLocation();
    const engine::Node* parent = node->getParent();
    // The bounding box is given in the parent's space, so the touch has to be brought there first.
    return node->getBoundingBox().contains(parent ? parent->convertToNodeSpace(place) : place);
}

bool hasHiddenParents(const engine::Node* node) {
    return node->getParent() && !node->getParent()->isVisibleWithParents();
}

void addSwallowTouchToNode(engine::Node* node) {
    if (node->getComponent(kTouchComponentName)) return;
    TouchComponent* component = TouchComponent::createSwallows();
    component->setTouchOwnerBoundsOnly(false);
    node->addComponent(component);
}

void delSwallowTouchToNode(engine::Node* node) {
    node->removeComponent(kTouchComponentName);
}

void setNodeUserEnable(engine::Node* node, bool enable, int localZ) {
    if (enable) return node->removeChildByTag(BlockerTag);
    // The tag finds the blocker again. Calls aren't counted: turning off twice adds one blocker,
    // and turning on once ends it.
    if (node->getChildByTag(BlockerTag)) return;
    engine::Node* blocker = engine::Node::create();
    node->addChild(blocker, localZ, BlockerTag);
    addSwallowTouchToNode(blocker);
}

}  // namespace ririr
