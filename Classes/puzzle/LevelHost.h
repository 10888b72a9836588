#pragma once

namespace Vellora {
class GameDelegate;
}

/// Who starts levels and tidies up after them: the shell's root, as the folders below it know it.
class LevelHost {
public:
    /// There from the moment the player's data is read.
    static LevelHost& get() { return *_host; }

    enum StartResult { Started = 0, PictureMissing = 1, NoMoreLevels = 2 };
    /// The level that comes next. This game has all its pictures, and no last level: it answers `Started`.
    virtual int startMetaGame() = 0;
    /// The level that comes next, with the saved game of the daily challenges. Winning it raises the level too.
    virtual void startMetaGame4DailyNormal() = 0;
    virtual void startMetaGame4Daily(int unused, int year, int month, int day) = 0;

    /// Whether the level in play, or the last one, is a daily challenge, and whether it was won.
    virtual bool isDailyChallenge() const = 0;
    virtual bool isLevelSuccess() const = 0;
    /// Hears how each level goes.
    virtual Vellora::GameDelegate* getGameDelegate() = 0;

    // ---- What `MetaGameController` tells

    virtual void levelWillShow() = 0;
    /// The player leaves for good, and not to try again.
    virtual void levelWillBeQuit() = 0;
    /// The level's scene is gone.
    virtual void levelLeft(bool levelSucceeded) = 0;

protected:
    LevelHost() { _host = this; }
    ~LevelHost() = default;

private:
    static inline LevelHost* _host = nullptr;
};
