#pragma once

#include <map>

#include "Classes/deruvo/controllers/FakeGame.h"
#include "deruvo/controllers/BoardController.h"
#include "deruvo/model/GameModel.h"
#include "deruvo/views/board/BoardView.h"
#include "deruvo/views/board/effects/EffectPlayer.h"

/// A level's board between a sky and a strip of slots, played by the game's own rules: what is left of the game when
/// all screens around the board are taken away.
class PlayedBoard : public engine::Node, private FakeGame {
public:
    /// As large as the window. Files and sheets come from `Vellora::Outside`.
    static PlayedBoard* create(const std::string& configFile);
    PlayedBoard(const std::string& configFile);

    /// False when there is no such level.
    bool enter(int level);
    bool isWon() const { return isGameEnded(); }
    int getLevel() const { return _level; }

    Vellora::BoardModel& board() { return *Vellora::getBoardOf(&_game); }
    Vellora::BoardView& view() { return *_view; }
    Vellora::BoardController& controller() { return *_controller; }

    /// Where a finger meets a cell or slot.
    engine::Vec2 getPlaceOf(int index);

    /// Called when the light has run over the won board.
    std::function<void()> onFinished;

private:
    void addStrip(int rows);

    void onLevelWin(const Vellora::LevelIdentity& identity) override;

    Vellora::GameModel _game;
    engine::RefPtr<engine::Node> _area, _strip;
    std::map<int, engine::Node*> _anchors;
    engine::RefPtr<Vellora::BoardView> _view;
    engine::RefPtr<Vellora::EffectPlayer> _flights = Vellora::EffectPlayer::create();
    std::unique_ptr<Vellora::BoardController> _controller;
    int _level = 0;
};
