#include "deruvo/controllers/BoardController.h"
#include "deruvo/controllers/IBoardView.h"
#include "deruvo/controllers/IGameController.h"
#include "deruvo/data/GlobalConfig.h"
#include "deruvo/model/BoardModel.h"
#include "deruvo/model/IGameModel.h"
#include "engine/scheduler/Scheduler.h"

// What follows from the board's changes: finished colours flash, and the strip grows.

namespace Vellora {

void BoardController::onBoardStateChanged(const BoardStateChangedEvent& event) {
    const auto* board = getBoardModelImpl();
    bool isSomethingFinished = false;
    for (const auto& change : event.changes) {
        const int index = board->indexOf(change);
        if (index < 0) continue;
        if (change.to == PieceState::Selected || change.from == PieceState::Selected)
            updateViewSelection({index}, change.to == PieceState::Selected);
        if (change.to != PieceState::Correct || change.from == PieceState::Correct || !board->isCellOccupied(index))
            continue;
        _completedColorCandidates.insert(board->getGemColor(index));
        _lastCompletingCell[board->getGemColor(index)] = index;
        isSomethingFinished = true;
    }
    if (isSomethingFinished) _schedulePartialCompleteCheck(1);
}

void BoardController::_schedulePartialCompleteCheck(float delay) {
    const auto* node = _view ? _view->getBoardNode() : nullptr;
    // A check that is on its way will see the new colours too.
    if (!node || _scheduler->isScheduled(node, "partialComplete_delayed")) return;
    const auto check = [this, token = _moveGeneration.token()](float) {
        if (token.isCurrent()) _processCompletedColors();
    };
    _scheduler->scheduleOnce(check, node, "partialComplete_delayed", delay);
}

void BoardController::_processCompletedColors() {
    const auto& board = *getBoardModelImpl();
    for (const int color : std::exchange(_completedColorCandidates, {})) {
        std::vector<int> cells;
        for (int i = 0; i < board.getBoardCellCount(); ++i)
            if (board.getCellColor(i) == color) cells.push_back(i);
        const bool isComplete = std::all_of(
            cells.begin(), cells.end(), [&](int index) { return board.getCell(index).state == PieceState::Correct; });
        if (cells.empty() || !isComplete) continue;
        const bool isUnderWay =
            std::any_of(cells.begin(), cells.end(), [this](int index) { return _inFlightGems.contains(index); });
        if (isUnderWay) {
            // A finished board shines as a whole as soon as its last gem has landed.
            if (!board.isAllGemsCorrectlyPlaced()) _completedColorCandidates.insert(color);
            continue;
        }

        _view->playPartialCompleteEffect(cells, true, nullptr, 0.6f);
        const auto last = _lastCompletingCell.extract(color);
        _handleColorMatchUnlock(board, last ? last.mapped() : cells.back());
    }
    if (!_completedColorCandidates.empty()) _schedulePartialCompleteCheck(0);
}

void BoardController::_handleColorMatchUnlock(const BoardModel& board, int anchor) {
    if (GlobalConfig::slotUnlockMode != "ColorMatch" || !GlobalConfig::isSlotExpansionEnabledForCurrentLevel()) return;
    if (board.isAllGemsCorrectlyPlaced()) return;
    const int room = board.getMaxSlotCapacity() - std::max(board.getTargetSlotCapacity(), board.getSlotCapacity());
    const int count = std::min(GlobalConfig::colorMatchUnlockCells, room);
    if (count >= 1) _view->playColorMatchCellUnlock(board.getSlotCapacity() + count - SlotsPerRow, count, anchor);
}

void BoardController::handleSlotUnlockRequest() {
    if (_gameController && _gameController->isGameEnded()) return;
    if (_isSlotUnlockAdPending || !GlobalConfig::isSlotExpansionEnabledForCurrentLevel()) return;
    const auto* board = getBoardModelImpl();
    if (!board) return;
    if (!board->canExpandSlot()) {
        _view->playSlotUnlockAnim((board->getSlotCapacity() + SlotsPerRow - 1) / SlotsPerRow, nullptr);
        return;
    }
    if (GlobalConfig::slotUnlockMode == "ColorMatch" || !_gameController) return;
    _isSlotUnlockAdPending = true;
    _gameController->requestWatchAd("SlotUnlock", [this, token = _moveGeneration.token()](bool success) {
        if (token.isCurrent()) _onSlotUnlockAdResult(success);
    });
}

void BoardController::_onSlotUnlockAdResult(bool success) {
    auto* board = getBoardModelImpl();
    _isSlotUnlockAdPending = false;
    if (!success || !board) return;
    const int rows = (board->getSlotCapacity() + SlotsPerRow - 1) / SlotsPerRow;
    if (!board->tryExpandSlotOneRow()) return;
    _game->saveCurrentState();
    if (!_view) return;
    _isSlotUnlockAdPending = true;
    _view->playSlotUnlockAnim(rows, [this, token = _moveGeneration.token()] {
        if (token.isCurrent()) _isSlotUnlockAdPending = false;
    });
}

}  // namespace Vellora
