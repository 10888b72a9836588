#pragma once

#include <cstdint>
#include <optional>

#include "engine/values/Color.h"
#include "engine/values/Geometry.h"

/// What the graphics context is set to. Setting what holds already costs nothing, so all drawing goes through here.
namespace engine::gl {

void useProgram(uint32_t program);
void bindTexture(uint32_t texture, int unit = 0);
void setBlend(BlendFunc blend);
void bindBuffer(uint32_t kind, uint32_t buffer);

/// Switches vertex attributes on by bits, and all others off.
void enableAttributes(uint32_t mask);

/// From scene units of the current target to the cube that is drawn.
const Mat4& getProjection();
void setProjection(const Mat4& projection);

/// In pixels of the current target, from the lower left.
struct Viewport {
    int x = 0, y = 0, width = 0, height = 0;
};
const Viewport& getViewport();
void setViewport(const Viewport& viewport);

/// Draws only inside this rectangle, in scene units of the current target. Nothing draws everywhere.
void setScissor(const std::optional<Rect>& area);
const std::optional<Rect>& getScissor();

/// To be called when a name is deleted, so that its successor of the same name gets bound.
void forgetTexture(uint32_t texture);
void forgetBuffer(uint32_t buffer);

/// After a new context, or after others drew without this.
void forgetAll();

}  // namespace engine::gl
