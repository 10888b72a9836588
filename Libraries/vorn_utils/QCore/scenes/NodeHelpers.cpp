/*
 * Holds independent helpers for scene nodes: walking a tree, moving a node to another parent,
 * replacing a sprite by a timer, scaling a background and shaping a flight curve. They share no
 * state and work directly on the nodes they are given.
 */
#include "vorn_utils/QCore/scenes/NodeHelpers.h"

#include <cmath>

#include "engine/particles/ParticleNode.h"
#include "engine/sprites/Sprite.h"
#include "engine/stage/Director.h"

namespace vornutils {

void iterateNode(engine::Node* node, const std::function<void(engine::Node*)>& visitor) {
    if (!node) return;
    node->forEachChild([&](engine::Node& child) {
        visitor(&child);
        // The descent comes after the visit, so children that the visitor adds to this node are
        // visited as well.
        iterateNode(&child, visitor);
    });
}

void iterateParticles(engine::Node* node, const std::function<void(engine::ParticleNode*)>& visitor) {
    iterateNode(node, [&](engine::Node* child) {
        if (auto* particles = dynamic_cast<engine::ParticleNode*>(child)) visitor(particles);
    });
}

void changeNodeParent(engine::Node* node, engine::Node* parent) {
    engine::Node* old = node->getParent();
    if (!parent || parent == old) return;
    // Holds a reference, since the old parent may have the last one and the removal would then
    // destroy the node.
    const engine::RefPtr<engine::Node> alive(node);
    if (old) {
        // Only the position is converted, by way of world space; scale and rotation stay as
        // numbers and now act within the new parent. A node without a parent keeps its position
        // unconverted.
        const engine::Vec2 place = old->convertToWorldSpace(node->getPosition());
        node->removeFromParent(false);
        node->setPosition(parent->convertToNodeSpace(place));
    }
    parent->addChild(node);
}

engine::ProgressTimer* createCCProgressTimeFromCCSprite(engine::Sprite* sprite, const _ProgressArgs& settings) {
    engine::ProgressTimer* timer = engine::ProgressTimer::create(sprite);
    timer->setType(settings.type);
    timer->setMidpoint(settings.midpoint);
    timer->setBarChangeRate(settings.barChangeRate);
    timer->setReverseDirection(settings.reverseDirection);
    timer->setScaleX(sprite->getScaleX());
    timer->setScaleY(sprite->getScaleY());
    timer->setPosition(sprite->getPosition());
    timer->setRotation(sprite->getRotation());
    // For a sprite without a parent the timer is added nowhere, and the caller has to do that.
    if (sprite->getParent()) sprite->getParent()->addChild(timer);
    sprite->setVisible(false);
    return timer;
}

void smartScaleHeight(engine::Node* node, const engine::Size&, const engine::Size& fallback) {
    constexpr float Beyond = 30;  // of the screen's width
    const engine::Size seen = engine::Director::get().getVisibleSize();
    const engine::Size size = node->getContentSize().width == 0 ? fallback : node->getContentSize();
    const float width = (seen.width + Beyond) / (size.width * node->getScaleX());
    const float height = seen.height / (size.height * node->getScaleY());
    // The larger factor covers both directions. On a screen of 720 by 1280 an unscaled node of 750
    // by 1000 gets factors 1 and 1.28 and becomes 960 by 1280. A size of zero makes the factor
    // infinite, and the node is left alone.
    const float factor = std::max(width, height);
    if (width == height || !std::isfinite(factor)) return;
    node->setScale(node->getScaleX() * factor, node->getScaleY() * factor);
}

engine::BezierConfig calBezierConfig(engine::Vec2 from, engine::Vec2 to, const std::string& curve,
                                     const BezierParams& shape) {
    engine::BezierConfig way;
    way.endPosition = to;
    if (curve != "Subsidence") return way;
    const engine::Vec2 whole = to - from;
    const float distance = whole.length();
    const float signX = whole.x > 0 ? 1 : -1, signY = whole.y > 0 ? 1 : -1;
    const float along = whole.x * signX / distance;
    // Rounding can bring `along` slightly above 1, and the root of a negative number would spoil
    // the curve.
    const float across = float(std::sqrt(std::max(0.0, 1.0 - double(along) * along)));
    const float back = shape.b * distance, aside = shape.a * distance;
    // From (0, 0) to (30, 40) the distance is 50. With b = 0.2 this point lies 10 back, at (-6,
    // -8). With a = 0.1 and t = 0.5 the next lies 5 beside the middle, at (19, 17).
    way.controlPoints[0] = from - engine::Vec2(signX * back * along, signY * back * across);
    way.controlPoints[1] = from + whole * shape.t + engine::Vec2(signX * aside * across, -signY * aside * along);
    return way;
}

}  // namespace vornutils
