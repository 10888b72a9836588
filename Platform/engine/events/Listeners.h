#pragma once

#include <cstdint>
#include <functional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/events/Keys.h"
#include "engine/events/Touch.h"

namespace engine {

/// Something that the event dispatcher tells of events. The dispatcher holds it from `addListener` until it is removed
/// or the node that it belongs to is gone.
class Listener : public Ref {
public:
    bool isEnabled() const { return _enabled; }
    void setEnabled(bool enabled) { _enabled = enabled; }

    /// The dispatcher tells it of events.
    bool isRegistered() const { return _registration != 0; }

private:
    friend class EventDispatcher;

    bool _enabled = true;
    uint64_t _registration = 0;  ///< Grows with each listener that is added; 0 for none.
    Node* _node = nullptr;       ///< Whose place in the scene this listener has.
    int _priority = 0;
};

/// Hears fingers one by one. Only a touch that `onTouchBegan` claims comes to the other three.
class TouchListener : public Listener {
public:
    static TouchListener* create();

    std::function<bool(Touch*, Event*)> onTouchBegan;
    std::function<void(Touch*, Event*)> onTouchMoved;
    std::function<void(Touch*, Event*)> onTouchEnded;
    std::function<void(Touch*, Event*)> onTouchCancelled;

    /// Whether what is claimed is hidden from later listeners. Can change at any time.
    bool isSwallowTouches() const { return _swallows; }
    void setSwallowTouches(bool swallows) { _swallows = swallows; }

private:
    bool _swallows = false;
};

/// Hears keys as they are let go.
class KeyListener : public Listener {
public:
    static KeyListener* create();

    std::function<void(KeyCode, KeyEvent*)> onKeyReleased;
};

/// Something that happened, by name. Lives until the dispatch returns, and so does its data.
class CustomEvent {
public:
    CustomEvent(std::string_view name, void* data) : _name(name), _data(data) {}

    std::string_view getEventName() const { return _name; }

    /// What it points to is agreed on between sender and listeners of that name.
    void* getUserData() const { return _data; }

private:
    std::string_view _name;
    void* _data;
};

/// Hears one kind of custom event.
class CustomListener : public Listener {
public:
    using Handler = std::function<void(CustomEvent*)>;

    static CustomListener* create(std::string_view eventName, Handler handler);
    const std::string& getEventName() const { return _eventName; }

private:
    friend class EventDispatcher;

    std::string _eventName;
    Handler _handler;
};

}  // namespace engine
