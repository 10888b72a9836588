#pragma once

#include "engine/values/Geometry.h"

union SDL_Event;

namespace engine {

/// Turns what the window reports into fingers, typing and the program's life.
///
/// The mouse is the first finger. With Ctrl held as it goes down, a second one mirrors it at the window's middle.
class Input {
public:
    void poll(Size window, Size design);

private:
    void mouse(const SDL_Event& event);
    void finger(const SDL_Event& event);
    void key(const SDL_Event& event);
    Vec2 toDesign(float x, float y) const;  ///< From parts of the window, seen from its top left.

    Size _window, _design;
    bool _down = false, _mirrored = false;
};

}  // namespace engine
