/*
 * Holds two optional parts of an effect: one cuts a picture into tiles for the particles to run
 * through, the other carries the numbers for noise. The system calls `read`, gives the sheet its
 * texture and frame name, and then enables it; only then are the tiles cut and added as frames.
 */
#include "particles/json/Modules.h"

#include <algorithm>

#include "engine/pictures/SpriteFrameCache.h"
#include "json/Value.h"
#include "particles/json/KVTParticleSystemQuad.h"

namespace vornutils {

using engine::Rect, engine::Size, engine::SpriteFrame;

namespace {

constexpr int MostOctaves = 32;  // a float tells no finer ones apart, and a damaged file may ask for any number

}  // namespace

void TextureSheetAnimationModule::read(const json::Value& file) {
    tileX = file["tileX"].asInt();
    tileY = file["tileY"].asInt();
    startFrame = file["startFrame"].asInt();
    frameCount = file["frameCount"].asInt();
    sheetCycles = file["sheetCycles"].asInt();
    flipTileY = file["flipTileY"].asInt();
    useRandomStartFrame = file["useRandomStartFrame"].asBool();
}

void TextureSheetAnimationModule::onEnable(bool on) {
    // Only the drawing subclass has a table of frames, so for any other owner there is nothing to
    // do.
    auto* drawn = dynamic_cast<KVTParticleSystemQuad*>(owner);
    if (!on || !drawn) return;
    // A count of 0 or less adds none, and a huge one stops at the most that the table takes.
    for (int i = 0; i < std::min(frameCount, KVTParticleSystemQuad::MostFrames); ++i)
        drawn->addSpriteFrame(generateSpriteFrame(i));
}

SpriteFrame* TextureSheetAnimationModule::generateSpriteFrame(int index) {
    if (!texture) return nullptr;
    // Missing tile counts read as 0, and one tile is used instead so that nothing is divided by 0.
    const int columns = std::max(1, tileX), rows = std::max(1, tileY);
    const auto divided = [&](Size size) { return Size(size.width / float(columns), size.height / float(rows)); };
    cellSize = divided(texture->getContentSize());

    const SpriteFrame* sheet =
        frameName.empty() ? SpriteFrame::create(texture.get()) : engine::SpriteFrameCache::get().getFrame(frameName);
    if (!sheet) return nullptr;
    // Added in 64 bits, so a start frame near the limit of `int` can't overflow. A negative sum
    // becomes tile 0.
    const int64_t number = std::max(int64_t(0), int64_t(startFrame) + index);
    // Tiles run along the rows. In a sheet of 4 by 4, number 5 is in column 1, and in row 1 when
    // flipped or row 2 otherwise, as rows are then counted from the far end.
    const int64_t column = number % columns, row = flipTileY == 1 ? number / columns : rows - 1 - number / columns;
    const Size cell = divided(sheet->getRect().size);
    // The sheet may itself be a frame inside a larger texture, so its origin is added to the
    // tile's place.
    const Rect rect(sheet->getRect().origin + engine::Vec2(float(column) * cell.width, float(row) * cell.height), cell);
    return SpriteFrame::create(texture.get(), rect, false, {}, sheet->getOriginalSize());
}

void NoiseModule::read(const json::Value& file) {
    frequency = float(file["noise_frequency"].asNumber());
    octaves = std::min(file["noise_octaves"].asInt(), MostOctaves);
    lacunarity = float(file["noise_lacunarity"].asNumber());
    persistence = float(file["noise_persistence"].asNumber());
    strength = float(file["noise_strength"].asNumber());
}

}  // namespace vornutils
