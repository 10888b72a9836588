#pragma once

#include <cstdint>
#include <optional>

#include "engine/values/Color.h"
#include "engine/values/Geometry.h"

/// What the graphics context is set to. Setting what holds already costs nothing, so all drawing goes through here.
namespace engine::gl {

/// What the graphics library calls something that was made, or 0.
///
/// Some phones throw the graphics context away while the program is left, with all that was made in it. Then this is 0
/// again: whoever holds it makes the thing anew once it is needed, and deletes nothing.
class Name {
public:
    Name(uint32_t name = 0) : _name(name), _context(contexts) {}
    operator uint32_t() const { return _context == contexts ? _name : 0; }

private:
    friend void beginContext();
    static inline unsigned contexts = 0;

    uint32_t _name;
    unsigned _context;
};

/// To be called when a new context has become current.
void beginContext();

void useProgram(uint32_t program);
void bindTexture(uint32_t texture, int unit = 0);
/// To change the texture, also in the middle of drawing: what is bound for that stays.
void bindForChange(uint32_t texture);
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
void setViewport(const Viewport& viewport);

/// Draws only inside this rectangle, in scene units of the current target. Nothing draws everywhere.
void setScissor(const std::optional<Rect>& area);
const std::optional<Rect>& getScissor();

/// To be called when a name is deleted, so that its successor of the same name gets bound.
void forgetTexture(uint32_t texture);
void forgetBuffer(uint32_t buffer);

}  // namespace engine::gl
