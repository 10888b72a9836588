#pragma once

#include <set>
#include <string>

#include "deruvo/data/LevelData.h"
#include "deruvo/model/SubscribeModel.h"

namespace Vellora {

/// One cell that changed.
struct PieceChange {
    int row = -1;  ///< -1 for a slot of the strip.
    int col = -1;  ///< For a slot its position.
    PieceState from = PieceState::Empty;
    PieceState to = PieceState::Empty;
};

/// Everything that one operation changed.
struct BoardStateChangedEvent {
    std::vector<PieceChange> changes;
    std::string type;  ///< Empty, "slot_expanded" or "board_restored".
};

/// The board of the level being played, with the buffer strip below it.
///
/// Every cell has one index: first the board's cells, row by row, then the slots of the strip. An index that names no
/// cell is harmless: questions answer -1 or false, changes do nothing.
class IBoardModel : public SubscribeModel {
public:
    using BoardStateHandler = Subscribers<BoardStateChangedEvent>::Handler;

    virtual void reset() = 0;
    /// The gem at `from` goes to `to`, which must be free.
    virtual void movePiece(int from, int to) = 0;
    virtual void removePiece(int index) = 0;
    virtual void swapPieces(int a, int b) = 0;

    /// Whether a gem lies there that the player may pick up.
    virtual bool isCellSelectable(int index) const = 0;
    /// The gem colours of all cells and slots; -1 for none.
    virtual std::vector<int> getGridData() const = 0;
    virtual void subscribeBoardStateChanged(const void* owner, BoardStateHandler handler) = 0;
    virtual void initializeFromLevelData(const LevelData& level) = 0;

    virtual int getGemColor(int index) const = 0;
    /// The colour that the cell wants.
    virtual int getCellColor(int index) const = 0;
    virtual std::vector<int> getCellColors() const = 0;
    virtual const CellData& getCell(int index) const = 0;
    virtual int indexToRow(int index) const = 0;
    virtual int indexToCol(int index) const = 0;
    virtual int rowColToIndex(int row, int col) const = 0;

    /// Locks a gem in place, or frees it. A freed gem counts as wrong until `setGemSelectedSilent` tells otherwise.
    virtual void setGemDisabled(int index, bool disabled) = 0;
    /// Whether the picture is finished. Gems in the strip don't matter.
    virtual bool isAllGemsCorrectlyPlaced() const = 0;
    /// The gems that a tap on this one picks up: those of its colour that touch, corners included.
    virtual std::set<int> calculateConnectedGems(int index) const = 0;
    /// "Hard" or "Normal".
    virtual std::string getDifficultyString() const = 0;

    virtual int getRows() const = 0;
    virtual int getCols() const = 0;
    virtual int getBoardCellCount() const = 0;
    /// Cells and slots.
    virtual int getCellCount() const = 0;
    virtual int getSlotCapacity() const = 0;
    virtual int getSlotCount() const = 0;
    /// Trails the capacity while the view still opens slots. No gem is sent to a slot that isn't drawn yet.
    virtual int getVisuallyUnlockedSlotCount() const = 0;
    /// What the strip is growing towards.
    virtual int getTargetSlotCapacity() const = 0;
    virtual void setTargetSlotCapacity(int capacity) = 0;
    virtual bool isSlotOccupied(int position) const = 0;
    virtual bool hasSlotGem(int position) const = 0;
    virtual const CellData& getSlotGem(int position) const = 0;

    /// Lays the gems of a saved board, with a strip of `slotCapacity` slots as far as the level allows.
    virtual void restoreBoardState(const std::vector<int>& gems, int slotCapacity) = 0;
    /// The strip never has more slots than this.
    virtual int getMaxSlotCapacity() const = 0;
};

}  // namespace Vellora
