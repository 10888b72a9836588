#include "Support/Letters.h"
#include "Support/Stage.h"
#include "engine/particles/ParticleSystemQuad.h"
#include "engine/pictures/SpriteFrameCache.h"
#include "engine/values/Switches.h"
#include "engine/values/Value.h"

using namespace tests;

namespace {

struct ParticleNodeTest : DrawnStage {
    RefPtr<Texture> red = Texture::create(paint({"R"}));

    /// Emits one particle of 20 units that stays where it is.
    ParticleSystemQuad* system(Node* parent = nullptr) {
        auto* system = ParticleSystemQuad::createWithTotalParticles(1);
        ParticleParameters& parameters = system->getParameters();
        parameters.emissionRate = 1000;
        parameters.duration = -1;
        parameters.life = {100, 0};
        parameters.startSize = {20, 0};
        parameters.endSize = {-1, 0};
        parameters.startColor = parameters.endColor = {1, 1, 1, 1};
        system->setTexture(red.get());
        system->setPosition(60, 60);
        (parent ? parent : scene())->addChild(system);
        return system;
    }
};

}  // namespace

TEST_F(ParticleNodeTest, ParticlesStayWithWorldParentOrEmitter) {
    const struct {
        ParticleParameters::PositionType type;
        Letters expected;
    } cases[] = {
        {ParticleParameters::Free, {"....", "....", ".R..", "...."}},
        {ParticleParameters::Relative, {"....", "....", "..R.", "...."}},
        {ParticleParameters::Grouped, {"....", "..R.", "....", "...."}},
    };
    for (const auto& [type, expected] : cases) {
        Node* parent = add(Node::create());
        ParticleSystemQuad* node = system(parent);
        node->getParameters().positionType = type;
        frames(2);
        EXPECT_EQ(read(picture(), {0, 0, 160, 160}, 4, 4), (Letters{"....", "....", ".R..", "...."}));
        parent->setPosition(40, 0);
        node->setPosition(60, 100);
        frames();
        EXPECT_EQ(read(picture(), {0, 0, 160, 160}, 4, 4), expected) << type;
        node->setPositionType(ParticleParameters::Grouped);
        EXPECT_EQ(read(picture(), {0, 0, 160, 160}, 4, 4), cases[2].expected) << "also those born as " << type;
        parent->removeFromParent();
    }
}

TEST_F(ParticleNodeTest, ATurnedAndTrimmedFrameKeepsItsPlace) {
    // Of 4 x 4 cells, "RG" stands in the upper right, and lies turned clockwise.
    SpriteFrame* frame =
        SpriteFrame::create(Texture::create(paint({"WR", "WG"})), {10, 0, 20, 10}, true, {10, 15}, {40, 40});
    ParticleSystemQuad* node = system();
    node->getParameters().startSize = {80, 0};
    node->setPosition(100, 100);
    node->setDisplayFrame(frame);
    frames(2);
    EXPECT_EQ(read(picture(), {60, 60, 80, 80}, 4, 4), (Letters{"..RG", "....", "....", "...."}));
}

TEST_F(ParticleNodeTest, HidingAndShowingRestartsWhenSwitchedOn) {
    ParticleSystemQuad* node = system();
    frames(2);
    node->setVisible(false);
    EXPECT_TRUE(node->isActive());
    node->setVisible(true);

    switches.restartParticlesWhenShown = true;
    node->setVisible(false);
    EXPECT_FALSE(node->isActive());
    node->setVisible(true);
    EXPECT_TRUE(node->isActive());
    node->setVisibleOnly(false);
    EXPECT_TRUE(node->isActive());

    switches.skipHiddenParticles = true;
    node->getEmitter().start();
    frames(5);
    EXPECT_EQ(node->getParticleCount(), 1u) << "A hidden system stands still.";
}

TEST_F(ParticleNodeTest, ASystemMayRemoveItselfWithItsLastParticle) {
    ParticleSystemQuad* node = system();
    node->setAutoRemoveOnFinish(true);
    node->getParameters().life = {0.05f, 0};
    const WeakPtr<ParticleSystemQuad> weak = node;
    frames(2);
    EXPECT_TRUE(weak);
    frames(4);
    EXPECT_FALSE(weak);
}

TEST_F(ParticleNodeTest, TheRateFollowsTheNumberUnlessItIsKept) {
    ParticleSystemQuad* node = system();
    node->getParameters().life = {2, 0};
    node->setTotalParticles(10);
    EXPECT_EQ(node->getParameters().emissionRate, 5);
    switches.keepParticleEmissionRate = true;
    node->setTotalParticles(100);
    EXPECT_EQ(node->getParameters().emissionRate, 5);
    frames(30);
    EXPECT_EQ(node->getParticleCount(), 2u);
}

TEST_F(ParticleNodeTest, OpacityChangesColoursAndBlendWhenSwitchedOn) {
    switches.particlesFollowOpacity = true;
    ParticleSystemQuad* node = system();
    node->setOpacity(99);
    EXPECT_TRUE(node->isBlendAdditive());
    EXPECT_NEAR(node->getParameters().startColor.r, 99 / 255.f, 1e-3);
    node->setOpacity(255);
    EXPECT_EQ(node->getBlendFunc(), BlendFunc::Premultiplied);
    EXPECT_EQ(node->getParameters().startColor, Color4F(1, 1, 1, 1));
}

TEST_F(ParticleNodeTest, ATextureIsFoundAgainInOtherSheets) {
    SpriteFrameCache& cache = SpriteFrameCache::get();
    const auto frame = [&](const Letters& picture, const char* sheet) {
        SpriteFrame* frame = SpriteFrame::create(Texture::create(paint(picture)));
        frame->setSheet(sheet);
        cache.addFrame(frame, "dot");
        return frame;
    };
    ParticleSystemQuad* node = system();
    node->setDisplayFrame(frame({"R"}, "old"));
    Texture* merged = frame({"G"}, "merged")->getTexture();
    node->setParticlyKeyInfo(false, "dot", {"old"});
    node->resetTextureByKeyInfo({"merged"});
    EXPECT_NE(node->getTexture(), merged);
    node->setParticlyKeyInfo(true, "dot", {"old"});
    node->resetTextureByKeyInfo({"other"});
    EXPECT_NE(node->getTexture(), merged);
    node->resetTextureByKeyInfo({"merged"});
    EXPECT_EQ(node->getTexture(), merged);
}

TEST_F(ParticleNodeTest, APropertyListTellsEverything) {
    SpriteFrameCache::get().addFrame(SpriteFrame::create(red.get()), "effects/dot.png");
    Value list = Value::Map{{"maxParticles", 20},        {"particleLifespan", 2},        {"emitterType", 1},
                            {"maxRadius", 12.5},         {"sourcePositionx", 7},         {"blendFuncSource", 770},
                            {"blendFuncDestination", 1}, {"textureFileName", "dot.png"}, {"finishColorGreen", 0.5}};
    auto* node = ParticleSystemQuad::create();
    ASSERT_TRUE(node->initWithDictionary(list, "effects/"));
    EXPECT_EQ(node->getParameters().emissionRate, 10);
    EXPECT_EQ(node->getParameters().startRadius.x, 12.5f);
    EXPECT_EQ(node->getParameters().endColor.g, 0.5f);
    EXPECT_EQ(node->getPosition(), Vec2(7, 0));
    EXPECT_EQ(node->getTexture(), red);
    EXPECT_TRUE(node->isBlendAdditive());

    list["configName"] = "kit";
    EXPECT_TRUE(node->initWithDictionary(list));
    EXPECT_EQ(node->getParameters().startRadius.x, 12) << "Such files hold whole numbers.";
    list["textureImageData"] = "bm90IGEgcGljdHVyZQ==";
    EXPECT_FALSE(node->initWithDictionary(list));
    list["emitterType"] = 2;
    EXPECT_FALSE(node->initWithDictionary(list));

    auto* varied = ParticleSystemQuad::create();
    ASSERT_TRUE(varied->initWithDictionary(Value::Map{{"maxParticles", 20}, {"particleLifespanVariance", 9}}));
    scene()->addChild(varied);
    frames(2);
    EXPECT_GT(varied->getParticleCount(), 0u) << "Their life is the variance alone.";
    varied->setTotalParticles(200);
    frames(2);
    EXPECT_GT(varied->getParticleCount(), 20u);

    auto* missing = ParticleSystemQuad::create("missing.plist");
    ASSERT_TRUE(missing);
    scene()->addChild(missing);
    frames(3);
    EXPECT_EQ(missing->getParticleCount(), 0u);
}
