#include "levels/playing/Player.h"

#include <tuple>

#include "deruvo/model/BoardModel.h"

namespace levels {

using Vellora::BoardModel;
using Vellora::PieceState;

namespace {

struct Plan {
    int gem = -1;
    int target = -1;
    std::tuple<bool, int, bool> merit{};  ///< Goes home, so many gems, with none left over.
};

/// The empty regions of the board, each as one of its cells, its colour and its size.
struct Region {
    int cell;
    int color;
    int size;
};

std::vector<Region> findRegions(const BoardModel& board) {
    std::vector<Region> regions;
    std::set<int> seen;
    for (int i = 0; i < board.getBoardCellCount(); ++i) {
        const int color = board.getCellColor(i);
        if (color < 0 || board.isCellOccupied(i) || seen.contains(i)) continue;
        const auto cells = board.calculateConnectedEmptyCells(i, color);
        seen.insert(cells.begin(), cells.end());
        regions.push_back({i, color, int(cells.size())});
    }
    return regions;
}

Plan planFor(const BoardModel& board, const std::set<int>& group, const std::vector<Region>& regions) {
    const int gem = *group.begin();
    const int size = int(group.size());
    Plan best;
    for (const auto& region : regions) {
        if (region.color != board.getGemColor(gem)) continue;
        const std::tuple merit(true, std::min(size, region.size), size <= region.size);
        if (merit > best.merit) best = {gem, region.cell, merit};
    }
    if (best.gem >= 0 || !board.isBoardIndex(gem)) return best;

    int freeSlots = 0;
    for (int p = 0; p < board.getSlotCapacity(); ++p) freeSlots += !board.isSlotOccupied(p);
    if (freeSlots == 0) return {};
    const int parked = size <= freeSlots ? size : 1;  // One that doesn't fit is the last choice.
    return {gem, board.getSlotIndex(board.findLeftmostEmptySlot()), {false, parked, size <= freeSlots}};
}

}  // namespace

int nextTap(const BoardModel& board) {
    const auto regions = findRegions(board);
    std::set<int> seen;
    Plan best;
    int held = -1;
    for (int i = 0; board.isValidIndex(i); ++i) {
        if (board.getCell(i).state == PieceState::Selected && held < 0) held = i;
        if (!board.isCellSelectable(i) || seen.contains(i)) continue;
        const auto group = board.calculateConnectedGems(i);
        seen.insert(group.begin(), group.end());
        const Plan plan = planFor(board, group, regions);
        if (plan.gem >= 0 && (best.gem < 0 || plan.merit > best.merit)) best = plan;
    }
    if (best.gem < 0 || held < 0) return best.gem;
    if (board.getCell(best.gem).state == PieceState::Selected) return best.target;
    // With a group from the board in hand, a tap on the strip would park it: put it down first.
    return board.isSlotIndex(best.gem) && board.isBoardIndex(held) ? held : best.gem;
}

}  // namespace levels
