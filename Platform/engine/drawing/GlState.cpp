/*
 * Keeps a copy of what the graphics context is set to. Programs, textures, buffers, attributes and
 * blending are compared with it, and only differences reach the library; viewport and scissor are
 * passed on each time. The copy holds only if changes go through these functions, deleted names
 * are forgotten and a new context is announced.
 */
#include "engine/drawing/GlState.h"

#include <algorithm>
#include <array>

#include <GLES2/gl2.h>

namespace engine::gl {

namespace {

// The last unit is kept for texture changes, which leaves 0 to 6 for drawing.
constexpr int Units = 8, UnitForChanges = Units - 1;
// Matches no real name, so the first setting after a reset is passed on.
constexpr uint32_t Unknown = ~0u;

struct State {
    uint32_t program = Unknown;
    std::array<uint32_t, Units> textures;
    int activeUnit = -1;
    uint32_t vertexBuffer = Unknown, indexBuffer = Unknown;
    uint32_t attributes = 0;
    BlendFunc blend{Unknown, Unknown};
    Mat4 projection{1};
    Viewport viewport;
    std::optional<Rect> scissor;

    State() { textures.fill(Unknown); }
};

State state;

void activateUnit(int unit) {
    if (state.activeUnit == unit) return;
    glActiveTexture(GL_TEXTURE0 + unit);
    state.activeUnit = unit;
}

/// From scene units to pixels of the target.
Vec2 toPixels(Vec2 point) {
    const Vec4 clip = state.projection * Vec4(point.x, point.y, 0, 1);
    const float w = clip.w != 0 ? clip.w : 1;
    return {state.viewport.x + (clip.x / w + 1) / 2 * state.viewport.width,
            state.viewport.y + (clip.y / w + 1) / 2 * state.viewport.height};
}

}  // namespace

void beginContext() {
    // Names made under the old count read as 0 from here on, so nothing lost with the old context
    // is used or deleted.
    ++Name::contexts;
    state = State();
}

void useProgram(uint32_t program) {
    if (state.program == program) return;
    glUseProgram(program);
    state.program = program;
}

void bindTexture(uint32_t texture, int unit) {
    if (state.textures[unit] == texture) return;
    activateUnit(unit);
    glBindTexture(GL_TEXTURE_2D, texture);
    state.textures[unit] = texture;
}

void bindForChange(uint32_t texture) {
    // bindTexture returns early when the texture is already bound, without making the unit active.
    // Changes act on the active unit, so it is chosen first.
    activateUnit(UnitForChanges);
    bindTexture(texture, UnitForChanges);
}

void setBlend(BlendFunc blend) {
    if (state.blend == blend) return;
    if (blend == BlendFunc::Disabled) {
        glDisable(GL_BLEND);
    } else {
        glEnable(GL_BLEND);
        glBlendFunc(blend.src, blend.dst);
    }
    state.blend = blend;
}

void bindBuffer(uint32_t kind, uint32_t buffer) {
    uint32_t& bound = kind == GL_ARRAY_BUFFER ? state.vertexBuffer : state.indexBuffer;
    if (bound == buffer) return;
    glBindBuffer(kind, buffer);
    bound = buffer;
}

void enableAttributes(uint32_t mask) {
    // Going from 101 to 011 in bits, only slots 1 and 2 differ: 1 is switched on, 2 off.
    for (uint32_t changed = mask ^ state.attributes, slot = 0; changed; changed >>= 1, ++slot) {
        if (!(changed & 1)) continue;
        if (mask >> slot & 1)
            glEnableVertexAttribArray(slot);
        else
            glDisableVertexAttribArray(slot);
    }
    state.attributes = mask;
}

const Mat4& getProjection() {
    return state.projection;
}

void setProjection(const Mat4& projection) {
    state.projection = projection;
}

void setViewport(const Viewport& viewport) {
    state.viewport = viewport;
    glViewport(viewport.x, viewport.y, viewport.width, viewport.height);
}

const std::optional<Rect>& getScissor() {
    return state.scissor;
}

void setScissor(const std::optional<Rect>& area) {
    state.scissor = area;
    if (!area) {
        glDisable(GL_SCISSOR_TEST);
        return;
    }
    // Pixels are worked out with the projection and viewport of this moment, so both must be set
    // before; changing them later does not move the rectangle.
    const Vec2 low = toPixels(area->origin), high = toPixels({area->maxX(), area->maxY()});
    const auto toPixel = [](float place) {
        constexpr float Far = 1e6f;  // beyond every screen
        // fmin and fmax also drop NaN, and the limit keeps the result within an int.
        return int(std::lround(std::fmax(-Far, std::fmin(place, Far))));
    };
    // A projection may flip an axis, and glScissor refuses a negative size.
    const int left = toPixel(std::min(low.x, high.x)), right = toPixel(std::max(low.x, high.x));
    const int bottom = toPixel(std::min(low.y, high.y)), top = toPixel(std::max(low.y, high.y));
    glEnable(GL_SCISSOR_TEST);
    glScissor(left, bottom, right - left, top - bottom);
}

void forgetTexture(uint32_t texture) {
    // Deleting resets the binding in the library, and the number may be given out again; a stale
    // match here would skip the bind that is needed.
    for (uint32_t& bound : state.textures)
        if (bound == texture) bound = Unknown;
}

void forgetBuffer(uint32_t buffer) {
    if (state.vertexBuffer == buffer) state.vertexBuffer = Unknown;
    if (state.indexBuffer == buffer) state.indexBuffer = Unknown;
}

}  // namespace engine::gl
