#pragma once

#include "particles/drawing/ParticleSystemRenderer.h"

namespace PXS {

/// What is the same for all quads of one draw.
struct ParticleSystemGeomConstInputData {
    Mat4 toWorld{1};
    Vec3 quadScale{1};
    Vec3 camera{0};  ///< Stretched quads face it.

    PXS_PARTICLEQUAD_VERTEX_INFO displayFrame;
    bool usesExtents = false;                              ///< A frame says how far its quad reaches.
    std::span<const PXS_PARTICLEQUAD_VERTEX_INFO> frames;  ///< With these, particles choose among them.
    bool usesTiles = false;                                ///< They choose a tile of the whole texture.
    int tilesX = 1, tilesY = 1;
};

/// Writes the quad of each particle.
void GenerateParticleGeometry(std::span<engine::Quad> quads, const ParticleSystemGeomConstInputData& input,
                              const ParticleSystemRendererData& renderer, const Particles& particles,
                              const ParticleSystemParticlesTempData& look);

}  // namespace PXS
