#pragma once

#include "engine/values/Geometry.h"

union SDL_Event;

namespace engine {

/// Turns what the window reports into fingers, keys, typing and the program's life.
///
/// The mouse is the first finger. With Ctrl held as it goes down, a second one mirrors it at the picture's middle. A
/// notch of the wheel is a short pinch around the pointer.
class Input {
public:
    /// `picture` is the part of the window that shows the design, counted from the top left.
    void poll(Size window, Rect picture, Size design);

private:
    void mouse(const SDL_Event& event);
    void wheel(const SDL_Event& event);
    void finger(const SDL_Event& event);
    void key(const SDL_Event& event);
    void keyReleased(const SDL_Event& event);
    Vec2 toDesign(float x, float y) const;  ///< From a place in the window.

    Size _window, _design;
    Rect _picture;
    Vec2 _pointer;  ///< In design units.
    bool _down = false, _mirrored = false;
    bool _isTyping = false;  ///< The last key went into an edit box, so its release is nobody's.
};

}  // namespace engine
