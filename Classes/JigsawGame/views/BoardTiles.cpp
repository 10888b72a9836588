/*
 * Builds a board from pooled sprites and scenes, and takes it from drawn to grown in, lit up,
 * faded and cleared. drawGround has to come first, since it makes the batch on which places,
 * pieces and jobs depend; drawPiece then adds a sprite and a hidden scene for a won cell. The maps
 * share one key, row times columns plus column, from which growing and lighting work out their
 * diagonals. clear drops the callbacks, returns the nodes to the pools and removes the batches,
 * and drawGround begins with it.
 */
#include "JigsawGame/views/BoardTiles.h"

#include "JigsawGame/model/GlobalConfig.h"
#include "JigsawGame/model/Util.h"
#include "base/Log.h"
#include "base/Texts.h"
#include "engine/actions/Changes.h"
#include "engine/actions/Composites.h"
#include "engine/actions/Instants.h"
#include "engine/pictures/SpriteFrameCache.h"
#include "engine/pictures/TextureCache.h"

namespace ns_JigsawPlay {
namespace {

using engine::RefPtr, engine::Sprite, engine::SpriteBatchNode, engine::Vec2;

constexpr int TilePoolSize = 20, BatchCapacity = 29;
/// A piece that lights up swells over the sprites of its neighbours.
constexpr int LightZ = 1;
constexpr char GrowJob[] = "updateGrow";
constexpr float GrowInterval = 0.03f, FadeSeconds = 0.1f, LeaveSeconds = 0.25f, WaveInterval = 0.05f;

engine::Texture* loadAtlas(const BoardData& board) {
    const auto ground = board.tileSets.find(GroundTileSet);
    const std::string file = ground == board.tileSets.end() ? "" : ground->second.image;
    engine::Texture* atlas = file.empty() ? nullptr : engine::TextureCache::get().addImage(file);
    if (!atlas) base::log::warning(LogTag, "The board has no atlas \"%s\".", file.c_str());
    return atlas;
}

void fadeIn(Sprite& sprite) {
    if (sprite.isVisible()) return;
    sprite.setVisible(true);
    sprite.setOpacity(0);
    sprite.runAction(engine::FadeTo::create(FadeSeconds, 255));
}

void fadeOut(Sprite& sprite) {
    sprite.runAction(engine::Sequence::create(engine::FadeTo::create(LeaveSeconds, 0), engine::Hide::create()));
}

}  // namespace

BoardTiles::BoardTiles()
    : _spritePool([] { return Sprite::create(); }),
      _cellLayerPool([] { return vornutils::loadSceneLayer(GlobalConfig::jigsawPlayTrophyShowPopupDrovikFile); }) {
    _spritePool.fill(TilePoolSize);
    _cellLayerPool.fill(TilePoolSize);  // their scene brings the sheet of the pieces
}

// ---- Places

Vec2 BoardTiles::_getTilePos(int column, int row) const {
    // Rows count downwards while y grows upwards, hence the turned row. With 4 columns of width
    // 100, column 0 gives -100 and column 3 gives 200; the batch stands half a tile off the
    // middle, so the cells' centres lie at -150 to 150 around it.
    return {_tileSize.width * (float(column + 1) - float(_columns) / 2),
            _tileSize.height * (float(_rows - row) - float(_rows) / 2)};
}

Vec2 BoardTiles::getPlaceOf(const GridData& cell) const {
    return _bkBatch->getPosition() + _getTilePos(cell.column(), cell.row());
}

// ---- Drawing

bool BoardTiles::drawGround(const BoardData& board, engine::Node& parent) {
    clear();
    if (board.layers.empty()) return false;
    engine::Texture* atlas = loadAtlas(board);
    // Without an atlas an empty batch still goes in, because it gives the pieces their places and
    // carries the jobs. hasGround tells the two cases apart by the texture.
    _bkBatch = atlas ? SpriteBatchNode::createWithTexture(atlas, BatchCapacity) : engine::create<SpriteBatchNode>();
    _columns = board.width;
    _rows = board.height;
    _tileSize = {float(board.tileWidth), float(board.tileHeight)};
    const Vec2 middle = parent.getContentSize().asPoint() / 2;
    _bkBatch->setPosition(middle - _tileSize.asPoint() / 2);
    parent.addChild(_bkBatch.get(), 0, "bk_batch");
    for (const LayerData& layer : board.layers)
        if (atlas && layer.name != PieceLayer) _drawBkLayer(layer);

    float lowest = _bkBatch->getPositionY();
    for (const auto& [key, sprite] : _bkSprites) lowest = std::min(lowest, sprite->getPositionY());
    _textPlace = {middle.x, _bkBatch->getPositionY() + lowest - _tileSize.height / 3};
    return true;
}

void BoardTiles::_drawBkLayer(const LayerData& layer) {
    for (const std::vector<GridData>& row : layer.grid) {
        for (const GridData& cell : row) {
            if (cell.gid == 0) continue;
            const RefPtr<Sprite> sprite = _getSpriteFromPool();
            sprite->setTexture(_bkBatch->getTexture());
            sprite->setTextureRect(cell.textureRect);
            sprite->setPosition(_getTilePos(cell.column(), cell.row()));
            _bkBatch->addChild(sprite.get());
            // Ground layers may overlap in a cell. The multimap keeps each of their sprites, so
            // that all of them fade and return to the pool.
            _bkSprites.emplace(_keyOf(cell), sprite);
        }
    }
}

void BoardTiles::drawPiece(const GridData& cell, const std::string& image) {
    if (!isDrawn()) return;
    // The old sprite and scene leave the maps and go back before new ones are taken, so a cell has
    // at most one of each.
    if (const auto old = _colorSprites.extract(_keyOf(cell))) _recycleSpriteToPool(old.mapped());
    if (const auto old = _cellLayers.extract(_keyOf(cell))) _recycleCellQuiverToPool(old.mapped());
    _updateTileSprite(cell, image);
    _updateTileQuiver(cell, image);
}

void BoardTiles::_updateTileSprite(const GridData& cell, const std::string& image) {
    engine::SpriteFrame* frame = engine::SpriteFrameCache::get().getFrame(image);
    if (!frame) {
        // clear doesn't reset this flag, so just the first miss in this object's life is logged.
        if (!std::exchange(_missesFrames, true))
            base::log::warning(LogTag, "No sheet has the piece \"%s\".", image.c_str());
        return;
    }
    // One batch for each image, made with its first piece. The entry is already in the map when
    // the name is built, so size() - 1 counts from 0: the first batch is color_batch_0.
    RefPtr<SpriteBatchNode>& batch = _colorBatches[image];
    if (!batch) {
        batch = SpriteBatchNode::createWithTexture(frame->getTexture(), BatchCapacity);
        _bkBatch->getParent()->addChild(batch.get(), 0, "color_batch_" + std::to_string(_colorBatches.size() - 1));
    }
    const RefPtr<Sprite> sprite = _getSpriteFromPool();
    sprite->setSpriteFrame(frame);
    sprite->setPosition(getPlaceOf(cell));
    batch->addChild(sprite.get(), 0, image);
    _colorSprites[_keyOf(cell)] = sprite;
}

void BoardTiles::_updateTileQuiver(const GridData& cell, const std::string& image) {
    const RefPtr<QuiverLayer> layer = _getCellQuiverFromPool();
    if (!layer) return;
    layer->setPosition(getPlaceOf(cell));
    layer->setContentSize(_tileSize);
    layer->setVisible(false);
    _bkBatch->getParent()->addChild(layer.get(), LightZ);
    setPieceVariables(layer->getQuiverVornManager(), image);
    if (_colorSprites.contains(_keyOf(cell)))
        layer->runBehaviacWhitFunName("更新色块纹理");  // else it would complain too
    _cellLayers[_keyOf(cell)] = layer;
}

// ---- Taking down

void BoardTiles::clear() {
    _grown = _litUp = nullptr;
    for (const auto& [key, layer] : std::exchange(_cellLayers, {})) _recycleCellQuiverToPool(layer);
    for (const auto& [key, sprite] : std::exchange(_colorSprites, {})) _recycleSpriteToPool(sprite);
    for (const auto& [key, sprite] : std::exchange(_bkSprites, {})) _recycleSpriteToPool(sprite);
    for (const auto& [image, batch] : std::exchange(_colorBatches, {})) batch->removeFromParent();
    // Goes last: the ground sprites hung in it, and the jobs of growIn and lightUp are scheduled
    // on it.
    if (const auto batch = std::exchange(_bkBatch, nullptr)) batch->removeFromParent();
}

/// It comes back as good as new, also out of the middle of a fade.
void BoardTiles::_recycleSpriteToPool(const RefPtr<Sprite>& sprite) {
    sprite->removeFromParent();
    sprite->setOpacity(255);
    sprite->setVisible(true);
    sprite->setName("");
    _spritePool.giveBack(sprite);
}

/// A clean-up would end its scripts for good.
void BoardTiles::_recycleCellQuiverToPool(const RefPtr<QuiverLayer>& layer) {
    layer->registerOnNotify(nullptr);
    layer->stopAllBehaviacs();
    layer->removeFromParent(false);
    _cellLayerPool.giveBack(layer);
}

void BoardTiles::hide() {
    for (const auto& [key, sprite] : _bkSprites) sprite->setVisible(false);
    for (const auto& [key, sprite] : _colorSprites) sprite->setVisible(false);
    for (const auto& [key, layer] : _cellLayers) layer->setVisible(false);
}

void BoardTiles::fadeAway() {
    for (const auto& [key, sprite] : _bkSprites) fadeOut(*sprite);
    for (const auto& [key, sprite] : _colorSprites) fadeOut(*sprite);
    for (const auto& [key, layer] : _cellLayers) layer->setVisible(false);
}

// ---- Growing in

void BoardTiles::growIn(Callback done) {
    // done must hold a function, because isGrowing goes by it. The board has to be hidden
    // beforehand, as fadeIn skips visible sprites.
    _grown = std::move(done);
    _growStep = 0;
    const auto step = [this](float) {
        _showDiagonalTiles(_growStep);
        // With 3 columns and 2 rows the last diagonal is 3: steps 0 to 3 show one each, and the
        // fourth finds 3 >= 3 and finishes with nothing left to show.
        if (_growStep++ >= _getLastDiagonal()) finishGrowing();
    };
    _bkBatch->schedule(step, GrowJob, GrowInterval);
}

void BoardTiles::finishGrowing() {
    if (!isGrowing()) return;
    _bkBatch->unschedule(GrowJob);
    while (_growStep <= _getLastDiagonal()) _showDiagonalTiles(_growStep++);
    // Emptied before the call, so the callback finds isGrowing false and may start another growth.
    tell(std::exchange(_grown, nullptr));
}

// The key splits back into row and column: with 4 columns, key 5 is row 1, column 1, thus diagonal
// 2.
void BoardTiles::_showDiagonalTiles(int diagonal) {
    const auto show = [&](const auto& sprites) {
        for (const auto& [key, sprite] : sprites)
            if (key / _columns + key % _columns == diagonal) fadeIn(*sprite);
    };
    show(_bkSprites);
    show(_colorSprites);
}

// ---- Lighting up

void BoardTiles::lightUp(Callback done) {
    if (_cellLayers.empty()) return done();
    _litUp = std::move(done);
    _unlitPieces = _cellLayers.size();

    std::map<int, std::vector<RefPtr<QuiverLayer>>> waves;
    // Counts from the lower left: on a 4 by 4 board key 12 (row 3, column 0) is in wave 0 and key
    // 3 (row 0, column 3) in wave 6. The map sorts the waves, and a diagonal without pieces has no
    // entry and costs no delay.
    for (const auto& [key, layer] : _cellLayers) waves[key % _columns + _rows - 1 - key / _columns].push_back(layer);
    float delay = 0;
    for (const auto& [diagonal, layers] : waves) {
        // The job holds its own references, since waves is gone by the time it runs.
        const auto wave = [this, layers = layers](float) {
            for (const auto& layer : layers) _lightUpPiece(*layer);
        };
        _bkBatch->scheduleOnce(wave, base::format("diagonal_anim_%d", diagonal), delay);
        delay += WaveInterval;
    }
}

void BoardTiles::_lightUpPiece(QuiverLayer& layer) {
    layer.registerOnNotify(on("拼图完成动画播放结束", [this, &layer] { _onPieceLit(layer); }));
    layer.setVisible(true);
    layer.runBehaviacWhitFunName("拼图完成动画");
}

// The listener goes first, so a scene that reports twice is counted once. The last one to end
// empties _litUp before telling it.
void BoardTiles::_onPieceLit(QuiverLayer& layer) {
    layer.registerOnNotify(nullptr);
    layer.setVisible(false);
    if (--_unlitPieces == 0) tell(std::exchange(_litUp, nullptr));
}

}  // namespace ns_JigsawPlay
