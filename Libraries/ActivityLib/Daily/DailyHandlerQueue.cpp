// What the daily task shows when the map is ready, one step after the other.

#include "ActivityLib/Daily/DailyHandler.h"
#include "ActivityLib/Daily/UI/LyDailyTask.h"
#include "ActivityLib/Daily/UI/LyRewardBox.h"
#include "engine/files/Settings.h"
#include "engine/nodes/Scene.h"
#include "engine/stage/Director.h"

namespace actlib {

using namespace engine;

// The order of the entries is the order of the queue. `due` is worked out for all six at the call,
// so a start that returns false doesn't change what the later entries say. Stars need a level
// played since the last pass ended, as `endPass` takes the permission back.
std::array<DailyHandler::Step, 6> DailyHandler::steps() const {
    return {{
        {duePlot() != nullptr, &DailyHandler::checkPlot},
        {dailyData().needShowStar() && dailyConfig().needFlyStar() && _starFlightAllowed, &DailyHandler::startStars},
        {_dayOfSnapshot > 0 && dailyConfig().getSnapshots(_dayOfSnapshot), &DailyHandler::startSnapshot},
        {_progressPending, &DailyHandler::startProgress},
        {_taskPopupPending, &DailyHandler::startPopup},
        {_rewardBoxPending, &DailyHandler::startBox},
    }};
}

bool DailyHandler::hasStepDue() const {
    return isRunning() && std::ranges::any_of(steps(), &Step::due);
}

void DailyHandler::doWhileMapIsReady() {
    _inMapPass = true;
    _hintPending |= canEarnBox();
    if (dailyData().getRoundIdx() == 2) offsetMapFirstDayFinish();
    doWhileEntryMap();
}

// Starts at most one step per call; the end of that step calls it again and the list is built
// anew. Each step must therefore clear its own flag before it comes back here, or it would start
// over forever.
bool DailyHandler::doWhileEntryMap() {
    if (isRunning()) {
        // Closes the chance for a finish plot before the cat walks. With day 3 done and 2 shown,
        // `duePlot` asks for plot 3; after the walk it would ask for plot 4, which belongs to a
        // day not yet played.
        if (!duePlot()) _finishPlotDone = true;
        for (const Step& step : steps())
            if (step.due && (this->*step.start)()) return true;
        barGoIn();
        if (_bar) getDailyBar()->setCanClick(true);
        if (std::exchange(_hintPending, false) && canEarnBox()) tell(&DailyDelegate::hint4HideAward);
    }
    endPass();
    return false;
}

void DailyHandler::endPass() {
    _inMapPass = _starFlightAllowed = false;
    _barInOnEntry = true;
    _mapScene = Director::get().getRunningScene();
    const auto finish = [this](float) { tell(&DailyDelegate::checkIsFinished); };
    if (_mapScene) _mapScene->scheduleOnce(finish, "SCH_Daily_Finished", _endDelay);
    // Runs after `_inMapPass` is cleared above, as otherwise the return would only be noted again.
    if (_returnedInPass) onEnterFromBackground();
}

void DailyHandler::offsetMapFirstDayFinish() {
    const std::string key = "STO_OFFSET_PLOT_PLAYED" + std::to_string(dailyData().getRoundIdx());
    if (!dailyData().isTodayFinish() || dailyData().getTotalFinish() != 1 || Settings::get().getInt(key) != 0) return;
    const std::string item = dailyConfig().getOffsetItemName();
    if (item.empty())
        Settings::get().set(key, 2);
    else if (item != "OutOfRange")
        tell(&DailyDelegate::focusOnItem, item.c_str());
}

// ---- Plots

std::pair<std::string, int> DailyHandler::markOfEnterPlot() const {
    const int round = dailyData().getRoundIdx();
    // The number names round and day: in round 2 with 3 days shown it is 204, for the fourth day.
    return {"STO_K_PLOT_PLAYED_WHILE_ENTER" + std::to_string(round), round * 100 + 1 + _shownDays};
}

const _plotdata* DailyHandler::duePlot() const {
    const DailyTaskData& data = dailyData();
    // Without a delegate nobody could play the lines or report their end, so no plot is ever due.
    if (!_delegate) return nullptr;
    if (data.isTodayFinish()) return _finishPlotDone ? nullptr : data.plotWhileFinish(_shownDays + 1);
    if (data.getTodayIndex() < 0) return nullptr;
    const auto [mark, number] = markOfEnterPlot();
    return data.getVar4Day(mark, number) ? nullptr : data.plotWhileEnter(_shownDays + 1);
}

bool DailyHandler::checkPlot() {
    const _plotdata* plot = duePlot();
    if (!plot) return false;
    const auto [mark, number] = markOfEnterPlot();
    // Marked before the first line plays, so an entry plot that is broken off doesn't come again.
    if (!dailyData().isTodayFinish()) dailyData().setVar4Day(mark, number, true);
    playPlot(plot, 0);
    return true;
}

void DailyHandler::playPlot(const _plotdata* plot, int line) {
    if (!plot || size_t(line) >= plot->lines.size()) return;
    _plot = *plot;
    _plotLine = line;
    slideBar(false);
    // The delegate may call `taskFinished` from inside the call, which replaces or empties
    // `_plot`; the copy keeps the line alive until it returns.
    const std::string text = _plot.lines[size_t(line)];
    tell(&DailyDelegate::playPlot, text.c_str(), size_t(line) + 1 == _plot.lines.size());
}

void DailyHandler::taskFinished() {
    // An end reported while no plot plays must not push the queue on.
    if (_plot.lines.empty()) return;
    if (size_t(_plotLine) + 1 < _plot.lines.size()) return playPlot(&_plot, _plotLine + 1);
    _plot = {};
    _finishPlotDone = true;
    doWhileEntryMap();
}

// ---- The cat's walk

bool DailyHandler::startProgress() {
    // The shown values move even without a bar, so the state catches up and the queue goes on.
    // With one, the queue waits until `bannerUpdated` or `rewardGot` is called.
    _progressPending = _barHeldOut = false;
    _shownTodayDone = true;
    ++_shownDays;
    if (!_bar || _barUpdating) return false;
    _barUpdating = true;
    slideBar(true);
    tell(&DailyDelegate::willUpdateDailyBanner);
    getDailyBar()->setDayAndState(_shownDays, true, false);
    getDailyBar()->playProgressAnim();
    return true;
}

void DailyHandler::bannerUpdated() {
    _barUpdating = false;
    _hintPending = true;
    doWhileEntryMap();
}

void DailyHandler::rewardGot() {
    _barUpdating = false;
    // No day is added here, unlike for the other plots, because the walk has already counted the
    // finished one.
    if (const _plotdata* plot = _delegate ? dailyData().plotAfterReward(_shownDays) : nullptr) return playPlot(plot, 0);
    doWhileEntryMap();
}

// ---- Popup and box

bool DailyHandler::startPopup() {
    _taskPopupPending = false;
    _winsToday = 0;
    _endDelay = 0.5f;
    // The task may have been finished since the popup became due. Then the bar is released, so
    // that `barGoIn` can bring it in at the end of the queue.
    if (isTaskOpen() && popLyDailyTask()) return true;
    _barHeldOut = false;
    return false;
}

bool DailyHandler::popLyDailyTask() {
    LyDailyTask* popup = LyDailyTask::Layer();
    if (!popup) return false;
    slideBar(false);
    popup->setDayAndState(_shownDays, _shownTodayDone, !_progressPending);
    popup->setTag(10000);
    show(popup, 1);
    tell(&DailyDelegate::dailyHintPopup);
    return true;
}

void DailyHandler::popupClosed() {
    // The bar is released first, because `barGoIn` refuses while it is held out.
    _barHeldOut = false;
    doWhileEntryMap();
    tell(&DailyDelegate::dailyHintClosed);
    slideBar(true);
}

bool DailyHandler::startBox() {
    _rewardBoxPending = false;
    if (_delegate && popHAwardBox()) return true;
    // With no box to open, the star is credited and its landing reported at once, and the queue
    // moves on.
    takeBoxStar();
    tell(&DailyDelegate::starReached);
    return false;
}

bool DailyHandler::popHAwardBox() {
    return show(LyRewardBox::Layer());
}

void DailyHandler::hAwardBoxClose() {
    takeBoxStar();
    doWhileEntryMap();
}

}  // namespace actlib
