/*
 * Prepares the sweep's quads and hands them with two textures, the gem sheet and the light, to the
 * base class. For each drawing the shader gets the elapsed time along with values that stay fixed
 * after init, so the timing of each diagonal is left to the shader.
 */
#include "deruvo/views/board/effects/DiagonalSweepBatchView.h"

#include <algorithm>

#include "engine/pictures/TextureCache.h"

namespace Vellora {

namespace {

constexpr float PartOfGem = 0.95f;
constexpr float FramesOfLight = 10;

}  // namespace

DiagonalSweepBatchView* DiagonalSweepBatchView::create(engine::Texture* gems, const std::string& sweepTexture,
                                                       std::vector<CellQuad> quads, float stagger, float duration,
                                                       float glow) {
    return engine::create<DiagonalSweepBatchView>(&DiagonalSweepBatchView::init, gems, sweepTexture, std::move(quads),
                                                  stagger, duration, glow);
}

bool DiagonalSweepBatchView::init(engine::Texture* gems, const std::string& sweepTexture, std::vector<CellQuad> quads,
                                  float stagger, float duration, float glow) {
    for (CellQuad& quad : quads) {
        quad.halfSize *= PartOfGem;
        // The member starts at 1 and so never falls below it. Gems on diagonal 0 alone, with
        // stagger 0.05 and duration 0.6, still run for 0.65 seconds.
        _lastDiagonal = std::max(_lastDiagonal, quad.diagonal);
    }
    _stagger = stagger;
    _duration = duration;
    _glow = glow;
    // The total time covers the last diagonal's start plus its own shining.
    return initWithQuads(quads, Shaders, {gems, engine::TextureCache::get().addImage(sweepTexture)},
                         engine::BlendFunc::Straight, _lastDiagonal * stagger + duration);
}

void DiagonalSweepBatchView::setUniforms(float elapsed) const {
    setUniform("u_t", elapsed);
    setUniform("u_d_max", _lastDiagonal);
    setUniform("u_stagger", _stagger);
    setUniform("u_duration", _duration);
    setUniform("u_glow", _glow);
    setUniform("u_seqCols", FramesOfLight);
}

}  // namespace Vellora
