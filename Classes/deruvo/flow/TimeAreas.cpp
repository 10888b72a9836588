#include "deruvo/flow/TimeAreas.h"

#include <algorithm>
#include <optional>

#include "deruvo/controllers/interfaces/IBoardView.h"
#include "deruvo/model/CoinModel.h"
#include "deruvo/model/IBoardModel.h"
#include "deruvo/model/IGameModel.h"
#include "deruvo/views/hud/TimeChallengeView.h"
#include "engine/nodes/Node.h"

namespace Vellora {

namespace {

constexpr int CoinsOfAnArea = 100;

}  // namespace

TimeAreas::TimeAreas() = default;

TimeAreas::~TimeAreas() {
    leave();
}

void TimeAreas::enter(IGameModel& game, const LevelData& level, GameRuleHelper::Challenges states) {
    leave();
    _game = &game;
    _level = &level;
    _challengeStates = std::move(states);
}

void TimeAreas::leave() {
    removeViews();
    _challengeStates.clear();
    _level = nullptr;
    _board = nullptr;
}

void TimeAreas::finish() {
    removeViews();
    for (auto& [area, state] : _challengeStates) {
        state.isActive = false;
        state.isFinished = true;
    }
}

// ---- While they run

void TimeAreas::start() {
    for (auto& [area, state] : _challengeStates) state.isActive |= !state.isFinished;
}

void TimeAreas::tryStartChallenge(int index) {
    if (!_level) return;
    GameRuleHelper::Challenges before = _challengeStates;
    GameRuleHelper::tryStartChallenge(_game, index, *_level, _challengeStates);
    for (const auto& area : _level->timeChallengeAreas)
        if (_challengeStates[area.id].isActive && !before[area.id].isActive) createChallengeView(area.id);
}

void TimeAreas::checkChallengeAreaCompletion() {
    if (!_level) return;
    const IBoardModel& board = *_game->getBoardModel();
    for (const auto& area : _level->timeChallengeAreas) {
        const ChallengeState& state = _challengeStates[area.id];
        if (!state.isActive || state.isFinished || !GameRuleHelper::isAreaComplete(board, area)) continue;
        std::vector<int> cells;
        for (const auto& cell : area.cellPositions) cells.push_back(board.rowColToIndex(cell.row, cell.col));
        if (_board) _board->playPartialCompleteEffect(cells, true, nullptr, 0.6f);
        onChallengeComplete(area.id, true);
    }
}

void TimeAreas::updateTimeChallenges(float seconds) {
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

void TimeAreas::onChallengeComplete(int area, bool success) {
    const auto known = _challengeStates.find(area);
    if (known == _challengeStates.end()) return;
    ChallengeState& state = known->second;
    if (state.isFinished && !state.isActive) return;  // One whose time has run out is still active.
    state.isSuccess = success;
    state.isActive = false;
    state.isFinished = true;
    if (success) _game->getCoinModel()->addCoins(CoinsOfAnArea);
    const auto found = _challengeViews.find(area);
    if (found == _challengeViews.end()) return;
    const auto view = found->second;  // it may go during the call
    view->playDisappear([this, area] { removeView(area); });
}

// ---- Their countdowns

void TimeAreas::show(IBoardView* board) {
    if (!_level) return;
    _board = board;
    for (const auto& area : _level->timeChallengeAreas) {
        ChallengeState& state = _challengeStates[area.id];
        state.isFinished |= GameRuleHelper::isAreaComplete(*_game->getBoardModel(), area);
        if (_level->timeChallengeEnabled && !state.isActive) createChallengeView(area.id);
    }
}

void TimeAreas::createChallengeView(int id) {
    engine::Node* grid = _board ? _board->getGridRoot() : nullptr;
    if (!_level || !grid || _challengeViews.contains(id)) return;
    const auto area = std::ranges::find(_level->timeChallengeAreas, id, &TimeChallengeArea::id);
    if (area == _level->timeChallengeAreas.end() || area->time < 1 || _challengeStates[id].isFinished) return;
    engine::RefPtr<TimeChallengeView> view = TimeChallengeView::create();
    view->start(grid, area->time, std::max(area->time / 3, 5));
    _positionChallengeViewInArea(*view, *area);
    _challengeViews[id] = view;
}

/// Below the area, and as wide.
void TimeAreas::_positionChallengeViewInArea(TimeChallengeView& view, const TimeChallengeArea& area) const {
    const engine::Node& grid = *_board->getGridRoot();
    std::optional<engine::Rect> around;
    for (const auto& cell : area.cellPositions) {
        engine::Rect world;
        if (!_board->getBoardGridCellWorldRect(cell.row, cell.col, &world)) continue;
        const engine::Vec2 low = grid.convertToNodeSpace(world.origin);
        const engine::Vec2 high = grid.convertToNodeSpace({world.maxX(), world.maxY()});
        const engine::Rect local(low, engine::Size(high - low));
        around = around ? around->united(local) : local;
    }
    if (!around) return;
    view.setPosition({around->midX(), around->minY() - 25});
    view.setAreaSize(around->size.width, around->size.height);
}

void TimeAreas::removeView(int area) {
    if (const auto view = _challengeViews.extract(area)) view.mapped()->removeView();
}

void TimeAreas::removeViews() {
    for (const auto& [area, view] : std::exchange(_challengeViews, {})) view->removeView();
}

}  // namespace Vellora
