#pragma once

#include <map>

#include "JigsawGame/model/BoardData.h"
#include "JigsawGame/views/Pool.h"
#include "JigsawGame/views/SceneTalk.h"
#include "engine/sprites/Sprite.h"
#include "engine/sprites/SpriteBatchNode.h"

namespace ns_JigsawPlay {

/// The nodes of a board: sprites for its ground and its pieces, and for each piece a hidden scene that can light up.
/// Sprites and scenes are used again from one board to the next.
class BoardTiles {
public:
    BoardTiles();
    ~BoardTiles() { clear(); }

    /// Begins a board around the middle of the parent, without a ground when that has no atlas. False, and no board,
    /// for a picture that couldn't be read.
    bool drawGround(const BoardData& board, engine::Node& parent);
    /// In place of the piece that the cell has.
    void drawPiece(const GridData& cell, const std::string& image);
    /// Also ends what was begun below, without its callback.
    void clear();

    bool isDrawn() const { return _bkBatch && _bkBatch->getParent(); }
    bool hasGround() const { return isDrawn() && _bkBatch->getTexture(); }

    // ---- Of a drawn board

    /// In the parent's space: the middle of a cell, and the place of a text in the ground's lowest row.
    engine::Vec2 getPlaceOf(const GridData& cell) const;
    engine::Vec2 getTextPlace() const { return _textPlace; }
    const engine::Size& getTileSize() const { return _tileSize; }

    void hide();
    void fadeAway();
    /// Shows a hidden board diagonal by diagonal, from the upper left.
    void growIn(Callback done);
    /// Shows the rest at once and tells of the end, when the board is growing in.
    void finishGrowing();
    bool isGrowing() const { return _grown != nullptr; }
    /// Lets the pieces flash in waves from the lower left. `done` comes when all that began have ended.
    void lightUp(Callback done);

private:
    int _keyOf(const GridData& cell) const { return cell.row() * _columns + cell.column(); }
    engine::Vec2 _getTilePos(int column, int row) const;
    void _drawBkLayer(const LayerData& layer);
    void _updateTileSprite(const GridData& cell, const std::string& image);
    void _updateTileQuiver(const GridData& cell, const std::string& image);
    engine::RefPtr<engine::Sprite> _getSpriteFromPool() { return _spritePool.take(); }
    engine::RefPtr<QuiverLayer> _getCellQuiverFromPool() { return _cellLayerPool.take(); }
    void _recycleSpriteToPool(const engine::RefPtr<engine::Sprite>& sprite);
    void _recycleCellQuiverToPool(const engine::RefPtr<QuiverLayer>& layer);

    int _getLastDiagonal() const { return _columns + _rows - 2; }
    void _showDiagonalTiles(int diagonal);
    void _lightUpPiece(QuiverLayer& layer);
    void _onPieceLit(QuiverLayer& layer);

    Pool<engine::Sprite> _spritePool;
    Pool<QuiverLayer> _cellLayerPool;
    bool _missesFrames = false;  ///< The log has heard of it.

    int _columns = 0, _rows = 0;
    engine::Size _tileSize;
    engine::Vec2 _textPlace;
    engine::RefPtr<engine::SpriteBatchNode> _bkBatch;  ///< Also holds the jobs.
    std::map<std::string, engine::RefPtr<engine::SpriteBatchNode>> _colorBatches;
    // By row * columns + column.
    std::multimap<int, engine::RefPtr<engine::Sprite>> _bkSprites;
    std::map<int, engine::RefPtr<engine::Sprite>> _colorSprites;
    std::map<int, engine::RefPtr<QuiverLayer>> _cellLayers;

    int _growStep = 0;
    size_t _unlitPieces = 0;
    Callback _grown, _litUp;
};

}  // namespace ns_JigsawPlay
