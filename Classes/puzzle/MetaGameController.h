#pragma once

#include <map>
#include <string>

#include "local_storage/spaces/CommitListener.h"

namespace Vellora {
class GameDirector;
}

/// The shell's way to the puzzle: brings levels on screen, each in a scene of its own, and the player back to the map.
class MetaGameController : private CommitListener {
public:
    /// The first call builds the puzzle.
    static MetaGameController* getInstance();
    static void destoryInstance();

    // ---- One level at a time. A start while one is on screen does nothing.

    /// True before a numbered level, false before a daily challenge: each has its own saved game.
    void setIsStoreLevelData1(bool isNormal);
    void startMetaGame(int level) { startMetaGame("", level); }
    /// From a level file of its own.
    void startMetaGame(const std::string& levelFile, int level);
    void quitMetaGame(bool levelSucceeded);
    /// Leaves the level and enters it anew.
    void tryAgainGame(int level);
    // These ask the puzzle to.
    void requestRestartLevel();
    void requestAbortLevel();
    void resumeGame();
    /// Waits until the level's last move is on the disk.
    void finishSaves();

    bool isMetaGameStarted() const { return _started; }
    int getLevelId() const { return _levelId; }

    /// 0 to 2.
    int getLevelDifficulty(int level);
    /// The gems of a level's picture, by colour from 1 on.
    std::map<int, int> countGems(int level);
    // Always the same answers.
    bool canLevelContinue(int level) const { return false; }
    bool gameIsOver() const { return false; }

    /// The puzzle with the settings of the player's new group.
    void reloadGameDirectorForCurrentABGroup();
    /// Lets go of the puzzle, which saves what is left to save.
    void _releaseGameDirector();

    // The puzzle loads its pictures by itself.
    void preloadCommonRes() {}
    void preloadLevelRes(int level) {}
    void setBtnHintVisible(bool visible);
    void enableAllBtns(bool enabled);

private:
    MetaGameController() { _initGameDirector(); }
    void _initGameDirector();
    void _readyStartMetaGame();
    /// What quitting and restarting share.
    void leaveLevel(bool levelSucceeded);
    void _showLevelRestartView() {}
    void _onVoluntaryQuitMetaGame();

    // Restored progress takes the place of what the puzzle holds open.
    void progressWillChange() override;
    void progressChanged(bool isReplaced) override;

    static inline MetaGameController* _instance = nullptr;

    Vellora::GameDirector* _director = nullptr;
    std::string _levelFile;  ///< Empty for a level that was entered by number.
    int _levelId = -1;
    bool _started = false;
};
