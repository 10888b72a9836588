#pragma once

#include <set>
#include <vector>

#include "deruvo/model/Moves.h"

namespace Vellora {

class IBoardView;
class IGameModel;

/// Keeps the buffer strip tidy, on the board and on screen. The view may be null.
class BufferZoneHelper {
public:
    /// Closes the gaps between parked gems. Those in `selected` stay selected, under their new index, and so does the
    /// one that was tapped.
    static void compactBufferZone(IGameModel* game, IBoardView* view, std::set<int>& selected, int* anchor = nullptr);

    /// Orders the parked gems before the first gap by colour.
    static void sortBufferZoneByColor(IGameModel* game, IBoardView* view);

    /// Tells the view where gems lie now that changed their slots, all at once. Nothing moves on screen yet.
    static void relocateGems(IBoardView& view, const std::vector<MoveOp>& shifts, int firstFreeKey);
};

}  // namespace Vellora
