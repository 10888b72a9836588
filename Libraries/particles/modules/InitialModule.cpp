#include "particles/modules/InitialModule.h"

namespace PXS {

Vec3 InitialModule::GetGravity(const ReadOnlyState& ro, const State& state) const {
    const Vec3 gravity(0, -9.8f * ro.globalScale.y * gravityModifier, 0);
    return ro.moveWithTransform ? TransformDirection(state.worldToLocal, gravity) : gravity;
}

ParticleSystemParticle InitialModule::draw(const ReadOnlyState& ro, const Mat4& matrix, float time) {
    const uint32_t drawn = _random.Get();
    const float r = Rand::ToFloat(drawn), life = std::max(0.f, Evaluate(startLifetime, time, r));
    return {.position = Vec3(matrix[3]),
            .velocity = Vec3(matrix[2]),
            .rotation = Evaluate(startRotation, time, r),
            .size = std::max(0.f, Evaluate(startSize, time, r)) * ro.GetRenderScale(),
            .color = startColor.Evaluate(time, Rand::ToByte(drawn)),
            .lifetime = life,
            .startLifetime = life};
}

void InitialModule::Start(const ReadOnlyState& ro, const State&, Particles& particles, const Mat4& matrix, size_t first,
                          float t) {
    const float time = std::isfinite(_inherited.duration) ? _inherited.duration : ro.Normalize(t);
    for (size_t i = first; i < particles.array_size(); ++i) {
        ParticleSystemParticle particle = draw(ro, matrix, time);
        particle.startLifetime = particle.lifetime *= _inherited.lifetime;
        particle.size *= _inherited.size;
        particle.rotation += _inherited.rotation;
        particle.color = Modulate(particle.color, _inherited.color);
        particle.randomSeed = _random.Get();
        particles.SetParticle(i, particle);
    }
}

void InitialModule::Update(const ReadOnlyState& ro, const State& state, Particles& particles, size_t from, size_t to,
                           float dt) const {
    if (const Vec3 pull = GetGravity(ro, state) * dt; glm::dot(pull, pull) >= 1e-8f)
        for (size_t i = from; i < to; ++i) particles.velocity[i] += pull;
    std::fill_n(particles.animatedVelocity.begin() + from, to - from, Vec3(0));
    if (particles.usesRotationalSpeed) std::fill_n(particles.rotationalSpeed.begin() + from, to - from, 0.f);
}

void InitialModule::GenerateProcedural(const ReadOnlyState& ro, const State& state, Particles& particles,
                                       const ParticleSystemEmitReplay& replay) {
    const Mat4 matrix = GetStartMatrix(ro, state);
    for (size_t k = 0; k < replay.particleCount; ++k) {
        ParticleSystemParticle particle = draw(ro, matrix, ro.Normalize(replay.emissionTime));
        particle.lifetime -= replay.GetAge(k);
        if (particle.lifetime < 0) continue;
        particle.randomSeed = _random.Get();
        particles.AddParticle(particle);
    }
}

void InitialModule::CheckConsistency() {
    startLifetime.LimitScalar(0.05f, 100000);
    startSize.LimitScalar(0);
    maxNumParticles = std::max(0, maxNumParticles);
}

}  // namespace PXS
