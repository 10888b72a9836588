#pragma once

#include "particles/curves/Gradient.h"
#include "particles/modules/Module.h"

/// Modules that multiply the colour or the size that a particle is drawn with. The particle keeps its own.
namespace PXS {

/// Over the life.
struct ColorModule : ParticleSystemModule {
    void Update(const Particles& particles, Color4B* colors, size_t from, size_t to) const;
    void UpdateSingle(const ParticleSystemParticle& particle, Color4B& color) const;

    template <class Archive>
    void Transfer(Archive& archive) {
        ParticleSystemModule::Transfer(archive);
        archive.Transfer(gradient, "gradient");
    }

    MinMaxGradient gradient;
};

struct ColorBySpeedModule : ParticleSystemModule {
    void Update(const ReadOnlyState& ro, const Particles& particles, Color4B* colors, size_t from, size_t to) const;
    void UpdateSingle(const ReadOnlyState& ro, const ParticleSystemParticle& particle, Color4B& color) const;

    void CheckConsistency() { range.x = std::min(range.x, range.y - 0.001f); }
    template <class Archive>
    void Transfer(Archive& archive) {
        ParticleSystemModule::Transfer(archive);
        archive.Transfer(gradient, "gradient");
        archive.Transfer(range, "range");
    }

    MinMaxGradient gradient;
    Vec2 range{0, 1};  ///< The speeds at its two ends.
};

/// Over the life.
struct SizeModule : CurveModule {
    void Update(const Particles& particles, float* sizes, size_t from, size_t to) const;
    void UpdateSingle(const ParticleSystemParticle& particle, float& size) const;
};

struct SizeBySpeedModule : CurveBySpeedModule {
    void Update(const ReadOnlyState& ro, const Particles& particles, float* sizes, size_t from, size_t to) const;
    void UpdateSingle(const ReadOnlyState& ro, const ParticleSystemParticle& particle, float& size) const;

    void CheckConsistency() { range.x = std::min(range.x, range.y - 0.001f); }
};

}  // namespace PXS
