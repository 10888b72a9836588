#pragma once

#include "ActivityLib/Daily/DailyDelegate.h"
#include "ActivityLib/Daily/DailyTaskData.h"
#include "engine/nodes/Node.h"

namespace actlib {

class IG_CatProgress;

/// The daily task on the map: keeps the cat's bar, remembers what levels have left to show, and shows it in a queue.
///
/// The queue is: plot, stars, snapshot, the cat's walk, the popup, the box. Whoever ends a step runs the queue again.
/// A step that lacks its scene, the bar or a target gives what it owes, and is passed over.
class DailyHandler {
public:
    static constexpr int LayerZ = 10000;

    static DailyHandler* getInstance();

    // ---- As `DailySystem` tells them

    void setDelegate(DailyDelegate* delegate) { _delegate = delegate; }
    DailyDelegate* getDelegate() const { return _delegate; }
    void setContainer(engine::Node* container) { _container = container; }
    /// Takes what the bar shows from what is stored.
    void initData();
    void gameLaunched();
    void onEntry();
    bool hasStepDue() const;
    void doWhileMapIsReady();
    /// Whatever it has put on the map goes.
    void onExit();
    void onEnterFromBackground();
    void levelFinished(bool won, int level);
    void dailyLevelFinished(bool won);

    // ---- The queue

    /// Starts the first step that is due. Without one it ends the pass and answers false.
    bool doWhileEntryMap();
    bool checkPlot();
    void playPlot(const _plotdata* plot, int line);
    void collectStar(int);
    void collectSnapshot(const SnapshotInfo* snapshot);
    /// Each is false without its scene.
    bool popLyDailyTask();
    bool popHAwardBox();
    void offsetMapFirstDayFinish();

    // ---- The ends of steps

    void taskFinished();
    void starCollected();
    void bannerUpdated();
    void rewardGot();
    void popupClosed();
    void hAwardBoxClose();
    void snapshotsClosed();

    // ---- The bar

    /// May be null.
    IG_CatProgress* getDailyBar() const;
    void showDailyBanner();
    /// A new one, as things stand now.
    void updateDailyBanner();
    void barGoIn();
    void barGoOut();

    // ---- For the layers

    /// Adds one to the running scene, until the map is left. False for null.
    bool show(engine::Node* layer, int z = LayerZ);
    void clickDailyBar();
    void popupPlayClicked();
    void bubbleClicked();
    void openSnapshots();
    /// Opens the album in a moment.
    void snapshotCollected();
    /// Credits the star of today's box, once.
    void takeBoxStar();

    bool isInDebugMode() const { return true; }
    void showCatBubble() {}
    void showPopup() {}
    void hdlUpdateDay(int, int) {}
    void removeDailyBanner() {}

private:
    /// One step of the queue. `start` answers false when there is nothing to wait for.
    struct Step {
        bool due;
        bool (DailyHandler::*start)();
    };
    std::array<Step, 6> steps() const;
    bool startStars();
    bool startSnapshot();
    bool startProgress();
    bool startPopup();
    bool startBox();
    void endPass();

    /// False too while its file is broken.
    static bool isRunning() { return dailyData().isDailyTrigger() && dailyConfig().getRoundSize() > 0; }
    static bool isTaskOpen() {
        return dailyData().getTodayIndex() >= 0 && !dailyData().isTodayFinish() && !dailyData().isFinished();
    }
    static bool canEarnBox();
    /// True when the day or the round is another than the bar shows.
    bool refresh();
    const _plotdata* duePlot() const;
    std::pair<std::string, int> markOfEnterPlot() const;
    void takeDayStars();
    void flySnapshot(const SnapshotInfo& snapshot);
    void slideBar(bool in);
    void dropBar();

    template <class... Parameters, class... Arguments>
    void tell(void (DailyDelegate::*operation)(Parameters...), Arguments... arguments) {
        if (_delegate) (_delegate->*operation)(arguments...);
    }

    DailyDelegate* _delegate = nullptr;
    engine::WeakPtr<engine::Node> _container, _bar, _mapScene;
    std::vector<engine::WeakPtr<engine::Node>> _layers;

    int _shownRound = 0, _shownDays = 0, _shownNowDay = 0;
    bool _shownTodayDone = false;
    bool _barUpdating = false, _barHeldOut = false, _barInOnEntry = true;

    _plotdata _plot;  ///< Empty while none plays.
    int _plotLine = 0;
    bool _finishPlotDone = true;

    bool _starFlightAllowed = false, _progressPending = false;
    int _dayOfSnapshot = 0;  ///< Of the one that is still to fly, or 0.
    bool _taskPopupPending = false, _rewardBoxPending = false, _hintPending = false;
    bool _inMapPass = false, _returnedInPass = false;
    int _winsToday = 0;
    float _endDelay = 0.1f;
};

}  // namespace actlib
