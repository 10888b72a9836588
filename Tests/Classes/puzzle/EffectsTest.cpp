/*
 * Checks the particles and sounds of a won level and the glitter of the wand. Each test picks a
 * level with beginAt and then plays inside start. Particles are counted over all the systems that
 * one global manager lists, so a stray system from elsewhere in the game would count too.
 */
#include "Libraries/sound/FakeEngine.h"
#include "Support/Game/Game.h"
#include "particles/system/RParticleSystem.h"

namespace {

using EffectsTest = Game;

size_t countParticles() {
    size_t count = 0;
    for (const PXS::RParticleSystem* system : PXS::gParticleSystemManager.GetSystems())
        count += system->GetParticleCount();
    return count;
}

TEST_F(EffectsTest, AWonLevelHasFountainsAndRocketsThatEnd) {
    beginAt(2);
    start([this] {
        tapOnceThere("play");
        wait(1);
        playOn();
        ASSERT_TRUE(waitFor("next"));
        // Both waits run from the moment "next" is there: at 1.8 s more than 300 particles must
        // live, and at 3 s the manager must list no system, not even an empty one.
        wait(1.8f);
        EXPECT_GT(countParticles(), 300u);
        wait(1.2f);
        EXPECT_TRUE(PXS::gParticleSystemManager.GetSystems().empty());
    });
}

TEST_F(EffectsTest, RewardsThatLandOneAfterAnotherAreAllHeard) {
    beginAt(2);
    beforeLaunch(FakeEngine::install);
    start([this] {
        tapOnceThere("play");
        wait(1);
        playOn();
        ASSERT_TRUE(waitFor("next"));
        wait(3);
        // The space at the end closes the id; without it, id 1 would also match a call for id 12.
        const std::string landing = "post " + std::to_string(sound::idOf("Gem_reward")) + " ";
        const auto isLanding = [&](const std::string& call) { return call.starts_with(landing); };
        EXPECT_GT(std::ranges::count_if(FakeEngine::current->takeCalls(), isLanding), 1);
    });
}

TEST_F(EffectsTest, TheWandGlittersWhileItIsInHand) {
    beginAt(13);
    start([this] {
        tapOnceThere("play");
        wait(3);
        // The second round shows that putting the wand back ends the glitter, as the count must be
        // 0 again at its start.
        for (int taken = 0; taken < 2; ++taken) {
            EXPECT_EQ(countParticles(), 0u);
            tap("wandButton");
            wait(1);
            const size_t atRest = countParticles();
            EXPECT_GT(atRest, 10u);
            engine::Node* wand = engine::Steps::find("WandNode");
            wand->setPositionX(wand->getPositionX() + 400);
            frames(2);
            EXPECT_GT(countParticles(), atRest + 30);
            tap("wandButton");
        }
    });
}

}  // namespace
