#pragma once

#include "particles/modules/Module.h"

/// Particles that emit particles. Those belong to a child of their system: its sub-emitter.
namespace PXS {

/// Makes its system a sub-emitter of the one above it, while it is visible.
struct SubEmitterModule : ParticleSystemModule {
    bool Inherits(InheritFlag flag) const { return inheritFlags & flag; }
    void SetInherits(InheritFlag flag, bool on) { inheritFlags = on ? inheritFlags | flag : inheritFlags & ~flag; }

    template <class Archive>
    void Transfer(Archive& archive) {
        ParticleSystemModule::Transfer(archive);
        archive.Transfer(subEmitterType, "subEmitterType");
    }

    int subEmitterType = SubBirth;
    int inheritFlags = 0;
};

/// Lets every living particle emit for the birth sub-emitters. It is enabled while its system has sub-emitters.
struct SubModule : ParticleSystemModule {
    void Update(const ReadOnlyState& ro, State& state, Particles& particles, size_t from, size_t to, float dt) const;
};

inline bool IsUsingSubEmitter(const RParticleSystem* emitter) {
    return emitter != nullptr;
}

/// Lets a particle emit for one sub-emitter of the state, from its own time `t` on. The sub-emitter is told at once,
/// unless the state records that.
void RecordEmit(ParticleSystemEmissionState& emission, const ReadOnlyState& ro, State& state,
                const Particles& particles, ParticleSystemSubType type, size_t subEmitter, size_t particle, float t,
                float dt, float length);

/// Fires the death sub-emitters, and puts the last of `count` particles in this one's place. The set keeps its size.
void KillParticle(const ReadOnlyState& ro, State& state, Particles& particles, size_t particle, size_t& count);

}  // namespace PXS
