// A step and the quads of 10,000 particles that fall, fade and shrink, against the engine's own system.

#include "../Verdicts.h"
#include "engine/particles/ParticleSystemQuad.h"
#include "particles/json/KVTParticleSystemQuad.h"
#include "particles/system/RParticleSystem.h"

namespace {

constexpr int Particles = 10000;
constexpr float Life = 2, Frame = 1 / 60.f;

/// Plays one frame and answers how many quads it has made.
using PlayFrame = std::function<size_t()>;

// Sets the same fall for the engine's system and the JSON effect, so that a race compares the code
// and not the picture. The returned function keeps a reference, so the system has to outlive it.
PlayFrame framesOf(engine::ParticleNode& system) {
    engine::ParticleParameters& all = system.getParameters();
    all.duration = -1;
    all.life = {Life, 0};
    // 10,000 / 2 = 5,000 births a second with a life of 2 seconds keep about 10,000 particles
    // alive.
    all.emissionRate = Particles / Life;
    all.angle = {90, 25};
    all.speed = {500, 100};
    all.gravity = {0, -980};
    all.startSize = {30, 0};
    all.startColor = {1, 1, 1, 1};
    return [&system] {
        system.update(Frame);
        system.updateParticleQuads();
        return system.getQuads().size();
    };
}

PlayFrame jsonEffect() {
    // The text can't use the constant, so its maxParticles has to be changed together with
    // Particles.
    auto* system = vornutils::KVTParticleSystemQuad::createWithJsonString(
        R"({"maxParticles": 10000, "startParticleSizeWidth": 30, "startParticleSizeHeight": 30, "maxWindX": 50, "windOffset": [1]})");
    system->initTexCoordsWithRect({0, 0, 8, 8}, false, {}, {8, 8});
    return framesOf(*system);
}

PlayFrame moduleEffect() {
    PXS::RParticleSystem* system = PXS::RParticleSystem::create();
    PXS::ParticleModules& m = system->GetModules();
    m.initial.maxNumParticles = Particles;
    m.initial.startLifetime.scalar = Life;
    m.initial.gravityModifier = 1;
    m.emission.data.rate.scalar = Particles / Life;
    m.color.enabled = m.size.enabled = true;
    // Key times run from 0 to 65535, so the middle colour comes at about 0.61 of a life. The
    // second list takes the opacity from 255 down to 0.
    system->setColorModuleGradient(
        {.maxGradient = {{{0}, {40000, {255, 233, 168}}, {65535}}, {{0, 255}, {65535, 0}}}, .minMaxState = 1});
    // The size rises from 0 to full in the first fifth of a life, 0.4 seconds here, and then
    // shrinks to 0.
    system->setSizeModuleCurve({PXS::MinMaxCurveState::Curve, 1, {}, {{{0, 0}, {0.2f, 1}, {1, 0}}}});
    system->Play();
    return [system] {
        // Rendering comes after all three update steps, so the quads show the particles as this
        // frame leaves them.
        system->Update0(Frame);
        system->Update1(Frame);
        system->Update2();
        return system->GetRenderer().Render(*system).size();
    };
}

void compare(const std::string& what, double times, const PlayFrame& ours, const PlayFrame& plain) {
    // Plays two lives, 4 seconds or about 240 frames, until births and deaths balance. Both sides
    // are stepped, as a race against a half-empty system would be unfair.
    for (float time = 0; time < 2 * Life; time += Frame) ours(), plain();
    // More than 9,000 quads must be there, so that an effect can't win by drawing too few.
    bench::works(what + " is full", ours() > Particles * 0.9);
    bench::race("a frame of 10,000 particles, " + what, times, ours, plain);
}

}  // namespace

int main() {
    // One system serves both comparisons and simply plays on in the second.
    const PlayFrame plain = framesOf(*engine::ParticleSystemQuad::createWithTotalParticles(Particles));
    compare("of a JSON effect", 2, jsonEffect(), plain);
    compare("of one made of modules", 3, moduleEffect(), plain);
    return bench::hasFailed;
}
