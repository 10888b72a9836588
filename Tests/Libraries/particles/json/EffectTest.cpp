#include <gmock/gmock.h>

#include "Support/Scenes/Scenes.h"
#include "Support/Stage.h"
#include "engine/actions/Changes.h"
#include "engine/pictures/TextureCache.h"
#include "particles/json/KVTParticleSystemQuad.h"

namespace {

using namespace tests;
using testing::ElementsAre, testing::HasSubstr;
using vornutils::KVTParticleSystemQuad;

struct EffectTest : DrawnStage {
    EffectTest() { useContent(); }

    /// White squares that live for a second. `keys` come on top.
    KVTParticleSystemQuad* effect(const std::string& keys) {
        auto* system = KVTParticleSystemQuad::createWithJsonString(R"({
            "maxParticles": 100, "duration": -1, "particleLifespan": 1, "mainTexture": "unknown.png", "colorPower": 1,
            "startParticleSizeWidth": 10, "startParticleSizeHeight": 10, "finishParticleSizeWidth": -1,
            "finishParticleSizeHeight": -1, "startColorRed": 1, "startColorGreen": 1, "startColorBlue": 1,
            "startColorAlpha": 1, "blendFuncSource": 1, "blendFuncDestination": 771, )" +
                                                                   keys + "}");
        if (!system->getSpriteFrameCount()) system->autoUpdateTexture();
        return system;
    }
    KVTParticleSystemQuad* single(const std::string& keys) {
        return effect(R"("maxParticles": 1, "explosiveness_ratio": 1, )" + keys);
    }
};

TEST_F(EffectTest, LawsShapeTheLifeAndAShortOneHoldsItsLastValue) {
    auto* system = single(R"("finishParticleSizeWidth": 30, "finishParticleSizeHeight": 30, "rotationEnd": 90,
                             "sizeWidthChangeLaw": [0, 25])");
    system->update(0.5f);
    EXPECT_FLOAT_EQ(system->getExpansion().width[0], 15);
    EXPECT_FLOAT_EQ(system->getExpansion().height[0], 20);
    EXPECT_FLOAT_EQ(system->getEmitter().store.rotation[0], 45);
    EXPECT_FLOAT_EQ(system->getEmitter().store.color[3][0], 0.5f);
}

TEST_F(EffectTest, WindAndOffsetsMoveParticlesAndCirclesKeepTheirRadius) {
    auto* blown = single(R"("maxWindX": 100, "windOffset": [0.5], "speedYOffset": [8])");
    blown->update(0.5f);
    EXPECT_FLOAT_EQ(blown->getEmitter().store.x[0], 12.5f);
    EXPECT_FLOAT_EQ(blown->getEmitter().store.y[0], 4);

    auto* circling = single(R"("emitterMode": 1, "startRadius": 50, "endRadius": -1, "rotatePerSecond": 180)");
    circling->update(0.5f);
    EXPECT_NEAR(circling->getEmitter().store.y[0], -50, 1e-3);
}

TEST_F(EffectTest, AnExplosionComesOnceForEachStartAndFitsTheStore) {
    auto* system = effect(R"("explosiveness_ratio": 3)");
    for (int start = 0; start < 2; ++start) {
        system->updateWithNoTime();
        system->update(0.1f);
        EXPECT_EQ(system->getParticleCount(), 100u);
        system->resetSystem();
    }
}

TEST_F(EffectTest, FramesRunByRateAndStayInTheirTable) {
    const std::pair<std::string, int> cases[] = {{R"("frameRate": 10)", 1},
                                                 {R"("frameRate": -7)", 0},
                                                 {R"("frameRate": -1)", 1},
                                                 {R"("frameRate": 400, "tileX": 0, "frameCount": 500)", 20}};
    for (const auto& [keys, frame] : cases) {
        auto* system = single(R"("moduleFlag": 2, "tileX": 2, "tileY": 2, "frameCount": 4, )" + keys);
        system->update(0.55f);
        EXPECT_EQ(system->getExpansion().frameIndex[0], frame) << keys;
    }
}

TEST_F(EffectTest, AFreeTrailIsAnEvenLineThatStandsStill) {
    Node* star = add(Node::create(), "star", {20, 200});
    auto* trail = effect(R"("maxParticles": 600, "particleLifespan": 2)");
    star->addChild(trail);
    star->runAction(MoveTo::create(1, {380, 200}));
    const auto drawnAt = [&](size_t i) {
        return star->getPositionX() +
               (trail->getQuads()[i].topLeft.position.x + trail->getQuads()[i].topRight.position.x) / 2;
    };
    frames(20);
    const float before = drawnAt(40);
    frames(20);
    EXPECT_NEAR(drawnAt(40), before, 1e-2);
    std::vector<float> places;
    for (size_t i = 0; i < trail->getQuads().size(); ++i) places.push_back(drawnAt(i));
    std::ranges::sort(places);
    for (size_t i = 1; i < places.size(); ++i) EXPECT_LT(places[i] - places[i - 1], 1.6f);

    trail->stop();
    seconds(2.1f);
    EXPECT_EQ(trail->getParticleCount(), 0u);
}

TEST_F(EffectTest, ABatchDrawsItsSystemAndGivesItBackWithItsFrames) {
    RefPtr<KVTParticleSystemQuad> system(single(R"("particleLifespan": 1000)"));
    system->setPosition(100, 100);
    add(ParticleBatchNode::createWithTexture(system->getTexture()))->addChild(system.get());
    frames(2);
    EXPECT_TRUE(system->getBatchNode());
    expectColor({100, 100}, Color3B::White);

    add(system.get());
    frames(2);
    expectColor({100, 100}, Color3B::White);
    system->setTotalParticles(50);
    EXPECT_FALSE(system->getBatchNode());
    EXPECT_EQ(system->getSpriteFrameCount(), 1);
}

TEST_F(EffectTest, EachShaderMultipliesByThePower) {
    for (const char* type : {"1", "2", "3"}) {
        auto* system =
            single(std::string(R"("particleLifespan": 1000, "alphaTexture": "unknown.png", "shaderType": )") + type);
        system->SetColorPower(0.5f);
        add(system, "", {100, 100});
        frames(2);
        const uint8_t grey = *type == '3' ? 64 : 128;  // the light stands behind it
        expectColor({100, 100}, {grey, grey, grey});
        system->removeFromParent();
    }
}

TEST_F(EffectTest, WhatIsMissingCostsOneLineAndTwoKeysAreEnough) {
    EXPECT_FALSE(KVTParticleSystemQuad::createWithJsonFile("nowhere.json"));
    EXPECT_THAT(takeComplaints(), ElementsAre(HasSubstr("nowhere.json")));
    EXPECT_FALSE(KVTParticleSystemQuad::createWithJsonFile("effects/particle.vsh"));
    EXPECT_THAT(takeComplaints(), ElementsAre(HasSubstr("particle.vsh")));

    auto* system = add(KVTParticleSystemQuad::createWithJsonString(R"({"maxParticles": 5, "mainTexture": "no.png"})"));
    frames(3);
    EXPECT_THAT(takeComplaints(), ElementsAre(HasSubstr("no.png")));
    EXPECT_FALSE(system->isActive());
}

TEST(CurlNoiseTest, TheFieldHasNoSources) {
    using CurlNoise::Vector3;
    CurlNoise::SetCurlSettings({});
    for (const Vector3 point : {Vector3(0.3f, 0.7f, 0.2f), Vector3(-4.4f, 2.1f, 9.6f)}) {
        float divergence = 0;
        for (int axis = 0; axis < 3; ++axis) {
            Vector3 step(0);
            step[axis] = 0.004f;
            divergence += (CurlNoise::ComputeCurlWithoutObstacles(point + step) -
                           CurlNoise::ComputeCurlWithoutObstacles(point - step))[axis] /
                          0.008f;
        }
        EXPECT_GT(glm::length(CurlNoise::ComputeCurlWithoutObstacles(point)), 0.1f);
        EXPECT_NEAR(divergence, 0, 0.05f);
    }
    EXPECT_FLOAT_EQ(CurlNoise::Volume(Mat4(1), Vector3(1)).DistanceToSurface({2, 2, 0}), std::sqrt(2.f));
}

}  // namespace
