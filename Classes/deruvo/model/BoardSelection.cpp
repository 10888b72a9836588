#include "deruvo/data/GlobalConfig.h"
#include "deruvo/model/BoardModel.h"

// The board's selection and the growth of its strip.

namespace Vellora {

bool BoardModel::isCellSelectable(int index) const {
    const auto state = getCell(index).state;
    return isCellOccupied(index) && (state == PieceState::Wrong || state == PieceState::Selected);
}

std::optional<PieceChange> BoardModel::changeSelection(int index, bool selected) {
    if (!isValidIndex(index)) return std::nullopt;
    const int gem = getGemColor(index);
    const auto state = selected ? PieceState::Selected : gem < 0 ? PieceState::Wrong : calculateToState(index, gem);
    if (getCell(index).state == state) return std::nullopt;
    if (selected)
        _selectedCells.insert(index);
    else
        _selectedCells.erase(index);
    return setState(index, state);
}

void BoardModel::setGemSelected(int index, bool selected) {
    if (const auto change = changeSelection(index, selected)) notifyStateChanged({{*change}, {}});
}

void BoardModel::setGemSelectedSilent(int index, bool selected) {
    changeSelection(index, selected);
}

void BoardModel::setGemsSelectedBatch(const std::set<int>& indices) {
    BoardStateChangedEvent event;
    for (const int index : indices)
        if (const auto change = changeSelection(index, true)) event.changes.push_back(*change);
    if (!event.changes.empty()) notifyStateChanged(event);
}

void BoardModel::clearSelection() {
    BoardStateChangedEvent event;
    for (const int index : std::set(_selectedCells))
        if (const auto change = changeSelection(index, false)) event.changes.push_back(*change);
    _selectedCells.clear();
    if (!event.changes.empty()) notifyStateChanged(event);
}

void BoardModel::setTargetSlotCapacity(int capacity) {
    constexpr int mostSlots = 60;
    _targetSlotCapacity = std::min(capacity, mostSlots);
}

bool BoardModel::hasSlotGem(int position) const {
    const int index = getBoardCellCount() + position;
    return index >= 0 && index < getCellCount() && getCell(index).gemColor >= 0;
}

int BoardModel::findLeftmostEmptySlot() const {
    const int open = _visuallyUnlockedSlotCount >= 1 ? _visuallyUnlockedSlotCount : _slotCapacity;
    for (int position = 0; position < std::min(open, _slotCapacity); ++position)
        if (!isSlotOccupied(position)) return position;
    return -1;
}

void BoardModel::expandSlot(int count) {
    const size_t before = _cells.size();
    _slotCapacity += count;
    _cells.resize(size_t(getBoardCellCount() + _slotCapacity));
    for (size_t i = before; i < _cells.size(); ++i) _cells[i].gemColor = -1;
    prepareSlots();
    notifyStateChanged({{}, "slot_expanded"});
}

bool BoardModel::tryExpandSlotOneRow() {
    if (!GlobalConfig::isSlotExpansionEnabledForCurrentLevel() || !canExpandSlot()) return false;
    expandSlot(SlotsPerRow);
    _visuallyUnlockedSlotCount = _slotCapacity;
    return true;
}

bool BoardModel::tryExpandSlotOneCell() {
    if (!GlobalConfig::isSlotExpansionEnabledForCurrentLevel() || !canExpandSlotCell()) return false;
    expandSlot(1);
    return true;
}

}  // namespace Vellora
