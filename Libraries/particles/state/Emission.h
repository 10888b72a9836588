#pragma once

#include "particles/curves/MinMaxCurve.h"
#include "particles/state/DynamicArray.h"

/// What emitters, and the particles that act as emitters, keep and hand on.
namespace PXS {

class RParticleSystem;

struct ParticleSystemEmissionData {
    enum Type { OverTime, OverDistance };
    static constexpr size_t MostBursts = 4;

    int m_Type = OverTime;
    MinMaxCurve rate;  ///< For each second or unit, over the cycle.
    std::array<float, MostBursts> burstTimes{};
    std::array<uint16_t, MostBursts> burstCounts{30, 30, 30, 30};
    uint8_t m_BurstCount = 0;
};

struct ParticleSystemEmissionState {
    float particleSpacing = 0;    ///< The share of the last step that fell to one particle.
    float toEmitAccumulator = 0;  ///< The part of a particle that was left over.
};

/// One emission, from which the closed form makes its particles again.
struct ParticleSystemEmitReplay {
    float emissionTime = 0, aliveTime = 0;
    float emissionOffset = 0, emissionGap = 0;
    size_t particleCount = 0, numContinuous = 0;

    /// Of its k-th particle, in seconds.
    float GetAge(size_t k) const {
        return aliveTime + (k < numContinuous ? (emissionOffset + float(k)) * emissionGap : 0);
    }
};

enum ParticleSystemSubType { SubBirth, SubCollision, SubDeath };
constexpr size_t SubTypeCount = 3;

/// Into which set a sub-emitter starts its particles.
enum ParticleSystemEmitMode { EmitDirect, EmitStaging };

enum InheritFlag { inheritColor = 1, inheritSize = 2, inheritRotation = 4, inheritLifetime = 8, inheritDuration = 16 };

/// What a particle hands to those it emits. As it starts, it changes nothing.
struct SubEmitterInheritValues {
    Color4B color;
    float size = 1, rotation = 0;
    Vec3 axisOfRotation{0, 0, 1};
    float lifetime = 1;
    float duration = Infinity;  ///< When it is finite, start values are taken at this time.
    int32_t reserved = 0;
};

/// What a parent knows of a sub-emitter for one frame.
struct ParticleSystemSubEmitterData {
    ParticleSystemEmissionData emissionData;
    float lifetime = 0, startDelay = 0, duration = 0;
    int inheritFlags = 0;
    RParticleSystem* emitter = nullptr;
};

/// Tells a sub-emitter to start particles. Place and velocity are those in the world.
struct SubEmitterEmitCommand {
    ParticleSystemEmissionState emissionState;
    Vec3 position{0}, velocity{0};
    SubEmitterInheritValues inheritValues;
    int subEmitterType = SubBirth, subEmitterIndex = 0;
    int particlesToEmit = 0, numContinuous = 0;
    float deltaTime = 0, parentTime = 0;
    float timeAlive = 0;  ///< How long it has waited.
};

struct ParticleSystemSubEmitCmdBuffer {
    /// One beyond the most is dropped.
    void AddCommand(const SubEmitterEmitCommand& command) {
        if (commands.size() < maxCommandCount) commands.append() = command;
    }

    dynamic_array<SubEmitterEmitCommand> commands;
    size_t maxCommandCount = 0;
};

}  // namespace PXS
