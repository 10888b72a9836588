#pragma once

#include <map>
#include <memory>
#include <optional>
#include <string>

#include "engine/drawing/ProgramState.h"
#include "engine/particles/ParticleNode.h"
#include "particles/json/EffectSettings.h"
#include "particles/json/KVTParticleDataExpansion.h"
#include "particles/json/Modules.h"

namespace vornutils {

/// An effect that a JSON file describes. Its particles have a width and a height, change by laws, feel wind and noise,
/// and run through frames. It moves them only: `KVTParticleSystemQuad` also draws.
class KVTParticleSystem : public engine::ParticleNode {
public:
    /// Null, with a line in the log, when the text is no JSON.
    static KVTParticleSystem* createWithJsonString(const std::string& text);
    /// A file is read once for the whole run, also one that is missing.
    static KVTParticleSystem* createWithJsonFile(const std::string& file);
    bool initWithJsonString(const std::string& text);
    bool initWithJsonFile(const std::string& file);

    const EffectSettings& getSettings() const { return _settings; }
    const KVTParticleDataExpansion& getExpansion() const { return _expansion; }

    /// Takes the module, unless one of its flag is there: then it stays with the caller.
    void addModule(std::unique_ptr<ParticleSystemModule>&& module);
    /// Null when there is none.
    ParticleSystemModule* getModule(ParticleSystemModuleFlag flag) const;

    /// What the shaders multiply by.
    void SetColorPower(float power);
    /// Null while particles are drawn as texture times colour.
    engine::ProgramState* getProgramState() const { return _programState.get(); }

    /// A place to look at an effect from while developing. It says nothing.
    static void DebugLog(const char*) {}
    static void DebugLog(const std::string&) {}

    void resetSystem() override;
    void addParticles(int count) override;
    void update(float dt) override;

protected:
    /// How many frames particles run through.
    virtual int getSpriteFrameCount() const { return 0; }
    const TextureSheetAnimationModule* getSheet() const;

    EffectSettings _settings;
    KVTParticleDataExpansion _expansion{getEmitter().store};
    engine::RefPtr<engine::ProgramState> _programState;

private:
    bool initWithJson(const std::string& text, const std::string& name);
    void readModules(const json::Value& file);

    // Birth
    void giveProgressAndFrames(engine::ParticleBirth& birth);
    void giveColors(engine::ParticleBirth& birth);
    void giveSizesAndSpin(engine::ParticleBirth& birth);
    void giveStart(engine::ParticleBirth& birth);
    void giveCircling(engine::ParticleBirth& birth);
    void giveVelocity(engine::ParticleBirth& birth);
    /// Radians.
    float drawAngle(engine::ParticleBirth& birth, size_t particle) const;

    // A step
    void emit(float dt);
    void moveInCircles(float dt);
    void moveByGravity(float dt);
    void followLaws();
    void turnFrames();

    std::map<ParticleSystemModuleFlag, std::unique_ptr<ParticleSystemModule>> _modules;
    std::optional<engine::Vec2> _lastEmitWorldPosition;
    float _windPhase = 0;  ///< Percent of a cycle.
    bool _exploded = false;
};

}  // namespace vornutils
