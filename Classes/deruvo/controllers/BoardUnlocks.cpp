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
    if (!board) return;
    bool isSomethingRight = false;
    for (const auto& change : event.changes) {
        const int index = board->indexOf(change);
        if (index < 0) continue;
        if (change.to == PieceState::Selected || change.from == PieceState::Selected)
            updateViewSelection({index}, change.to == PieceState::Selected);
        if (change.to != PieceState::Correct || change.from == PieceState::Correct || !board->isCellOccupied(index))
            continue;
        noteFinishedColor(board->getGemColor(index), index);
        isSomethingRight = true;
    }
    if (isSomethingRight) _schedulePartialCompleteCheck();
}

void BoardController::noteFinishedColor(int color, int lastCell) {
    if (findFinishedCells(*getBoardModelImpl(), color).empty()) return;
    const auto [finished, isNew] = _finishedColors.try_emplace(color);
    finished->second.lastCell = lastCell;
    if (isNew) finished->second.places = earnPlaces();
}

int BoardController::earnPlaces() {
    if (GlobalConfig::slotUnlockMode != "ColorMatch" || !GlobalConfig::isSlotExpansionEnabledForCurrentLevel())
        return 0;
    BoardModel& board = *getBoardModelImpl();
    const int strip = std::max(board.getTargetSlotCapacity(), board.getSlotCapacity());
    const int places = std::min(GlobalConfig::colorMatchUnlockCells, board.getMaxSlotCapacity() - strip);
    if (places < 1 || board.isAllGemsCorrectlyPlaced()) return 0;
    board.setTargetSlotCapacity(strip + places);
    return places;
}

int BoardController::countPlacesToOpen() const {
    int places = 0;
    for (const auto& [color, finished] : _finishedColors) places += finished.places;
    return places;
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
    for (auto& [color, finished] : _finishedColors) finished.isDue = true;
    flashLandedColors();
}

void BoardController::flashLandedColors() {
    std::vector<int> landed, cells;
    bool isOneUnderWay = false;
    for (const auto& [color, finished] : _finishedColors) {
        if (!finished.isDue) continue;
        const std::vector<int> own = findFinishedCells(*getBoardModelImpl(), color);
        if (std::ranges::any_of(own, [this](int index) { return _inFlightGems.contains(index); })) {
            isOneUnderWay = true;
            continue;
        }
        landed.push_back(color);
        cells.insert(cells.end(), own.begin(), own.end());
    }
    // All at once, since a second flash would end the first.
    if (!cells.empty()) _view->playPartialCompleteEffect(cells, true, nullptr, 0.6f);
    for (const int color : landed) _handleColorMatchUnlock(_finishedColors.extract(color).mapped());
    if (isOneUnderWay) runLater("partialComplete_landing", 0, [this] { flashLandedColors(); });
}

void BoardController::_handleColorMatchUnlock(const FinishedColor& color) {
    const BoardModel& board = *getBoardModelImpl();
    if (color.places < 1 || board.isAllGemsCorrectlyPlaced()) return;
    const int first = board.getSlotCapacity() + color.places - SlotsPerRow;
    _view->playColorMatchCellUnlock(first, color.places, color.lastCell);
}

void BoardController::handleSlotUnlockRequest() {
    if (_gameController && _gameController->isGameEnded()) return;
    if (_isRowOpening || !GlobalConfig::isSlotExpansionEnabledForCurrentLevel()) return;
    const auto* board = getBoardModelImpl();
    if (!board) return;
    if (!board->canExpandSlot()) {
        const int rows = (board->getSlotCapacity() + SlotsPerRow - 1) / SlotsPerRow;
        if (_view) _view->playSlotUnlockAnim(rows, nullptr);
        return;
    }
    if (GlobalConfig::slotUnlockMode == "ColorMatch" || !_gameController) return;
    _gameController->requestWatchAd("SlotUnlock", [this, token = _moveGeneration.token()](bool success) {
        if (token.isCurrent()) _onSlotUnlockAdResult(success);
    });
}

void BoardController::_onSlotUnlockAdResult(bool success) {
    auto* board = getBoardModelImpl();
    if (!success || !board) return;
    const int rows = (board->getSlotCapacity() + SlotsPerRow - 1) / SlotsPerRow;
    if (!board->tryExpandSlotOneRow()) return;
    _game->saveCurrentState();
    if (!_view) return;
    _isRowOpening = true;
    _view->playSlotUnlockAnim(rows, [this, token = _moveGeneration.token()] {
        if (token.isCurrent()) _isRowOpening = false;
    });
}

}  // namespace Vellora
