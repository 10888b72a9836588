/*
 * Keeps its own copy of coins, lives and booster counts, and turns it into what the view's buttons
 * show. `init` must come first, as it stores the model, controller and view and hooks up the
 * callbacks. `showView` fills the copy as a whole; afterwards the models' events change it by
 * deltas and pass the result to the view. Taps go the other way: a button's state decides whether
 * the booster is put back, aimed through the board controller, or offered for a video.
 * `_aimingPropId` ties both paths together, since a drop in that booster's count also ends the
 * aiming.
 */
#include "deruvo/controllers/screens/GameHUDController.h"

#include "base/Clock.h"
#include "deruvo/controllers/PropTable.h"
#include "deruvo/controllers/interfaces/IBoardController.h"
#include "deruvo/controllers/interfaces/IGameController.h"
#include "deruvo/controllers/screens/HUDData.h"
#include "deruvo/data/GlobalConfig.h"
#include "deruvo/model/CoinModel.h"
#include "deruvo/model/IGameModel.h"
#include "deruvo/model/LifeModel.h"
#include "deruvo/model/PropModel.h"

namespace Vellora {

namespace {

/// To look at, when there is no model.
IGameHUDView::Data sampleData() {
    IGameHUDView::Data data;
    data.coins = 1000;
    data.wandCount = 3;
    data.broomCount = 2;
    data.magnetCount = 1;
    data.wandConfig.unlockLevel = 5;
    // Braces follow the order of `PropConfig`: unlocked, from level 10, price 150. The wand above
    // sets only its level and keeps the default price of 100.
    data.broomConfig = {true, 10, 150};
    data.magnetConfig = {true, 15, 200};
    return data;
}

}  // namespace

// The subscriptions are keyed by `this` and their lambdas hold it, so they must end here. The game
// has to outlive this object.
GameHUDController::~GameHUDController() {
    if (!_game) return;
    _game->getCoinModel()->unsubscribe(this);
    _game->getPropModel()->unsubscribe(this);
    _game->getLifeModel()->unsubscribe(this);
}

void GameHUDController::init(IGameModel* game, IGameController* controller, IGameHUDView* view) {
    _game = game;
    _controller = controller;
    _view = view;
    if (_view) {
        _view->setCallbackClickPause([this] { onBtnPauseClick(); });
        _view->setCallbackClickShop([this] { onBtnShopClick(); });
        _view->setCallbackClickProp([this](const std::string& propId) { onBtnPropClick(propId); });
    }
    if (_game) followModels();
}

void GameHUDController::followModels() {
    _game->getCoinModel()->subscribeCoinChanged(
        this, [this](const CoinChangedEvent& event) { onMsgCoinChanged(event.delta); });
    _game->getPropModel()->subscribePropChanged(
        this, [this](const PropChangedEvent& event) { onMsgPropChanged(event.propName, event.delta); });
    _game->getLifeModel()->subscribeLifeChanged(
        this, [this](const LifeChangedEvent& event) { onMsgLifeChanged(event.newLives); });
}

// ---- Showing

void GameHUDController::showView() {
    showView(_game ? makeHUDData(*_game) : sampleData());
}

void GameHUDController::showView(const IGameHUDView::Data& data) {
    if (!_view) return;
    _coins = data.coins;
    _lives = data.lives;
    // Must be emptied before the states are worked out below, or the booster aimed last would come
    // out as `Aiming` again.
    _aimingPropId.clear();
    _props = {{"1001", {data.wandCount, data.wandConfig.isUnlocked}},
              {"1002", {data.broomCount, data.broomConfig.isUnlocked}},
              {"1003", {data.magnetCount, data.magnetConfig.isUnlocked}}};
    // A second pass, because `_calculatePropState` looks the booster up in `_props` and answers
    // `Locked` for an id that isn't there yet.
    for (auto& [id, prop] : _props) prop.state = _calculatePropState(id);
    _view->show(data);
}

void GameHUDController::hideView() {
    if (_view) _view->removeUI();
}

void GameHUDController::onMsgCoinChanged(int delta) {
    // Never falls below zero: with 30 coins and a delta of -50 the view is told 0 now and 30
    // before.
    const int before = std::exchange(_coins, std::max(_coins + delta, 0));
    if (_view) _view->updateCoins(_coins, before);
}

void GameHUDController::onMsgLifeChanged(int lives) {
    _lives = lives;
    if (_view) _view->updateLives(lives);
}

void GameHUDController::onMsgPropChanged(const std::string& prop, int delta) {
    // The models report names, the buttons use ids. What matches no name is taken as an id
    // already.
    const PropRow* row = findProp(&PropRow::name, prop);
    const std::string id = row ? std::string(row->id) : prop;
    Prop& entry = _props[id];
    entry.stock = std::max(entry.stock + delta, 0);
    // While this booster is aimed the state stays `Aiming`, whatever its stock. If the last wand
    // is spent, the view first gets the count 0, and only `exitAimingState` below turns the button
    // to `Empty`.
    const PropState before = std::exchange(entry.state, _calculatePropState(id));
    if (_view) {
        _view->updateProp(id, entry.stock);
        if (entry.state != before) _view->updatePropState(id, entry.state);
    }
    if (!_aimingPropId.empty() && _aimingPropId == id && delta < 0) {
        noteEndOfAiming();
        exitAimingState();
    }
}

// ---- Buttons

void GameHUDController::onBtnPauseClick() {
    if (_controller) _controller->pauseGame();
}

void GameHUDController::onBtnPropClick(const std::string& propId) {
    // While one booster is aimed, taps on the others are ignored; a tap on the same one puts it
    // back, without starting a cooldown.
    if (!_aimingPropId.empty() && _aimingPropId != propId) return;
    switch (getPropState(propId)) {
        case PropState::Aiming:
            return exitAimingState();
        case PropState::Available:
            if (!isCoolingDown()) enterAimingState(propId);
            return;
        case PropState::Empty:
            return _handlePropEmpty(propId);
        case PropState::Locked:
            return;
    }
}

void GameHUDController::_handlePropEmpty(const std::string& propId) {
    // While the last one is at work, this is the second tap of a double tap.
    if (!_controller || (getBoard() && getBoard()->isSkillExecuting())) return;
    // The answer may come late, so the lambda holds the game and not `this`. It only adds to the
    // model; the button changes when the model reports it.
    _controller->requestWatchAd("prop_" + propId, [game = _game, propId](bool success) {
        if (!success || !game) return;
        const PropRow* row = findProp(&PropRow::id, propId);
        game->getPropModel()->addProp(row ? std::string(row->name) : propId, 1);
    });
}

PropState GameHUDController::getPropState(const std::string& propId) const {
    const auto found = _props.find(propId);
    return found == _props.end() ? PropState::Locked : found->second.state;
}

PropState GameHUDController::_calculatePropState(const std::string& propId) const {
    // The order matters: aiming outranks the lock, and the lock outranks the stock, so a locked
    // booster with 3 in stock is still `Locked`.
    if (_aimingPropId == propId) return PropState::Aiming;
    const auto found = _props.find(propId);
    if (found == _props.end() || !found->second.isUnlocked) return PropState::Locked;
    return found->second.stock < 1 ? PropState::Empty : PropState::Available;
}

// ---- Aiming

bool GameHUDController::enterAimingState(const std::string& propId) {
    IBoardController* board = getBoard();
    if (!_aimingPropId.empty() || getPropState(propId) != PropState::Available) return false;
    if (board && (board->isSkillExecuting() || board->hasInFlightGems())) return false;

    // Set before the board is called, so that a use reported during `enterPropMode` already finds
    // the booster aimed and ends the aiming.
    _aimingPropId = propId;
    _props[propId].state = PropState::Aiming;
    if (_view) _view->updatePropState(propId, PropState::Aiming);

    const PropRow* row = findProp(&PropRow::id, propId);
    if (!row || !board) return true;
    board->enterPropMode(row->type);
    if (row->name == "wand") return true;  // It waits for the player's hand; the others have done their work.
    noteEndOfAiming();
    exitAimingState();
    return true;
}

void GameHUDController::exitAimingState() {
    if (IBoardController* board = getBoard()) board->cancelPropMode();  // also what no button here has taken
    const std::string propId = std::exchange(_aimingPropId, {});
    if (propId.empty()) return;
    // Works only because the id was taken out of `_aimingPropId` above; the state now follows from
    // lock and stock again.
    const PropState state = _props[propId].state = _calculatePropState(propId);
    if (_view) _view->updatePropState(propId, state);
}

void GameHUDController::confirmUseProp() {
    if (_aimingPropId.empty()) return;
    // Passed as a copy, because this call empties `_aimingPropId` itself when it sees the negative
    // delta. The exit after it then finds no id and merely cancels the board's mode once more.
    onMsgPropChanged(std::string(_aimingPropId), -1);
    exitAimingState();
}

bool GameHUDController::isCoolingDown() const {
    return base::clock::monotonicSeconds() - _lastAimingEnd < GlobalConfig::itemCooldownSeconds;
}

void GameHUDController::noteEndOfAiming() {
    _lastAimingEnd = base::clock::monotonicSeconds();
}

IBoardController* GameHUDController::getBoard() const {
    return _controller ? _controller->getBoardController() : nullptr;
}

}  // namespace Vellora
