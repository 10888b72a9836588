#pragma once

#include <functional>
#include <string>

#include "engine/actions/Changes.h"
#include "engine/nodes/Node.h"
#include "engine/widgets/ProgressTimer.h"

namespace engine {
class ParticleNode;
class Sprite;
}  // namespace engine

namespace vornutils {

/// Visits everything below the node, parents before their children. The visitor may take nodes away.
void iterateNode(engine::Node* node, const std::function<void(engine::Node*)>& visitor);
/// Visits the particle systems below the node.
void iterateParticles(engine::Node* node, const std::function<void(engine::ParticleNode*)>& visitor);

/// Moves a node to another parent; its position on the screen, its actions and its jobs stay.
void changeNodeParent(engine::Node* node, engine::Node* parent);

struct _ProgressArgs {
    engine::Vec2 midpoint;
    engine::Vec2 barChangeRate;
    bool reverseDirection = false;
    engine::ProgressTimer::Type type = engine::ProgressTimer::Type::Radial;
};

/// Puts a progress timer in the place of a sprite, which is hidden and stays.
engine::ProgressTimer* createCCProgressTimeFromCCSprite(engine::Sprite* sprite, const _ProgressArgs& settings);

/// Scales a background until it covers the screen, with its shape kept. `fallback` is the size of a node that has none.
void smartScaleHeight(engine::Node* node, const engine::Size&, const engine::Size& fallback);

/// How a thing flies: first back by a part of the way, then past a point beside the way.
struct BezierParams {
    float a = 0;  ///< How far to the side, as a part of the distance.
    float b = 0;  ///< How far back.
    float t = 0;  ///< Where on the way.
};

/// The way of the curve "Subsidence"; of any other name both control points lie at (0, 0). The ends must differ.
engine::BezierConfig calBezierConfig(engine::Vec2 from, engine::Vec2 to, const std::string& curve,
                                     const BezierParams& shape);

}  // namespace vornutils
