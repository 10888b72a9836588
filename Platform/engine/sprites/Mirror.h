#pragma once

#include <array>
#include <span>

#include "engine/drawing/Vertex.h"

namespace engine {

/// On which sides of a picture its mirror image stands: 1 after it, -1 before it, 0 nowhere.
struct Mirror {
    int8_t x = 0, y = 0;

    static int8_t direction(int value) { return value > 0 ? 1 : value < 0 ? -1 : 0; }
    explicit operator bool() const { return x || y; }

    /// How often the picture stands on each axis.
    int columns() const { return x ? 2 : 1; }
    int rows() const { return y ? 2 : 1; }
};

}  // namespace engine
