#include "Gallery/Page.h"
#include "engine/drawing/DrawNode.h"
#include "engine/drawing/ProgramCache.h"
#include "engine/drawing/ProgramState.h"
#include "engine/pictures/SpriteFrameCache.h"

namespace gallery {

namespace {

SpriteFrame* sample(const char* name) {
    SpriteFrameCache::get().addSheet("samples.plist");
    return SpriteFrameCache::get().getFrame(name, {"samples.plist"});
}

/// A frame with a line around its untrimmed size.
void show(Node& card, SpriteFrame* frame, Vec2 place, float scale) {
    Sprite* sprite = Sprite::createWithSpriteFrame(frame);
    const Size size = sprite->getContentSize();
    DrawNode* line = DrawNode::create();
    line->setLineWidth(1.5f);
    const Vec2 corners[] = {{0, 0}, {size.width, 0}, {size.width, size.height}, {0, size.height}};
    line->drawPolygon(corners, true, {0.36f, 0.27f, 0.2f, 0.4f});
    sprite->addChild(line);
    sprite->setPosition(place);
    sprite->setScale(scale);
    card.addChild(sprite);
}

/// Gives a picture the shaders of the sample material.
void addShine(Sprite& sprite) {
    ProgramState* state =
        ProgramState::create(ProgramCache::get().getProgramFromFiles("effects/shine.vsh", "effects/shine.fsh"));
    if (!state) return;
    const Rect rect = sprite.getTextureRect();
    const Size texture = sprite.getTexture()->getContentSize();
    state->setUniform("u_texRectOffset", Vec2(rect.minX() / texture.width, rect.minY() / texture.height));
    state->setUniform("u_texRectSize", Vec2(rect.size.width / texture.width, rect.size.height / texture.height));
    state->setUniform("u_strength", 0.8f);
    state->setUniform("u_pause", 0.5f);
    state->setAutomaticBinding("u_time", "TIME");
    sprite.setProgramState(state);
}

}  // namespace

static const Page frames({
    .order = 11,
    .title = "Frames of a sheet",
    .build =
        [](Node& card) {
            Sprite* sheet = Sprite::createWithTexture(sample("leaf.png")->getTexture());
            sheet->setScale(0.56f);
            sheet->setPosition(-66, 12);
            card.addChild(sheet);
            card.addChild(note("as stored", {-66, -56}, 14));
            show(card, sample("brush.png"), {14, 12}, 0.6f);
            card.addChild(note("turned", {14, -56}, 14));
            show(card, sample("leaf.png"), {76, 12}, 0.62f);
            card.addChild(note("trimmed", {76, -56}, 14));
        },
    .probes = {{{14, -8}, {214, 130, 62}, 40}},
});

static const Page shine({
    .order = 69,
    .title = "Material",
    .build =
        [](Node& card) {
            Sprite* star = Sprite::createWithSpriteFrame(sample("star.png"));
            star->setScale(1.3f);
            star->setPosition(0, -2);
            addShine(*star);
            card.addChild(star);
        },
    .probes = {{{0, -10}, {255, 200, 80}, 80}},
});

}  // namespace gallery
