/*
 * Makes each kind of listener on the heap and hands it out autoreleased, unregistered until the
 * dispatcher adds it.
 */
#include "engine/events/Listeners.h"

namespace engine {

TouchListener* TouchListener::create() {
    auto* listener = new TouchListener;
    listener->autorelease();
    return listener;
}

KeyListener* KeyListener::create() {
    auto* listener = new KeyListener;
    listener->autorelease();
    return listener;
}

// The name is set only here; the dispatcher finds the listener's list by it.
CustomListener* CustomListener::create(std::string_view eventName, Handler handler) {
    auto* listener = new CustomListener;
    listener->_eventName = eventName;
    listener->_handler = std::move(handler);
    listener->autorelease();
    return listener;
}

}  // namespace engine
