#pragma once

#include "JigsawGame/views/BoardTiles.h"
#include "JigsawGame/views/IJigsaw.h"

namespace ns_JigsawPlay {

/// Leads the board through its steps: a piece flies in; after the last one the pieces light up, the finished picture is
/// shown, and the next board grows in.
class Jigsaw final : public IJigsaw {
public:
    static Jigsaw* create() { return new Jigsaw; }
    bool initUI() { return true; }

    void setShowNode(engine::Node* node) override { _showNode = node; }
    void setLevelRange(int start, int end) override;
    void show(const BoardData& board, int progress, JigsawCellConfig* cells, int totalCellCount, const JigsawItem& item,
              const std::string& date) override;
    void setDate(const std::string& date) override { _date = date; }
    void removeUI() override;

    void onMsg_addJigsawCell(bool justCompleted, JigsawCellConfig* cells) override;
    void onMsg_jigsawFull(const std::string& fullImage) override;

    void setCB_JigsawAnimationCompleted(Callback callback) override { _cbJigsawAnimationCompleted = callback; }
    void setCB_JigsawCompleted(Callback callback) override { _cbJigsawCompleted = callback; }
    void setCB_animationComplete(Callback callback) override { _cbAnimationComplete = callback; }
    void setCB_RewardAnimationCompleted(Callback callback) override { _cbRewardAnimationCompleted = callback; }
    void setCB_SwitchJigsaw(Callback callback) override { _cbSwitchJigsaw = callback; }

private:
    Jigsaw();

    bool _hasBoard() const { return _tiles.isDrawn() && !_pieces.empty(); }
    void _clear();
    void _drawColorLayer(int progress, JigsawCellConfig& cells);
    bool _initCellNextLayer();
    void _setNextTargetCell();
    void _setLevelRangeText();
    void _loadTileMap();
    void _onGrown();

    void _processNextCellAnimation(bool justCompleted, JigsawCellConfig& cells);
    void _getNextFillCoord() { _nextCell = std::min(_nextCell + 1, _pieces.size() - 1); }
    bool _initCellLayer(bool isLast);
    void _placeCurrentCell();
    void _onLanded(bool isLast);
    void _deruvoFullAnimation();
    void _initBoardLayer();
    void _onRewardShown();

    engine::WeakPtr<engine::Node> _showNode;
    BoardTiles _tiles;
    ScenePopup _markLayer, _levelRangeLayer, _collectLayer, _rewardLayer;

    JigsawItem _item;
    std::string _date;
    int _startLevel = 0, _endLevel = 0;
    std::vector<GridData> _pieces;  ///< In the order in which they are won.
    size_t _nextCell = 0;           ///< Of the pieces. Stays on the last one.
    GridData _currentCell;          ///< The one that flies, and its frame.
    std::string _currentImage;

    bool _boardShown = false;
    bool _jigsawFull = false;  ///< Until the finished picture has gone.

    Callback _cbJigsawAnimationCompleted, _cbJigsawCompleted, _cbAnimationComplete, _cbRewardAnimationCompleted,
        _cbSwitchJigsaw;
};

}  // namespace ns_JigsawPlay
