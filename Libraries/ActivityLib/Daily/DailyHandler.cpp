/*
 * Keeps what the bar shows apart from what is stored, so that a finished day can be played out on
 * the map after the fact. The ends of levels store their result at once and raise pending flags;
 * `onEntry` then builds the bar from the shown values, and the queue works the flags off.
 * `initData` brings the shown values level with the stored ones, and `refresh` calls it when day
 * or round have moved on. Layers and nodes are held weakly, since the scene may drop them at any
 * time.
 */
#include "ActivityLib/Daily/DailyHandler.h"

#include "ActivityLib/Base/pages/Pages.h"
#include "ActivityLib/Daily/UI/IG_CatProgress.h"
#include "ActivityLib/Daily/UI/LySnapshots.h"
#include "engine/files/StoredTogether.h"
#include "engine/nodes/Scene.h"
#include "engine/stage/Director.h"

namespace actlib {

using namespace engine;
using vornutils::QCoreLayer;

// The instance is never deleted, so timers and callbacks that capture `this` can't outlive it.
DailyHandler* DailyHandler::getInstance() {
    static auto* const handler = new DailyHandler;
    return handler;
}

// ---- Days

void DailyHandler::initData() {
    const DailyTaskData& data = dailyData();
    // Compares the round shown so far with the stored one while replacing it. What was pending for
    // an earlier round is dropped, as its days no longer fit the new bar.
    if (std::exchange(_shownRound, data.getRoundIdx()) != data.getRoundIdx()) {
        _progressPending = _taskPopupPending = false;
        _dayOfSnapshot = 0;
    }
    _shownNowDay = data.getNowDay();
    // A day whose walk is still to come isn't shown yet.
    _shownDays = data.getTotalFinish() - _progressPending;
    // While the walk is pending, the finish plot counts as not yet played, so the queue can still
    // bring it before the cat moves.
    _shownTodayDone = _finishPlotDone = !isTaskOpen() && !_progressPending;
    _rewardBoxPending = _hintPending = false;
}

bool DailyHandler::refresh() {
    DailyTaskData& data = dailyData();
    if (!isRunning()) return false;
    data.refreshData();
    // The day also counts as another when the bar shows today's task as done but it is open again.
    // If the task has stopped running, the next line falls through as well and the shown values
    // are taken anew.
    const bool isSameDay = data.getNowDay() == _shownNowDay && !(_shownTodayDone && isTaskOpen());
    if (isRunning() && data.getRoundIdx() == _shownRound && isSameDay) return false;
    initData();
    return true;
}

bool DailyHandler::canEarnBox() {
    return dailyData().isTodayFinish() && !dailyData().isFinished() && !dailyData().isTodayHAwardGot();
}

void DailyHandler::gameLaunched() {
    DailyTaskData& data = dailyData();
    // Comes before the check for a running task, so stars still owed from an earlier session are
    // credited even when the task no longer runs.
    takeDayStars();
    if (!isRunning()) return;
    takeBoxStar();
    if (isTaskOpen()) {
        _barInOnEntry = false;
        _taskPopupPending = true;
    }
    // `flySnapshot` sets this mark. If it is missing although one snapshot is collected, the first
    // flight never took place and is made due again.
    if (data.getSnapshotsCollected(0) == 1 && !data.getVar4Day("STO_SNAPSHOT_1_COLLECTED", 1))
        _dayOfSnapshot = dailyConfig().getFirstSnapshotDay();
}

void DailyHandler::takeDayStars() {
    if (!_delegate || !dailyData().needShowStar()) return;
    const StoredTogether starsAndMark;
    _delegate->starAdded(2);
    dailyData().setShowStar(false);
}

// Called at launch, when the box closes and when it can't be shown. The opened mark, set along
// with the star, keeps these paths from crediting it twice.
void DailyHandler::takeBoxStar() {
    if (!_delegate || !dailyData().isTodayHAwardGot() || dailyData().isHAwardBoxOpened()) return;
    const StoredTogether starAndMark;
    _delegate->starAdded(1);
    dailyData().hAwardBoxOpened();
}

// ---- Levels

void DailyHandler::levelFinished(bool won, int level) {
    constexpr int WinsBeforeReminder = 3;
    DailyTaskData& data = dailyData();
    _rewardBoxPending = false;
    _starFlightAllowed = true;
    if (!won) return;

    if (isRunning()) {
        data.initHAwardMes();
        // Wins count only while the task is open. The third one makes the popup due, and
        // `startPopup` sets the count back to 0.
        if (isTaskOpen() && ++_winsToday >= WinsBeforeReminder) _taskPopupPending = true;
        _rewardBoxPending = canEarnBox();
        // Claimed with the win and not when the box appears, so `takeBoxStar` can still credit the
        // star at the next launch if the box was never seen.
        if (_rewardBoxPending) data.getTodayHAward();
        return;
    }
    const int first = dailyConfig().getTriLevel();
    if (first < 0 || level < first || data.getRoundState(data.getRoundIdx()) != DailyRoundState::Open) return;
    data.setTriggerDaily(true);
    // Must precede the flags below, because for a new round `initData` clears the pending popup.
    initData();
    _taskPopupPending = _barHeldOut = true;
    _barInOnEntry = false;
}

void DailyHandler::dailyLevelFinished(bool won) {
    DailyTaskData& data = dailyData();
    _finishPlotDone = false;
    _starFlightAllowed = _barInOnEntry = true;
    _progressPending = won && isRunning() && data.getTodayIndex() >= 0;
    if (!_progressPending) return;

    const StoredTogether together;
    data.todayFinish();
    data.setShowStar(true);
    // `_shownDays` doesn't move until the cat walks, so the day just finished is one more: with 2
    // shown, this is day 3.
    if (dailyConfig().getSnapshots(_shownDays + 1)) {
        data.snapshotCollected(0);
        _dayOfSnapshot = _shownDays + 1;
    }
    if (data.plotWhileFinish(_shownDays + 1)) _barInOnEntry = false;
}

// ---- The map

void DailyHandler::onEntry() {
    _inMapPass = true;
    refresh();
    showDailyBanner();
    slideBar(_barInOnEntry);
}

// Pending flags survive, so steps not yet started are due again on the next entry. Emptying
// `_plot` makes a late `taskFinished` do nothing.
void DailyHandler::onExit() {
    dropBar();
    for (const auto& layer : std::exchange(_layers, {}))
        if (layer) layer->removeFromParent();
    if (_mapScene) _mapScene->unschedule("SCH_Daily_Finished");
    if (_container) _container->unschedule("SCH_COLL_SNAPSHOT_DELAY");
    _plot = {};
    _barHeldOut = _barUpdating = _inMapPass = _returnedInPass = false;
}

// During a pass the return is only noted; `endPass` calls this again when the queue is through.
void DailyHandler::onEnterFromBackground() {
    // The step that is running needs its bar.
    _returnedInPass = _inMapPass;
    const int round = _shownRound;
    if (_inMapPass || !refresh() || !_container) return;
    updateDailyBanner();
    if (isRunning() && _shownRound != round) checkPlot();
}

bool DailyHandler::show(Node* layer, int z) {
    Scene* scene = Director::get().getRunningScene();
    if (!layer || !scene) return false;
    scene->addChild(layer, z);
    std::erase_if(_layers, [](const auto& earlier) { return !earlier; });
    _layers.emplace_back(layer);
    return true;
}

// ---- The bar

IG_CatProgress* DailyHandler::getDailyBar() const {
    return static_cast<IG_CatProgress*>(_bar.get());
}

void DailyHandler::showDailyBanner() {
    IG_CatProgress* bar = !_bar && _container && isRunning() ? IG_CatProgress::Layer() : nullptr;
    if (!bar) return;
    _bar = bar;
    bar->setDayAndState(_shownDays, _shownTodayDone, !_progressPending);
    // A due popup hides the new bar, except for a reminder after wins, where the player already
    // knows the task.
    if (_taskPopupPending && _winsToday == 0)
        bar->hide();
    else
        bar->show(!_shownTodayDone && !_progressPending);
    _container->addChild(bar, 1, "daily_task");

    const auto* map = dynamic_cast<QCoreLayer*>(_container.get());
    Node* curtain = map && isTaskOpen() ? map->getByName("IG_maoMi_heiMu") : nullptr;
    if (curtain && curtain->getChildrenCount() == 0) curtain->addChild(readScene("IG_maoMi_heiMu.drovik"));
}

void DailyHandler::updateDailyBanner() {
    // The old bar has to go first, as `showDailyBanner` leaves an existing one alone.
    dropBar();
    initData();
    showDailyBanner();
    slideBar(true);
    if (_bar) getDailyBar()->setCanClick(true);
}

void DailyHandler::dropBar() {
    if (const auto bar = std::exchange(_bar, nullptr)) bar->removeFromParent();
}

void DailyHandler::slideBar(bool in) {
    if (_bar) in ? getDailyBar()->goIn() : getDailyBar()->goOut();
}

void DailyHandler::barGoIn() {
    if (!_barHeldOut && !_taskPopupPending) slideBar(true);
}

void DailyHandler::barGoOut() {
    if (!_barUpdating) slideBar(false);
}

// ---- Buttons

void DailyHandler::clickDailyBar() {
    isTaskOpen() ? popupPlayClicked() : openSnapshots();
}

void DailyHandler::popupPlayClicked() {
    tell(&DailyDelegate::playDailyLevel, dailyData().getRoundIdx(), dailyData().getTotalFinish() + 1);
}

void DailyHandler::bubbleClicked() {
    tell(&DailyDelegate::playDailyLevel, dailyData().getRoundIdx(), dailyData().getNowDay());
}

// ---- The album

void DailyHandler::openSnapshots() {
    if (!show(LySnapshots::Layer())) return;
    dailyData().snapshotsOpened();
    slideBar(false);
    tell(&DailyDelegate::snapshotsOpened);
}

void DailyHandler::snapshotCollected() {
    if (_container) _container->scheduleOnce([this](float) { openSnapshots(); }, "SCH_OPEN_SNAPSHOTS_FIRST", 0.3f);
}

// Inside a pass the closed album hands control back to the queue; otherwise the game is told.
void DailyHandler::snapshotsClosed() {
    slideBar(true);
    if (_inMapPass)
        doWhileEntryMap();
    else
        tell(&DailyDelegate::snapshotsClosed);
}

}  // namespace actlib
