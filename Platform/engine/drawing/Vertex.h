#pragma once

#include <cstdint>

#include "engine/values/Color.h"
#include "engine/values/Geometry.h"

namespace engine {

/// A corner as the shaders read it: "a_position", "a_color" and "a_texCoord".
struct Vertex {
    Vec3 position{0, 0, 0};
    Color4B color;
    float u = 0, v = 0;  ///< (0, 0) is the top left corner of a picture.
};
static_assert(sizeof(Vertex) == 24);

/// Drawn as the triangles 0 1 2 and 3 2 1.
struct Quad {
    Vertex topLeft, bottomLeft, topRight, bottomRight;
};

/// A node's colour and opacity as its vertices carry them: multiplied when the blend's source factor is 1.
constexpr Color4B toVertexColor(Color3B color, uint8_t opacity, BlendFunc blend) {
    if (blend.src != 1 || opacity == 255) return Color4B(color, opacity);
    const auto multiplied = [opacity](uint8_t value) { return uint8_t((value * opacity + 127) / 255); };
    return {multiplied(color.r), multiplied(color.g), multiplied(color.b), opacity};
}

}  // namespace engine
