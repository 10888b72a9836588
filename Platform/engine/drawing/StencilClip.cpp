#include "engine/drawing/StencilClip.h"

#include <GLES2/gl2.h>

#include "base/Log.h"
#include "engine/drawing/Renderer.h"

namespace engine {

namespace {

constexpr int Levels = 8;

/// How many clips are open now. Each has a bit of its own in the stencil.
int level = 0;

/// Draws only where all open clips agree.
void limitToOpenClips() {
    if (level == 0) {
        glDisable(GL_STENCIL_TEST);
        return;
    }
    const uint32_t bits = (1u << std::min(level, Levels)) - 1;
    glStencilFunc(GL_EQUAL, GLint(bits), bits);
    glStencilOp(GL_KEEP, GL_KEEP, GL_KEEP);
    glStencilMask(0);
}

}  // namespace

// Shape and children stand in groups of their own, so that no global z carries them out of their turn.

void StencilClip::beforeShape(Renderer& renderer) {
    renderer.addChange([inverted = _inverted](const Mat4&) {
        if (++level > Levels) {
            base::log::warning("drawing", "More than %d clips stand in each other.", Levels);
            return;
        }
        const uint32_t bit = 1u << (level - 1);
        glEnable(GL_STENCIL_TEST);
        glStencilMask(bit);
        glClearStencil(inverted ? GLint(bit) : 0);
        glClear(GL_STENCIL_BUFFER_BIT);
        // The shape never shows; where it would, it leaves its mark.
        glStencilFunc(GL_NEVER, GLint(bit), bit);
        glStencilOp(inverted ? GL_ZERO : GL_REPLACE, GL_KEEP, GL_KEEP);
    });
    renderer.pushGroup(0);
}

void StencilClip::afterShape(Renderer& renderer) {
    renderer.popGroup();
    renderer.addChange([](const Mat4&) { limitToOpenClips(); });
    renderer.pushGroup(0);
}

void StencilClip::afterChildren(Renderer& renderer) {
    renderer.popGroup();
    renderer.addChange([](const Mat4&) {
        --level;
        limitToOpenClips();
    });
}

}  // namespace engine
