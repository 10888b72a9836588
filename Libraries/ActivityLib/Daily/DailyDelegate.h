#pragma once

namespace engine {
class Node;
}

namespace actlib {

/// What the daily task needs of the game around it.
class DailyDelegate {
public:
    virtual void dailyHintPopup() = 0;
    virtual void dailyHintClosed() = 0;
    /// The game keeps the stars, and saves them inside the call. What flies afterwards only shows them.
    virtual void starAdded(int count) = 0;
    /// Shows one line, and calls `DailySystem::taskFinished` when the player is done with it.
    virtual void playPlot(const char* line, bool last) = 0;
    virtual void needShowDailyPop() = 0;
    /// Nothing more is due on the map.
    virtual void checkIsFinished() = 0;
    /// Starts the level, and tells its end to `DailySystem::dailyLevelFinished`.
    virtual void playDailyLevel(int round, int day) = 0;
    virtual void focusOnItem(const char* name) = 0;
    virtual void snapshotsOpened() = 0;
    /// Only outside a pass of the map.
    virtual void snapshotsClosed() = 0;
    virtual void willFlyStars() = 0;
    /// Where stars fly to. May be null.
    virtual engine::Node* getStarNode() = 0;
    /// One has landed.
    virtual void starReached() = 0;
    /// Today's task is done, and one more win would open a box.
    virtual void hint4HideAward() = 0;
    virtual void willUpdateDailyBanner() = 0;

protected:
    ~DailyDelegate() = default;
};

}  // namespace actlib
