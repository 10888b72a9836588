#pragma once

#include <map>

#include "deruvo/controllers/BoardController.h"
#include "deruvo/controllers/IGameController.h"
#include "deruvo/model/GameModel.h"
#include "deruvo/views/board/BoardView.h"

/// A level's board between a sky and a strip of slots, played by the game's own rules: what is left of the game when
/// all screens around the board are taken away.
class PlayedBoard : public engine::Node, private Vellora::IGameController, private Vellora::IGameHUDController {
public:
    /// As large as the window. Files and sheets come from `Vellora::Outside`.
    static PlayedBoard* create(const std::string& configFile);
    PlayedBoard(const std::string& configFile);

    /// False when there is no such level.
    bool enter(int level);
    bool isWon() const { return _isWon; }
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
    bool isGameEnded() const override { return _isWon; }
    void notifyTutorialValidAction() override {}
    void onGemSelected(int) override {}
    void onGemMovingToBuffer(int) override {}
    void requestWatchAd(const std::string&, std::function<void(bool)> done) override { done(false); }
    Vellora::IGameHUDController* getGameHUDController() const override { return const_cast<PlayedBoard*>(this); }
    void exitAimingState() override {}

    Vellora::GameModel _game;
    engine::RefPtr<engine::Node> _area, _strip;
    std::map<int, engine::Node*> _anchors;
    engine::RefPtr<Vellora::BoardView> _view;
    std::unique_ptr<Vellora::BoardController> _controller;
    bool _isWon = false;
    int _level = 0;
};
