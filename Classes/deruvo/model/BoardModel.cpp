#include "deruvo/model/BoardModel.h"

#include "deruvo/data/GlobalConfig.h"

namespace Vellora {

void BoardModel::reset() {
    _selectedCells.clear();
    _cells.clear();
    _rows = _cols = 0;
    _slotCapacity = _visuallyUnlockedSlotCount = _targetSlotCapacity = 0;
    _maxSlotRows = 5;
}

void BoardModel::initializeFromLevelData(const LevelData& level) {
    reset();
    _isHard = level.isAdvanced;
    _cols = std::clamp(level.columns, 0, MaxBoardSide);
    _rows = std::clamp(level.rows, 0, MaxBoardSide);
    const int mostRows = GlobalConfig::getMostSlotRows();
    _maxSlotRows = level.slotCapacity < 1 ? mostRows : std::min(mostRows, level.slotCapacity);
    _slotCapacity = _visuallyUnlockedSlotCount = SlotsPerRow;

    _cells.resize(size_t(getBoardCellCount() + _slotCapacity));
    for (const auto& cell : level.cells) {
        const int index = rowColToIndex(cell.row, cell.col);
        if (index < 0) continue;
        _cells[size_t(index)] = cell;
        _cells[size_t(index)].state = cell.gemColor < 0 ? PieceState::Empty : calculateToState(index, cell.gemColor);
    }
    for (size_t i = size_t(getBoardCellCount()); i < _cells.size(); ++i) _cells[i].gemColor = -1;
    prepareSlots();
}

void BoardModel::restoreBoardState(const std::vector<int>& gems, int slotCapacity) {
    _slotCapacity = std::clamp(slotCapacity, 0, getMaxSlotCapacity());
    _visuallyUnlockedSlotCount = _targetSlotCapacity = _slotCapacity;
    _cells.resize(size_t(getBoardCellCount() + _slotCapacity));
    for (size_t i = 0; i < std::min(gems.size(), _cells.size()); ++i) setGem(int(i), std::max(gems[i], -1));
    for (size_t i = std::max(gems.size(), size_t(getBoardCellCount())); i < _cells.size(); ++i) setGem(int(i), -1);
    prepareSlots();
    notifyStateChanged({{}, "board_restored"});
}

void BoardModel::prepareSlots() {
    for (int position = 0; position < _slotCapacity; ++position) {
        CellData& slot = _cells[size_t(getBoardCellCount() + position)];
        slot.col = position;
        slot.row = -1;
    }
}

void BoardModel::subscribeBoardStateChanged(const void* owner, BoardStateHandler handler) {
    _subscribers.add(owner, std::move(handler));
}

int BoardModel::rowColToIndex(int row, int col) const {
    return row >= 0 && row < _rows && col >= 0 && col < _cols ? row * _cols + col : -1;
}

int BoardModel::getSlotIndex(int position) const {
    return position >= 0 && position < _slotCapacity ? getBoardCellCount() + position : -1;
}

int BoardModel::indexOf(const PieceChange& change) const {
    return change.row >= 0 ? rowColToIndex(change.row, change.col) : getSlotIndex(change.col);
}

const CellData& BoardModel::getCell(int index) const {
    static const CellData none;
    return index >= 0 && size_t(index) < _cells.size() ? _cells[size_t(index)] : none;
}

std::vector<int> BoardModel::getGridData() const {
    std::vector<int> colors;
    colors.reserve(_cells.size());
    for (const auto& cell : _cells) colors.push_back(cell.gemColor);
    return colors;
}

std::vector<int> BoardModel::getCellColors() const {
    std::vector<int> colors;
    colors.reserve(size_t(getBoardCellCount()));
    for (int i = 0; i < getBoardCellCount(); ++i) colors.push_back(getCellColor(i));
    return colors;
}

bool BoardModel::isAllGemsCorrectlyPlaced() const {
    for (int i = 0; i < getBoardCellCount(); ++i)
        if (getCellColor(i) >= 0 && getGemColor(i) != getCellColor(i)) return false;
    return true;
}

PieceState BoardModel::calculateToState(int index, int gemColor) const {
    if (!isValidIndex(index)) return PieceState::Empty;
    const bool isHome = isBoardIndex(index) && gemColor >= 0 && gemColor == getCellColor(index);
    return isHome ? PieceState::Correct : PieceState::Wrong;
}

PieceChange BoardModel::createPieceChange(int index, PieceState from, PieceState to) const {
    return {indexToRow(index), isSlotIndex(index) ? getSlotPosition(index) : indexToCol(index), from, to};
}

PieceChange BoardModel::setState(int index, PieceState state) {
    return createPieceChange(index, std::exchange(_cells[size_t(index)].state, state), state);
}

PieceChange BoardModel::setGem(int index, int color) {
    _cells[size_t(index)].gemColor = color;
    return setState(index, color < 0 ? PieceState::Empty : calculateToState(index, color));
}

void BoardModel::movePiece(int from, int to) {
    if (!isValidIndex(from) || !isValidIndex(to) || from == to) return;
    const int color = getGemColor(from);
    _selectedCells.erase(from);
    _selectedCells.erase(to);
    const auto left = setGem(from, -1);
    auto arrived = setGem(to, color);
    arrived.from = PieceState::Empty;
    notifyStateChanged({{left, arrived}, {}});
}

void BoardModel::removePiece(int index) {
    if (!isValidIndex(index)) return;
    _selectedCells.erase(index);
    notifyStateChanged({{setGem(index, -1)}, {}});
}

void BoardModel::swapPieces(int a, int b) {
    if (!isValidIndex(a) || !isValidIndex(b)) return;
    const int colorOfA = getGemColor(a);
    const auto first = setGem(a, getGemColor(b));
    const auto second = setGem(b, colorOfA);
    notifyStateChanged({{first, second}, {}});
}

void BoardModel::createGem(int index, int, int color) {
    if (!isValidIndex(index)) return;
    auto change = setGem(index, color);
    change.from = PieceState::Empty;
    notifyStateChanged({{change}, {}});
}

void BoardModel::setGemDisabled(int index, bool disabled) {
    const auto state = disabled ? PieceState::Disabled : PieceState::Wrong;
    if (!isValidIndex(index) || getCell(index).state == state) return;
    if (disabled) _selectedCells.erase(index);
    notifyStateChanged({{setState(index, state)}, {}});
}

void BoardModel::moveGemData(int from, int to) {
    if (from < 0 || to < 0 || from >= getCellCount() || to >= getCellCount()) return;
    _cells[size_t(to)].gemColor = std::exchange(_cells[size_t(from)].gemColor, -1);
}

}  // namespace Vellora
