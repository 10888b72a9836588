#pragma once

#include "particles/curves/Gradient.h"
#include "particles/modules/Module.h"

namespace PXS {

/// What particles start with, and gravity. It works whether it is enabled or not. Its curves run over the cycle.
struct InitialModule : ParticleSystemModule {
    InitialModule() : ParticleSystemModule(true) {}

    void AwakeFromLoad(const ReadOnlyState& ro) { ResetSeed(ro); }
    void ResetSeed(const ReadOnlyState& ro) { _random = Rand(ro.TakeSeed()); }
    Rand& GetRandom() { return _random; }
    void SetInheritedParams(const SubEmitterInheritValues& values) { _inherited = values; }

    /// In the space of the simulation.
    Vec3 GetGravity(const ReadOnlyState& ro, const State& state) const;

    /// The particles from `first` on start at the matrix's origin, along its z axis with a speed of 1.
    void Start(const ReadOnlyState& ro, const State& state, Particles& particles, const Mat4& matrix, size_t first,
               float t);
    /// Begins a step: gravity pulls, and what other modules added in the last one is gone.
    void Update(const ReadOnlyState& ro, const State& state, Particles& particles, size_t from, size_t to,
                float dt) const;
    /// Appends those particles of an emission that still live, as they started.
    void GenerateProcedural(const ReadOnlyState& ro, const State& state, Particles& particles,
                            const ParticleSystemEmitReplay& replay);

    void CheckConsistency();
    template <class Archive>
    void Transfer(Archive& archive) {
        enabled = true;
        ParticleSystemModule::Transfer(archive);
        archive.Transfer(startLifetime, "startLifetime");
        archive.Transfer(startSpeed, "startSpeed");
        archive.Transfer(startColor, "startColor");
        archive.Transfer(startSize, "startSize");
        archive.Transfer(startRotation, "startRotation");
        archive.Transfer(gravityModifier, "gravityModifier");
        archive.Transfer(inheritVelocity, "inheritVelocity");
        archive.Transfer(maxNumParticles, "maxNumParticles");
    }

    MinMaxCurve startLifetime, startSpeed, startSize, startRotation;
    MinMaxGradient startColor;
    float gravityModifier = 0;  ///< Times 9.8 units downwards.
    float inheritVelocity = 0;  ///< The share of the emitter's velocity.
    int maxNumParticles = 1000;

private:
    /// All but the seed, from one draw.
    ParticleSystemParticle draw(const ReadOnlyState& ro, const Mat4& matrix, float time);

    Rand _random;
    SubEmitterInheritValues _inherited;
};

/// Where a system's own particles start, in the space of the simulation.
inline Mat4 GetStartMatrix(const ReadOnlyState& ro, const State& state) {
    return ro.moveWithTransform ? Mat4(1) : state.localToWorld;
}

}  // namespace PXS
