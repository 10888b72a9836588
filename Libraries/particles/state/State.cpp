/*
 * Advances the clock of a system and takes particle values and matrices between the node's space
 * and the world.
 */
#include "particles/state/State.h"

namespace PXS {

void ParticleSystemState::Tick(const ParticleSystemReadOnlyState& ro, float dt) {
    t += dt;
    for (SubEmitterEmitCommand& command : subEmitCmdBuffer.commands) command.timeAlive += dt;
    if (!ro.looping) {
        t = std::min(t, ro.lengthInSec);
    } else if (t > ro.lengthInSec) {
        ++loopCount;
        // Taking off one length keeps the overshoot: in a cycle of 5 seconds, 5.1 becomes 0.1. One
        // call counts at most one cycle.
        t -= ro.lengthInSec;
    }
}

void ParticleSystemState::ClearSubEmitterCommandBuffer() {
    for (auto& records : subEmitters) records.clear();
    subEmitCmdBuffer.commands.clear();
    subEmitCmdBuffer.maxCommandCount = 0;
}

void CalculatePositionAndVelocity(Vec3& position, Vec3& velocity, const ParticleSystemReadOnlyState& ro,
                                  const ParticleSystemState& state, const ParticleSystemParticles& particles,
                                  size_t i) {
    position = particles.position[i];
    velocity = particles.GetTotalVelocity(i);
    if (!ro.moveWithTransform) return;
    position = TransformPoint(state.localToWorld, position);
    velocity = TransformDirection(state.localToWorld, velocity);
}

bool GetTransformationMatrix(Mat4& matrix, bool simulationInWorld, bool curvesInWorld, const Mat4& localToWorld) {
    const bool differs = simulationInWorld != curvesInWorld;
    // From the node's space to the world it takes localToWorld, the other way its inverse. The
    // matrix is set even when the spaces are the same, so a caller can apply it without looking at
    // the result.
    matrix = !differs ? Mat4(1) : simulationInWorld ? localToWorld : engine::inverse(localToWorld);
    return differs;
}

bool GetTransformationMatrices(Mat4& matrix, Mat4& inverse, bool simulationInWorld, bool curvesInWorld,
                               const Mat4& localToWorld) {
    // With the two flags swapped, the same method yields the way back.
    GetTransformationMatrix(inverse, curvesInWorld, simulationInWorld, localToWorld);
    return GetTransformationMatrix(matrix, simulationInWorld, curvesInWorld, localToWorld);
}

}  // namespace PXS
