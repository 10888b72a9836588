#include "deruvo/controllers/BoardController.h"

#include "base/Log.h"
#include "deruvo/controllers/BoardVisualHelper.h"
#include "deruvo/controllers/BufferZoneHelper.h"
#include "deruvo/controllers/ChallengeAreaHelper.h"
#include "deruvo/controllers/MoveExecutor.h"
#include "deruvo/controllers/SkillCommandExecutor.h"
#include "deruvo/controllers/interfaces/IBoardView.h"
#include "deruvo/controllers/interfaces/IGameController.h"
#include "deruvo/data/ConfigParser.h"
#include "deruvo/data/ConfigService.h"
#include "deruvo/model/BoardModel.h"
#include "deruvo/model/ForceInsertExecutor.h"
#include "deruvo/model/IGameModel.h"
#include "engine/scheduler/Scheduler.h"
#include "engine/stage/Director.h"

namespace Vellora {

BoardController::~BoardController() {
    if (_scheduler) _scheduler->unscheduleAll(this);
    if (auto* board = getBoardModelImpl()) board->unsubscribe(this);
}

void BoardController::init(IGameController* gameController, IGameModel* game, IBoardView* view,
                           engine::Scheduler* scheduler) {
    _gameController = gameController;
    _game = game;
    _view = view;
    _scheduler = scheduler ? scheduler : &engine::Director::get().getScheduler();
    reset();
    if (_view) {
        installViewCallbacks();
        if (_game) installResolvers();
    }
    if (auto* board = getBoardModelImpl()) {
        board->unsubscribe(this);
        board->subscribeBoardStateChanged(this,
                                          [this](const BoardStateChangedEvent& event) { onBoardStateChanged(event); });
    }
    refreshGemVisuals();
}

void BoardController::installViewCallbacks() {
    _view->setOnCellClick([this](const std::vector<int>& candidates) { handleGemInteraction(candidates); });
    _view->setOnBlankClick([this] { handleBlankClick(); });
    _view->setOnSlotUnlockRequest([this] { handleSlotUnlockRequest(); });
}

void BoardController::installResolvers() {
    const auto pathOf = [game = _game](int color, const std::string& key, const char* complaint) {
        if (color < 0) return std::string();
        const std::string path = game->getConfigService()->getResourcePath(key);
        if (path.empty() && complaint) base::log::error("puzzle", complaint, key.c_str());
        return path;
    };
    _view->setGemResourceResolver([pathOf](int color) {
        return pathOf(color, BoardVisualHelper::makeGemKey(color, false),
                      "[Controller] Failed to resolve Gem path for Key: %s");
    });
    _view->setGemWrongResourceResolver(
        [pathOf](int color) { return pathOf(color, BoardVisualHelper::makeGemKey(color, true), nullptr); });
    _view->setBaseResourceResolver([pathOf](int color) {
        return pathOf(color, GlobalParser::makeResourceKey("Base", color),
                      "[Controller] Failed to resolve Base path for Key: %s");
    });
}

void BoardController::reset() {
    if (_scheduler) _scheduler->unscheduleAll(this);
    if (_scheduler && _view && _view->getBoardNode())
        _scheduler->unschedule(_view->getBoardNode(), "partialComplete_delayed");
    if (_propMode != None) cancelPropMode();
    _selectedGroup.clear();
    _anchor = -1;
    _inFlightGems.clear();
    _moveGeneration.advance();
    _plan.clear();
    if (_isSkillExecuting) _finishSkillExecution();
    _isRowOpening = false;
    _currentLevelIdentity = {};
    _finishedColors.clear();
}

void BoardController::runLater(const std::string& key, float delay, std::function<void()> job) {
    const auto run = [token = _moveGeneration.token(), job = std::move(job)](float) {
        if (token.isCurrent()) job();
    };
    _scheduler->scheduleOnce(run, this, key, delay);
}

BoardModel* BoardController::getBoardModelImpl() const {
    return getBoardOf(_game);
}

void BoardController::refreshGemVisuals() {
    BoardVisualHelper::refreshGemVisuals(_game, getBoardModelImpl(), _view);
}

void BoardController::compactBufferZone() {
    if (_plan.empty()) BufferZoneHelper::compactBufferZone(_game, _view, _selectedGroup, &_anchor);
}

bool BoardController::isInChallengeArea(int index) const {
    return ChallengeAreaHelper::isInChallengeArea(_game, getBoardModelImpl(), index, _currentLevelIdentity);
}

void BoardController::requestGemMove(int from, int to) {
    auto* board = getBoardModelImpl();
    if (!board || !_selectedGroup.contains(from) || board->getGemColor(from) < 0) return;
    if (_view && _view->isCellUnlockFlying()) return;
    if (board->isSlotIndex(to))
        handleMoveToSlot(board, board);
    else if (board->isBoardIndex(to))
        handleMoveToBoard(to, board, board);
}

void BoardController::handleMoveToBoard(int target, BoardModel*, IBoardModel*) {
    const auto onWin = [this, identity = _currentLevelIdentity](const LevelIdentity&) {
        if (_gameController) _gameController->onLevelWin(identity);
    };
    MoveExecutor::handleMoveToBoard(_game, _view, _selectedGroup, _anchor, target, onWin, _inFlightGems,
                                    _moveGeneration);
}

void BoardController::handleMoveToSlot(BoardModel*, IBoardModel*) {
    MoveExecutor::handleMoveToSlot(_game, _view, _selectedGroup, _anchor, _inFlightGems, _moveGeneration);
}

void BoardController::requestForceInsert(int color, int index) {
    ForceInsertExecutor::execute(getBoardModelImpl(), color, index);
    compactBufferZone();
}

void BoardController::executeSkillCommands(const std::vector<SkillCommand>& commands) {
    SkillCommandExecutor::execute(_game, getBoardModelImpl(), _view, commands);
}

}  // namespace Vellora
