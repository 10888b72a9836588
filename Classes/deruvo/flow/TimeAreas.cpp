#include "deruvo/flow/TimeAreas.h"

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
    _states = std::move(states);
}

void TimeAreas::leave() {
    _generation.advance();
    removeViews();
    _states.clear();
    _level = nullptr;
    _board = nullptr;
}

void TimeAreas::finish() {
    removeViews();
    for (auto& [area, state] : _states) {
        state.isActive = false;
        state.isFinished = true;
    }
}

// ---- While they run

void TimeAreas::start() {
    for (auto& [area, state] : _states) state.isActive |= !state.isFinished;
}

void TimeAreas::tryStartChallenge(int index) {
    if (!_level) return;
    GameRuleHelper::Challenges before = _states;
    GameRuleHelper::tryStartChallenge(_game, index, *_level, _states);
    for (const auto& area : _level->timeChallengeAreas)
        if (_states[area.id].isActive && !before[area.id].isActive) createView(area);
}

void TimeAreas::checkChallengeAreaCompletion() {
    if (!_level) return;
    const IBoardModel& board = *_game->getBoardModel();
    for (const auto& area : _level->timeChallengeAreas) {
        const ChallengeState& state = _states[area.id];
        if (!state.isActive || state.isFinished || !GameRuleHelper::isAreaComplete(board, area)) continue;
        std::vector<int> cells;
        for (const auto& cell : area.cellPositions) cells.push_back(board.rowColToIndex(cell.row, cell.col));
        if (_board) _board->playPartialCompleteEffect(cells, true, nullptr, 0.6f);
        onChallengeComplete(area.id, true);
    }
}

void TimeAreas::updateTimeChallenges(float seconds) {
    GameRuleHelper::updateTimeChallenges(seconds, _states);
    for (auto& [area, state] : _states) {
        if (!state.isActive || state.isSuccess) continue;
        if (state.isFinished) {
            onChallengeComplete(area, false);
        } else if (const auto view = _views.find(area); view != _views.end()) {
            view->second->updateCountdown(state.remainingTime);
        }
    }
}

void TimeAreas::onChallengeComplete(int area, bool success) {
    ChallengeState& state = _states[area];
    state.isSuccess = success;
    state.isActive = false;
    state.isFinished = true;
    if (success) _game->getCoinModel()->addCoins(CoinsOfAnArea);
    const auto found = _views.find(area);
    if (found == _views.end()) return;
    const auto view = found->second;
    view->playDisappear([this, token = _generation.token(), area, view = view.get()] {
        if (token.isCurrent()) removeView(area, view);
    });
}

// ---- Their countdowns

void TimeAreas::show(IBoardView* board) {
    if (!_level) return;
    _board = board;
    for (const auto& area : _level->timeChallengeAreas) {
        ChallengeState& state = _states[area.id];
        state.isFinished |= GameRuleHelper::isAreaComplete(*_game->getBoardModel(), area);
        if (_level->timeChallengeEnabled && !state.isActive && !state.isFinished) createView(area);
    }
}

void TimeAreas::createView(const TimeChallengeArea& area) {
    engine::Node* grid = _board ? _board->getGridRoot() : nullptr;
    if (area.time < 1 || !grid || _views.contains(area.id)) return;
    engine::RefPtr<TimeChallengeView> view = TimeChallengeView::create();
    view->start(grid, area.time, std::max(area.time / 3, 5));
    _positionChallengeViewInArea(*view, area);
    _views[area.id] = view;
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

void TimeAreas::removeView(int area, const TimeChallengeView* view) {
    const auto found = _views.find(area);
    if (found == _views.end() || found->second.get() != view) return;
    found->second->removeView();
    _views.erase(found);
}

void TimeAreas::removeViews() {
    for (const auto& [area, view] : std::exchange(_views, {})) view->removeView();
}

}  // namespace Vellora
