#include "deruvo/controllers/interfaces/IGameView.h"
#include "deruvo/flow/GameController.h"
#include "deruvo/model/IBoardModel.h"
#include "deruvo/model/IGameModel.h"
#include "deruvo/model/StorageModel.h"
#include "engine/scheduler/Scheduler.h"

// Levels whose blocks open one after another.

namespace Vellora {

void GameController::initializeRuleEngine() {
    GameRuleHelper::Challenges areas;
    GameRuleHelper::initializeRuleEngine(_game, _levelData, _blocks, areas, _currentBlockIndex, _blockCount);
    _timeAreas.enter(*_game, _levelData, std::move(areas));
    if (_levelData.playMode != GameRuleHelper::Sequential) return;
    IStorageModel& storage = *_game->getStorageModel();
    _currentBlockIndex =
        GameRuleHelper::findBlockInPlay(*_game->getBoardModel(), _levelData, _blocks, storage.getCurrentBlockIndex());
    storage.setCurrentBlockIndex(_currentBlockIndex);
    unlockBlocksInPlay(true);
}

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

}  // namespace Vellora
