#pragma once

#include "deruvo/views/board/effects/QuadBatchNode.h"

namespace Vellora {

/// The light of a won level: draws the gems anew while it runs over them, diagonal after diagonal.
class DiagonalSweepBatchView : public QuadBatchNode {
public:
    static constexpr const char* Shaders = "DiagonalSweep";

    /// Each diagonal starts `stagger` seconds after the one before and shines for `duration`. Null when something is
    /// missing.
    static DiagonalSweepBatchView* create(engine::Texture* gems, const std::string& sweepTexture,
                                          std::vector<CellQuad> quads, float stagger, float duration, float glow);
    bool init(engine::Texture* gems, const std::string& sweepTexture, std::vector<CellQuad> quads, float stagger,
              float duration, float glow);

private:
    void setUniforms(float elapsed) const override;

    float _lastDiagonal = 1, _stagger = 0, _duration = 1, _glow = 0;
};

}  // namespace Vellora
