#include "deruvo/controllers/BoardController.h"
#include "deruvo/controllers/BufferZoneHelper.h"
#include "deruvo/controllers/interfaces/IBoardView.h"
#include "deruvo/controllers/interfaces/IGameController.h"
#include "deruvo/controllers/interfaces/IGameHUDController.h"
#include "deruvo/model/BoardModel.h"
#include "deruvo/model/IGameModel.h"
#include "deruvo/model/PropModel.h"
#include "deruvo/model/boosters/BroomSkill.h"
#include "deruvo/model/boosters/MagnetSkill.h"
#include "deruvo/model/boosters/WandSkill.h"
#include "engine/scheduler/Scheduler.h"

// The boosters, from the moment the player picks one until their last gem is placed. One is used up only when it has
// something to do.

namespace Vellora {

void BoardController::enterPropMode(int type) {
    if (_isSkillExecuting || _propMode == type || hasInFlightGems()) return;
    if (_gameController && _gameController->isGameEnded()) return;
    if (_propMode == Wand) exitAimingState();
    cancelPropMode();
    _propMode = type;
    _clearSelection();
    switch (type) {
        case Wand:
            return executeWandProp();
        case Broom:
            return executeBroomProp();
        case Magnet:
            return executeMagnetProp();
        default:
            return cancelPropMode();
    }
}

void BoardController::cancelPropMode() {
    if (_propMode == Wand && _view) {
        _view->resetWandPosition();
        _view->setWandMode(false);
    }
    _propMode = None;
}

void BoardController::updatePropTarget(int index) {
    if (_propMode == Wand) _handleWandTarget(index);
}

// ---- The plan of the booster at work

void BoardController::useUp(const std::string& prop) {
    _isSkillExecuting = true;
    _game->setSavesHeld(true);
    _game->getPropModel()->useProp(prop);
}

void BoardController::_finishSkillExecution() {
    _isSkillExecuting = false;
    _game->setSavesHeld(false);
}

void BoardController::plan(const std::string& key, float delay, std::function<void()> step) {
    _plan.emplace_back(key, std::move(step));
    runLater(key, delay, [this] { takeNextStep(); });
}

void BoardController::takeNextStep() {
    const auto [key, step] = std::move(_plan.front());
    _plan.pop_front();
    _scheduler->unschedule(this, key);
    step();
}

void BoardController::finishPlan() {
    if (_plan.empty()) return;
    IBoardView* view = std::exchange(_view, nullptr);
    while (!_plan.empty()) takeNextStep();
    _view = view;
    if (!_view) return;
    refreshGemVisuals();
    _view->putGemsToRest();
    if (!_finishedColors.empty()) _schedulePartialCompleteCheck();
}

// ---- Broom: clears the strip, a gem at a time

void BoardController::executeBroomProp() {
    const auto* board = getBoardModelImpl();
    bool isStripEmpty = true;
    for (int i = 0; board && i < board->getSlotCapacity(); ++i) isStripEmpty &= !board->isSlotOccupied(i);
    if (isStripEmpty && _view) _view->playBroomEmptyInputEffect(nullptr);

    const auto commands = isStripEmpty ? std::vector<SkillCommand>() : BroomSkill::calculate(*board);
    if (!commands.empty()) {
        if (_view) _view->playBroomEffect(nullptr);
        useUp("broom");
        plan("broom_delayed_execute", 0.25f, [this, commands] { _executeBroomDelayed(commands); });
    }
    cancelPropMode();
}

void BoardController::_executeBroomDelayed(const std::vector<SkillCommand>& commands) {
    const auto* board = getBoardModelImpl();
    std::vector<SkillCommand> atOnce;
    std::vector<SkillCommand> placements;
    for (const auto& command : commands) {
        const bool leavesStrip = command.type == SkillCommandType::Move && board->isSlotIndex(command.fromIndex);
        (leavesStrip ? placements : atOnce).push_back(command);
    }
    if (!atOnce.empty()) executeSkillCommands(atOnce);
    if (placements.empty()) return _finishSkillExecution();

    std::sort(placements.begin(), placements.end(),
              [](const SkillCommand& a, const SkillCommand& b) { return a.fromIndex < b.fromIndex; });
    for (size_t n = 0; n < placements.size(); ++n) {
        const bool isLast = n + 1 == placements.size();
        plan("broom_place_" + std::to_string(n), float(n) * 0.06f, [this, placement = placements[n], isLast] {
            executeSkillCommands({placement});
            if (!isLast) return;
            compactBufferZone();
            _finishSkillExecution();
        });
    }
}

// ---- Magnet: shows the gems that it takes, then moves them all at once

void BoardController::executeMagnetProp() {
    const auto* board = getBoardModelImpl();
    const auto commands = board ? MagnetSkill::calculate(*board) : std::vector<SkillCommand>();
    if (!commands.empty()) {
        std::set<int> taken;
        for (const auto& command : commands) taken.insert(command.fromIndex);
        if (_view) _view->playMagnetEffect(nullptr);
        useUp("magnet");
        updateViewSelection(taken, true);
        plan("magnet_phase2", 0.3f, [this, commands, taken] {
            updateViewSelection(taken, false);
            executeSkillCommands(commands);
            compactBufferZone();
            _finishSkillExecution();
        });
    }
    cancelPropMode();
}

// ---- Magic wand: the player drags it onto a cell

void BoardController::executeWandProp() {
    if (!_view) return;
    _view->setOnWandAction([this](int index) { updatePropTarget(index); });
    _view->setWandMode(true);
}

void BoardController::_handleWandTarget(int index) {
    const auto* board = getBoardModelImpl();
    const bool isOnBoard = board && board->isBoardIndex(index);
    const auto commands = isOnBoard ? WandSkill::calculate(*board, index) : std::vector<SkillCommand>();
    if (!commands.empty()) return _executeWandCommands(commands);
    if (isOnBoard) showFailureFeedback();
    cancelPropMode();
    exitAimingState();
}

void BoardController::_executeWandCommands(const std::vector<SkillCommand>& commands) {
    _propMode = None;
    useUp("wand");
    if (_view) {
        _view->setWandMode(false);
        playWandEffect([this, token = _moveGeneration.token()] {
            if (!token.isCurrent() || _propMode == Wand) return;
            _view->resetWandPosition();
            _view->setWandMode(false);
        });
    }
    plan("wand_execute", 0.3f, [this, commands] {
        executeSkillCommands(commands);
        plan("wand_post_compact", 0.5f, [this] {
            compactBufferZone();
            BufferZoneHelper::sortBufferZoneByColor(_game, _view);
            _finishSkillExecution();
        });
    });
}

void BoardController::playWandEffect(std::function<void()> done) {
    if (_view)
        _view->playWandEffect(std::move(done));
    else if (done)
        done();
}

void BoardController::showFailureFeedback() {
    if (!_view) return;
    for (const int index : _selectedGroup) _view->playMoveAnim(index, index, nullptr, true);
}

void BoardController::exitAimingState() {
    auto* hud = _gameController ? _gameController->getGameHUDController() : nullptr;
    if (hud) hud->exitAimingState();
}

}  // namespace Vellora
