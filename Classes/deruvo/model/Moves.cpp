#include "deruvo/model/Moves.h"

#include <map>
#include <numeric>

#include "deruvo/model/BoardModel.h"
#include "deruvo/model/BoardPrioritySorter.h"

namespace Vellora {

namespace {

/// A held gem puts itself down and leaves the group.
void place(BoardModel& board, std::set<int>& selected, MoveOp move) {
    board.setGemSelectedSilent(move.from, false);
    selected.erase(move.from);
    board.movePiece(move.from, move.to);
}

/// A parked gem changes its slot; when it is held, it stays so.
void shift(BoardModel& board, std::set<int>& selected, MoveOp move) {
    const bool isHeld = selected.erase(move.from) > 0;
    if (isHeld) board.setGemSelectedSilent(move.from, false);
    board.movePiece(move.from, move.to);
    if (!isHeld) return;
    selected.insert(move.to);
    board.setGemSelectedSilent(move.to, true);
}

/// The slot position right of the last gem of this colour, or -1 without one.
int endOfRun(const BoardModel& board, int color) {
    for (int position = board.getSlotCapacity() - 1; position >= 0; --position)
        if (board.getSlotGemColor(position) == color) return position + 1;
    return -1;
}

}  // namespace

int getGroupColor(const BoardModel& board, const std::set<int>& selected) {
    return selected.empty() ? -1 : board.getGemColor(*selected.begin());
}

std::vector<MoveOp> moveGroupToBoard(BoardModel& board, std::set<int>& selected, int anchor, int target) {
    const int color = getGroupColor(board, selected);
    if (color < 0) return {};
    const auto cells = BoardPrioritySorter::sort(&board, board.calculateConnectedEmptyCells(target, color), target);
    auto gems = BoardPrioritySorter::sort(&board, selected, anchor);
    std::erase_if(gems, [&](int gem) { return board.getGemColor(gem) != color; });

    std::vector<MoveOp> moves;
    for (size_t i = 0; i < std::min(gems.size(), cells.size()); ++i) {
        moves.push_back({gems[i], cells[i]});
        place(board, selected, moves.back());
    }
    return moves;
}

Parking moveGroupToSlots(BoardModel& board, std::set<int>& selected, int anchor) {
    Parking parking;
    std::map<int, int> firstPlaces;  // Of shifted gems, by their place now.
    for (const int gem : BoardPrioritySorter::sort(&board, selected, anchor)) {
        const int free = board.findLeftmostEmptySlot();
        if (free < 0) break;
        const int beside = endOfRun(board, board.getGemColor(gem));
        const int position = beside >= 0 && beside < free ? beside : free;
        for (int p = free; p > position; --p) {
            const MoveOp step{board.getSlotIndex(p - 1), board.getSlotIndex(p)};
            shift(board, selected, step);
            const auto known = firstPlaces.extract(step.from);
            firstPlaces[step.to] = known ? known.mapped() : step.from;
        }
        parking.moves.push_back({gem, board.getSlotIndex(position)});
        place(board, selected, parking.moves.back());
    }
    for (const auto& [last, first] : firstPlaces) parking.shifts.push_back({first, last});
    std::sort(parking.shifts.begin(), parking.shifts.end(),
              [](const MoveOp& a, const MoveOp& b) { return a.from < b.from; });
    return parking;
}

std::vector<MoveOp> compactSlots(BoardModel& board, std::set<int>& selected) {
    std::vector<MoveOp> moves;
    int next = 0;
    for (int position = 0; position < board.getSlotCapacity(); ++position) {
        if (!board.isSlotOccupied(position)) continue;
        if (position != next) {
            moves.push_back({board.getSlotIndex(position), board.getSlotIndex(next)});
            shift(board, selected, moves.back());
        }
        ++next;
    }
    return moves;
}

std::vector<MoveOp> sortSlotsByColor(BoardModel& board) {
    int count = 0;
    while (board.isSlotOccupied(count)) ++count;
    std::vector<int> cameFrom(size_t(count), 0);
    std::iota(cameFrom.begin(), cameFrom.end(), 0);

    for (int k = 0; k + 1 < count; ++k) {
        int lowest = k;
        for (int p = k + 1; p < count; ++p)
            if (board.getSlotGemColor(p) < board.getSlotGemColor(lowest)) lowest = p;
        if (lowest == k) continue;
        board.swapPieces(board.getSlotIndex(k), board.getSlotIndex(lowest));
        std::swap(cameFrom[size_t(k)], cameFrom[size_t(lowest)]);
    }

    std::vector<MoveOp> moves;
    for (int p = 0; p < count; ++p)
        if (cameFrom[size_t(p)] != p) moves.push_back({board.getSlotIndex(cameFrom[size_t(p)]), board.getSlotIndex(p)});
    std::sort(moves.begin(), moves.end(), [](const MoveOp& a, const MoveOp& b) { return a.from < b.from; });
    return moves;
}

}  // namespace Vellora
