#pragma once

#include "particles/math/Rand.h"
#include "particles/state/State.h"

namespace PXS {

// Short names for what nearly every operation of a module takes.
using ReadOnlyState = ParticleSystemReadOnlyState;
using State = ParticleSystemState;
using Particles = ParticleSystemParticles;

/// One thing that happens to a system's particles, while it is enabled. It works on those from `from` up to `to`.
struct ParticleSystemModule {
    explicit ParticleSystemModule(bool enabled = false) : enabled(enabled) {}
    virtual ~ParticleSystemModule() = default;

    /// Brings the settings into their ranges. Archives do that; scenes don't.
    void CheckConsistency() {}
    template <class Archive>
    void Transfer(Archive& archive) {
        archive.Transfer(enabled, "enabled");
    }

    bool enabled;
};

/// A module that goes by one curve.
struct CurveModule : ParticleSystemModule {
    template <class Archive>
    void Transfer(Archive& archive) {
        ParticleSystemModule::Transfer(archive);
        archive.Transfer(curve, "curve");
    }

    MinMaxCurve curve;
};

struct CurveBySpeedModule : CurveModule {
    template <class Archive>
    void Transfer(Archive& archive) {
        CurveModule::Transfer(archive);
        archive.Transfer(range, "range");
    }

    Vec2 range{0, 1};  ///< The speeds at the curve's two ends.
};

/// Added to a particle's seed, each gives it random numbers for one purpose.
enum class Stream : uint32_t {
    StartSpeed = 0u - 1767223837u,
    Color = 0x591BC05C,
    ColorBySpeed = 0x40EB95E4,
    Size = 0x8D2C8431,
    SizeBySpeed = 0xF3857F6F,
    SheetFrame = 0x13740583,
    SheetRow = 0xAF502044,
    Velocity = 0xE0FBD834,
    Force = 0x12460F3B,
    Limit = 0x13371337,
    Drag = 0x53271233,
    Rotation = 0x6AED452E,
    RotationBySpeed = 0xDEC4AEA1,
};

inline Rand RandomOf(uint32_t particleSeed, Stream stream) {
    return Rand(particleSeed + uint32_t(stream));
}

/// Tells `use` of each particle's index and of the curve's value for it, at the time that `timeOf` says for that index.
template <class TimeOf, class Use>
void ForEachValue(const MinMaxCurve& curve, Stream stream, const Particles& particles, size_t from, size_t to,
                  TimeOf timeOf, Use use) {
    UpdateTpl(curve.GetEvalMode(), [&](auto evaluate) {
        for (size_t i = from; i < to; ++i)
            use(i, evaluate(curve, timeOf(i), RandomOf(particles.randomSeed[i], stream).GetFloat()));
    });
}

inline auto ByAge(const Particles& particles) {
    return [&particles](size_t i) { return particles.GetAge(i); };
}

/// Where speeds lie in a range of units a second, from 0 to 1.
class SpeedShare {
public:
    SpeedShare(const ReadOnlyState& ro, Vec2 range)
        : _toUnits(ro.WithoutGlobalScale(Vec3(1))), _map(CalculateInverseLerpOffsetScale(range)) {}

    float operator()(const Vec3& velocity) const {
        return Within(glm::length(velocity * _toUnits) * _map.x + _map.y, 0, 1);
    }

private:
    Vec3 _toUnits;
    Vec2 _map;
};

inline auto BySpeed(const ReadOnlyState& ro, const Particles& particles, Vec2 range) {
    return [&particles, share = SpeedShare(ro, range)](size_t i) { return share(particles.GetTotalVelocity(i)); };
}

}  // namespace PXS
