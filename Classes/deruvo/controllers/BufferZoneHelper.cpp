#include "deruvo/controllers/BufferZoneHelper.h"

#include <algorithm>

#include "base/Log.h"
#include "deruvo/controllers/interfaces/IBoardView.h"
#include "deruvo/data/Outside.h"
#include "deruvo/model/BoardModel.h"
#include "deruvo/model/IGameModel.h"

namespace Vellora {

namespace {

const std::string slideSound = "Gem_store_move";

}  // namespace

void BufferZoneHelper::compactBufferZone(IGameModel* game, IBoardView* view, std::set<int>& selected, int* anchor) {
    if (!game) base::log::warning("puzzle", "BufferZoneHelper::compactBufferZone - GameModel is null");
    auto* board = getBoardOf(game);
    if (!board) return;
    const auto moves = compactSlots(*board, selected);
    if (moves.empty()) return;

    const auto moved = std::ranges::find(moves, anchor ? *anchor : -1, &MoveOp::from);
    if (moved != moves.end()) *anchor = moved->to;
    for (const auto& [from, to] : moves) {
        if (!view) break;
        IBoardView::Done landed;
        // The group may have been put down or sent away by the time the gem arrives.
        if (selected.contains(to))
            landed = [view, board, to = to] {
                if (board->getCell(to).state == PieceState::Selected)
                    view->updateSelection(to, true);
                else
                    view->ensureGemVisible(to);
            };
        view->playMoveAnim(from, to, landed, false);
    }
    Outside::get().playSound(slideSound);
}

void BufferZoneHelper::sortBufferZoneByColor(IGameModel* game, IBoardView* view) {
    auto* board = getBoardOf(game);
    if (!board) return;
    const auto moves = sortSlotsByColor(*board);
    if (moves.empty()) return;
    if (view) {
        relocateGems(*view, moves, board->getCellCount());
        for (const auto& move : moves) view->playMoveAnim(move.to, move.to, nullptr, false);
    }
    Outside::get().playSound(slideSound);
}

void BufferZoneHelper::relocateGems(IBoardView& view, const std::vector<MoveOp>& shifts, int firstFreeKey) {
    // In two steps, so that no two gems are known under one index.
    int key = firstFreeKey;
    for (const auto& shift : shifts) view.preRelocateGemNode(shift.from, key++);
    key = firstFreeKey;
    for (const auto& shift : shifts) view.preRelocateGemNode(key++, shift.to);
}

}  // namespace Vellora
