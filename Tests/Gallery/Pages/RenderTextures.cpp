#include <cmath>

#include "Gallery/Page.h"
#include "engine/drawing/RenderTexture.h"
#include "engine/drawing/Renderer.h"

namespace {

/// Draws a small scene into a texture each frame, and shows it three times.
class Echo : public Node {
public:
    Echo() {
        _gem->setPosition(40, 55);
        _texture = RenderTexture::create(80, 110);
        for (int i = 0; i < 3; ++i) {
            Sprite* copy = Sprite::createWithTexture(_texture->getTexture());
            copy->setFlippedY(true);
            copy->setPosition(i * 74 - 74, -2);
            copy->setOpacity(255 - i * 80);
            addChild(copy);
        }
        schedule([this](float dt) { _gem->setRotation(_gem->getRotation() + 50 * dt); }, "turn");
    }

    void visit(Renderer& renderer, const Mat4& parentTransform, uint32_t flags) override {
        _texture->begin(renderer, {0.17f, 0.18f, 0.31f, 1});
        _gem->visit(renderer, Mat4(1), flags);
        _texture->end(renderer);
        Node::visit(renderer, parentTransform, flags);
    }

private:
    RefPtr<Sprite> _gem = gallery::picture("coral", {}, 0.66f);
    RefPtr<RenderTexture> _texture;
};

}  // namespace

static const gallery::Page page({
    .order = 66,
    .title = "Render texture",
    .build = [](Node& card) { card.addChild(make<Echo>().get()); },
    .probes = {{{-108, 44}, {43, 46, 79}, 12}},
});
