#pragma once

#include <optional>

#include "deruvo/controllers/interfaces/IBoardController.h"
#include "deruvo/controllers/interfaces/IBoardView.h"
#include "deruvo/controllers/interfaces/IGameHUDView.h"
#include "deruvo/controllers/interfaces/IGameView.h"
#include "deruvo/flow/GameController.h"
#include "deruvo/model/BoardModel.h"
#include "deruvo/model/IGameModel.h"
#include "engine/nodes/Node.h"
#include "levels/playing/Player.h"

namespace tests {

/// Where a finger meets a cell or slot of the level on screen.
inline engine::Vec2 placeOf(Vellora::GameController& game, int index) {
    const Vellora::BoardModel& board = *Vellora::getBoardOf(game.getModel());
    const Vellora::IGameView& view = *game.getView();
    if (!board.isBoardIndex(index)) {
        const engine::Node& anchor = *view.getGameHUDView()->getSlotAnchors().at(board.getSlotPosition(index));
        return anchor.convertToWorldSpace(anchor.getContentSize().asPoint() / 2);
    }
    engine::Rect cell;
    view.getBoardView()->getBoardGridCellWorldRect(board.indexToRow(index), board.indexToCol(index), &cell);
    return cell.center();
}

/// Where the plain player taps next. Nothing while gems fly, and once the level is over.
inline std::optional<engine::Vec2> nextTap(Vellora::GameController& game) {
    if (game.isGameEnded() || game.getBoardController()->hasInFlightGems() ||
        game.getView()->getBoardView()->isCellUnlockFlying())
        return std::nullopt;
    const int next = levels::nextTap(*Vellora::getBoardOf(game.getModel()));
    return next < 0 ? std::nullopt : std::optional(placeOf(game, next));
}

}  // namespace tests
