// How new particles join a system.

#include "particles/system/RParticleSystem.h"

namespace PXS {

size_t RParticleSystem::LimitParticleCount(size_t count) const {
    constexpr int MostParticles = 1'000'000;  // a damaged scene may ask for any number
    // The clamp comes before the cast, so a negative maximum becomes 0 and not a huge unsigned
    // number.
    return std::min(count, size_t(std::clamp(_modules.initial.maxNumParticles, 0, MostParticles)));
}

size_t RParticleSystem::AddNewParticles(Particles& particles, size_t count) {
    const size_t before = particles.array_size(),
                 others = (&particles == &_staging ? _particles : _staging).array_size();
    // The limit covers both sets together. With a limit of 100, 30 in the other set, 60 here and
    // 20 wanted, after is 70 and 10 are added. The max with others keeps the unsigned subtraction
    // from wrapping when the other set alone exceeds the limit.
    const size_t after = std::max(others, LimitParticleCount(others + before + count)) - others;
    particles.array_resize(after > before ? before + TakeWork(after - before) : after);
    // This is the index of the first new particle. If a lowered limit has cut the set, it equals
    // the new size, and loops over the newborn do nothing.
    return std::min(before, after);
}

size_t RParticleSystem::TakeWork(size_t particles) {
    constexpr size_t MostWork = 1'000'000;
    // Since the share is cut to what is left, _work cannot pass MostWork here and the subtraction
    // stays valid.
    particles = std::min(particles, MostWork - _work);
    _work += particles;
    return particles;
}

void RParticleSystem::AddStagingBuffer() {
    if (!_staging.array_size()) return;
    const size_t before = GetParticleCount();
    _particles.array_resize(before + _staging.array_size());
    _particles.array_merge_preallocated(_staging, before, _particles.usesAxisOfRotation, true);
    // Emptied so that AddNewParticles does not count these particles twice against the limit.
    _staging.array_resize(0);
}

Emitted RParticleSystem::EmitFromModules(float fromT, float toT, float step) {
    if (!_modules.emission.enabled) return {};
    return EmitFromData(_ro, _state.emissionState, _modules.emission.data, _state.emitterVelocity, fromT, toT, step,
                        _ro.lengthInSec);
}

void RParticleSystem::StartParticles(Emitted due, float t, float step, float frameOffset) {
    if (!due.amount) return;
    StartModules(_particles, AddNewParticles(_particles, due.amount),
                 {_state.emissionState, GetStartMatrix(_ro, _state), _state.emitterVelocity, t, step, due.continuous,
                  frameOffset});
}

void RParticleSystem::giveDirectionAndSpeed(Particles& particles, size_t first, const Mat4& matrix, float t) {
    if (_modules.shape.enabled) _modules.shape.Start(_state, particles, matrix, first);
    for (size_t i = first; i < particles.array_size(); ++i) {
        const float r = RandomOf(particles.randomSeed[i], Stream::StartSpeed).GetFloat();
        // The speed multiplies what velocity already holds, so the shape has to run before this
        // loop.
        particles.velocity[i] *= Evaluate(_modules.initial.startSpeed, _ro.Normalize(t), r) * _ro.globalScale;
    }
}

void RParticleSystem::StartModules(Particles& particles, size_t first, const Birth& birth) {
    _modules.initial.Start(_ro, _state, particles, birth.matrix, first, birth.t);
    giveDirectionAndSpeed(particles, first, birth.matrix, birth.t);
    size_t count = particles.array_size();
    for (size_t i = first; i < count; ++i) particles.velocity[i] += birth.velocity * _modules.initial.inheritVelocity;

    // Each is born some time into the step, where the emitter was then, and lives through the rest of it.
    for (size_t i = first; i < count;) {
        const size_t k = i - first;
        // Only the first birth.continuous particles are spread over the step, the rest are born at
        // its end. With 0.5 accumulated and a spacing of 0.25, particle 1 has lived 1.5 * 0.25 =
        // 0.375 of the step, which is 0.0375 seconds of a step of 0.1.
        const float lived =
            k < birth.continuous
                ? Within((birth.emission.toEmitAccumulator + float(k)) * birth.emission.particleSpacing, 0, 1)
                : 0;
        const float age = lived * birth.step;
        UpdateModulesPreSimulationIncremental(particles, i, i + 1, age);
        particles.position[i] -= birth.velocity * (lived + birth.frameOffset) * birth.step;
        if ((particles.lifetime[i] -= age) < 0) {
            // The index stays where it is, because the slot is looked at again: the loop relies on
            // KillParticle to refill it and to lower count.
            KillParticle(_ro, _state, particles, i, count);
            continue;
        }
        particles.Move(i, i + 1, age);
        UpdateModulesPostSimulationIncremental(particles, i, i + 1, age);
        ++i;
    }
    particles.array_resize(count);
}

}  // namespace PXS
