#pragma once

#include <string>

#include "engine/nodes/ExitCall.h"
#include "engine/particles/ParticleNode.h"
#include "engine/values/Containers.h"
#include "engine/values/Value.h"
#include "scene_format/NodeInterfaces.h"

namespace drovik {

/// The particle system of scenes: one that all others of its kind can be found by, and slowed down with.
class KVTCCParticleSystem : public engine::ParticleNode {
public:
    /// From a property list. Null when it is none of particles.
    static KVTCCParticleSystem* create(const std::string& file);
    static KVTCCParticleSystem* createWithTotalParticles(int total);

    /// The systems on stage, in the order in which they came.
    static const engine::Vector<KVTCCParticleSystem>& getAllKVTCCParticleSystems();
    /// Scales how many particles each system may have. 1 at first.
    static void setTotalParticleCountFactor(float factor);

    /// Paused, a system makes no particles; those that fell due are lost. Others live on.
    void pauseEmissions() { getEmitter().setPaused(true); }
    void resumeEmissions() { getEmitter().setPaused(false); }
    bool isPaused() const { return getEmitter().isPaused(); }

    /// Called before a system that came from a file leaves the stage, with the file's name.
    using ExitCallback = engine::ExitCall<KVTCCParticleSystem>::Callback;
    void setCbOnExit(ExitCallback callback) { _exitCall.set(std::move(callback)); }

    void onEnter() override;
    void onExit() override;

protected:
    float getCountFactor() const override;
    /// Hiding always stops the emission, and showing starts it.
    bool isRestartedWhenShown() const override { return true; }

private:
    engine::ExitCall<KVTCCParticleSystem> _exitCall;
};

/// What scene files name "KVTParticleSystem".
class KVTCCParticleSystemQuad : public KVTCCParticleSystem, public SheetPictureHolder {
public:
    /// With room for 150 particles.
    static KVTCCParticleSystemQuad* create();
    /// From a property list, as a file or as its content. Null when it is none of particles.
    static KVTCCParticleSystemQuad* create(const std::string& file);
    static KVTCCParticleSystemQuad* create(const engine::Value::Map& dictionary);
    static KVTCCParticleSystemQuad* createWithTotalParticles(int total);

    std::string getDescription() const override;
    void resetTextureByKeyInfo(const std::set<std::string>& sheets) override {
        ParticleNode::resetTextureByKeyInfo(sheets);
    }
};

}  // namespace drovik
