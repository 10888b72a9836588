#pragma once

#include <optional>

#include "deruvo/model/IBoardModel.h"

namespace Vellora {

/// The one implementation of the board. What isn't in the interface serves moves, boosters and the selection.
class BoardModel : public IBoardModel {
public:
    BoardModel() = default;

    // Life of a level
    void reset() override;
    void initializeFromLevelData(const LevelData& level) override;
    void restoreBoardState(const std::vector<int>& gems, int slotCapacity) override;
    void subscribeBoardStateChanged(const void* owner, BoardStateHandler handler) override;

    // Indices
    int getRows() const override { return _rows; }
    int getCols() const override { return _cols; }
    int getBoardCellCount() const override { return _rows * _cols; }
    int getCellCount() const override { return int(_cells.size()); }
    bool isValidIndex(int index) const { return index >= 0 && index < getBoardCellCount() + _slotCapacity; }
    bool isBoardIndex(int index) const { return index >= 0 && index < getBoardCellCount(); }
    bool isSlotIndex(int index) const { return isValidIndex(index) && !isBoardIndex(index); }
    int indexToRow(int index) const override { return isBoardIndex(index) ? index / _cols : -1; }
    int indexToCol(int index) const override { return isBoardIndex(index) ? index % _cols : -1; }
    int rowColToIndex(int row, int col) const override;
    int getSlotIndex(int position) const;
    int getSlotPosition(int index) const { return isSlotIndex(index) ? index - getBoardCellCount() : -1; }
    /// The cell that a change speaks of, or -1.
    int indexOf(const PieceChange& change) const;

    // Cells
    const CellData& getCell(int index) const override;
    int getGemColor(int index) const override { return isValidIndex(index) ? getCell(index).gemColor : -1; }
    int getCellColor(int index) const override { return isValidIndex(index) ? getCell(index).cellColor : -1; }
    bool isCellOccupied(int index) const { return getGemColor(index) >= 0; }
    std::vector<int> getGridData() const override;
    std::vector<int> getCellColors() const override;
    std::string getDifficultyString() const override { return _isHard ? "Hard" : "Normal"; }
    bool isAllGemsCorrectlyPlaced() const override;
    /// The state that a gem of this colour earns there.
    PieceState calculateToState(int index, int gemColor) const;

    // Neighbours
    std::set<int> calculateConnectedGems(int index) const override;
    /// The empty cells of one colour that touch `start`, itself included; none when it doesn't qualify.
    std::set<int> calculateConnectedEmptyCells(int start, int color) const;
    /// The cell and the up to eight around it.
    std::vector<int> getNineGridNeighbors(int index) const;

    // Changes. Each tells the subscribers.
    void movePiece(int from, int to) override;
    void removePiece(int index) override;
    void swapPieces(int a, int b) override;
    /// Replaces a gem that is there. The second argument plays no part.
    void createGem(int index, int kind, int color);
    void setGemDisabled(int index, bool disabled) override;
    /// Moves the colour alone: no state changes and nobody is told.
    void moveGemData(int from, int to);
    /// Tells the subscribers of changes that were made silently.
    void notifyStateChanged(const BoardStateChangedEvent& event) const { _subscribers.publish(event); }
    /// One of them. Its place is -1, -1 for an index that isn't there.
    PieceChange createPieceChange(int index, PieceState from, PieceState to) const;

    // Selection
    bool isCellSelectable(int index) const override;
    void setGemSelected(int index, bool selected);
    void setGemSelectedSilent(int index, bool selected);
    void setGemsSelectedBatch(const std::set<int>& indices);
    void clearSelection();

    // Buffer strip
    int getSlotCapacity() const override { return _slotCapacity; }
    int getSlotCount() const override { return _slotCapacity; }
    int getMaxSlotRows() const { return _maxSlotRows; }
    int getMaxSlotCapacity() const override { return _maxSlotRows * SlotsPerRow; }
    int getVisuallyUnlockedSlotCount() const override { return _visuallyUnlockedSlotCount; }
    void setVisuallyUnlockedSlotCount(int count) { _visuallyUnlockedSlotCount = count; }
    int getTargetSlotCapacity() const override { return _targetSlotCapacity; }
    void setTargetSlotCapacity(int capacity) override;
    bool isSlotOccupied(int position) const override { return getSlotGemColor(position) >= 0; }
    bool hasSlotGem(int position) const override;
    const CellData& getSlotGem(int position) const override { return getCell(getBoardCellCount() + position); }
    int getSlotGemColor(int position) const { return getGemColor(getSlotIndex(position)); }
    /// Among the slots that are drawn; -1 when all are full.
    int findLeftmostEmptySlot() const;
    bool canExpandSlot() const { return _slotCapacity / SlotsPerRow < _maxSlotRows; }
    bool canExpandSlotCell() const { return _slotCapacity < getMaxSlotCapacity(); }
    void expandSlot(int count);
    bool tryExpandSlotOneRow();
    /// The new slot counts as drawn only when the caller says so.
    bool tryExpandSlotOneCell();

private:
    PieceChange setState(int index, PieceState state);
    PieceChange setGem(int index, int color);
    std::optional<PieceChange> changeSelection(int index, bool selected);
    std::set<int> connectedSlots(int index) const;
    void prepareSlots();

    std::vector<CellData> _cells;
    int _rows = 0;
    int _cols = 0;
    bool _isHard = false;
    int _slotCapacity = 0;
    int _maxSlotRows = 5;
    int _visuallyUnlockedSlotCount = 0;
    int _targetSlotCapacity = 0;
    std::set<int> _selectedCells;
    Subscribers<BoardStateChangedEvent> _subscribers{*this};
};

}  // namespace Vellora
