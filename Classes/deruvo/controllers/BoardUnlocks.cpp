#include "deruvo/controllers/BoardController.h"
#include "deruvo/controllers/interfaces/IBoardView.h"
#include "deruvo/controllers/interfaces/IGameController.h"
#include "deruvo/data/GlobalConfig.h"
#include "deruvo/model/BoardModel.h"
#include "deruvo/model/IGameModel.h"
#include "engine/scheduler/Scheduler.h"

// What follows from the board's changes: finished colours flash, and the strip grows.

namespace Vellora {

namespace {

/// All cells of a colour. None when one of them lacks its gem.
std::vector<int> findFinishedCells(const BoardModel& board, int color) {
    std::vector<int> cells;
    for (int i = 0; i < board.getBoardCellCount(); ++i) {
        if (board.getCellColor(i) != color) continue;
        if (board.getCell(i).state != PieceState::Correct) return {};
        cells.push_back(i);
    }
    return cells;
}

}  // namespace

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
    if (isSomethingFinished) _schedulePartialCompleteCheck();
}

void BoardController::_schedulePartialCompleteCheck() {
    const auto* node = _view ? _view->getBoardNode() : nullptr;
    // A check that is on its way will see the new colours too.
    if (!node || _scheduler->isScheduled(node, "partialComplete_delayed")) return;
    const auto check = [this, token = _moveGeneration.token()](float) {
        if (token.isCurrent()) _processCompletedColors();
    };
    _scheduler->scheduleOnce(check, node, "partialComplete_delayed", 1.0f);
}

void BoardController::_processCompletedColors() {
    _dueColors.merge(std::exchange(_completedColorCandidates, {}));
    flashLandedColors();
}

void BoardController::flashLandedColors() {
    const auto& board = *getBoardModelImpl();
    std::vector<int> finished, anchors;
    for (const int color : std::exchange(_dueColors, {})) {
        const std::vector<int> cells = findFinishedCells(board, color);
        if (cells.empty()) continue;
        const auto isUnderWay = [this](int index) { return _inFlightGems.contains(index); };
        if (std::any_of(cells.begin(), cells.end(), isUnderWay)) {
            _dueColors.insert(color);
            continue;
        }
        finished.insert(finished.end(), cells.begin(), cells.end());
        const auto last = _lastCompletingCell.extract(color);
        anchors.push_back(last ? last.mapped() : cells.back());
    }
    // All at once, since a second flash would end the first.
    if (!finished.empty()) _view->playPartialCompleteEffect(finished, true, nullptr, 0.6f);
    for (const int anchor : anchors) _handleColorMatchUnlock(board, anchor);
    if (!_dueColors.empty()) runLater("partialComplete_landing", 0, [this] { flashLandedColors(); });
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
