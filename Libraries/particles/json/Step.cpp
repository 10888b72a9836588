// How the particles of an effect file come, move and change in a step.

#include <algorithm>
#include <cmath>
#include <limits>

#include "particles/json/KVTParticleSystem.h"

namespace vornutils {

using engine::ParticleEmitter, engine::ParticleParameters, engine::ParticleStore, engine::Vec2;

namespace {

/// From 0 to `most`; what is no number is 0.
float within(float value, float most) {
    return std::min(std::max(0.f, value), most);
}

}  // namespace

void KVTParticleSystem::resetSystem() {
    ParticleNode::resetSystem();
    _exploded = false;
    _lastEmitWorldPosition.reset();
}

void KVTParticleSystem::update(float dt) {
    if (isActive() && getParameters().emissionRate != 0) emit(dt);
    if (!ageParticles(dt)) return;
    for (size_t i = 0, count = getParticleCount(); i < count; ++i)
        _expansion.progress[i] = within(_expansion.progress[i] + _expansion.progressRate[i] * dt, 100);

    if (getParameters().mode == ParticleParameters::Gravity)
        moveByGravity(dt);
    else
        moveInCircles(dt);

    ParticleEmitter& emitter = getEmitter();
    for (size_t c = 0; c < 3; ++c) emitter.gain(emitter.store.color[c], emitter.store.colorGain[c], dt);
    followLaws();
    turnFrames();
    endStep();
}

void KVTParticleSystem::emit(float dt) {
    ParticleEmitter& emitter = getEmitter();
    const float rate = getParameters().emissionRate;
    _windPhase = std::fmod(_windPhase + _settings.windRate * dt, float(PercentTable::Size));
    if (_windPhase < 0) _windPhase += PercentTable::Size;
    emitter.emitCounter = std::max(0.f, emitter.emitCounter + dt);
    const int due = int(within(rate * emitter.emitCounter, float(std::max(0, emitter.getRoom(getCountFactor())))));

    if (_settings.explosivenessRatio <= std::numeric_limits<float>::epsilon()) {
        addParticles(due);
    } else if (!std::exchange(_exploded, true)) {
        emitter.age(0);  // those from before a restart make room
        const int wanted = int(float(getTotalParticles()) * getCountFactor());
        addParticles(std::min(int(within(_settings.explosivenessRatio, 1) * float(wanted)),
                              std::max(0, emitter.getRoom(getCountFactor()))));
    }
    emitter.emitCounter -= float(due) / rate;
    emitter.advance(dt);
}

void KVTParticleSystem::moveInCircles(float dt) {
    getEmitter().moveInCircles(dt);
    if (!getRotationIsDir()) return;
    ParticleStore& store = getEmitter().store;
    for (size_t i = 0, count = getParticleCount(); i < count; ++i) {
        const Vec2 way(store.x[i] - std::exchange(_expansion.previousX[i], store.x[i]),
                       store.y[i] - std::exchange(_expansion.previousY[i], store.y[i]));
        store.rotation[i] = getParameters().startSpin.x - engine::toDegrees(way.angle());
    }
}

void KVTParticleSystem::moveByGravity(float dt) {
    const Vec2 wind = _settings.maxWind * _settings.windOffset[int(within(_windPhase, 100))];
    getEmitter().moveByGravity(dt, getGravity() + wind);

    ParticleStore& store = getEmitter().store;
    const auto* noise = dynamic_cast<const NoiseModule*>(getModule(ParticleSystemModuleFlag::Noise));
    if (noise) CurlNoise::SetCurlSettings(noise->getCurlSettings());
    for (size_t i = 0, count = getParticleCount(); i < count; ++i) {
        const int percent = int(_expansion.progress[i]);
        const engine::Vec3 drift =
            noise ? CurlNoise::ComputeCurlWithoutObstacles({store.x[i], store.y[i], 0}) * noise->strength
                  : engine::Vec3(0);
        store.x[i] += _settings.speedXOffset[percent] * dt + drift.x;
        store.y[i] += _settings.speedYOffset[percent] * dt + drift.y;
        _expansion.posZ[i] += _settings.speedZOffset[percent] * _expansion.speedZ[i] * dt;
    }
}

void KVTParticleSystem::followLaws() {
    ParticleStore& store = getEmitter().store;
    KVTParticleDataExpansion& more = _expansion;
    const EffectSettings& s = _settings;
    const bool spins = !getRotationIsDir();
    for (size_t i = 0, count = getParticleCount(); i < count; ++i) {
        const int percent = int(more.progress[i]);
        store.color[3][i] = more.baseColorA[i] + more.colorRangeA[i] * s.alphaLaw[percent];
        more.width[i] = std::max(0.f, more.baseWidth[i] + more.widthRange[i] * s.widthLaw[percent]);
        more.height[i] =
            std::max(0.f, s.lockAspectRatio ? more.width[i] * s.aspectRatio
                                            : more.baseHeight[i] + more.heightRange[i] * s.heightLaw[percent]);
        if (spins) store.rotation[i] = more.baseRotation[i] + more.rotationRange[i] * s.spinLaw[percent];
    }
}

void KVTParticleSystem::turnFrames() {
    constexpr float MostTurns = 1e9f;
    const int frames = getSpriteFrameCount();
    if (frames < 2) return;
    KVTParticleDataExpansion& more = _expansion;
    for (size_t i = 0, count = getParticleCount(); i < count; ++i) {
        int& frame = more.frameIndex[i];
        if (_settings.frameRate == -1) {
            const float share = float(int(more.progress[i]) * 0.01);
            if (frame != (more.birthFrame[i] + int(float(frames - 1) * share)) % frames) frame = (frame + 1) % frames;
        } else {
            const float age = more.totalLife[i] - getEmitter().store.timeToLive[i];
            frame = (more.birthFrame[i] + int(within(_settings.frameRate * age, MostTurns))) % frames;
        }
    }
}

}  // namespace vornutils
