#pragma once

#include "particles/modules/Module.h"

/// What lies outside a system. A scene has neither sources of force nor things to hit, so these modules change nothing.
namespace PXS {

struct ExternalForcesModule : ParticleSystemModule {
    void AllocateAndCache(const ReadOnlyState&, State&) const {}
    void Update(const ReadOnlyState&, const State&, Particles&, size_t /*from*/, size_t /*to*/, float /*dt*/) const {}
    void FreeCache(State& state) const { state.externalForceSources.clear(); }

    template <class Archive>
    void Transfer(Archive& archive) {
        ParticleSystemModule::Transfer(archive);
        archive.Transfer(multiplier, "multiplier");
    }

    float multiplier = 1;
};

struct CollisionModule : ParticleSystemModule {
    void AllocateAndCache(const ReadOnlyState&, State&) const {}
    void FreeCache(State& state) const { state.collisionCache.clear(); }

    template <class Archive>
    void Transfer(Archive& archive) {
        ParticleSystemModule::Transfer(archive);
        bool placeholder = true;
        archive.Transfer(placeholder, "TODO: CollisionModule::Transfer");
    }
};

/// Pulls towards the centre: fully there, and not at all from `radius` on.
inline void ApplyRadialForce(Particles& particles, size_t from, size_t to, const Vec3& center, float radius,
                             float strength, float dt) {
    for (size_t i = from; i < to; ++i) {
        const Vec3 way = center - particles.position[i];
        const float far = Within(glm::length(way) / radius, 0, 1);
        particles.velocity[i] += NormalizeSafe(way) * strength * (1 - far * far) * dt;
    }
}

/// Pushes alike everywhere.
inline void ApplyDirectionalForce(Particles& particles, size_t from, size_t to, const Vec3& /*position*/,
                                  const Vec3& direction, float /*radius*/, float strength, float dt) {
    for (size_t i = from; i < to; ++i) particles.velocity[i] += direction * strength * dt;
}

}  // namespace PXS
