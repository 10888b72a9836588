#include "deruvo/views/board/effects/SharkAllBatchView.h"

#include <algorithm>

#include "engine/pictures/TextureCache.h"

namespace Vellora {

SharkAllBatchView* SharkAllBatchView::create(const std::string& texture, std::vector<CellQuad> quads, float duration,
                                             int frameCount) {
    return engine::create<SharkAllBatchView>(&SharkAllBatchView::init, texture, std::move(quads), duration, frameCount);
}

bool SharkAllBatchView::init(const std::string& texture, std::vector<CellQuad> quads, float duration, int frameCount) {
    if (quads.empty()) return false;
    for (CellQuad& quad : quads) quad.uvRect = {0, 1, 1, -1};
    _frameCount = float(std::max(frameCount, 1));
    return initWithQuads(quads, Shaders, {engine::TextureCache::get().addImage(texture)}, engine::BlendFunc::Additive,
                         std::max(duration, 0.0001f));
}

void SharkAllBatchView::setUniforms(float elapsed) const {
    setUniform("u_elapsed", elapsed);
    setUniform("u_duration", getTotalTime());
    setUniform("u_frameCount", _frameCount);
}

}  // namespace Vellora
