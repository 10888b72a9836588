#include "particles/modules/UVModule.h"

#include "engine/pictures/SpriteFrameCache.h"

namespace PXS {

namespace {

// Far more than any sheet has; a damaged scene may ask for any number.
constexpr int MostTilesAcross = 1024, MostFrames = 4096;

}  // namespace

void UVModule::GetNumTiles(int& columns, int& rows) const {
    columns = std::clamp(tilesX, 1, MostTilesAcross);
    rows = std::clamp(tilesY, 1, MostTilesAcross);
}

void UVModule::Update(const Particles& particles, float* sheetIndex, size_t from, size_t to) const {
    if (animationType != WholeSheet && animationType != SingleRow) return;
    int columns, rows;
    GetNumTiles(columns, rows);
    // Keeps off the ends of a row, where rounding would reach into its neighbours.
    const float margin = mode == Grid ? 0.25f / float(columns) : 0.0001f;
    const auto show = [&](size_t i, float run) {
        sheetIndex[i] = glm::fract(cycles * run);
        if (animationType == WholeSheet) return;
        const int row = randomRow ? PieceAt(RandomOf(particles.randomSeed[i], Stream::SheetRow).GetFloat(), rows)
                                  : std::clamp(rowIndex, 0, rows - 1);
        sheetIndex[i] = (float(row) + Within(sheetIndex[i], margin, 1 - margin)) / float(rows);
    };
    if (frameOverTime.minMaxState != MinMaxCurve::RandomBetweenConstants)
        return ForEachValue(frameOverTime, Stream::SheetFrame, particles, from, to, ByAge(particles), show);
    // Two constants choose for the whole life, whatever keys follow their first.
    for (size_t i = from; i < to; ++i)
        show(i, Evaluate(frameOverTime, 0, RandomOf(particles.randomSeed[i], Stream::SheetFrame).GetFloat()));
}

void UVModule::RefreshFrames(std::vector<PXS_PARTICLEQUAD_VERTEX_INFO>& frames) {
    if (mode != Frames || !framesDirty || frameNamePrefix.empty() || frameStartIndex < 0 ||
        frameStartIndex >= frameEndIndex)
        return;
    frames.clear();
    for (int i = 0; i <= std::min(frameEndIndex - frameStartIndex, MostFrames); ++i) {
        const std::string name = frameNamePrefix + std::to_string(frameStartIndex + i) + ".png";
        if (const engine::SpriteFrame* frame = engine::SpriteFrameCache::get().getFrame(name))
            frames.push_back(PXS_PARTICLEQUAD_VERTEX_INFO::Create(frame->getTexture(), frame->getRect(),
                                                                  frame->isRotated(), frame->getOffset(),
                                                                  frame->getOriginalSize()));
    }
    framesDirty = false;
}

void UVModule::CheckConsistency() {
    mode = mode > 0 ? Frames : Grid;
    animationType = animationType > 0 ? SingleRow : WholeSheet;
    tilesX = std::max(1, tilesX);
    tilesY = std::max(1, tilesY);
    rowIndex = std::clamp(rowIndex, 0, tilesY - 1);
    cycles = std::max(1.f, std::trunc(cycles));
    frameOverTime.LimitScalar(0, 1);
}

}  // namespace PXS
