#include <cmath>

#include "Gallery/Page.h"
#include "engine/drawing/DrawNode.h"
#include "engine/drawing/Renderer.h"
#include "engine/drawing/StencilClip.h"
#include "engine/sprites/ColorLayer.h"

namespace gallery {

namespace {

/// Shows its children through the shape of a star, or around it.
class StarClip : public Node {
public:
    explicit StarClip(bool inverted) { _clip.setInverted(inverted); }

    void visit(Renderer& renderer, const Mat4& parentTransform, uint32_t flags) override {
        const Mat4 transform = parentTransform * getNodeToParentTransform();
        renderer.pushGroup(0);
        _clip.beforeShape(renderer);
        DrawNode& shape = *_shape;
        shape.visit(renderer, transform, flags);
        _clip.afterShape(renderer);
        Node::visit(renderer, parentTransform, flags);
        _clip.afterChildren(renderer);
        renderer.popGroup();
    }

private:
    static RefPtr<DrawNode> makeStar() {
        const RefPtr<DrawNode> star = DrawNode::create();
        for (int i = 0; i < 5; ++i) {
            const auto corner = [](float turn, float radius) {
                return Vec2(radius * std::sin(turn * 0.628319f), radius * std::cos(turn * 0.628319f));
            };
            const Vec2 arm[] = {{0, 0}, corner(i * 2 - 1, 26), corner(i * 2, 56), corner(i * 2 + 1, 26)};
            star->drawSolidPolygon(arm, {1, 1, 1, 1});
        }
        return star;
    }

    StencilClip _clip;
    RefPtr<DrawNode> _shape = makeStar();
};

}  // namespace

static const Page page({
    .order = 62,
    .title = "Clipping",
    .build =
        [](Node& card) {
            for (const bool inverted : {false, true}) {
                const RefPtr<StarClip> clip = make<StarClip>(inverted);
                GradientLayer* colors = GradientLayer::create({247, 164, 64, 255}, {158, 123, 230, 255}, {1, -1});
                colors->setContentSize({104, 124});
                colors->setPosition(-52, -62);
                clip->addChild(colors);
                clip->setPosition(inverted ? 58 : -58, -2);
                card.addChild(clip.get());
            }
        },
    .probes = {{{-58, -2}, {202, 143, 147}, 20}, {{-106, 50}, {253, 246, 234}, 12}, {{58, -2}, {253, 246, 234}, 12}},
});

}  // namespace gallery
