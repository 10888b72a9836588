#include "particles/modules/SubModules.h"

#include "particles/system/RParticleSystem.h"

namespace PXS {

namespace {

SubEmitterInheritValues inherit(int flags, const ParticleModules& modules, const ReadOnlyState& ro,
                                ParticleSystemParticle parent, float t) {
    parent.velocity = parent.animatedVelocity = Vec3(0);
    SubEmitterInheritValues values;
    if (flags & inheritColor) {
        values.color = parent.color;
        if (modules.color.enabled) modules.color.UpdateSingle(parent, values.color);
        if (modules.colorBySpeed.enabled) modules.colorBySpeed.UpdateSingle(ro, parent, values.color);
    }
    if (flags & inheritSize) {
        values.size = ro.WithoutRenderScale(parent.size);
        if (modules.size.enabled) modules.size.UpdateSingle(parent, values.size);
        if (modules.sizeBySpeed.enabled) modules.sizeBySpeed.UpdateSingle(ro, parent, values.size);
    }
    if (flags & inheritRotation) {
        values.rotation = parent.rotation;
        values.axisOfRotation = parent.axisOfRotation;
    }
    if (flags & inheritLifetime) values.lifetime = parent.lifetime;
    if (flags & inheritDuration) values.duration = t;
    return values;
}

}  // namespace

void RecordEmit(ParticleSystemEmissionState& emission, const ReadOnlyState& ro, State& state,
                const Particles& particles, ParticleSystemSubType type, size_t subEmitter, size_t particle, float t,
                float dt, float length) {
    const ParticleSystemSubEmitterData& sub = state.subEmitters[type][subEmitter];
    SubEmitterEmitCommand command{
        .subEmitterType = type, .subEmitterIndex = int(subEmitter), .deltaTime = dt, .parentTime = t};
    CalculatePositionAndVelocity(command.position, command.velocity, ro, state, particles, particle);
    const Emitted due = RParticleSystem::EmitFromData(ro, emission, sub.emissionData, command.velocity, t,
                                                      std::min(t + dt, length), dt, length);
    if (!due.amount) return;

    command.emissionState = emission;
    command.particlesToEmit = int(due.amount);
    command.numContinuous = int(due.continuous);
    if (sub.inheritFlags)
        command.inheritValues =
            inherit(sub.inheritFlags, state.owner->GetModules(), ro, particles.GetParticle(particle), t);
    if (state.recordSubEmits)
        state.subEmitCmdBuffer.AddCommand(command);
    else if (IsUsingSubEmitter(sub.emitter))
        sub.emitter->Emit(command, EmitStaging);
}

void KillParticle(const ReadOnlyState& ro, State& state, Particles& particles, size_t particle, size_t& count) {
    for (size_t k = 0; k < state.subEmitters[SubDeath].size(); ++k) {
        ParticleSystemEmissionState emission;
        RecordEmit(emission, ro, state, particles, SubDeath, k, particle, 0, 0.0001f, 1);
    }
    particles.element_assign(particle, --count);
}

void SubModule::Update(const ReadOnlyState& ro, State& state, Particles& particles, size_t from, size_t to,
                       float dt) const {
    for (size_t k = 0; k < state.subEmitters[SubBirth].size(); ++k) {
        const ParticleSystemSubEmitterData& sub = state.subEmitters[SubBirth][k];
        for (size_t i = from; i < to; ++i) {
            const float t = std::max(0.f, particles.startLifetime[i] - particles.lifetime[i] - dt) - sub.startDelay;
            if (t < 0 || t >= sub.duration) continue;
            ParticleSystemEmissionState emission{0, particles.emitAccumulator[k][i]};
            RecordEmit(emission, ro, state, particles, SubBirth, k, i, t, dt, sub.duration);
            particles.emitAccumulator[k][i] = emission.toEmitAccumulator;
        }
    }
}

}  // namespace PXS
