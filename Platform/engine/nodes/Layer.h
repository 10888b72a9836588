#pragma once

#include "engine/events/Keys.h"
#include "engine/nodes/Node.h"

namespace engine {

class Event;
class KeyListener;
class TouchListener;

/// A node as large as the window that can hear touches and keys. Its position ignores its anchor, which lies in the
/// middle.
class Layer : public Node {
public:
    static Layer* create();
    Layer();
    ~Layer() override;
    bool init() override;
    void onExit() override;

    /// On, the layer hears touches through its one listener, at its place in the scene. Off at first.
    virtual void setTouchEnabled(bool enabled);
    bool isTouchEnabled() const { return _touchListener != nullptr; }

    /// Whether a claimed touch is hidden from everything behind. On at first; can change at any time.
    virtual void setSwallowsTouches(bool swallows);
    bool isSwallowsTouches() const { return _swallowsTouches; }

    /// Claims the touch by answering true; only then the other three hear of it.
    virtual bool onTouchBegan(Touch* touch, Event* event);
    virtual void onTouchMoved(Touch* touch, Event* event) {}
    virtual void onTouchEnded(Touch* touch, Event* event) {}
    virtual void onTouchCancelled(Touch* touch, Event* event) {}

    /// On, the layer hears keys at its place in the scene. Off at first.
    void setKeyboardEnabled(bool enabled);
    bool isKeyboardEnabled() const { return _keyListener != nullptr; }
    virtual void onKeyReleased(KeyCode key, KeyEvent* event) {}

    // Stored for scene files; no desktop or phone that we build for reports it.
    bool isAccelerometerEnabled() const { return _accelerometer; }
    void setAccelerometerEnabled(bool enabled) { _accelerometer = enabled; }

protected:
    /// The fingers that are down count no more: the layer leaves the stage, or hears no touches from now on.
    virtual void forgetTouches() {}

    RefPtr<TouchListener> _touchListener;

private:
    RefPtr<KeyListener> _keyListener;
    bool _swallowsTouches = true;
    bool _accelerometer = false;
};

}  // namespace engine
