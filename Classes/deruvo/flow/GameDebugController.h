#pragma once

#include <string>

namespace Vellora {

class GameController;

/// A window for developers over the running level: other levels, ways out and in, an instant win, and the zoom.
class GameDebugController {
public:
    explicit GameDebugController(GameController& game) : _game(game) {}
    ~GameDebugController();
    GameDebugController(const GameDebugController&) = delete;
    GameDebugController& operator=(const GameDebugController&) = delete;

    /// Registers the window with the overlay.
    void init();
    /// Boards to look at. No part of the window: who wants them draws them into one.
    void _drawBoardSetupSection();

private:
    void drawDebugPanel();
    void _drawLevelJumpSection(int current, int last);
    void _drawFlowTestSection(int current);
    void _drawViewDebugSection();
    /// Into any level, at no cost.
    void enter(int level);
    /// The light of a won level, on gems of its own.
    void showSweep();
    /// Finishes the picture but for one gem, which flies into the strip.
    void nearlyWin();

    GameController& _game;
    std::string _key;
    inline static int _jumpLevel = 1, _againLevel = 22;  ///< All windows share them.
};

}  // namespace Vellora
