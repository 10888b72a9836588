// A step and the quads of 10,000 particles that fall, fade and shrink, in each kind of system. An effect of a JSON file
// may take twice the time of the engine's own, and one made of modules three times.

#include <benchmark/benchmark.h>

#include "engine/particles/ParticleSystemQuad.h"
#include "particles/json/KVTParticleSystemQuad.h"
#include "particles/system/RParticleSystem.h"

namespace {

constexpr int Particles = 10000;
constexpr float Life = 2, Frame = 1 / 60.f;

/// `frame` answers how many quads it has made.
template <class Step>
void measure(benchmark::State& state, Step frame) {
    for (float time = 0; time < 2 * Life; time += Frame) frame();
    size_t quads = 0;
    for (auto _ : state) benchmark::DoNotOptimize(quads = frame());
    state.counters["particles"] = double(quads);
}

void measureNode(benchmark::State& state, engine::ParticleNode& system) {
    engine::ParticleParameters& all = system.getParameters();
    all.duration = -1;
    all.life = {Life, 0};
    all.emissionRate = Particles / Life;
    all.angle = {90, 25};
    all.speed = {500, 100};
    all.gravity = {0, -980};
    all.startSize = {30, 0};
    all.startColor = {1, 1, 1, 1};
    measure(state, [&] {
        system.update(Frame);
        system.updateParticleQuads();
        return system.getQuads().size();
    });
}

void engineSystem(benchmark::State& state) {
    measureNode(state, *engine::ParticleSystemQuad::createWithTotalParticles(Particles));
}
BENCHMARK(engineSystem)->Unit(benchmark::kMicrosecond);

void jsonEffect(benchmark::State& state) {
    auto* system = vornutils::KVTParticleSystemQuad::createWithJsonString(
        R"({"maxParticles": 10000, "startParticleSizeWidth": 30, "startParticleSizeHeight": 30, "maxWindX": 50, "windOffset": [1]})");
    system->initTexCoordsWithRect({0, 0, 8, 8}, false, {}, {8, 8});
    measureNode(state, *system);
}
BENCHMARK(jsonEffect)->Unit(benchmark::kMicrosecond);

void moduleEffect(benchmark::State& state) {
    const engine::RefPtr<PXS::RParticleSystem> system(PXS::RParticleSystem::create());
    PXS::ParticleModules& m = system->GetModules();
    m.initial.maxNumParticles = Particles;
    m.initial.startLifetime.scalar = Life;
    m.initial.gravityModifier = 1;
    m.emission.data.rate.scalar = Particles / Life;
    m.color.enabled = m.size.enabled = true;
    system->setColorModuleGradient(
        {.maxGradient = {{{0}, {40000, {255, 233, 168}}, {65535}}, {{0, 255}, {65535, 0}}}, .minMaxState = 1});
    system->setSizeModuleCurve({PXS::MinMaxCurveState::Curve, 1, {}, {{{0, 0}, {0.2f, 1}, {1, 0}}}});
    system->Play();
    measure(state, [&] {
        system->Update0(Frame);
        system->Update1(Frame);
        system->Update2();
        return system->GetRenderer().Render(*system).size();
    });
}
BENCHMARK(moduleEffect)->Unit(benchmark::kMicrosecond);

}  // namespace
