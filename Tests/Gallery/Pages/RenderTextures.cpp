#include <cmath>

#include "Gallery/Page.h"
#include "engine/drawing/RenderTexture.h"
#include "engine/drawing/Renderer.h"

namespace gallery {

namespace {

/// Draws a turning gem into a texture each frame, and shows that texture three times.
class Echo : public Node {
public:
    Echo() {
        _gem->setPosition(50, 50);
        _texture = RenderTexture::create(100, 100);
        for (int i = 0; i < 3; ++i) {
            Sprite* copy = Sprite::createWithTexture(_texture->getTexture());
            copy->setFlippedY(true);
            copy->setPosition(i * 62 - 56, i * 12 - 12);
            copy->setScale(1 - i * 0.25f);
            copy->setOpacity(255 - i * 70);
            addChild(copy);
        }
        schedule([this](float dt) { _gem->setRotation(_gem->getRotation() + 50 * dt); }, "turn");
    }

    void visit(Renderer& renderer, const Mat4& parentTransform, uint32_t flags) override {
        _texture->begin(renderer, {0, 0, 0, 0});
        _gem->visit(renderer, Mat4(1), flags);
        _texture->end(renderer);
        Node::visit(renderer, parentTransform, flags);
    }

private:
    RefPtr<Sprite> _gem = picture("coral", {}, 0.66f);
    RefPtr<RenderTexture> _texture;
};

}  // namespace

static const Page page({
    .order = 66,
    .title = "Render texture",
    .build = [](Node& card) { card.addChild(make<Echo>().get()); },
    .probes = {{{-56, -12}, {239, 111, 114}, 60}},
});

}  // namespace gallery
