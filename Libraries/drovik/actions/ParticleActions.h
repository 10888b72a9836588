#pragma once

#include "engine/actions/Changes.h"
#include "engine/particles/ParticleNode.h"

/// Actions that lead a value of a particle system and its variance to others. Other nodes are left alone.
namespace drovik {

template <engine::Vec2 engine::ParticleParameters::*Pair>
struct ParticlePairOf : engine::PositionOf {
    static engine::Vec2 get(const engine::Node& node) {
        const auto* system = dynamic_cast<const engine::ParticleNode*>(&node);
        return system ? system->getParameters().*Pair : engine::Vec2();
    }
    static void set(engine::Node& node, engine::Vec2 pair) {
        if (auto* system = dynamic_cast<engine::ParticleNode*>(&node)) system->getParameters().*Pair = pair;
    }
};

template <engine::Vec2 engine::ParticleParameters::*Pair>
using ParticlePairTo = engine::ChangeTo<ParticlePairOf<Pair>>;

using VORNParticlePosVarTo = ParticlePairTo<&engine::ParticleParameters::positionVariance>;
using VORNGravityTo = ParticlePairTo<&engine::ParticleParameters::gravity>;
using VORNParticleSpeedTo = ParticlePairTo<&engine::ParticleParameters::speed>;
using VORNParticleLifeTo = ParticlePairTo<&engine::ParticleParameters::life>;
using VORNParticleStartSizeTo = ParticlePairTo<&engine::ParticleParameters::startSize>;
using VORNParticleEndSizeTo = ParticlePairTo<&engine::ParticleParameters::endSize>;
using VORNParticleStartSpinTo = ParticlePairTo<&engine::ParticleParameters::startSpin>;
using VORNParticleEndSpinTo = ParticlePairTo<&engine::ParticleParameters::endSpin>;
using VORNParticleAngleTo = ParticlePairTo<&engine::ParticleParameters::angle>;
using VORNParticleTangentialAccelTo = ParticlePairTo<&engine::ParticleParameters::tangentialAccel>;
using VORNParticleRadialAccelTo = ParticlePairTo<&engine::ParticleParameters::radialAccel>;
using VORNParticleStartRadiusTo = ParticlePairTo<&engine::ParticleParameters::startRadius>;
using VORNParticleEndRadiusTo = ParticlePairTo<&engine::ParticleParameters::endRadius>;
using VORNParticleRotatePerSecondTo = ParticlePairTo<&engine::ParticleParameters::rotatePerSecond>;

}  // namespace drovik
