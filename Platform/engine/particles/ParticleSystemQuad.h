#pragma once

#include "engine/particles/ParticleNode.h"

namespace engine {

/// The particle system that scene files name "CCParticleSystemQuad".
class ParticleSystemQuad : public ParticleNode {
public:
    /// With room for 150 particles.
    static ParticleSystemQuad* create();
    /// From a property list. Null when it is none of particles.
    static ParticleSystemQuad* create(std::string_view file);
    static ParticleSystemQuad* createWithTotalParticles(int total);

    std::string getDescription() const override;
};

}  // namespace engine
