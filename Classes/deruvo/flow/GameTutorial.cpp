#include "deruvo/controllers/screens/TutorialController.h"
#include "deruvo/flow/GameController.h"
#include "deruvo/model/BoardModel.h"
#include "deruvo/model/IGameModel.h"

// What the player does, as the tutorial is told.

namespace Vellora {

void GameController::_registerTutorialConditions() {
    const auto latched = [this] { return std::exchange(_tutorialCellCorrected, false); };
    const std::function<bool()> conditions[] = {
        [this] { return _tutorialGemSelectedOnBoard; }, [this] { return _tutorialGemMovingToBuffer; },
        [this] { return _tutorialGemSelectedOnBoard; }, latched,
        [this] { return _tutorialGemSelectedInSlot; },  latched,
    };
    int step = 0;
    for (const auto& condition : conditions) _tutorialController->setStepAdvanceCondition(step++, condition);
}

void GameController::notifyTutorialValidAction() {
    if (_tutorialController->isActive()) _tutorialController->advanceByGameplay();
}

void GameController::onGemSelected(int index) {
    if (!_tutorialController->isActive()) return;
    const bool isOnBoard = index < _game->getBoardModel()->getBoardCellCount();
    bool& pulse = isOnBoard ? _tutorialGemSelectedOnBoard : _tutorialGemSelectedInSlot;
    pulse = true;
    _tutorialController->notifyResultEvent();
    pulse = false;
}

void GameController::onGemMovingToBuffer(int index) {
    if (!_tutorialController->isActive() || index >= _game->getBoardModel()->getBoardCellCount()) return;
    _tutorialGemMovingToBuffer = true;
    _tutorialController->notifyResultEvent();
    _tutorialGemMovingToBuffer = false;
}

void GameController::_detectTutorialEvents(const BoardStateChangedEvent& event) {
    const bool isSomethingRight =
        std::any_of(event.changes.begin(), event.changes.end(), [](const PieceChange& change) {
            return change.to == PieceState::Correct && change.from != PieceState::Correct;
        });
    if (!isSomethingRight) return;
    _tutorialCellCorrected = true;
    _tutorialController->notifyResultEvent();
}

bool GameController::isTutorialBlockingAll() const {
    return _tutorialController->isCurrentStepSlotStripGuide();
}

bool GameController::isTutorialBlockingSlots() const {
    return _tutorialController->isCurrentStepBoardGridGuide();
}

}  // namespace Vellora
