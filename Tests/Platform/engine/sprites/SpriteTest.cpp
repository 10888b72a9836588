/*
 * Draws sprites, nine-slice sprites, colour layers and a material on a test stage and compares
 * what appears with expected cells or colours. A grid of letters is painted into a texture, a node
 * made from it is placed by show(), and seen() reads the same spot of the rendered picture back as
 * letters. The expected grids carry a border of dots, so drawing outside the size fails as well as
 * drawing the wrong thing inside. Nodes pile up on the same spot, which is why a test removes the
 * former node before it looks at the next one.
 */
#include "Support/Letters.h"
#include "Support/Stage.h"
#include "engine/drawing/ProgramCache.h"
#include "engine/pictures/SpriteFrameCache.h"
#include "engine/pictures/TextureCache.h"
#include "engine/sprites/ColorLayer.h"
#include "engine/sprites/NineSliceSprite.h"
#include "engine/sprites/Sprite.h"
#include "engine/values/Switches.h"

using namespace tests;

namespace {

/// Sprites stand at (100, 100) by their lower left corner.
struct SpriteTest : DrawnStage {
    // A letter becomes a cell of 10 by 10, so {"RG", "BY"} gives a texture of 20 by 20.
    Texture* texture(const Letters& rows) { return Texture::create(paint(rows)); }

    template <class T>
    T* show(T* node) {
        // With the anchor in the lower left corner, a change of size lets the node grow to the
        // right and upwards while its corner stays where seen() begins to read.
        node->setAnchorPoint({0, 0});
        return add(node, "", {100, 100});
    }

    /// What is seen there, with a row and column of cells around the size.
    Letters seen(int columns, int rows, float cell = 10) {
        // For seen(2, 2) the area starts at (90, 90), is 40 by 40 and is read as 4 by 4 letters;
        // the outer ones are the border. The first string of the answer is the uppermost row.
        return read(picture(), {100 - cell, 100 - cell, cell * float(columns + 2), cell * float(rows + 2)}, columns + 2,
                    rows + 2);
    }
};

}  // namespace

TEST_F(SpriteTest, AWholePictureStandsUpright) {
    Sprite* sprite = show(Sprite::createWithTexture(texture({"RG", "BY"})));
    EXPECT_EQ(sprite->getContentSize(), Size(20, 20));
    EXPECT_EQ(seen(2, 2), (Letters{"....", ".RG.", ".BY.", "...."}));
    sprite->setFlippedX(true);
    EXPECT_EQ(seen(2, 2), (Letters{"....", ".GR.", ".YB.", "...."}));
    sprite->setFlippedY(true);
    EXPECT_EQ(seen(2, 2), (Letters{"....", ".YB.", ".GR.", "...."}));
    // The size stretches the picture and leaves both flips in force: two columns over a width of
    // 40 make each letter two cells wide, so "YB" becomes "YYBB".
    sprite->setContentSize({40, 20});
    EXPECT_EQ(seen(4, 2), (Letters{"......", ".YYBB.", ".GGRR.", "......"}));
}

TEST_F(SpriteTest, ATrimmedFrameKeepsItsPlace) {
    // The whole picture is 4 x 3 cells; "RG" stands in its upper right corner.
    SpriteFrame* frame = SpriteFrame::create(texture({"WWW", "RGW"}), {0, 10, 20, 10}, false, {10, 10}, {40, 30});
    // The offset counts from the centre of the whole picture to the centre of the trimmed part,
    // with y upwards: (20, 15) plus (10, 10) is (30, 25), so the part covers x from 20 to 40 and y
    // from 20 to 30.
    Sprite* sprite = show(Sprite::createWithSpriteFrame(frame));
    EXPECT_EQ(sprite->getContentSize(), Size(40, 30));
    EXPECT_EQ(seen(4, 3), (Letters{"......", "...RG.", "......", "......", "......"}));
    // The flip mirrors within the whole 40 by 30, not within the trimmed part. The offset of 10
    // turns into -10, and the part moves from the right edge to the left one.
    sprite->setFlippedX(true);
    EXPECT_EQ(seen(4, 3), (Letters{"......", ".GR...", "......", "......", "......"}));
    sprite->setFlippedY(true);
    EXPECT_EQ(seen(4, 3), (Letters{"......", "......", "......", ".GR...", "......"}));
}

TEST_F(SpriteTest, ATurnedFrameIsTurnedBack) {
    // "RGB" over "YMC", stored turned clockwise.
    SpriteFrame* frame =
        SpriteFrame::create(texture({"WWW", "WYR", "WMG", "WCB"}), {10, 10, 30, 20}, true, {0, 0}, {30, 20});
    // The rectangle names the corner in the texture but the upright size: 30 by 20 here, while the
    // stored cells "YR", "MG", "CB" take 20 by 30. Swapping these two would read the wrong cells.
    Sprite* sprite = show(Sprite::createWithSpriteFrame(frame));
    EXPECT_EQ(seen(3, 2), (Letters{".....", ".RGB.", ".YMC.", "....."}));
    sprite->setFlippedX(true);
    EXPECT_EQ(seen(3, 2), (Letters{".....", ".BGR.", ".CMY.", "....."}));

    // The same turned frame must also work when it is cut into slices: the outer columns keep
    // their 10, and the middle one is stretched from 10 to 30.
    NineSliceSprite* slices = show(NineSliceSprite::createWithSpriteFrame(frame));
    sprite->removeFromParent();
    slices->setPreferredSize({50, 20});
    EXPECT_EQ(seen(5, 2), (Letters{".......", ".RGGGB.", ".YMMMC.", "......."}));
}

TEST_F(SpriteTest, APictureAndItsMirrorImageStandSideBySide) {
    Sprite* sprite = show(Sprite::createWithTexture(texture({"RG", "BY"})));
    // The direction is reduced to its sign, so 5 reads back as 1. A positive one puts the mirror
    // image to the right and doubles the width from 20 to 40.
    sprite->setCopyFlipXDir(5);
    EXPECT_EQ(sprite->getCopyFlipXDir(), 1);
    EXPECT_EQ(sprite->getContentSize(), Size(40, 20));
    EXPECT_EQ(seen(4, 2), (Letters{"......", ".RGGR.", ".BYYB.", "......"}));
    // A negative direction puts the mirror image to the left, so the original "RG" now fills the
    // right half.
    sprite->setCopyFlipXDir(-3);
    EXPECT_EQ(seen(4, 2), (Letters{"......", ".GRRG.", ".YBBY.", "......"}));
    // For the other axis a positive direction puts the mirror image above: the lower two rows are
    // the ones seen before, the upper two their reflection.
    sprite->setCopyFlipYDir(1);
    EXPECT_EQ(seen(4, 4), (Letters{"......", ".YBBY.", ".GRRG.", ".GRRG.", ".YBBY.", "......"}));
    sprite->setCopyFlipXDir(0);
    sprite->setCopyFlipYDir(0);
    EXPECT_EQ(sprite->getContentSize(), Size(20, 20));

    NineSliceSprite* slices = show(NineSliceSprite::createWithSpriteFrame(SpriteFrame::create(texture({"RGB"}))));
    sprite->removeFromParent();
    // Unlike a plain sprite, the nine-slice keeps its preferred size and shares it between both
    // halves. Each gets 40 of the 80: 10 for "R", 20 for the stretched "G" and 10 for "B".
    slices->setPreferredSize({80, 10});
    slices->setCopyFlipXDir(1);
    EXPECT_EQ(slices->getContentSize(), Size(80, 10));
    EXPECT_EQ(seen(8, 1), (Letters{"..........", ".RGGBBGGR.", ".........."}));
}

TEST_F(SpriteTest, NineSlicesKeepTheirCorners) {
    const Letters rows{"RGB", "YMC", "BYR"};
    NineSliceSprite* slices = show(NineSliceSprite::createWithSpriteFrame(SpriteFrame::create(texture(rows))));
    EXPECT_EQ(slices->getContentSize(), Size(30, 30));
    // The corners stay 10 by 10. The middle column grows to 50 - 20 = 30 and the middle row to 40
    // - 20 = 20, hence three "G" side by side and two rows of "M".
    slices->setPreferredSize({50, 40});
    EXPECT_EQ(seen(5, 4), (Letters{".......", ".RGGGB.", ".YMMMC.", ".YMMMC.", ".BYYYR.", "......."}));

    // Trimmed: the left column and the lowest row are missing.
    slices->setSpriteFrame(SpriteFrame::create(texture(rows), {10, 0, 20, 20}, false, {5, 5}, {30, 30}));
    // The preferred size of 50 by 40 outlives the change of frame. The trimmed edges keep their
    // thickness of 10 but stay empty, so the rest isn't stretched into their place.
    EXPECT_EQ(seen(5, 4), (Letters{".......", "..GGGB.", "..MMMC.", "..MMMC.", ".......", "......."}));
    // A null frame is allowed and leaves nothing to draw.
    slices->setSpriteFrame(nullptr);
    EXPECT_EQ(seen(1, 1), (Letters{"...", "...", "..."}));
}

TEST_F(SpriteTest, ColourAndOpacityMixWithWhatIsBehind) {
    const Color4B red(255, 0, 0, 255), halfWhite(255, 255, 255, 128);
    show(ColorLayer::create(red, 40, 40));
    show(ColorLayer::create(halfWhite, 20, 20));
    // The first point lies on the red layer alone, the second on both. There white covers 128/255
    // of the red: green and blue rise to 128, and red stays at 255.
    expectColors({{{130, 130}, {255, 0, 0}}, {{110, 110}, {255, 128, 128}}});

    Sprite* sprite = show(Sprite::createWithTexture(texture({"WW", "WW"})));
    sprite->setColor({0, 0, 255});
    sprite->setOpacity(128);
    // Blue at 128/255 covers about half of (255, 128, 128): red falls to 127, green to 64, and
    // blue comes to about 191.
    expectColor({110, 110}, {127, 64, 191});
    // Additive blending takes nothing away from what is behind, so red and green keep their 255
    // and 128, while blue is capped at 255.
    sprite->setBlendFunc(BlendFunc::Additive);
    expectColor({110, 110}, {255, 128, 255});
}

TEST_F(SpriteTest, ASpriteWithoutTextureIsASquare) {
    Sprite* sprite = show(Sprite::create());
    // Without a texture the size begins at zero, so there is nothing to see until a size is set;
    // then the area is filled with the sprite's colour.
    EXPECT_EQ(seen(1, 1), (Letters{"...", "...", "..."}));
    sprite->setContentSize({20, 10});
    sprite->setColor({0, 255, 0});
    EXPECT_EQ(seen(2, 1), (Letters{"....", ".GG.", "...."}));
    EXPECT_FALSE(sprite->getTexture());
    EXPECT_FALSE(sprite->getSpriteFrame());
}

TEST_F(SpriteTest, AGradientLeadsFromOneColourToTheOther) {
    auto* layer = show(GradientLayer::create({255, 0, 0, 255}, {0, 0, 255, 255}, {1, 0}));
    // The colours are spread over the size set here, after creation. The direction (1, 0) runs
    // from left to right, so x = 150 is halfway and shows both colours at 127.
    layer->setContentSize({100, 20});
    expectColors({{{101, 110}, {253, 0, 2}}, {{150, 110}, {127, 0, 127}}, {{199, 110}, {2, 0, 253}}});
}

TEST_F(SpriteTest, AFrameIsFoundByNameOrAsAPicture) {
    Sprite* sprite = show(Sprite::createWithTexture(texture({"R"})));
    SpriteFrameCache::get().addFrame(SpriteFrame::create(texture({"G"})), "leaf");
    sprite->setSpriteFrame("leaf");
    EXPECT_EQ(sprite->getSpriteFrame()->getName(), "leaf");
    // No frame has this name yet and the switch is still off, so the sprite keeps the frame it
    // had.
    sprite->setSpriteFrame("0.png");
    EXPECT_EQ(sprite->getSpriteFrame()->getName(), "leaf");
    // With the switch on, a name that is missing among the frames is looked up as a picture, which
    // then joins the frame cache under that name.
    switches.addSinglePicturesToFrameCache = true;
    sprite->setSpriteFrame("0.png");
    EXPECT_EQ(sprite->getSpriteFrame(), SpriteFrameCache::get().getFrame("0.png"));
    // A name that leads to neither a frame nor a picture leaves the former frame in place, whereas
    // creating a sprite from it answers null.
    sprite->setSpriteFrame("no such picture.png");
    EXPECT_EQ(sprite->getSpriteFrame()->getName(), "0.png");
    EXPECT_FALSE(Sprite::create("no such picture.png"));
}

TEST_F(SpriteTest, AMaterialDrawsWhileItIsEnabled) {
    // Writes down what the sprite hands to its material: the names of frames and the time that
    // passes. It also asks for additive blending, which the last checks look for.
    struct Glow : Material {
        std::string frames;
        float time = 0;
        void setParamsTexture(SpriteFrame* frame) override { frames += frame->getName() + " "; }
        void updateUniformTime(float dt) override { time += dt; }
        bool useBlendFunc() const override { return true; }
        BlendFunc getBlendFunc() const override { return BlendFunc::Additive; }
    };
    Program* program = ProgramCache::get().getProgramFromFiles("effects/shine.vsh", "effects/shine.fsh");
    ASSERT_TRUE(program);
    ProgramState* state = ProgramState::create(program);
    state->setUniform("u_texRectSize", Vec2(1, 1));
    state->setUniform("u_strength", 1.f);
    state->setUniform("u_time", 0.5f);  // the light stands on the diagonal
    // This reference keeps the material readable for the checks below, whatever the sprite does
    // with its own.
    const RefPtr<Glow> glow = make<Glow>();
    glow->getTechniques() = {{"light", {{state}, {nullptr}}}};

    SpriteFrameCache::get().addFrame(SpriteFrame::create(texture({"RRR", "RRR", "RRR"})), "red");
    Sprite* sprite = show(Sprite::create());
    sprite->setSpriteFrame("red");
    // Setting the material changes nothing yet; the picture stays plain red until the material is
    // enabled.
    sprite->setCustomMaterial(glow.get());
    EXPECT_EQ(seen(3, 3), (Letters{".....", ".RRR.", ".RRR.", ".RRR.", "....."}));
    sprite->setMaterialEnable(true);
    // Time must pass before the check of glow->time, since the material learns of it in steps.
    frames();
    EXPECT_EQ(seen(3, 3), (Letters{".....", ".RRW.", ".RWR.", ".WRR.", "....."}));
    EXPECT_GT(glow->time, 0);
    sprite->setSpriteFrame("red");
    EXPECT_EQ(glow->frames, "red red ");

    sprite->setMaterialEnable(false);
    EXPECT_EQ(seen(3, 3), (Letters{".....", ".RRR.", ".RRR.", ".RRR.", "....."}));
    EXPECT_EQ(sprite->getBlendFunc(), BlendFunc::Additive) << "The material's blend stays.";
    // Switching the material off takes the program state away from the sprite but, as checked
    // above, not the blend.
    EXPECT_FALSE(sprite->getProgramState());
}
