#pragma once

#include <functional>
#include <map>
#include <memory>
#include <string>

#include "engine/values/Ref.h"

namespace Vellora {

class ConfigService;
class EngineTickProvider;
class GameController;
class GameDelegate;
class GameModel;
class GameView;
struct ConfigRepository;

/// The one door to the puzzle.
///
/// `create`, `init` and `setDelegate` once; then for each level `launch`, `draw` and, when it is over, `quitLevel`. The
/// program calls `release` before the engine ends.
class GameDirector {
public:
    /// Answers the same object each time. It is never destroyed, as a process may end on another thread in mid-level.
    static GameDirector* create();

    /// Builds the puzzle for a global configuration file.
    void init(const std::string& configFile);
    /// Not owned. With null nobody hears how levels go.
    void setDelegate(GameDelegate* delegate);
    /// For `getLevelDifficulty` before `init`.
    void setConfigFile(const std::string& configFile) { _configFile = configFile; }
    /// True before a numbered level, false before a daily challenge.
    void setIsStoreLevelData1(bool isNormal);

    // ---- One level

    /// Loads a level. False when there is none, or too few lives; nothing has changed then.
    bool launch(int level);
    /// Loads the level that a level-info file describes.
    bool launch(const std::string& levelFile, int level);
    /// Shows it on the delegate's game layer. False, and nothing is shown, when the launch failed.
    bool draw();
    void quitLevel();

    /// Reports the wish; the program leaves the level, and enters it again.
    void requestRestartLevel();
    /// Reports the wish; the program leaves the level.
    void requestAbortLevel();

    void pauseGame();
    void resumeGame();
    bool isGamePaused() const;
    /// Whoever takes the saved files away, such as a cloud save, calls this first.
    void finishSaves();

    // ---- Leaving one level for another, in the next frame

    void exitLevel() { _deferredReenterLevel(0); }
    void restartCurrentLevel() { _deferredReenterLevel(_levelId); }
    void goToNextLevel() { _deferredReenterLevel(_levelId + 1); }
    void goToLevel(int level) { _deferredReenterLevel(level); }

    /// What runs the level; null before `init`. For tools and tests.
    GameController* getController() const { return _controller.get(); }

    /// 0 to 2; 0 for an unknown level.
    int getLevelDifficulty(int level);
    /// The gems of a level's picture by their colour, from 1 (ruby) to 8 (aqua). Empty for an unknown level.
    std::map<int, int> countGems(int level);

    /// Starts anew with another configuration. The delegate is to be set again.
    void hardReinit(const std::string& configFile);
    void release();

private:
    GameDirector() = default;
    bool _enterLevel();
    void _bindCallbacks();
    void _deferredReenterLevel(int level);
    void detachView();
    void tearDown();
    void _ensureConfigLoaded();

    GameDelegate* _delegate = nullptr;
    std::unique_ptr<GameModel> _model;
    std::unique_ptr<EngineTickProvider> _tickProvider;
    std::unique_ptr<GameController> _controller;
    engine::RefPtr<GameView> _view;
    std::string _configFile;
    std::string _levelFile;  ///< Of the level in play; empty for one that has a number.
    int _levelId = 0;
    bool _levelEntered = false;

    // Only while there is no model
    std::unique_ptr<ConfigRepository> _configRepository;
    std::unique_ptr<ConfigService> _configService;
};

}  // namespace Vellora
