/*
 * Plays a level by taps. Each tap moves the held group to the strip or a cell, or else drops it
 * and perhaps picks up another; then finished blocks are followed by the next ones. hold and
 * release set _held and _anchor together with the board's selection, so the three agree.
 */
#include "levels/playing/Table.h"

#include "deruvo/model/Moves.h"

namespace levels {

Table::Table(const Vellora::LevelData& level) {
    _board.initializeFromLevelData(level);
    // Without blocks _block stays 0, which makes openNextBlocks do nothing.
    if (level.playMode != "Sequential") return;
    _block = 1;
    for (int i = 0; i < _board.getBoardCellCount(); ++i) {
        if (_board.getCellColor(i) < 0) continue;
        _lastBlock = std::max(_lastBlock, _board.getCell(i).blockId);
        if (_board.getCell(i).blockId > _block) _board.setGemDisabled(i, true);
    }
}

void Table::tap(int index) {
    const bool isHeldOnBoard = !_held.empty() && _board.isBoardIndex(*_held.begin());
    // The tapped slot may be full: one empty slot anywhere is enough to send a group from the
    // board to the strip.
    if (isHeldOnBoard && _board.isSlotIndex(index) && _board.findLeftmostEmptySlot() >= 0) {
        moveGroupToSlots(_board, _held, _anchor);
    } else if (!_held.empty() && !_board.isCellOccupied(index)) {
        moveGroupToBoard(_board, _held, _anchor, index);
        compactSlots(_board, _held);
    } else {
        // Asked before release, which empties _held.
        const bool putsDown = _held.contains(index);
        release();
        if (!putsDown && _board.isCellSelectable(index)) hold(index);
    }
    openNextBlocks();
}

void Table::hold(int index) {
    _held = _board.calculateConnectedGems(index);
    _anchor = index;
    _board.setGemsSelectedBatch(_held);
}

void Table::release() {
    _board.clearSelection();
    _held.clear();
    _anchor = -1;
}

void Table::openNextBlocks() {
    const auto isOpenCellWrong = [this](int i) {
        return _board.getCell(i).blockId == _block && _board.getCellColor(i) >= 0 &&
               _board.getGemColor(i) != _board.getCellColor(i);
    };
    // A block that is already right when it opens is passed at once, so one tap can open several.
    while (_block > 0 && _block < _lastBlock) {
        for (int i = 0; i < _board.getBoardCellCount(); ++i)
            if (isOpenCellWrong(i)) return;
        ++_block;
        for (int i = 0; i < _board.getBoardCellCount(); ++i) {
            if (_board.getCell(i).blockId != _block || _board.getCellColor(i) < 0) continue;
            _board.setGemDisabled(i, false);
            _board.setGemSelectedSilent(i, false);
        }
    }
}

}  // namespace levels
