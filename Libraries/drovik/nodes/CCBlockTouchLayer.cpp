#include "drovik/nodes/CCBlockTouchLayer.h"

#include "engine/events/EventDispatcher.h"

namespace drovik {

/// With a listener of its own: the layer's touch switch doesn't open it.
bool CCBlockTouchLayer::init() {
    if (!Layer::init()) return false;
    const auto listener = engine::TouchListener::create();
    listener->setSwallowTouches(true);
    listener->onTouchBegan = [this](engine::Touch*, engine::Event*) { return isVisibleWithParents(); };
    engine::EventDispatcher::get().addListener(listener, this);
    return true;
}

}  // namespace drovik
