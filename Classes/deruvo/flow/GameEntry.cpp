#include "deruvo/controllers/BoardController.h"
#include "deruvo/controllers/BufferZoneHelper.h"
#include "deruvo/controllers/interfaces/IBoardView.h"
#include "deruvo/controllers/interfaces/IGameView.h"
#include "deruvo/controllers/interfaces/ISettlementPopupView.h"
#include "deruvo/controllers/screens/GameHUDController.h"
#include "deruvo/controllers/screens/SettlementPopupController.h"
#include "deruvo/controllers/screens/TutorialController.h"
#include "deruvo/data/ConfigService.h"
#include "deruvo/data/GlobalConfig.h"
#include "deruvo/data/LevelParser.h"
#include "deruvo/data/Outside.h"
#include "deruvo/flow/GameController.h"
#include "deruvo/flow/GameFlowHelper.h"
#include "deruvo/flow/GamePropHelper.h"
#include "deruvo/flow/PausePopupController.h"
#include "deruvo/model/CoinModel.h"
#include "deruvo/model/IBoardModel.h"
#include "deruvo/model/IGameModel.h"
#include "deruvo/model/PropModel.h"
#include "deruvo/model/StorageModel.h"
#include "vorn_utils/QCore/scripts/QUQuiverLayer.h"

// The way of one level: loaded, shown, left.

namespace Vellora {

namespace {

void showUnlockButton(bool shows) {
    vornutils::QUQuiverLayer::setGlobalDataVar("P-显示解锁按钮", shows ? "是" : "否");
}

}  // namespace

// ---- Loading

bool GameController::requestEnterLevel(int level) {
    finishWhatIsDecided();
    _flushDeferredSave();
    const bool isRestart = std::exchange(_restartRequested, false);
    int id = 0;
    if (!GameFlowHelper::requestEnterLevel(_game, _view, this, level, &id)) return false;
    _keepBufferOrder = !isRestart;
    _startMusicOnShow = true;
    takeUpLevel(*_game->getConfigService()->getLevelConfig(id), level, isRestart);
    return true;
}

bool GameController::forceEnterLevel(int level) {
    const bool isRestart = std::exchange(_restartRequested, false);
    _cleanupOldLevelState();
    int id = 0;
    if (!GameFlowHelper::forceEnterLevel(_game, _view, this, level, &id)) {
        _gameEnded = false;
        return false;
    }
    _startMusicOnShow = true;
    takeUpLevel(*_game->getConfigService()->getLevelConfig(id), level, isRestart);
    return true;
}

bool GameController::enterLevelFromFile(const std::string& file, int number) {
    const bool isRestart = std::exchange(_restartRequested, false);
    _cleanupOldLevelState();
    LevelData level;
    level.levelId = number;
    LevelParser::loadLevelInfo(file, level);
    if (!_game || !LevelParser::loadLevelLayout(level.layoutFile, level)) {
        _gameEnded = false;
        return false;
    }
    _game->initializeLevel({0, number});
    _game->getBoardModel()->initializeFromLevelData(level);
    _boardController->reset();
    _startMusicOnShow = false;
    takeUpLevel(level, number, isRestart);
    return true;
}

void GameController::takeUpLevel(const LevelData& level, int number, bool isRestart) {
    _cancelLifecycleSchedules();
    _timeAreas.leave();
    _levelGeneration.advance();
    _levelIdentity = {0, number};
    _levelData = level;
    _finalOverviewPlayed = false;
    GlobalConfig::currentLevelId = number;
    _boardController->setCurrentLevelIdentity(_levelIdentity);
    showUnlockButton(number == 1);

    IStorageModel& storage = *_game->getStorageModel();
    storage.setCurrentLevelId(number);
    storage.setGroupId(std::to_string(GlobalConfig::currentGroupId));
    const auto propCounts = _game->getConfigService()->getDefaultPropCounts();
    storage.load("default", propCounts.empty() ? nullptr : &propCounts, !isRestart);
    if (isRestart) storage.setCurrentBlockIndex(1);
    initializeRuleEngine();
    if (isRestart) _game->saveCurrentState();  // Else the next start would find the board that was given up.
}

// ---- Showing

void GameController::showView() {
    if (!_view || !_game) return;
    _game->getConfigService()->finishSpriteSheets();
    _view->buildUI();
    showBoard();
    startTutorial();
    _finalizeLevelEntry();
    focusCurrentBlockLater();
}

void GameController::showBoard() {
    IBoardView* view = getBoardView();
    if (!view) return;
    const IBoardModel& board = *_game->getBoardModel();
    view->show({board.getGridData(), board.getCellColors(), _levelData.rows, _levelData.columns, "default"});
    for (const auto& [block, cells] : _blocks)
        if (block > _currentBlockIndex) view->setCellsOpen(cells, false);
    if (const auto* cells = findBlock(_currentBlockIndex)) view->focusOnBlockRange(*cells);
}

void GameController::startTutorial() {
    _tutorialController->reset();
    _tutorialCellCorrected = false;
    if (!_tutorialController->tryStart(_levelIdentity.levelId)) return;
    if (getBoardView()) getBoardView()->setDragLocked(true);
    _registerTutorialConditions();
}

void GameController::_finalizeLevelEntry() {
    GamePropHelper::populateHUDData(_game, _view, _hudController.get());
    GamePropHelper::initPropVisuals(_game, _view);
    _view->resetBufferZoneState();
    std::set<int> selected;
    BufferZoneHelper::compactBufferZone(_game, getBoardView(), selected);
    if (!std::exchange(_keepBufferOrder, false)) BufferZoneHelper::sortBufferZoneByColor(_game, getBoardView());
    _timeAreas.show(getBoardView());

    // Only now, so that nothing that happened while the level loaded counts as a move.
    _resubscribeModelEvents();
    _gamePaused = false;
    _gameEnded = false;
    report(_onGameStarted);
    if (_startMusicOnShow) Outside::get().playSound("Gem_Bgm_ingame_play");
}

void GameController::_resubscribeModelEvents() {
    IBoardModel& board = *_game->getBoardModel();
    ICoinModel& coins = *_game->getCoinModel();
    IPropModel& props = *_game->getPropModel();
    board.unsubscribe(this);
    coins.unsubscribe(this);
    props.unsubscribe(this);
    board.subscribeBoardStateChanged(this, [this](const BoardStateChangedEvent& event) {
        handleBoardStateChange(event);
        _requestDeferredSave();
    });
    coins.subscribeCoinChanged(this, [this](const CoinChangedEvent&) { refreshPropButtons(); });
    props.subscribePropChanged(this, [this](const PropChangedEvent&) { refreshPropButtons(); });
}

void GameController::focusCurrentBlockLater() {
    const auto* cells = findBlock(_currentBlockIndex);
    if (cells)
        runLater("block_focus_delay", 0.5f, [this, cells = *cells] { _view->playBlockFocusAnimation(cells, nullptr); });
}

// ---- Leaving

void GameController::quitLevel() {
    Outside::get().playSound("Gem_Bgm_ingame_stop");
    _hudController->exitAimingState();
    _cleanupOldLevelState();
    _tutorialController->reset();
    if (getBoardView()) getBoardView()->setDragLocked(false);
    vornutils::QUQuiverLayer::setGlobalDataVar("P-行数", "1");
    showUnlockButton(false);
    _settlementPopupController->close();
    _pausePopupController->close();
}

void GameController::_cleanupOldLevelState() {
    finishWhatIsDecided();
    _gameEnded = true;
    _levelGeneration.advance();
    if (_view) _view->cancelAllFlyAnimations();
    if (getBoardView()) getBoardView()->cancelAllAnimations();
    _cancelLifecycleSchedules();
    if (_game) {
        _game->getBoardModel()->unsubscribe(this);
        _game->getPropModel()->unsubscribe(this);
        _game->getCoinModel()->unsubscribe(this);
        _game->shutdownLevel();
    }
    _timeAreas.leave();
    _blocks.clear();
    _finalOverviewPlayed = false;
    _currentBlockIndex = _blockCount = 1;
    _boardController->reset();
}

}  // namespace Vellora
