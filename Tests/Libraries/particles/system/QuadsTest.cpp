/*
 * Checks the corners, texture coordinates, colours and order with which particles are drawn. A
 * test writes an effect as text, loads it, moves it on with single steps or whole frames, and then
 * reads either its quads or the finished picture. Where exact numbers are expected, the effect is
 * built on One, whose single resting particle keeps chance and motion out of the result.
 */
#include "Libraries/particles/system/Effects.h"

namespace tests {
namespace {

// The last case multiplies its factors: size 2, times 2 from the size curve, times 2 from the
// speed curve, which speed 1 meets half way through the range 0 to 2, between 1 and 3. That makes
// a side of 8 and corners at 4.
TEST_F(Effects, EachRenderModeHasItsCorners) {
    const std::tuple<std::string, Vec3, Vec3> cases[] = {
        {"billboard", {-1, 1, 0}, {1, 1, 0}},
        {"billboard InitialModuleRotation=90", {1, 1, 0}, {1, -1, 0}},
        {"vertical", {1, 0.0137f, 0}, {-0.0137f, 1, 0}},
        {"horizontal", {-1, 0, 0.0137f}, {0.0137f, 0, 1}},
        {"stretched InitialModuleSpeed=5 RendererVelocityScale=1 Rotation3D=-90,0,0", {1, 0, 0}, {1, -9, 0}},
        {"billboard SizeModuleEnabled=yes SizeModuleCurve=2 SizeBySpeedModuleEnabled=yes SizeBySpeedModuleCurve=\"0 1; "
         "1 3\" "
         "SizeBySpeedModuleRange=0,2 InitialModuleSpeed=1",
         {-4, 4, 0},
         {4, 4, 0}},
    };
    for (const auto& [mode, topLeft, topRight] : cases) {
        auto* system = effect(One + "InitialModuleSize=2 RendererRenderMode=" + mode);
        step(system, 0.02f);
        EXPECT_THAT(quadsOf(system)[0].topLeft.position, IsNear(topLeft, 0.03f)) << mode;
        EXPECT_THAT(quadsOf(system)[0].topRight.position, IsNear(topRight, 0.03f)) << mode;
    }
}

// The frame is 20 by 10 in an untrimmed picture of 40 by 20, so size 40 means a scale of 1. The
// quad keeps 20 by 10 and its centre moves by the offset to (5, 0), which gives x from -5 to 15.
TEST_F(Effects, ATrimmedTurnedFrameKeepsItsPlaceAndShape) {
    auto* system = effect(One + "InitialModuleSize=40");
    system->setTextureWithRect(Texture::create(Image(100, 100)), {10, 20, 20, 10}, true, {5, 0}, {40, 20});
    step(system, 0.02f);
    const Quad quad = quadsOf(system)[0];
    EXPECT_THAT(quad.topLeft.position, IsNear(Vec3(-5, 5, 0), 1e-4f));
    EXPECT_THAT(quad.bottomRight.position, IsNear(Vec3(15, -5, 0), 1e-4f));
    // A turned frame covers 10 by 20 pixels of the texture. Its top right corner is therefore read
    // at (10 + 10, 20 + 20) of 100, not at (30, 20).
    EXPECT_EQ(Vec2(quad.topRight.u, quad.topRight.v), Vec2(0.2f, 0.4f));
}

// Green is 255 * 99 / 255 = 99, and alpha 0x80 halves the product (200, 99, 50) to about (100, 50,
// 25). Both speed gradients begin with the same key, so for a resting particle it does not matter
// which one chance prefers.
TEST_F(Effects, ColoursMultiplyAndAreDrawnWithTheirAlpha) {
    effect(One +
           "InitialModuleSize=20 position=50,50 InitialModuleColor=#C8FF32 ColorModuleEnabled=yes "
           "ColorModuleGradient=\"0 #FFFFFF80; 1 #FFFFFF80\" ColorBySpeedModuleEnabled=yes "
           "ColorBySpeedModuleGradient=\"0 #FF63FF; 1 #000000 .. 0 #FF63FF; 1 #FFFFFF\"");
    frames(3);
    expectColor({50, 50}, {100, 50, 25}, 2);
}

// The effect stands at (50, 50) inside the matte but must appear at (200, 150). The second point
// would be lit if the matte's own place were ignored.
TEST_F(Effects, AMatteShowsItsEffectWhereItStands) {
    writeScene(dataFolder(), "matte",
               "CCNode\n  MatteNode contentSize=100,100 position=200,150\n    MatteRenderNode\n"
               "      RParticleSystem displayFrame=unknown.png position=50,50 " +
                   One +
                   "InitialModuleSize=20\n"
                   "    MatteRenderNode\n      CCLayerColor contentSize=100,100 opacity=255\n");
    load("matte");
    frames(3);
    expectColors({{{200, 150}, {255, 255, 255}}, {{50, 50}, {0, 0, 0}}});
}

TEST_F(Effects, ATileLiesInItsRow) {
    for (int row = 0; row < 7; ++row) {
        // The run picks the column by rounding down: 0.5 * 5 = 2.5 gives column 2. A run just
        // below 1 must stay in column 4 and not reach a sixth one.
        for (const auto& [run, column] : {std::pair{"0", 0.f}, {"0.5", 2.f}, {"0.9999999", 4.f}}) {
            auto* system = effect(One +
                                  "UVModuleEnabled=yes UVModuleTilesX=5 UVModuleTilesY=5 UVModuleAnimationType=row "
                                  "UVModuleRandomRow=no UVModuleRowIndex=" +
                                  std::to_string(row) + " UVModuleCurve=" + run);
            step(system, 0.02f);
            const Vertex corner = quadsOf(system)[0].topLeft;
            // Rows 5 and 6 do not exist among five, so they are held at the last row, 4.
            EXPECT_EQ(Vec2(corner.u, corner.v), Vec2(column, float(std::min(row, 4))) / 5);
        }
    }
}

TEST_F(Effects, SortingPutsTheYoungOrTheOldFirst) {
    for (const std::string mode : {"young-first", "old-first"}) {
        auto* system = effect("EmissionModuleRate=100 RendererSortMode=" + mode);
        step(system, 1.5f);
        // Asked for only because drawing is what sorts; the particles are read afterwards.
        quadsOf(system);
        const auto& left = system->GetParticles().lifetime;
        // The lifetime is what a particle has left, so the old come first when it ascends. The
        // minus sign turns the same check round for the young.
        EXPECT_TRUE(std::ranges::is_sorted(left, {}, [&](float life) { return mode == "old-first" ? life : -life; }));
    }
}

TEST_F(Effects, AnEffectGrowsWithItsPopupFromNothing) {
    auto* system = effect("EmissionModuleRate=60 RendererScale=20 position=200,200 InitialModuleRotation=0");
    frames(10);
    // Scale 0 is included on purpose: the quads have no width then, yet the system must go on
    // emitting.
    for (int i = 0; i <= 10; ++i) {
        const float scale = float(i) / 10;
        const size_t before = system->GetParticleCount();
        scene()->setScale(scale);
        for (const Quad& quad : quadsOf(system))
            ASSERT_NEAR(quad.topRight.position.x - quad.topLeft.position.x, 20 * scale, 1e-3);
        frames(2);
        EXPECT_GT(system->GetParticleCount(), before);
    }
}

}  // namespace
}  // namespace tests
