#include "deruvo/flow/GameController.h"

#include "base/Once.h"
#include "deruvo/controllers/BoardController.h"
#include "deruvo/controllers/interfaces/IBoardView.h"
#include "deruvo/controllers/interfaces/IGameView.h"
#include "deruvo/controllers/screens/GameHUDController.h"
#include "deruvo/controllers/screens/SettlementPopupController.h"
#include "deruvo/controllers/screens/TutorialController.h"
#include "deruvo/data/GlobalConfig.h"
#include "deruvo/flow/EngineTickProvider.h"
#include "deruvo/flow/GameDebugController.h"
#include "deruvo/flow/GameDelegate.h"
#include "deruvo/flow/GamePropHelper.h"
#include "deruvo/flow/PausePopupController.h"
#include "deruvo/flow/ShopController.h"
#include "deruvo/model/BoardModel.h"
#include "deruvo/model/CoinModel.h"
#include "deruvo/model/IGameModel.h"
#include "deruvo/model/PropModel.h"
#include "deruvo/model/StorageModel.h"
#include "engine/events/EventDispatcher.h"
#include "engine/scheduler/Scheduler.h"

namespace Vellora {

namespace {

constexpr const char* SaveJob = "game_controller_deferred_save";

}  // namespace

GameController::GameController(ITickProvider* tickProvider)
    : _tickProvider(tickProvider),
      _boardController(std::make_unique<BoardController>()),
      _hudController(std::make_unique<GameHUDController>()),
      _shopController(std::make_unique<ShopController>()),
      _energyPopupController(std::make_unique<EnergyPopupController>()),
      _pausePopupController(std::make_unique<PausePopupController>()),
      _settlementPopupController(std::make_unique<SettlementPopupController>()),
      _tutorialController(std::make_unique<TutorialController>()) {}

GameController::~GameController() {
    engine::EventDispatcher::get().removeListener(_backgroundListener.get());
    if (_view) {
        _view->cancelAllFlyAnimations();  // Cells of the strip that are on their way open now, and are saved.
        _view->setOnCellVisuallyUnlockedCallback(nullptr);
        _view->setOnTargetCapacityChangedCallback(nullptr);
    }
    _flushDeferredSave();
    _cancelLifecycleSchedules();
    _levelGeneration.advance();
    if (_game) {
        _game->getBoardModel()->unsubscribe(this);
        _game->getCoinModel()->unsubscribe(this);
        _game->getPropModel()->unsubscribe(this);
    }
    if (_tickProvider) _tickProvider->stop();
}

void GameController::init(IGameView* view, IGameModel* game) {
    if (!view || !game) return;
    _view = view;
    _game = game;
    _initSubControllers();
    answerView();
    if (_tickProvider) _tickProvider->start([this](float seconds) { update(seconds); });
    // From there the program may not come back.
    _backgroundListener = engine::EventDispatcher::get().addCustomListener(
        "appEnterBackground", [this](engine::CustomEvent*) { finishSaves(); });
#ifdef HAS_PUZZLE_DEBUG
    _debugController = std::make_shared<GameDebugController>(*this);
    _debugController->init();
#endif
}

void GameController::_initSubControllers() {
    _boardController->init(this, _game, _view->getBoardView(), &engine::Scheduler::get());
    _hudController->init(_game, this, _view->getGameHUDView());
    _pausePopupController->init(this, _game, _view->getPausePopupView());
    _settlementPopupController->init(this, _game, _view->getSettlementPopupView());
    _tutorialController->init(_view->getTutorialView());
    _tutorialController->setBoard(getBoardOf(_game));
    _tutorialController->load(GlobalConfig::tutorialConfigFileName);
    _tutorialController->setOnComplete([this] {
        // The board of the first level fits the screen and stays where it is.
        if (GlobalConfig::currentLevelId != 1 && getBoardView()) getBoardView()->setDragLocked(false);
    });
}

/// The view knows nothing of the rules: it asks how far the strip may grow and reports what has opened.
void GameController::answerView() {
    _view->setOnGetSlotCapacityRequest([this] { return _game->getBoardModel()->getSlotCapacity(); });
    _view->setOnGetMaxSlotCapacityRequest([this] { return _game->getBoardModel()->getMaxSlotCapacity(); });
    _view->setOnCellVisuallyUnlockedCallback([this] {
        BoardModel* board = getBoardOf(_game);
        if (!board || !board->tryExpandSlotOneCell()) return;
        const int drawn = board->getVisuallyUnlockedSlotCount();
        if (drawn < board->getSlotCapacity()) board->setVisuallyUnlockedSlotCount(drawn + 1);
    });
    _view->setOnTargetCapacityChangedCallback([this](int capacity) {
        if (!GlobalConfig::isSlotExpansionEnabledForCurrentLevel()) return;
        _game->getBoardModel()->setTargetSlotCapacity(capacity + _boardController->countPlacesToOpen());
        _game->saveCurrentState();
    });
    _view->setOnRequestRewardAdCallback(
        [this](const std::string& placement, VideoAnswer done) { requestWatchAd(placement, std::move(done)); });
    _view->setOnItemClick([](int) {});  // The buttons' own controller acts on them.
    _view->setOnPropButtonClicked([this](const std::string& name) {
        if (name == "magic_wand") handlePropButtonAction(1, "wand", GlobalConfig::magicWandPrice);
    });
}

void GameController::setIsStoreLevelData1(bool isNormal) {
    _isStoreLevelData1 = isNormal;
    if (_game) _game->getStorageModel()->setIsStoreLevelData1(isNormal);
}

void GameController::update(float seconds) {
    if (!_gamePaused && !_gameEnded) _timeAreas.updateTimeChallenges(seconds);
}

// ---- What the player wants

void GameController::report(const Outcome& outcome, LevelIdentity identity) {
    if (const Outcome callback = outcome) callback(identity);
}

void GameController::pauseGame() {
    if (_gameEnded || _gamePaused) return;
    _gamePaused = true;
    _hudController->exitAimingState();  // The wand hears touches before any popup does.
    if (_delegate && _delegate->isNewSettingUI())
        _delegate->showNewPausePopup();
    else
        _pausePopupController->open();
}

void GameController::requestRestartLevel() {
    finishWhatIsDecided();
    if (_gameEnded) return;
    _restartRequested = true;
    _hudController->exitAimingState();
    notifyGameFailed();
    report(_onGameRestart);
}

void GameController::requestAbortLevel() {
    finishWhatIsDecided();
    if (_gameEnded) return;
    _deferredSavePending = true;  // So that the board is written once, whatever was pending.
    _flushDeferredSave();
    report(_onGameQuit);
    report(_onGameExited);
}

void GameController::requestNextLevel() {
    report(_onNextLevel);
}

void GameController::requestWatchAd(const std::string& placement, VideoAnswer done) {
    const auto answer = [done = std::move(done)](bool success) {
        if (done) done(success);
    };
    if (!_onRequestRewardAd) return answer(false);
    ++_videosAskedFor;
    const auto end = base::once([this, answer, alive = std::weak_ptr(_aliveToken)](bool success) {
        if (alive.expired()) return;
        if (--_videosAskedFor == 0 && !success && _view) _view->showNoAdTip();
        answer(success);
    });
    const auto request = _onRequestRewardAd;
    request(placement, end);
}

void GameController::requestBuyItem(const std::string&, VideoAnswer done) {
    if (done) done(true);
}

void GameController::refreshPropButtons() {
    GamePropHelper::refreshPropButtons(_game, _view);
}

void GameController::handlePropButtonAction(int type, const std::string& name, int cost) {
    GamePropHelper::handlePropButtonAction(_game, this, type, name, cost);
}

// ---- Saving

void GameController::_requestDeferredSave() {
    _deferredSavePending = true;
    runLater(SaveJob, 0.25f, [this] { _flushDeferredSave(); });
}

void GameController::_flushDeferredSave() {
    engine::Scheduler::get().unschedule(this, SaveJob);
    if (std::exchange(_deferredSavePending, false) && _game) _game->saveCurrentState();
}

void GameController::finishWhatIsDecided() {
    _boardController->finishPlan();
    takeDueSnapshot();
}

void GameController::finishSaves() {
    finishWhatIsDecided();
    _flushDeferredSave();
    if (_game) _game->getStorageModel()->finishSaves();
}

void GameController::_cancelDeferredSave() {
    engine::Scheduler::get().unschedule(this, SaveJob);
    _deferredSavePending = false;
}

void GameController::_cancelLifecycleSchedules() {
    _cancelDeferredSave();
    engine::Scheduler::get().unscheduleAll(this);
    if (getBoardView() && getBoardView()->getBoardNode())
        engine::Scheduler::get().unscheduleAll(getBoardView()->getBoardNode());
}

void GameController::runLater(const char* key, float delay, std::function<void()> job) {
    engine::Scheduler::get().scheduleOnce([job = std::move(job)](float) { job(); }, this, key, delay);
}

std::function<void()> GameController::whileInLevel(std::function<void()> callback) const {
    return [token = _levelGeneration.token(), callback = std::move(callback)] {
        if (token.isCurrent()) callback();
    };
}

// ---- Who takes part

IBoardView* GameController::getBoardView() const {
    return _view ? _view->getBoardView() : nullptr;
}

IBoardController* GameController::getBoardController() const {
    return _boardController.get();
}

IGameHUDController* GameController::getGameHUDController() const {
    return _hudController.get();
}

IPausePopupController* GameController::getPausePopupController() const {
    return _pausePopupController.get();
}

ISettlementPopupController* GameController::getSettlementPopupController() const {
    return _settlementPopupController.get();
}

}  // namespace Vellora
