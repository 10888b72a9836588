#pragma once

#include "engine/values/Geometry.h"

namespace engine {

class Renderer;

/// Lets the children of a clipping node show only inside a shape, or only outside of it. Nests up to eight times.
///
/// In `visit`: push a group, `beforeShape`, draw the shape, `afterShape`, visit the children, `afterChildren`, pop.
class StencilClip {
public:
    bool isInverted() const { return _inverted; }
    void setInverted(bool inverted) { _inverted = inverted; }

    void beforeShape(Renderer& renderer);
    void afterShape(Renderer& renderer);
    void afterChildren(Renderer& renderer);

private:
    bool _inverted = false;
};

}  // namespace engine
