#include "Support/Stage.h"
#include "drovik/nodes/KVTCCParticleSystemQuad.h"

using namespace drovik;

struct KVTCCParticleSystemTest : tests::Stage {
    KVTCCParticleSystemTest() {
        system = add(KVTCCParticleSystemQuad::createWithTotalParticles(100));
        system->getParameters().emissionRate = 1000;
        system->getParameters().duration = -1;
        system->getParameters().life = {10, 0};
        frames();
    }
    ~KVTCCParticleSystemTest() override { KVTCCParticleSystem::setTotalParticleCountFactor(1); }

    KVTCCParticleSystemQuad* system;
};

TEST_F(KVTCCParticleSystemTest, AreSlowedDownTogether) {
    KVTCCParticleSystem::setTotalParticleCountFactor(0.5f);
    system->update(1);
    EXPECT_EQ(system->getParticleCount(), 50u);
    KVTCCParticleSystem::setTotalParticleCountFactor(0.2f);
    system->update(0.01f);
    EXPECT_EQ(system->getParticleCount(), 20u);
}

TEST_F(KVTCCParticleSystemTest, StopWhileTheyAreHidden) {
    system->update(1);
    system->setVisible(false);
    EXPECT_FALSE(system->isActive());
    system->setVisible(true);
    EXPECT_TRUE(system->isActive());
    system->pauseEmissions();
    system->update(0.01f);
    EXPECT_EQ(system->getParticleCount(), 0u) << "those from before end when it is shown again";
}

TEST_F(KVTCCParticleSystemTest, AreKnownWhileTheyAreOnStage) {
    const auto& all = KVTCCParticleSystem::getAllKVTCCParticleSystems();
    ASSERT_EQ(all.size(), 1u);
    EXPECT_EQ(all[0], system);
    std::string gone;
    KVTCCParticleSystemQuad* sparks = KVTCCParticleSystemQuad::create("demo/sparks.plist");
    ASSERT_TRUE(sparks);
    sparks->setCbOnExit([&](const std::string& file, KVTCCParticleSystem*) { gone = file; });
    add(sparks);
    EXPECT_EQ(all.size(), 2u);
    sparks->removeFromParent();
    EXPECT_EQ(gone, "demo/sparks.plist");
    system->removeFromParent();
    EXPECT_TRUE(all.empty());
}
