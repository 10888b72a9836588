#include "deruvo/model/BoardModel.h"

// Which cells and gems belong together.

namespace Vellora {

namespace {

template <class Visit>
void visitNineGrid(const BoardModel& board, int index, Visit visit) {
    const int row = board.indexToRow(index);
    const int col = board.indexToCol(index);
    for (int r = row - 1; r <= row + 1; ++r)
        for (int c = col - 1; c <= col + 1; ++c)
            if (const int neighbor = board.rowColToIndex(r, c); neighbor >= 0) visit(neighbor);
}

/// `start` and every cell that belongs and is reached from it over cells that belong.
template <class Belongs>
std::set<int> spread(const BoardModel& board, int start, Belongs belongs) {
    std::vector<bool> seen(size_t(board.getBoardCellCount()));
    seen[size_t(start)] = true;
    std::vector<int> found{start};
    for (size_t next = 0; next < found.size(); ++next)
        visitNineGrid(board, found[next], [&](int neighbor) {
            if (seen[size_t(neighbor)]) return;
            seen[size_t(neighbor)] = true;
            if (belongs(neighbor)) found.push_back(neighbor);
        });
    return {found.begin(), found.end()};
}

}  // namespace

std::set<int> BoardModel::calculateConnectedGems(int index) const {
    if (!isCellOccupied(index)) return {};
    if (isSlotIndex(index)) return connectedSlots(index);
    const int color = getGemColor(index);
    return spread(*this, index, [&](int i) { return getGemColor(i) == color && isCellSelectable(i); });
}

std::set<int> BoardModel::connectedSlots(int index) const {
    // The strip is one line, also across the ends of its rows.
    const int color = getGemColor(index);
    std::set<int> group{index};
    for (int i = index - 1; isSlotIndex(i) && getGemColor(i) == color; --i) group.insert(i);
    for (int i = index + 1; isSlotIndex(i) && getGemColor(i) == color; ++i) group.insert(i);
    return group;
}

std::set<int> BoardModel::calculateConnectedEmptyCells(int start, int color) const {
    const auto isFree = [&](int i) { return !isCellOccupied(i) && getCellColor(i) == color; };
    if (!isBoardIndex(start) || !isFree(start)) return {};
    return spread(*this, start, isFree);
}

std::vector<int> BoardModel::getNineGridNeighbors(int index) const {
    std::vector<int> neighbors;
    if (isBoardIndex(index)) visitNineGrid(*this, index, [&](int neighbor) { neighbors.push_back(neighbor); });
    return neighbors;
}

}  // namespace Vellora
