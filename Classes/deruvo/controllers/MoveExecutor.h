#pragma once

#include <functional>
#include <set>

#include "deruvo/controllers/MoveGeneration.h"

namespace Vellora {

class IBoardView;
class IGameModel;
struct LevelIdentity;

/// Carries out the player's two moves. The board changes at once; the gems then fly one after another.
///
/// Selection, anchor and the gems in flight belong to the caller and must live as long as the generation. Gems in
/// flight are noted under their old and new index until the last one has landed. The view may be null.
class MoveExecutor {
public:
    /// Fills the empty region of the group's colour around `target`. `onWin` is called, before the gems have landed,
    /// when that finishes the picture; its argument is empty.
    static void handleMoveToBoard(IGameModel* game, IBoardView* view, std::set<int>& selected, int& anchor, int target,
                                  const std::function<void(const LevelIdentity&)>& onWin, std::set<int>& inFlight,
                                  const MoveGeneration& generation);

    /// Parks the group in the strip, beside gems of its colour.
    static void handleMoveToSlot(IGameModel* game, IBoardView* view, std::set<int>& selected, int& anchor,
                                 std::set<int>& inFlight, const MoveGeneration& generation);
};

}  // namespace Vellora
