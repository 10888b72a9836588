#include "engine/particles/ParticleSystemQuad.h"

namespace engine {

ParticleSystemQuad* ParticleSystemQuad::create() {
    return engine::create<ParticleSystemQuad>();
}

ParticleSystemQuad* ParticleSystemQuad::create(std::string_view file) {
    return engine::create<ParticleSystemQuad>(&ParticleSystemQuad::initWithFile, file);
}

ParticleSystemQuad* ParticleSystemQuad::createWithTotalParticles(int total) {
    return engine::create<ParticleSystemQuad>(&ParticleSystemQuad::initWithTotalParticles, total);
}

std::string ParticleSystemQuad::getDescription() const {
    return "<ParticleSystemQuad | Tag = " + std::to_string(getTag()) +
           ", Total Particles = " + std::to_string(getTotalParticles()) + ">";
}

}  // namespace engine
