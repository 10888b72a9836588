#pragma once

#include "particles/modules/AxesModule.h"

/// Modules that move particles, step by step or in closed form. A range on one axis counts only if all three are
/// ranges. The closed form leaves the global scale out of what it integrates.
namespace PXS {

/// Adds to the velocity, for each step anew.
struct VelocityModule : AxesModule {
    void Update(const ReadOnlyState& ro, const State& state, Particles& particles, size_t from, size_t to) const;
    void UpdateProcedural(const ReadOnlyState& ro, const State& state, Particles& particles) const;
    /// How far it can move a particle.
    void CalculateProceduralBounds(Box& bounds, const Mat4& localToWorld, float maxLifetime) const;

    template <class Archive>
    void Transfer(Archive& archive) {
        AxesModule::Transfer(archive);
        archive.Transfer(inWorldSpace, "inWorldSpace");
    }
};

/// Accelerates.
struct ForceModule : AxesModule {
    void Update(const ReadOnlyState& ro, const State& state, Particles& particles, size_t from, size_t to, float dt);
    void UpdateProcedural(const ReadOnlyState& ro, const State& state, Particles& particles) const;
    /// How far it can move a particle.
    void CalculateProceduralBounds(Box& bounds, const Mat4& localToWorld, float maxLifetime) const;

    template <class Archive>
    void Transfer(Archive& archive) {
        AxesModule::Transfer(archive);
        archive.Transfer(inWorldSpace, "inWorldSpace");
        archive.Transfer(randomizePerFrame, "randomizePerFrame");
    }

    bool randomizePerFrame = false;  ///< A particle draws anew in every step.
    Rand random;
};

}  // namespace PXS
