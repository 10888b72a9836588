#include <gtest/gtest.h>

#include "engine/particles/ParticleEmitter.h"

using namespace engine;

namespace {

struct EmitterTest : testing::Test {
    ParticleEmitter emitter;
    ParticleParameters& parameters = emitter.parameters;

    EmitterTest() {
        setTotal(10);
        parameters.emissionRate = 1000;
        parameters.duration = -1;
        parameters.life = {10, 0};
    }

    void setTotal(int total) {
        parameters.total = total;
        emitter.setCapacity(size_t(total));
    }

    void step(float dt, float factor = 1) {
        if (const int due = emitter.takeDue(dt, factor)) emitter.add(due, {});
        emitter.age(dt);
        emitter.move(dt);
    }
};

}  // namespace

TEST_F(EmitterTest, AFactorLimitsHowManyLive) {
    setTotal(100);
    step(1, 0.5f);
    EXPECT_EQ(emitter.getCount(), 50u);
    step(1, 0.2f);
    EXPECT_EQ(emitter.getCount(), 20u);
    step(1, 7);
    EXPECT_EQ(emitter.getCount(), 100u) << "There is no room for more.";
}

TEST_F(EmitterTest, EmissionFollowsRateDurationAndPauses) {
    parameters.emissionRate = 2;
    for (const size_t expected : {0u, 1u, 1u, 2u}) {
        step(0.25f);
        EXPECT_EQ(emitter.getCount(), expected);
    }
    emitter.setPaused(true);
    step(1);
    emitter.setPaused(false);
    step(0);
    EXPECT_EQ(emitter.getCount(), 2u) << "What fell due in the pause is lost.";

    parameters.duration = 2;
    emitter.start();
    for (int i = 1; i <= 5; ++i) {
        EXPECT_TRUE(emitter.isActive()) << i;
        step(0.5f);
    }
    EXPECT_FALSE(emitter.isActive());

    emitter.start();
    emitter.age(0);
    parameters.emissionRate = 30;
    emitter.burst();
    step(1 / 60.f);
    EXPECT_TRUE(emitter.isFull());
}

TEST_F(EmitterTest, DeadParticlesGoAndLiveOnesStay) {
    parameters.life = {1, 0};
    setTotal(5);
    step(0);
    emitter.burst();
    step(0);
    ASSERT_EQ(emitter.getCount(), 5u);
    const float lives[] = {0.1f, 3, 0.1f, 2, 0.1f};
    for (size_t i = 0; i < 5; ++i) emitter.store.timeToLive[i] = emitter.store.size[i] = lives[i];
    parameters.emissionRate = 0;
    EXPECT_FALSE(emitter.age(0.5f));
    ASSERT_EQ(emitter.getCount(), 2u);
    EXPECT_EQ(emitter.store.size[0] + emitter.store.size[1], 5);
    EXPECT_TRUE(emitter.age(5));
    EXPECT_FALSE(emitter.age(5)) << "The last one is long gone.";
}

TEST_F(EmitterTest, NothingIsBornWithoutLifeOrRate) {
    parameters.life = {0, 0};
    parameters.endSize = {5, 0};
    step(1);
    EXPECT_EQ(emitter.getCount(), 0u);
    parameters.life = {1, 0};
    for (const float rate : {0.f, -5.f}) {
        parameters.emissionRate = rate;
        step(1);
        EXPECT_EQ(emitter.getCount(), 0u);
    }
}

TEST_F(EmitterTest, SizesAndRadiiChangeUnlessTheirEndIsMinusOne) {
    setTotal(1);
    parameters.mode = ParticleParameters::Radius;
    parameters.life = {2, 0};
    parameters.startSize = {10, 0};
    parameters.startRadius = {30, 0};
    parameters.endSize = parameters.endRadius = {-1, 0};
    parameters.angle = {180, 0};
    step(1);
    EXPECT_EQ(emitter.store.size[0], 10);
    EXPECT_NEAR(emitter.store.x[0], 30, 1e-3);

    emitter.start();
    emitter.age(0);
    parameters.endSize = {20, 0};
    parameters.endRadius = {10, 0};
    step(1);
    EXPECT_EQ(emitter.store.size[0], 15);
    EXPECT_NEAR(emitter.store.x[0], 20, 1e-3);
}

TEST_F(EmitterTest, GravityAndAccelerationsMoveParticles) {
    setTotal(1);
    parameters.life = {100, 0};
    parameters.radialAccel = {10, 0};
    parameters.tangentialAccel = {4, 0};
    const struct {
        Vec2 place, expected;
    } cases[] = {{{1, 0}, {10, 4}}, {{0, -1}, {4, -10}}, {{30, 40}, {6 - 3.2f, 8 + 2.4f}}, {{0, 0}, {0, 0}}};
    for (const auto& [place, expected] : cases) {
        parameters.sourcePosition = place;
        emitter.start();
        emitter.age(0);
        step(1);
        EXPECT_NEAR(emitter.store.velocityX[0], expected.x, 1e-4);
        EXPECT_NEAR(emitter.store.velocityY[0], expected.y, 1e-4);
    }
}

TEST_F(EmitterTest, ValuesVaryToBothSides) {
    setTotal(1000);
    parameters.startSize = {50, 10};
    parameters.endSize = {-1, 0};
    emitter.burst();
    step(0);
    const auto [low, high] = std::ranges::minmax(emitter.store.size);
    EXPECT_GE(low, 40);
    EXPECT_LT(low, 41);
    EXPECT_GT(high, 59);
    EXPECT_LT(high, 60);
}
