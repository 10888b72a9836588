#include <cmath>

#include "deruvo/controllers/BoardController.h"
#include "deruvo/controllers/ChallengeAreaHelper.h"
#include "deruvo/controllers/interfaces/IBoardView.h"
#include "deruvo/controllers/interfaces/IGameController.h"
#include "deruvo/data/GlobalConfig.h"
#include "deruvo/model/BoardModel.h"

// What a tap means.

namespace Vellora {

void BoardController::handleGemInteraction(const std::vector<int>& candidates) {
    if (candidates.empty() || _isSkillExecuting || !getBoardModelImpl()) return;
    const bool allFly = std::all_of(candidates.begin(), candidates.end(),
                                    [this](int candidate) { return _inFlightGems.contains(candidate); });
    if (allFly && _selectedGroup.empty()) return;

    if (_propMode == Wand) return;  // It is dragged, not tapped.
    if (_propMode != None) return updatePropTarget(candidates[0]);
    if (_selectedGroup.empty())
        _handleInteraction_WithoutSelection(candidates);
    else
        _handleInteraction_WithSelection(candidates);
}

void BoardController::handleBlankClick() {
    // Keeps what the player holds; clears what only the board still takes for selected.
    if (_selectedGroup.empty() && _anchor == -1) _clearSelection();
}

void BoardController::_handleInteraction_WithoutSelection(const std::vector<int>& candidates) {
    for (const int candidate : candidates) {
        handleChallengeAreaClick(candidate);
        if (getBoardModelImpl()->isCellSelectable(candidate)) return selectByTap(candidate);
    }
    selectNearest(candidates[0]);
}

void BoardController::_handleInteraction_WithSelection(const std::vector<int>& candidates) {
    if (GlobalConfig::slotClickPriority == "宝石") {
        std::vector<int> slots;
        std::copy_if(candidates.begin(), candidates.end(), std::back_inserter(slots),
                     [this](int candidate) { return getBoardModelImpl()->isSlotIndex(candidate); });
        if (_trySwitchSelection(slots)) return;
    }
    const int source = *_selectedGroup.begin();
    if (_tryBufferShortcut(source, candidates) || _tryPlaceGem(source, candidates) || _trySwitchSelection(candidates))
        return;
    _handleNoPlacementTarget(candidates);
}

bool BoardController::_tryBufferShortcut(int source, const std::vector<int>& candidates) {
    const auto& board = *getBoardModelImpl();
    const bool meansStrip = std::any_of(candidates.begin(), candidates.end(),
                                        [&](int candidate) { return candidate >= board.getBoardCellCount(); });
    const int slot = board.findLeftmostEmptySlot();
    if (!board.isBoardIndex(source) || !meansStrip || slot < 0) return false;
    moveByTap(source, board.getSlotIndex(slot));
    return true;
}

bool BoardController::_tryPlaceGem(int source, const std::vector<int>& candidates) {
    const auto& board = *getBoardModelImpl();
    for (const int candidate : candidates) {
        handleChallengeAreaClick(candidate);
        // An occupied slot would stand for the strip; that case is `_tryBufferShortcut`'s.
        if (!board.isValidIndex(candidate) || board.isCellOccupied(candidate)) continue;
        if (!isMoveIntentValid(source, candidate, true)) continue;
        moveByTap(source, candidate);
        return true;
    }
    return false;
}

bool BoardController::_trySwitchSelection(const std::vector<int>& candidates) {
    for (const int candidate : candidates) {
        if (!_selectedGroup.contains(candidate) && candidate != _anchor &&
            !getBoardModelImpl()->isCellSelectable(candidate))
            continue;
        selectByTap(candidate);
        return true;
    }
    return false;
}

void BoardController::_handleNoPlacementTarget(const std::vector<int>& candidates) {
    if (selectNearest(candidates[0])) return;
    const auto& board = *getBoardModelImpl();
    const bool allAreHome = std::all_of(candidates.begin(), candidates.end(), [&](int candidate) {
        return board.isBoardIndex(candidate) && board.getCell(candidate).state == PieceState::Correct;
    });
    if (!allAreHome) _clearSelection();
}

void BoardController::moveByTap(int source, int target) {
    requestGemMove(source, target);
    notifyTutorialValidAction();
    if (_gameController && getBoardModelImpl()->isSlotIndex(target)) _gameController->onGemMovingToBuffer(source);
}

bool BoardController::isMoveIntentValid(int from, int to, bool allowed) const {
    const auto* board = getBoardModelImpl();
    if (!allowed || !board || (board->isSlotIndex(from) && board->isSlotIndex(to))) return false;
    return !board->isBoardIndex(to) || board->getGemColor(from) == board->getCellColor(to);
}

bool BoardController::selectNearest(int index) {
    // Where taps are still being learned, a tap beside a gem doesn't count.
    const float radius = GlobalConfig::currentLevelId < 2 ? 0.8f : 2.0f;
    const int nearest = findNearestSelectableCell(index, radius);
    if (nearest >= 0) selectByTap(nearest);
    return nearest >= 0;
}

int BoardController::findNearestSelectableCell(int index, float radius) const {
    const auto* board = getBoardModelImpl();
    if (!board || !board->isBoardIndex(index)) return -1;
    const int row = board->indexToRow(index);
    const int col = board->indexToCol(index);
    const int reach = int(std::ceil(radius));
    int nearest = -1;
    float nearestDistance = radius * radius;
    for (int r = row - reach; r <= row + reach; ++r)
        for (int c = col - reach; c <= col + reach; ++c) {
            const int cell = board->rowColToIndex(r, c);
            const float distance = float((r - row) * (r - row) + (c - col) * (c - col));
            const bool isNearer = nearest < 0 ? distance <= nearestDistance : distance < nearestDistance;
            if (cell < 0 || cell == index || !isNearer || !board->isCellSelectable(cell)) continue;
            if (_view && !_view->isCellInSight(cell)) continue;
            nearest = cell;
            nearestDistance = distance;
        }
    return nearest;
}

void BoardController::selectByTap(int index) {
    performSelectionUpdate(index);
    notifyTutorialValidAction();
}

void BoardController::performSelectionUpdate(int index) {
    if (_inFlightGems.contains(index)) return;
    const bool putsDown = index == _anchor || _selectedGroup.contains(index);
    _clearSelection();
    if (putsDown) return;

    auto& board = *getBoardModelImpl();
    auto group = board.calculateConnectedGems(index);
    for (const int flying : _inFlightGems) group.erase(flying);
    if (!group.contains(index)) return;
    _selectedGroup = group;
    _anchor = index;
    board.setGemsSelectedBatch(group);
    if (_gameController) _gameController->onGemSelected(index);
}

void BoardController::_clearSelection() {
    auto* board = getBoardModelImpl();
    if (!board) return;
    const int anchor = std::exchange(_anchor, -1);
    if (!_selectedGroup.empty())
        updateViewSelection(std::exchange(_selectedGroup, {}), false);
    else if (board->isValidIndex(anchor))
        updateViewSelection({anchor}, false);
    if (anchor != -1) board->setGemSelected(anchor, false);
    board->clearSelection();
}

void BoardController::updateViewSelection(const std::set<int>& indices, bool selected) {
    if (!_view) return;
    for (const int index : indices) _view->updateSelection(index, selected);
}

void BoardController::handleChallengeAreaClick(int index) {
    if (isInChallengeArea(index))
        ChallengeAreaHelper::handleClick(_game, getBoardModelImpl(), _view, index, _currentLevelIdentity);
}

void BoardController::notifyTutorialValidAction() {
    if (_gameController) _gameController->notifyTutorialValidAction();
}

}  // namespace Vellora
