/*
 * Checks what particles do over time: emission, motion, random choice, sub-emitters and the
 * bookkeeping of the manager. Some tests drive a single system with step and fixed time steps,
 * which makes counts and places predictable. Others run whole frames of 1/60 second, because
 * sub-emitters, the manager and events take part only there. Expected places are worked out by
 * hand as speed times time times RendererScale. Tests of leaks and allocations first warm up, then
 * compare two counts.
 */
#include "Libraries/particles/system/Effects.h"
#include "Support/Allocations.h"

namespace tests {
namespace {

// Runs the same flight in local and world space, at full and half scale of the scene. Rotation3D
// turns the emitting direction upwards, so the flight can be followed in y.
TEST_F(Effects, AStarRisesAndFallsInBothSpacesAndShrinksWithItsParent) {
    for (const auto& [space, scale] : {std::pair{"yes", 1.f}, {"no", 1.f}, {"yes", 0.5f}, {"no", 0.5f}}) {
        scene()->setScale(scale);
        auto* star = effect(
            One +
            "InitialModuleSpeed=5 InitialModuleGravityModifier=1 Rotation3D=-90,0,0 RendererScale=100 UseLocalSpace=" +
            space);
        // Draws anew at each call, so it gives the present place and not an old one.
        const auto bottom = [&] { return quadsOf(star)[0].bottomLeft.position.y; };
        while (!star->GetParticleCount()) frames();
        const float born = bottom();
        frames(30);
        // Each step lowers the speed before it moves the particle. With gravity 9.8, 30 steps of
        // 1/60 second give 5 * 0.5 - 9.8 * 465 / 3600 = 1.234, which is 123.4 at scale 100. The
        // smooth formula would give 127.5, so a changed order of the two updates fails here.
        EXPECT_NEAR(bottom() - born, 123.4f * scale, 0.05f) << space;
        EXPECT_NEAR(quadsOf(star)[0].topLeft.position.y - bottom(), 100 * scale, 1e-3);
        frames(30);
        // After 60 steps the same sum is 5 - 9.8 * 1830 / 3600 = 0.018, so the star is almost back
        // where it was born.
        EXPECT_NEAR(bottom() - born, 1.8f * scale, 0.1f);
        star->removeFromParent();
    }
}

TEST_F(Effects, RateAndLifeSettleAndAnEndedSystemLeavesTheManager) {
    auto* system = effect("EmissionModuleRate=60 InitialModuleLifetime=2");
    seconds(6);
    // 60 a second that live for 2 seconds settle at 120. One more or less depends on where in the
    // frame births and deaths fall.
    EXPECT_NEAR(system->GetParticleCount(), 120, 1);
    system->Stop();
    // Stopping ends emission only. The last particle needs its 2 seconds, and then the system
    // leaves the manager.
    seconds(2.1f);
    EXPECT_TRUE(gParticleSystemManager.GetSystems().empty());
    // Resuming continues a paused system; it must not bring back one that has ended.
    system->ResumeTree();
    frames(2);
    EXPECT_FALSE(system->IsInManager());
}

TEST_F(Effects, ASeedRepeatsItself) {
    auto* system = effect(
        "RandomSeed=7 InitialModuleLifetime=1..2 EmissionModuleRate=30 RendererScale=60 InitialModuleSize=0.1 "
        "position=200,200");
    const auto secondOfIt = [&] {
        // Without the restart the second picture would show a later second of the effect.
        system->ClearAndPlayTree();
        frames(60);
        const Image image = picture();
        return std::vector(image.getData(), image.getData() + image.getDataSize());
    };
    frames(2);
    EXPECT_TRUE(secondOfIt() == secondOfIt());
    const auto& lives = system->GetParticles().startLifetime;
    // Fixed numbers, because two runs would also agree after the random sequence, or the order in
    // which values are drawn from it, had changed for both.
    EXPECT_THAT(std::vector(lives.begin(), lives.begin() + 3),
                testing::Pointwise(testing::FloatNear(1e-4f), {1.4902f, 1.6952f, 1.5354f}));
}

// Each case runs 21 steps of 0.05, that is 1.05 seconds. The extra step keeps the sums off whole
// numbers, where rounding could decide: rate 10 gives 10.5 and so 10 particles. A lifetime of 9
// keeps them from dying meanwhile.
TEST_F(Effects, EmissionCarriesWrapsBurstsWaitsAndKeepsItsLimit) {
    // With a length of 0.3 the unfinished part of a particle has to be carried over each wrap, or
    // the count would fall short of 10. The bursts fall at 0, 0.21, 0.61 and 0.82, which makes 3 +
    // 4 + 3 + 4 = 14.
    const std::pair<std::string, size_t> cases[] = {
        {"EmissionModuleRate=10", 10},
        {"EmissionModuleRate=10 LengthInSec=0.3", 10},
        {"EmissionModuleRate=10 StartDelay=0.5", 5},
        {"EmissionModuleRate=10 Speed=2.1", 22},
        {"EmissionModuleRate=10 Looping=no LengthInSec=0.55", 5},
        {"EmissionModuleBurst=\"0 3; 0.21 4\" LengthInSec=0.61", 14},
        {"EmissionModuleRate=900 InitialModuleMaxNumParticles=50", 50},
        {"EmissionModuleEnabled=no EmissionModuleRate=10", 0},
    };
    for (const auto& [properties, count] : cases) {
        auto* system = effect("InitialModuleLifetime=9 EmissionModuleRate=0 " + properties);
        for (int i = 0; i < 21; ++i) step(system, 0.05f);
        EXPECT_EQ(system->GetParticleCount(), count) << properties;
    }
}

TEST_F(Effects, ADistanceEmitterSpreadsItsParticlesAlongItsWayUntilItIsStopped) {
    auto* system = effect(One + "EmissionModuleType=distance EmissionModuleRate=2 UseLocalSpace=no RendererScale=10");
    // At scale 10 the way is 2.01 units, and 2 particles a unit make 4. The spare 0.1 keeps
    // rounding from losing the last one.
    system->setPosition(20.1f, 0);
    step(system, 0.02f);
    ASSERT_EQ(system->GetParticleCount(), 4u);
    // The places are 5 apart and the one nearest to the emitter comes first: 20, 15, 10, 5. World
    // space keeps them where they were born.
    for (size_t i = 0; i < 4; ++i) EXPECT_NEAR(system->GetParticles().position[i].x, 20 - 5.f * float(i), 0.01f);
    system->Stop();
    // Moving a stopped emitter must add nothing, although distance is what makes it emit.
    system->setPosition(90, 0);
    step(system, 0.02f);
    EXPECT_EQ(system->GetParticleCount(), 4u);
}

TEST_F(Effects, EveryParticleStartsWithinItsShape) {
    const auto radius = [](Vec3 p) { return std::hypot(p.x, p.y); };
    // For shells, rims and walls, where a place must lie on the surface and not merely within it.
    const auto near = [](float a, float b) { return std::abs(a - b) < 1e-3f; };
    // The radius is 2 and the angle 45, whose tangent is 1, so a cone is as much wider as it is
    // high: 2 + z. A thickness of 0.5 leaves the inner half of the radius empty, and a box side of
    // 4 reaches 2 to either side.
    const std::pair<std::string, std::function<bool(Vec3)>> cases[] = {
        {"sphere ShapeModuleRadiusThickness=0.5", [](Vec3 p) { return glm::length(p) >= 1 && glm::length(p) <= 2; }},
        {"sphere-shell", [&](Vec3 p) { return near(glm::length(p), 2); }},
        {"half-sphere", [](Vec3 p) { return glm::length(p) <= 2 && p.z >= 0; }},
        {"half-shell", [&](Vec3 p) { return near(glm::length(p), 2) && p.z >= 0; }},
        {"cone", [&](Vec3 p) { return radius(p) <= 2 && p.z == 0; }},
        {"cone-rim", [&](Vec3 p) { return near(radius(p), 2) && p.z == 0; }},
        {"cone-volume", [&](Vec3 p) { return radius(p) <= 2 + p.z && p.z >= 0 && p.z <= 5; }},
        {"cone-wall", [&](Vec3 p) { return near(radius(p), 2 + p.z); }},
        {"box ShapeModuleBoxX=4 ShapeModuleBoxZ=0",
         [](Vec3 p) { return std::abs(p.x) <= 2 && std::abs(p.y) <= 0.5f && p.z == 0; }},
        {"arc ShapeModuleArc=90 ShapeModuleBurstSpread=yes",
         [&](Vec3 p) { return radius(p) <= 2 && p.x >= 0 && p.y >= 0; }},
    };
    for (const auto& [shape, holds] : cases) {
        auto* system =
            effect("EmissionModuleBurst=\"0 200\" ShapeModuleRadius=2 ShapeModuleAngle=45 ShapeModuleType=" + shape);
        step(system, 0.02f);
        const auto& places = system->GetParticles().position;
        EXPECT_TRUE(std::ranges::all_of(places, holds)) << shape;
        // Guards against a shape that puts its particles all in one place, which the bounds alone
        // would accept.
        EXPECT_NE(places[0], places[199]) << shape;
    }
}

// Places are in units of RendererScale 10 after one second. A speed of 2 gives 20, and a force of
// 2 gives half of that, 10, as the speed has to build up first.
TEST_F(Effects, ModulesMoveOneParticle) {
    const std::string velocity =
        "VelocityModuleEnabled=yes VelocityModuleYCurve=0 VelocityModuleZCurve=0 VelocityModuleXCurve=";
    const std::string clamp = "InitialModuleSpeed=5 ClampVelocityModuleEnabled=yes ClampVelocityModuleDrag=0 ";
    // Curves run over the life of 10 seconds, of which one second is the first tenth. The line
    // from 0 to 20 has reached 2 by then, 1 on average, hence 10. The stepped one gives 2 for half
    // a second and 4 for the other half, hence 30.
    const std::pair<std::string, Vec3> cases[] = {
        {velocity + "2", {20, 0, 0}},
        {velocity + "\"0 0; 1 20\" VelocityModuleYCurve=3", {10, 30, 0}},
        {velocity + "2..2 VelocityModuleYCurve=1..1 VelocityModuleZCurve=0..0", {20, 10, 0}},
        {velocity + "\"0 2 step; 0.05 4 step; 0.5 0; 1 0\"", {30, 0, 0}},
        {velocity + "2 rotation=90 VelocityModuleInWorldSpace=yes", {0, 20, 0}},
        {velocity + "2 rotation=90 UseLocalSpace=no", {0, -20, 0}},
        {"ForceModuleEnabled=yes ForceModuleXCurve=2", {10, 5, 5}},
        {"ForceModuleEnabled=yes ForceModuleXCurve=2..2 ForceModuleRandomizePerFrame=yes", {10, 5, 5}},
        {clamp + "ClampVelocityModuleMagnitude=2", {0, 0, 20}},
        {clamp + "ClampVelocityModuleSeparateAxis=yes ClampVelocityModuleZCurve=3", {0, 0, 30}},
        {clamp + "ClampVelocityModuleDampen=0 ClampVelocityModuleDrag=100", {0, 0, 12.5f}},
        {clamp + "ClampVelocityModuleDrag=-1 ClampVelocityModuleMultiplyDragByParticleVelocity=yes "
                 "ClampVelocityModuleDampen=0",
         {0, 0, 50}},
    };
    for (const auto& [properties, place] : cases) {
        auto* system = effect(One + "RendererScale=10 " + properties);
        // One step more than 200: the first one creates the particle, the other 200 move it for
        // exactly one second.
        for (int i = 0; i <= 200; ++i) step(system, 0.005f);
        EXPECT_THAT(system->GetParticles().position[0], IsNear(place, 0.25f)) << properties;
    }
}

// Small steps come close to the true path of a moving value, so they serve as the measure for the
// form that is computed in one go. The curves have a smooth key, turning points and a negative
// stretch, where a wrong integral would show.
TEST_F(Effects, TheClosedFormAgreesWithSmallSteps) {
    for (const std::string curve : {"\"0 0; 0.5 4 smooth; 1 1\"", "\"0 1; 0.2 4; 0.4 -2; 1 0\""}) {
        const std::string properties =
            One +
            "InitialModuleLifetime=2 InitialModuleSpeed=3 InitialModuleGravityModifier=0.5 rotation=30 "
            "VelocityModuleEnabled=yes ForceModuleEnabled=yes ForceModuleInWorldSpace=yes RotationModuleEnabled=yes "
            "VelocityModuleXCurve=" +
            curve + " ForceModuleYCurve=" + curve + " RotationModuleRate=" + curve;
        auto *stepped = effect(properties), *closed = effect(properties);
        // 700 steps of 0.002 are 1.4 seconds of a life of 2, so the run of 0.7 has passed the
        // inner keys of both curves.
        for (int i = 0; i < 700; ++i) {
            step(stepped, 0.002f);
            step(closed, 0.002f, true);
        }
        const ParticleSystemParticle a = stepped->GetParticles().GetParticle(0),
                                     b = closed->GetParticles().GetParticle(0);
        EXPECT_THAT(b.position, IsNear(a.position, 0.02f));
        // The sum is compared, because it is the speed with which the particle really moves.
        EXPECT_THAT(b.velocity + b.animatedVelocity, IsNear(a.velocity + a.animatedVelocity, 0.02f));
        EXPECT_NEAR(b.rotation, a.rotation, 0.02f);
    }
}

TEST_F(Effects, ASubEmitterStartsWhereItsParticleDiesAndInheritsFromIt) {
    auto* parent =
        effect(One +
               "InitialModuleLifetime=0.5 InitialModuleSpeed=2 InitialModuleSize=3 InitialModuleRotation=40 "
               "InitialModuleColor=#7FFFFF RendererScale=10 Rotation3D=-90,0,0" +
               sub("burst",
                   One + "SubEmitterModuleSubEmitterType=death RendererScale=10 UseLocalSpace=no InitialModuleSpeed=1 "
                         "SubEmitterModuleInheritColor=yes SubEmitterModuleInheritSize=yes "
                         "SubEmitterModuleInheritRotation=yes"));
    // The parent's particle is born before the move and must be carried along, so that it dies at
    // x = 100.
    frames(2);
    parent->setPosition(100, 0);
    while (!child(parent)->GetParticleCount()) frames();
    const ParticleSystemParticle born = child(parent)->GetParticles().GetParticle(0);
    // Speed 2 for 0.5 seconds at scale 10 is 10 upwards from the parent's new place.
    EXPECT_THAT(born.position, IsNear(Vec3(100, 10, 0), 0.5f));
    EXPECT_THAT(born.velocity, IsNear(Vec3(0, 10, 0), 1e-3f));
    EXPECT_EQ(born.color, Color4B(127, 255, 255));
    // In world space the size includes the scale: the parent's 3 times 10.
    EXPECT_EQ(born.size, 30);
    EXPECT_EQ(born.rotation, 40);
}

TEST_F(Effects, ASubEmitterTakesItsTimesFromALivingParticle) {
    auto* parent =
        effect(One + sub("spark", One + "EmissionModuleBurst=\"0.5 1\" InitialModuleLifetime=0.2 "
                                        "InitialModuleSize=\"0 0; 1 10\" SubEmitterModuleInheritLifetime=yes "
                                        "SubEmitterModuleInheritDuration=yes"));
    while (!child(parent)->GetParticleCount()) frames();
    const ParticleSystemParticle born = child(parent)->GetParticles().GetParticle(0);
    // The parent's particle has 9.5 of its 10 seconds left when the burst comes at 0.5, and the
    // spark's 0.2 is taken as a share of that.
    EXPECT_NEAR(born.startLifetime, 0.2f * 9.5f, 0.02f);
    // The size shows which time the curve was read at: 5 is half way, while 0.5 of the spark's own
    // 20 seconds would give only 0.25.
    EXPECT_NEAR(born.size, 5, 0.4f);
}

TEST_F(Effects, SubEmittersGoThreeDeepKeepTheirLimitAndAllocateNothing) {
    auto* rocket = effect("EmissionModuleRate=10 InitialModuleSize=0" +
                          sub("tail",
                              "EmissionModuleRate=100 InitialModuleMaxNumParticles=40 InitialModuleLifetime=0.3 "
                              "displayFrame=unknown.png") +
                          sub("ash",
                              "SubEmitterModuleSubEmitterType=death EmissionModuleBurst=\"0 2\" "
                              "RendererSortMode=old-first displayFrame=unknown.png",
                              2));
    // Gives the buffers time to reach their full size, so that the frames below need no more
    // memory.
    seconds(4);
    const size_t allocations = countAllocations();
    size_t most = 0;
    for (int i = 0; i < 60; ++i) {
        // Whatever is called in this loop counts too, so nothing that allocates may be added to
        // it.
        frames();
        most = std::max(most, child(rocket)->GetParticleCount());
    }
    EXPECT_EQ(countAllocations(), allocations);
    // The tail's 40 is shared by the sparks of several rockets. One alone would need 100 * 0.3 =
    // 30, so the limit is really reached.
    EXPECT_EQ(most, 40u);
    EXPECT_GT(child(child(rocket))->GetParticleCount(), 100u);
}

TEST_F(Effects, AnEventForTheTailActsOnTheWholeRocket) {
    auto* rocket = effect(One + "PlayOnAwake=no InitialModuleSpeed=1" + sub("tail", "EmissionModuleRate=30"));
    // Sends the event to the tail, waits half a second and reports the height of the rocket's
    // particle with the tail's count. A height of -1 stands for no particle. The calls below build
    // on each other, so their order matters.
    const auto after = [&](int event) {
        child(rocket)->triggerDrovikTimelineEvent(event);
        frames(30);
        return std::pair(rocket->GetParticleCount() ? rocket->GetParticles().position[0].z : -1,
                         child(rocket)->GetParticleCount());
    };
    const auto played = after(RParticleSystem::PlayEvent);
    EXPECT_GT(played.second, 10u);
    // Nothing may change in half a second of pause, neither the height nor the count.
    EXPECT_EQ(after(RParticleSystem::PauseEvent), played);
    // Speed 1 for half a second adds 0.5, so the pause itself was not made up for.
    EXPECT_NEAR(after(RParticleSystem::ResumeEvent).first, played.first + 0.5f, 1e-3);
    EXPECT_EQ(after(RParticleSystem::ClearEvent), std::pair(-1.f, size_t(0)));
    EXPECT_NEAR(after(RParticleSystem::PlayEvent).first, played.first, 0.02f);
}

// The first run sets the measure, because it may load things that stay. Later runs must end with
// exactly as many living objects.
TEST_F(Effects, FiftyFireworksLeaveNothingBehind) {
    const auto fireworks = [this] {
        Node* rockets = load("game/rockets");
        // Hidden systems have to run and be cleaned up as well.
        rockets->setVisible(false);
        seconds(1.2f);
        EXPECT_FALSE(gParticleSystemManager.GetSystems().empty());
        rockets->removeFromParent();
        frames(2);
        return base::Ref::livingObjects();
    };
    const size_t objects = fireworks();
    for (int i = 0; i < 49; ++i) ASSERT_EQ(fireworks(), objects);
    EXPECT_TRUE(gParticleSystemManager.GetSystems().empty());
}

}  // namespace
}  // namespace tests
