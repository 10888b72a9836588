/*
 * Fills a stage with a gradient, overlapping sprites, a nine-slice sprite, a line and a running
 * particle system, and plays the same stretch of frames twice. The first round lets buffers and
 * caches grow to their working size. The second repeats the same changes and must leave the
 * allocation count where it was.
 */
#include "Support/Allocations.h"
#include "Support/Letters.h"
#include "Support/Stage.h"
#include "engine/drawing/DrawNode.h"
#include "engine/particles/ParticleSystemQuad.h"
#include "engine/sprites/ColorLayer.h"
#include "engine/sprites/NineSliceSprite.h"
#include "engine/sprites/Sprite.h"

using namespace tests;

struct SteadyFrameTest : DrawnStage {};

TEST_F(SteadyFrameTest, DrawingAsksForNoMemory) {
    const RefPtr<Texture> texture = Texture::create(paint({"RGB", "YMC", "BYR"}));
    add(GradientLayer::create({255, 0, 0, 255}, {0, 0, 255, 255}));
    for (int i = 0; i < 50; ++i) {
        Sprite* sprite = add(Sprite::createWithTexture(texture.get()), "", {float(i * 8), 200});
        sprite->setGlobalZOrder(float(i % 3));
    }
    NineSliceSprite* slices = add(NineSliceSprite::createWithSpriteFrame(SpriteFrame::create(texture.get())), "gem");
    DrawNode* lines = add(DrawNode::create());
    lines->drawLine({0, 0}, {100, 100}, {1, 1, 1, 1});
    ParticleSystemQuad* particles = add(ParticleSystemQuad::create());
    particles->setTexture(texture.get());
    particles->getParameters().life = {0.1f, 0.05f};
    particles->getParameters().duration = -1;
    particles->getParameters().emissionRate = 500;
    particles->getParameters().startSize = {10, 5};

    const auto play = [&](int count) {
        for (int i = 0; i < count; ++i) {
            slices->setRotation(float(i));
            slices->setPreferredSize({float(100 + i), 100});
            // The count is 30, so the opacity runs from 200 to 229 and fits in a byte.
            slices->setOpacity(uint8_t(200 + i));
            frames();
        }
    };
    play(30);
    const size_t before = countAllocations();
    // A count of zero would mean that nothing is being counted, and the comparison below would
    // then hold for no reason.
    ASSERT_GT(before, 0u);
    play(30);
    EXPECT_EQ(countAllocations(), before);
}
