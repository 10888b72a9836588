/*
 * Plain values for colours and for blending them with what is already drawn. Colours begin as
 * opaque white and widen from three bytes to four and on to floats through explicit constructors,
 * so no conversion happens unnoticed.
 */
#pragma once

#include <cstdint>

namespace engine {

struct Color3B {
    uint8_t r = 255, g = 255, b = 255;
    bool operator==(const Color3B&) const = default;

    // Only declared here, because the type is still incomplete inside its own braces; the
    // definitions follow below.
    static const Color3B White, Black;
};
inline constexpr Color3B Color3B::White{255, 255, 255};
inline constexpr Color3B Color3B::Black{0, 0, 0};

struct Color4B {
    uint8_t r = 255, g = 255, b = 255, a = 255;

    constexpr Color4B() = default;
    constexpr Color4B(uint8_t r, uint8_t g, uint8_t b, uint8_t a = 255) : r(r), g(g), b(b), a(a) {}
    constexpr explicit Color4B(Color3B color, uint8_t a = 255) : r(color.r), g(color.g), b(color.b), a(a) {}
    bool operator==(const Color4B&) const = default;
};

struct Color4F {
    float r = 1, g = 1, b = 1, a = 1;

    constexpr Color4F() = default;
    constexpr Color4F(float r, float g, float b, float a = 1) : r(r), g(g), b(b), a(a) {}
    // Maps 0 to 255 onto 0 to 1, so 51 becomes 0.2.
    constexpr explicit Color4F(Color4B color)
        : r(color.r / 255.f), g(color.g / 255.f), b(color.b / 255.f), a(color.a / 255.f) {}
    bool operator==(const Color4F&) const = default;
};

/// How drawn pixels mix with those that are there: factors of OpenGL ES for source and destination.
struct BlendFunc {
    uint32_t src = 1, dst = 0x303;
    bool operator==(const BlendFunc&) const = default;

    static const BlendFunc Premultiplied, Straight, Additive, Disabled;
};
// Expects colours already multiplied by their alpha; Straight has the blending multiply them. Both
// keep 1 − alpha of the destination.
inline constexpr BlendFunc BlendFunc::Premultiplied{1, 0x303};
inline constexpr BlendFunc BlendFunc::Straight{0x302, 0x303};
inline constexpr BlendFunc BlendFunc::Additive{0x302, 1};
inline constexpr BlendFunc BlendFunc::Disabled{1, 0};

}  // namespace engine
