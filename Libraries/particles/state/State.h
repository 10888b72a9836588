#pragma once

#include "particles/math/Box.h"
#include "particles/state/Emission.h"
#include "particles/state/Particles.h"
#include "particles/state/ReadOnlyState.h"

namespace PXS {

/// All that changes while a system runs, but for its particles.
struct ParticleSystemState {
    explicit ParticleSystemState(RParticleSystem* owner) : owner(owner) {}

    /// Moves the clock on.
    void Tick(const ParticleSystemReadOnlyState& ro, float dt);
    /// Forgets this frame's sub-emitters and commands.
    void ClearSubEmitterCommandBuffer();

    /// None of it is kept.
    template <class Archive>
    void Transfer(Archive&) {}

    RParticleSystem* owner;

    float t = 0;  ///< Seconds into the cycle.
    int loopCount = 0;
    float accumulatedDt = 0;  ///< Not simulated yet.
    float delayT = 0;         ///< Still to wait.

    bool playing = false;
    bool stopEmitting = false;    ///< It ends with its last particle.
    bool isSubEmitter = false;    ///< Only its parent starts it.
    bool recordSubEmits = false;  ///< Sub-emitters are told at the frame's end, not at once.
    bool supportsProcedural = true, invalidateProcedural = false;
    bool culled = false;

    Mat4 localToWorld{1}, worldToLocal{1};  ///< Without scale.
    Vec3 emitterVelocity{0}, emitterScale{1};
    Box bounds;

    ParticleSystemEmissionState emissionState;
    dynamic_array<ParticleSystemEmitReplay> emitReplays;
    std::array<dynamic_array<ParticleSystemSubEmitterData>, SubTypeCount> subEmitters;  ///< By type.
    ParticleSystemSubEmitCmdBuffer subEmitCmdBuffer;

    // For one step. Only a world with forces and walls would fill them.
    dynamic_array<std::array<float, 10>> externalForceSources;
    dynamic_array<ParticleCollisionEvent> collisionCache;
};

/// Of one particle, in the world.
void CalculatePositionAndVelocity(Vec3& position, Vec3& velocity, const ParticleSystemReadOnlyState& ro,
                                  const ParticleSystemState& state, const ParticleSystemParticles& particles, size_t i);

/// What takes a curve's vectors into the space of the simulation. False, and the identity, when that is the same space.
bool GetTransformationMatrix(Mat4& matrix, bool simulationInWorld, bool curvesInWorld, const Mat4& localToWorld);
bool GetTransformationMatrices(Mat4& matrix, Mat4& inverse, bool simulationInWorld, bool curvesInWorld,
                               const Mat4& localToWorld);

}  // namespace PXS
