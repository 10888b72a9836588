/*
 * Gives a node the window's size and turns listener events into virtual methods. A listener exists
 * only while its switch is on, so the pointer itself is the switch; the swallow flag is kept apart
 * and survives while touches are off.
 */
#include "engine/nodes/Layer.h"

#include "engine/events/EventDispatcher.h"
#include "engine/stage/Director.h"

namespace engine {

Layer* Layer::create() {
    return engine::create<Layer>();
}

Layer::Layer() {
    _contentSize = Director::get().getWinSize();
    _anchorPoint = {0.5f, 0.5f};
    _ignoreAnchor = true;
}

Layer::~Layer() = default;

bool Layer::init() {
    return Node::init();
}

void Layer::onExit() {
    // Comes before the base exit, which marks the node as off stage and tells the children.
    forgetTouches();
    Node::onExit();
}

void Layer::setTouchEnabled(bool enabled) {
    if (enabled == isTouchEnabled()) return;
    if (!enabled) {
        EventDispatcher::get().removeListener(_touchListener.get());
        // Already null in forgetTouches, so isTouchEnabled answers false there.
        _touchListener = nullptr;
        return forgetTouches();
    }
    _touchListener = TouchListener::create();
    _touchListener->setSwallowTouches(_swallowsTouches);
    _touchListener->onTouchBegan = [this](Touch* touch, Event* event) { return onTouchBegan(touch, event); };
    _touchListener->onTouchMoved = [this](Touch* touch, Event* event) { onTouchMoved(touch, event); };
    _touchListener->onTouchEnded = [this](Touch* touch, Event* event) { onTouchEnded(touch, event); };
    _touchListener->onTouchCancelled = [this](Touch* touch, Event* event) { onTouchCancelled(touch, event); };
    EventDispatcher::get().addListener(_touchListener.get(), this);
}

void Layer::setSwallowsTouches(bool swallows) {
    _swallowsTouches = swallows;
    if (_touchListener) _touchListener->setSwallowTouches(swallows);
}

void Layer::setKeyboardEnabled(bool enabled) {
    if (enabled == isKeyboardEnabled()) return;
    // The member is null before the call, while the temporary holds the listener until the removal
    // is done.
    if (!enabled) return EventDispatcher::get().removeListener(std::exchange(_keyListener, nullptr).get());
    _keyListener = KeyListener::create();
    _keyListener->onKeyReleased = [this](KeyCode key, KeyEvent* event) { onKeyReleased(key, event); };
    EventDispatcher::get().addListener(_keyListener.get(), this);
}

// Claims each touch unless a subclass decides otherwise.
bool Layer::onTouchBegan(Touch*, Event*) {
    return true;
}

}  // namespace engine
