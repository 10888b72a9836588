#include "deruvo/controllers/BoardController.h"
#include "deruvo/controllers/interfaces/IBoardView.h"
#include "deruvo/controllers/screens/GameHUDController.h"
#include "deruvo/controllers/screens/SettlementPopupController.h"
#include "deruvo/controllers/screens/TutorialController.h"
#include "deruvo/flow/GameController.h"
#include "deruvo/flow/GameDelegate.h"
#include "deruvo/flow/PausePopupController.h"
#include "deruvo/model/BoardModel.h"
#include "deruvo/model/IGameModel.h"
#include "deruvo/views/board/BoardSnapshot.h"
#include "engine/scheduler/Scheduler.h"

// What follows from a change of the board, up to the end of the level.

namespace Vellora {

void GameController::handleBoardStateChange(const BoardStateChangedEvent& event) {
    if (_gameEnded) return;
    if (_tutorialController->isActive()) _detectTutorialEvents(event);
    _timeAreas.start();
    _timeAreas.checkChallengeAreaCompletion();
    checkWinCondition();
    if (_levelData.playMode == GameRuleHelper::Sequential) checkSequentialProgress();
}

void GameController::checkWinCondition() {
    if (_game->getBoardModel()->isAllGemsCorrectlyPlaced()) onLevelWin(LevelIdentity(_levelIdentity));
}

void GameController::onLevelWin(const LevelIdentity& identity) {
    if (std::exchange(_gameEnded, true)) return;
    _wonLevel = identity;
    _isSnapshotDue = true;
    _hudController->exitAimingState();
    _pausePopupController->close();
    if (_isStoreLevelData1 && _game) _game->processLevelWinTransaction({0, identity.levelId});
    report(_onGameFinished, _wonLevel);
    _timeAreas.finish();
    _scheduleWinSweepAnimation();
}

void GameController::_scheduleWinSweepAnimation() {
    const auto* node = getBoardView() ? getBoardView()->getBoardNode() : nullptr;
    if (!node) return _scheduleBoardSnapshotThen([this] { openSettlement(); });
    const auto sweep = [this](float) { onceGemsRest("sweep_waits", [this] { sweepBoard(); }); };
    engine::Scheduler::get().scheduleOnce(sweep, node, "fullBoardSweep_delayed", 1.8f);
}

void GameController::onceGemsRest(const char* key, std::function<void()> next, float patience) {
    const auto look = [this, key, next = std::move(next), patience](float seconds) {
        if (_boardController->hasInFlightGems() && patience > 0)
            onceGemsRest(key, next, patience - seconds);
        else
            next();
    };
    engine::Scheduler::get().scheduleOnce(look, this, key, 0);
}

void GameController::sweepBoard() {
    const IBoardModel& board = *_game->getBoardModel();
    std::vector<int> gems;
    for (int i = 0; i < board.getBoardCellCount(); ++i)
        if (board.getCell(i).gemColor >= 0) gems.push_back(i);
    const auto swept = whileInLevel([this] { _scheduleBoardSnapshotThen([this] { openSettlement(); }); });
    if (gems.empty()) return swept();
    getBoardView()->playDiagonalSweepEffect(gems, board.getRows(), board.getCols(), 0.04f, swept);
}

void GameController::_scheduleBoardSnapshotThen(std::function<void()> next) {
    const bool hasBoard = getBoardView() && getBoardView()->getBoardNode() && _game;
    if (!hasBoard) return next();
    runLater("vq_board_snapshot_deferred", 0, [this, next = std::move(next)] {
        takeDueSnapshot();
        next();
    });
}

void GameController::takeDueSnapshot() {
    IBoardView* view = getBoardView();
    if (!std::exchange(_isSnapshotDue, false) || !view || !_delegate || !_delegate->isRewardCollectionEnabled()) return;
    const IBoardModel& board = *_game->getBoardModel();
    _boardController->refreshGemVisuals();
    view->putGemsToRest();
    saveBoardSnapshotToWritablePath(view->getBoardNode(), view->getGridRoot(), board.getRows(), board.getCols(),
                                    _wonLevel.levelId);
}

void GameController::openSettlement() {
    _settlementPopupController->open(_wonLevel.levelId, whileInLevel([this] { report(_onGameExited, _wonLevel); }));
}

}  // namespace Vellora
