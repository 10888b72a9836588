#pragma once

#include <memory>
#include <string_view>

#include "engine/events/Listeners.h"

namespace engine {

/// Tells listeners of touches, keys and custom events: first negative priorities, then the scene from front to back,
/// then positive priorities.
///
/// A listener with a place in the scene hears only while its node is on stage. Its bounds and visibility play no part.
/// Listeners may come and go at any time. One that is removed hears nothing more, not even the rest of an event that
/// is under way; one that is added hears from the next event on.
class EventDispatcher {
public:
    /// Sent after each drawn frame.
    static constexpr std::string_view AfterDraw = "engine_after_draw";
    /// Sent when the graphics context was lost and there is a new one. Textures, programs and meshes come back by
    /// themselves.
    static constexpr std::string_view RendererRecreated = "event_renderer_recreated";

    /// The program's own, made on first use. It outlives all static objects.
    static EventDispatcher& get();

    EventDispatcher();
    ~EventDispatcher();

    /// With the node's place in the scene. Removed when the node is gone.
    void addListener(Listener* listener, Node* node);

    /// Lower comes first. 0 is the scene's own and is refused.
    void addListener(Listener* listener, int fixedPriority);

    /// Hears whether or not any node is on stage. The answer is held by the dispatcher.
    CustomListener* addCustomListener(std::string_view eventName, CustomListener::Handler handler,
                                      int fixedPriority = 1);

    void removeListener(Listener* listener);
    /// Without those of its children.
    void removeListenersOf(const Node* node);
    void removeCustomListeners(std::string_view eventName);

    /// Runs the handlers before it returns. `data` need live no longer.
    void dispatchCustomEvent(std::string_view eventName, void* data = nullptr);

    // ---- Fingers, from the window or a test, in design units. A finger that is not down is ignored.

    void touchBegan(int finger, Vec2 location);
    void touchMoved(int finger, Vec2 location);
    void touchEnded(int finger, Vec2 location);
    void touchCancelled(int finger);
    void cancelAllTouches();

    /// Off, a second finger is ignored while the first is down.
    void setMultipleTouchEnabled(bool enabled);

    /// A key was let go, in the window or a test. Listeners hear of it until one stops it.
    void keyReleased(KeyCode key);

    /// Removes all listeners.
    void reset();

private:
    struct State;
    std::unique_ptr<State> _state;
};

}  // namespace engine
