#pragma once

#include <array>

#include "particles/math/Numbers.h"
#include "particles/state/DynamicArray.h"

namespace PXS {

constexpr size_t MostEmitAccumulators = 2;

/// How much of its life a particle has behind it, from 0 to 1. Without a life it is 0.
inline float NormalizedAge(float startLifetime, float lifetime) {
    return startLifetime > 0 ? (startLifetime - lifetime) / startLifetime : 0;
}

/// One particle on its own.
struct ParticleSystemParticle {
    Vec3 position{0}, velocity{0}, animatedVelocity{0}, axisOfRotation{0, 0, 1};
    float rotation = 0, rotationalSpeed = 0, size = 0;
    Color4B color;
    uint32_t randomSeed = 0;
    float lifetime = 0, startLifetime = 0;
    std::array<float, MostEmitAccumulators> emitAccumulator{};

    float GetAge() const { return NormalizedAge(startLifetime, lifetime); }
};

/// The particles of a system: an array for each property, all equally long, so that a module walks only what it needs.
struct ParticleSystemParticles {
    dynamic_array<Vec3> position, velocity;
    dynamic_array<Vec3> animatedVelocity;  ///< What modules add for this step only.
    dynamic_array<float> rotation;         ///< Degrees.
    dynamic_array<float> size;
    dynamic_array<Color4B> color;
    dynamic_array<uint32_t> randomSeed;
    dynamic_array<float> lifetime, startLifetime;  ///< Seconds that are left, and that there were.

    // Only while they are used
    dynamic_array<Vec3> axisOfRotation;
    dynamic_array<float> rotationalSpeed;
    std::array<dynamic_array<float>, MostEmitAccumulators> emitAccumulator;  ///< One for each birth sub-emitter.
    bool usesAxisOfRotation = false, usesRotationalSpeed = false, usesCollisionEvents = false;
    size_t numEmitAccumulators = 0;

    void SetUsesAxisOfRotation();
    void SetUsesRotationalSpeed();
    void SetUsesEmitAccumulator(size_t count);
    void SetUsesCollisionEvents(bool uses) { usesCollisionEvents = uses; }
    bool GetUsesCollisionEvents() const { return usesCollisionEvents; }

    size_t array_size() const { return position.size(); }
    float GetAge(size_t i) const { return NormalizedAge(startLifetime[i], lifetime[i]); }
    Vec3 GetTotalVelocity(size_t i) const { return velocity[i] + animatedVelocity[i]; }
    /// Moves and spins those from `from` up to `to` for so many seconds.
    void Move(size_t from, size_t to, float dt);

    /// New particles have no values yet.
    void array_resize(size_t count);
    void element_swap(size_t i, size_t j);
    void element_assign(size_t to, size_t from);

    /// `other` uses at least the arrays that this set uses.
    void array_assign(const ParticleSystemParticles& other);
    /// Lets all arrays lie in a buffer of `count` times `GetParticleSize` bytes.
    void array_assign_external(void* buffer, size_t count);
    /// Copies all of `other` over particles that are there, from `offset` on.
    void array_merge_preallocated(const ParticleSystemParticles& other, size_t offset, bool copyAxis,
                                  bool copyAccumulators);
    /// Blends what moves, and the life that is left.
    static void array_lerp(ParticleSystemParticles& out, const ParticleSystemParticles& a,
                           const ParticleSystemParticles& b, float t);

    // ---- As records

    static constexpr size_t GetParticleSize() { return sizeof(ParticleSystemParticle); }
    ParticleSystemParticle GetParticle(size_t i) const;
    void SetParticle(size_t i, const ParticleSystemParticle& particle);
    /// It starts without animated velocity, and with nothing accumulated.
    void AddParticle(const ParticleSystemParticle& particle);
    void CopyFromArrayAOS(const ParticleSystemParticle* records, size_t count);
    void CopyToArrayAOS(ParticleSystemParticle* records, size_t count) const;
};
static_assert(ParticleSystemParticles::GetParticleSize() == 84);

/// How the particles look in this draw.
struct ParticleSystemParticlesTempData {
    dynamic_array<Color4B> color;
    dynamic_array<float> size;
    dynamic_array<float> sheetIndex;  ///< From 0 to 1 through a sheet. Empty without one.
    size_t particleCount = 0;

    void element_swap(size_t i, size_t j);
};

struct ParticleCollisionEvent {
    Vec3 intersection, normal, velocity;
    int32_t collider, body;
};

inline void InitializeEmitAccumulator(dynamic_array<float>& accumulator, size_t count) {
    accumulator.assign(count, 0);
}

}  // namespace PXS
