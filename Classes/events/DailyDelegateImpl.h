#pragma once

#include "ActivityLib/Base/pages/Pages.h"
#include "ActivityLib/Daily/DailyDelegate.h"
#include "map/MapUIModule.h"

/// The game as the cat's daily task sees it: a turn on the map, a level to play, a speech bubble, and the stars.
class DailyDelegateImpl : public actlib::DailyDelegate, public MapUIModule {
public:
    static DailyDelegateImpl* getInstance();

    /// Gives the task the places of the map that is shown now. False when that has none.
    bool takePlaces();
    void onMapEntry();
    /// Another level has been faster than the one that was about to start.
    void onMapExit();
    /// Whether the level that is up is the task's, and not won yet.
    bool isPlaying() const { return _playing; }
    /// Tells the task, if it is its level.
    void levelEnded(bool won);

    // ---- Its turn on the map, which it blocks only while it has something to show

    bool needDoWhileMapIsReady(bool& nonBlocking) const override;
    void doWhileMapIsReady(std::function<void()> done) override;
    void passEnded() override;
    void checkIsFinished() override { actlib::runOnce(_mapDone); }

    // ---- What the task asks for

    void playDailyLevel(int round, int day) override;
    void playPlot(const char* line, bool last) override;
    void hint4HideAward() override;
    void starAdded(int count) override;
    void starReached() override;
    engine::Node* getStarNode() override { return _counter.get(); }

    void dailyHintPopup() override {}
    void dailyHintClosed() override {}
    void needShowDailyPop() override {}
    void focusOnItem(const char*) override {}
    void snapshotsOpened() override {}
    void snapshotsClosed() override {}
    void willFlyStars() override {}
    void willUpdateDailyBanner() override {}

private:
    DailyDelegateImpl();
    void showStars(int count);

    actlib::Continuation _mapDone;
    engine::WeakPtr<actlib::Page> _counter, _bubble;
    engine::WeakPtr<engine::Node> _dusk;  ///< Falls before a level.
    int _shownStars = 0;
    bool _playing = false;
};
