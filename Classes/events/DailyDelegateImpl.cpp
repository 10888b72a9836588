/*
 * Connects the daily task with the map, the level host and the player's stars. Entering the map
 * first settles a daily level that was left open, then gives the task its container and refreshes
 * the star counter. During a map pass the continuation is kept until the task reports that it is
 * finished, or dropped when the pass ends. A level starts behind a falling dusk, and `_playing`
 * marks it until its result has gone to the task. Pages and dusk are held weakly, so each use
 * checks whether they still exist.
 */
#include "events/DailyDelegateImpl.h"

#include "ActivityLib/Daily/DailySystem.h"
#include "base/Numbers.h"
#include "drovik/script/BTManger.h"
#include "engine/events/EventDispatcher.h"
#include "engine/nodes/Scene.h"
#include "engine/stage/Director.h"
#include "events/Wiring.h"
#include "map/MapView.h"
#include "player/Player.h"
#include "puzzle/LevelHost.h"
#include "vorn_utils/QCore/scenes/QCoreLayer.h"

namespace {

constexpr char ReturnJob[] = "SCH_DailyReturn";
constexpr int DuskZ = 2000;

actlib::DailySystem& task() {
    return *actlib::DailySystem::getInstance();
}

}  // namespace

DailyDelegateImpl* DailyDelegateImpl::getInstance() {
    // Never deleted, so the listener and the jobs that capture `this` can't outlive it.
    static auto* const delegate = new DailyDelegateImpl;
    return delegate;
}

DailyDelegateImpl::DailyDelegateImpl() {
    // The new day's words wait for a page that the player has left open.
    const auto greet = [this](float) {
        // Returning without unscheduling makes the job ask again after 0.1 seconds. Away from the
        // map it ends without a greeting.
        if (events::isMapEntered() && (events::isMapBusy() || !MapView::current()->isFree())) return;
        engine::Scheduler::get().unschedule(this, ReturnJob);
        if (events::isMapEntered()) task().onEnterFromBackground();
    };
    engine::EventDispatcher::get().addCustomListener(
        "appEnterForeground", [=, this](auto*) { engine::Scheduler::get().schedule(greet, this, ReturnJob, 0.1f); });
}

// ---- The map

bool DailyDelegateImpl::takePlaces() {
    engine::Node* place = MapView::current() ? MapView::current()->getDailyTaskNode() : nullptr;
    task().setContainer(place);
    return place != nullptr;
}

void DailyDelegateImpl::onMapEntry() {
    // If `_playing` is still set here, the level was left without a win and counts as lost. After
    // a reported win this does nothing.
    levelEnded(false);
    if (!takePlaces()) return;
    // The counter appears only once the task has been triggered or is past its first round.
    const bool hasBegun = actlib::dailyData().isDailyTrigger() || actlib::dailyData().getRoundIdx() > 1;
    if (hasBegun && !_counter) _counter = actlib::addPart("daily/stars", MapView::current()->getStarBarNode());
    showStars(WL::currentPlayer->getStar());
}

bool DailyDelegateImpl::needDoWhileMapIsReady(bool& nonBlocking) const {
    nonBlocking = !task().hasStepDue();
    return true;
}

void DailyDelegateImpl::doWhileMapIsReady(std::function<void()> done) {
    _mapDone = std::move(done);
    task().doWhileMapIsReady();
}

void DailyDelegateImpl::passEnded() {
    // Dropped without a call, as the pass it belonged to is over.
    _mapDone = nullptr;
    if (_bubble) _bubble->removeFromParent();
}

void DailyDelegateImpl::onMapExit() {
    if (_dusk) _dusk->removeFromParent();
}

// ---- The level

void DailyDelegateImpl::playDailyLevel(int round, int day) {
    const auto play = [=, this] {
        constexpr int FirstYear = 2026;
        _playing = true;
        LevelHost::get().startMetaGame4Daily(1, FirstYear, round, day);
    };
    // A dusk that is still falling already has a level to start, so a second request is ignored.
    if (_dusk) return;
    auto* dusk = vornutils::QCoreLayer::Layer("game/dusk");
    if (!dusk) return play();
    engine::Director::get().getRunningScene()->addChild(dusk, DuskZ);
    _dusk = dusk;
    dusk->playAnim("fall", [=, this](float) {
        // Cleared before `play`, so that an `onMapExit` during the start doesn't remove the layer
        // whose callback is still running.
        _dusk = nullptr;
        play();
        dusk->removeFromParent();
    });
}

void DailyDelegateImpl::levelEnded(bool won) {
    // The flag is cleared before the task hears, so one level is reported once, even if the map is
    // entered again during the call.
    if (std::exchange(_playing, false)) task().dailyLevelFinished(won);
}

// ---- Words

void DailyDelegateImpl::playPlot(const char* line, bool last) {
    const auto hear = [this, last](const actlib::QuiverNotifyData& told) {
        if (told.name != "点击" || !_bubble) return;
        // The bubble is let go before `taskFinished`, so a line that the task starts from there
        // opens a new page instead of continuing the old one.
        if (last) std::exchange(_bubble, nullptr)->removeFromParent();
        task().taskFinished();
    };
    const bool goesOn = bool(_bubble);
    if (!goesOn) _bubble = actlib::openPage("daily/plot", nullptr);
    // Without a page nobody could tap, so the step ends at once and the task goes on.
    if (!_bubble) return task().taskFinished();
    _bubble->registerOnNotify(hear);
    _bubble->setCoderDataVar("P-台词", line);
    _bubble->setCoderDataVar("P-是否最后", actlib::yesOrNo(last));
    _bubble->runBehaviacWhitFunName(goesOn ? "下一句" : "初始化");
}

void DailyDelegateImpl::hint4HideAward() {
    actlib::playEffectScene("daily/hint", "in", MapView::current() ? MapView::current()->getPopupNode() : nullptr);
}

// ---- Stars

void DailyDelegateImpl::starAdded(int count) {
    // Only the player's total changes here; the visible counter follows in `starReached`. With 10
    // shown and 3 added, the total is 13 at once, and three arrivals show 11, 12 and 13. The
    // minimum there keeps a further arrival at 13.
    WL::currentPlayer->setStar(base::addClamped(WL::currentPlayer->getStar(), count));
    WL::currentPlayer->saveDataNoDelay();
}

void DailyDelegateImpl::starReached() {
    showStars(std::min(base::addClamped(_shownStars, 1), WL::currentPlayer->getStar()));
    if (_counter) _counter->runBehaviacWhitFunName("收集");
}

void DailyDelegateImpl::showStars(int count) {
    _shownStars = count;
    BTManger::getInstance()->setGlobalDataVar("玩家星星数", std::to_string(count));
    if (_counter) _counter->runBehaviacWhitFunName("刷新");
}
