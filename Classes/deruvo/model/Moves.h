#pragma once

#include <set>
#include <vector>

/// The moves of the game, as changes of the board. Each answers what moved, so that a view can follow.
///
/// `selected` is the group that the player holds. Gems that find their place leave it; those that only shift stay in it
/// under their new index.
namespace Vellora {

class BoardModel;

struct MoveOp {
    int from = -1;
    int to = -1;
    friend bool operator==(const MoveOp&, const MoveOp&) = default;
};

/// Colour of the held gems, or -1.
int getGroupColor(const BoardModel& board, const std::set<int>& selected);

/// Sends the group to the empty cells of its colour around `target`, the nearest to `anchor` first. Surplus gems stay.
/// Nothing moves when the target is taken or wants another colour.
std::vector<MoveOp> moveGroupToBoard(BoardModel& board, std::set<int>& selected, int anchor, int target);

struct Parking {
    std::vector<MoveOp> moves;   ///< In the order in which the gems leave.
    std::vector<MoveOp> shifts;  ///< Parked gems that made room: first and last place, by first place.
};

/// Parks the group in the strip beside gems of its colour. What finds no slot stays.
Parking moveGroupToSlots(BoardModel& board, std::set<int>& selected, int anchor);

/// Closes the gaps between parked gems, from the left.
std::vector<MoveOp> compactSlots(BoardModel& board, std::set<int>& selected);

/// Orders the parked gems before the first gap by colour. Answers first and last place, by first place.
std::vector<MoveOp> sortSlotsByColor(BoardModel& board);

}  // namespace Vellora
