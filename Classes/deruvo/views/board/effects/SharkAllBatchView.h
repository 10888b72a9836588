#pragma once

#include "deruvo/views/board/effects/QuadBatchNode.h"

namespace Vellora {

/// The flash of a finished group: every cell shows the same frames of light, on top of its gem.
class SharkAllBatchView : public QuadBatchNode {
public:
    /// For them, texture coordinates grow upwards.
    static constexpr const char* Shaders = "SharkAllBatch";

    /// The texture holds its frames side by side. Null without cells, or when something is missing.
    static SharkAllBatchView* create(const std::string& texture, std::vector<CellQuad> quads, float duration,
                                     int frameCount);
    bool init(const std::string& texture, std::vector<CellQuad> quads, float duration, int frameCount);

private:
    void setUniforms(float elapsed) const override;

    float _frameCount = 10;
};

}  // namespace Vellora
