/*
 * Works out the scale of a system from its node, picks the seed for a start and brings timing
 * values into range.
 */
#include "particles/state/ReadOnlyState.h"

#include "particles/math/Rand.h"
#include "particles/math/Transform.h"

namespace PXS {

void ParticleSystemReadOnlyState::SetGlobalScale(const engine::Node& node) {
    // In any mode but Hierarchy and Local, the render scale alone counts.
    globalScale = Vec3(GetRenderScale());
    if (scalingMode == Hierarchy || scalingMode == Local) globalScale *= Transform::GetEffectScale(node);
    if (scalingMode == Hierarchy) globalScale *= Transform::GetEffectScaleAbove(node);
}

uint32_t ParticleSystemReadOnlyState::TakeSeed() const {
    return randomSeed ? randomSeed : GetGlobalRandomSeed();
}

void ParticleSystemReadOnlyState::CheckConsistency() {
    lengthInSec = Within(lengthInSec, 0.1f, 100000);
    startDelay = std::max(0.f, startDelay);
    speed = std::max(0.f, speed);
}

}  // namespace PXS
