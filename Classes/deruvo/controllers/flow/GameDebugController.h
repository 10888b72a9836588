#pragma once

#include <string>

namespace Vellora {

class GameController;

/// A window for developers over the running level: other levels, ways out and in, an instant win, the zoom.
class GameDebugController {
public:
    explicit GameDebugController(GameController& game);
    ~GameDebugController();
    GameDebugController(const GameDebugController&) = delete;
    GameDebugController& operator=(const GameDebugController&) = delete;

private:
    void drawDebugPanel();
    void drawLevelJumpSection(int current, int last);
    void drawFlowTestSection(int current);
    void drawViewDebugSection();
    /// Into any level, at no cost.
    void enter(int level);

    GameController& _game;
    std::string _key;
    int _jumpLevel = 1, _againLevel = 22;
};

}  // namespace Vellora
