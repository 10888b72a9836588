#include <optional>

#include "deruvo/controllers/interfaces/IBoardView.h"
#include "deruvo/controllers/interfaces/IGameView.h"
#include "deruvo/flow/GameController.h"
#include "deruvo/model/CoinModel.h"
#include "deruvo/model/IBoardModel.h"
#include "deruvo/model/IGameModel.h"
#include "deruvo/model/StorageModel.h"
#include "deruvo/views/hud/TimeChallengeView.h"
#include "engine/nodes/Node.h"
#include "engine/scheduler/Scheduler.h"

// Levels whose blocks open one after another, and areas that are to be filled in time.

namespace Vellora {

void GameController::initializeRuleEngine(const LevelData& level) {
    GameRuleHelper::initializeRuleEngine(_game, level, _blocks, _challengeStates, _currentBlockIndex, _blockCount);
    if (level.playMode != GameRuleHelper::Sequential) return;
    IStorageModel& storage = *_game->getStorageModel();
    _currentBlockIndex =
        GameRuleHelper::findBlockInPlay(*_game->getBoardModel(), level, _blocks, storage.getCurrentBlockIndex());
    storage.setCurrentBlockIndex(_currentBlockIndex);
    unlockBlocksInPlay(true);
}

// ---- Blocks

const std::vector<int>* GameController::findBlock(int block) const {
    const auto found = _blocks.find(block);
    return found == _blocks.end() ? nullptr : &found->second;
}

void GameController::unlockBlock(int block, bool focuses) {
    GameRuleHelper::unlockBlock(_game, _view, _blocks, block, focuses);
}

void GameController::unlockBlocksInPlay(bool focuses) {
    for (const auto& [block, cells] : _blocks)
        if (block >= 1 && block <= _currentBlockIndex) unlockBlock(block, focuses);
}

void GameController::checkSequentialProgress() {
    const int before = _currentBlockIndex;
    GameRuleHelper::checkSequentialProgress(_game, _blocks, _currentBlockIndex, _blockCount);
    const bool isThrough = _currentBlockIndex == _blockCount &&
                           GameRuleHelper::isBlockComplete(*_game->getBoardModel(), _blocks, _blockCount);
    if (isThrough ? std::exchange(_finalOverviewPlayed, true) : _currentBlockIndex == before) return;

    engine::Scheduler::get().unschedule(this, "block_focus_delay");
    if (isThrough) {
        unlockBlocksInPlay(false);
        onceGemsRest("camera_waits", [this] { _view->playZoomOutToBoardOverview(nullptr); });
    } else if (const auto* cells = findBlock(_currentBlockIndex)) {
        const auto arrived = whileInLevel([this] { unlockBlocksInPlay(false); });
        onceGemsRest("camera_waits",
                     [this, cells = *cells, arrived] { _view->playBlockTransitionAnimation(cells, arrived); });
    }
}

// ---- Time areas

void GameController::startChallenges() {
    for (auto& [area, state] : _challengeStates) state.isActive |= !state.isFinished;
}

void GameController::tryStartChallenge(int index) {
    GameRuleHelper::Challenges before = _challengeStates;
    GameRuleHelper::tryStartChallenge(_game, index, _levelData, _challengeStates);
    for (const auto& area : _levelData.timeChallengeAreas)
        if (_challengeStates[area.id].isActive && !before[area.id].isActive) createChallengeView(area);
}

void GameController::checkChallengeAreaCompletion() {
    for (const auto& area : _levelData.timeChallengeAreas) {
        ChallengeState& state = _challengeStates[area.id];
        if (!state.isActive || state.isFinished) continue;
        if (!GameRuleHelper::isAreaComplete(*_game->getBoardModel(), area)) continue;
        std::vector<int> cells;
        for (const auto& cell : area.cellPositions)
            cells.push_back(_game->getBoardModel()->rowColToIndex(cell.row, cell.col));
        if (getBoardView()) getBoardView()->playPartialCompleteEffect(cells, true, nullptr, 0.6f);
        onChallengeComplete(area.id, true);
    }
}

void GameController::onChallengeComplete(int area, bool success) {
    ChallengeState& state = _challengeStates[area];
    state.isSuccess = success;
    state.isActive = false;
    state.isFinished = true;
    if (success) _game->getCoinModel()->addCoins(100);
    const auto found = _challengeViews.find(area);
    if (found == _challengeViews.end()) return;
    const auto view = found->second;
    view->playDisappear(whileInLevel([this, area, view = view.get()] { removeChallengeView(area, view); }));
}

void GameController::updateTimeChallenges(float seconds) {
    GameRuleHelper::updateTimeChallenges(seconds, _challengeStates);
    for (auto& [area, state] : _challengeStates) {
        if (!state.isActive || state.isSuccess) continue;
        if (state.isFinished) {
            onChallengeComplete(area, false);
        } else if (const auto view = _challengeViews.find(area); view != _challengeViews.end()) {
            view->second->updateCountdown(state.remainingTime);
        }
    }
}

void GameController::showChallenges() {
    for (const auto& area : _levelData.timeChallengeAreas) {
        ChallengeState& state = _challengeStates[area.id];
        state.isFinished |= GameRuleHelper::isAreaComplete(*_game->getBoardModel(), area);
        if (_levelData.timeChallengeEnabled && !state.isActive && !state.isFinished) createChallengeView(area);
    }
}

void GameController::createChallengeView(const TimeChallengeArea& area) {
    engine::Node* grid = getBoardView() ? getBoardView()->getGridRoot() : nullptr;
    if (area.time < 1 || !grid || _challengeViews.contains(area.id)) return;
    engine::RefPtr<TimeChallengeView> view = TimeChallengeView::create();
    view->start(grid, area.time, std::max(area.time / 3, 5));
    _positionChallengeViewInArea(*view, area);
    _challengeViews[area.id] = view;
}

/// Below the area, and as wide.
void GameController::_positionChallengeViewInArea(TimeChallengeView& view, const TimeChallengeArea& area) {
    const engine::Node& grid = *getBoardView()->getGridRoot();
    std::optional<engine::Rect> around;
    for (const auto& cell : area.cellPositions) {
        engine::Rect world;
        if (!getBoardView()->getBoardGridCellWorldRect(cell.row, cell.col, &world)) continue;
        const engine::Vec2 low = grid.convertToNodeSpace(world.origin);
        const engine::Vec2 high = grid.convertToNodeSpace({world.maxX(), world.maxY()});
        const engine::Rect local(low, engine::Size(high - low));
        around = around ? around->united(local) : local;
    }
    if (!around) return;
    view.setPosition({around->midX(), around->minY() - 25});
    view.setAreaSize(around->size.width, around->size.height);
}

void GameController::removeChallengeView(int area, const TimeChallengeView* view) {
    const auto found = _challengeViews.find(area);
    if (found == _challengeViews.end() || found->second.get() != view) return;
    found->second->removeView();
    _challengeViews.erase(found);
}

void GameController::removeChallengeViews() {
    for (const auto& [area, view] : std::exchange(_challengeViews, {})) view->removeView();
}

}  // namespace Vellora
