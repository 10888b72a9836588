#pragma once

#include <cstddef>
#include <cstdint>

#include "engine/drawing/Vertex.h"

namespace engine {

/// On which sides of a picture its mirror image stands: 1 after it, -1 before it, 0 nowhere.
struct Mirror {
    static constexpr size_t MostCopies = 4;

    int8_t x = 0, y = 0;

    /// Takes only the sign. False when that changes nothing.
    static bool set(int8_t& side, int value);

    /// How often the picture stands on each axis.
    int columns() const { return x ? 2 : 1; }
    int rows() const { return y ? 2 : 1; }

    /// Writes a part of the picture and its mirror images. The picture alone covers `size`. Answers how many.
    size_t copy(const Quad& part, const Size& size, Quad* copies) const;
};

}  // namespace engine
