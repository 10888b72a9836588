#include "drovik/nodes/KVTCCParticleSystemQuad.h"

namespace drovik {
namespace {

float countFactor = 1;

engine::Vector<KVTCCParticleSystem>& systemsOnStage() {
    static auto* systems = new engine::Vector<KVTCCParticleSystem>;
    return *systems;
}

}  // namespace

KVTCCParticleSystem* KVTCCParticleSystem::create(const std::string& file) {
    return engine::create<KVTCCParticleSystem>(&KVTCCParticleSystem::initWithFile, file);
}

KVTCCParticleSystem* KVTCCParticleSystem::createWithTotalParticles(int total) {
    return engine::create<KVTCCParticleSystem>(&KVTCCParticleSystem::initWithTotalParticles, total);
}

const engine::Vector<KVTCCParticleSystem>& KVTCCParticleSystem::getAllKVTCCParticleSystems() {
    return systemsOnStage();
}

void KVTCCParticleSystem::setTotalParticleCountFactor(float factor) {
    countFactor = factor;
}

float KVTCCParticleSystem::getCountFactor() const {
    return countFactor;
}

void KVTCCParticleSystem::onEnter() {
    ParticleNode::onEnter();
    systemsOnStage().push_back(this);
}

void KVTCCParticleSystem::onExit() {
    const engine::RefPtr<KVTCCParticleSystem> alive(this);
    if (!getFileName().empty() && !_exitCall(getFileName(), this)) return;
    ParticleNode::onExit();
    std::erase(systemsOnStage(), alive);
}

KVTCCParticleSystemQuad* KVTCCParticleSystemQuad::create() {
    return engine::create<KVTCCParticleSystemQuad>();
}

KVTCCParticleSystemQuad* KVTCCParticleSystemQuad::create(const std::string& file) {
    return engine::create<KVTCCParticleSystemQuad>(&KVTCCParticleSystemQuad::initWithFile, file);
}

KVTCCParticleSystemQuad* KVTCCParticleSystemQuad::create(const engine::Value::Map& dictionary) {
    return engine::create<KVTCCParticleSystemQuad>(&KVTCCParticleSystemQuad::initWithDictionary,
                                                   engine::Value(dictionary), "");
}

KVTCCParticleSystemQuad* KVTCCParticleSystemQuad::createWithTotalParticles(int total) {
    return engine::create<KVTCCParticleSystemQuad>(&KVTCCParticleSystemQuad::initWithTotalParticles, total);
}

std::string KVTCCParticleSystemQuad::getDescription() const {
    return "<KVTCCParticleSystemQuad | Tag = " + std::to_string(getTag()) +
           ", Total Particles = " + std::to_string(getTotalParticles()) + ">";
}

}  // namespace drovik
