/*
 * Owns the events by index and decides when they are looked at. A tick or a moment in the game
 * leads to evaluate, which sends those that are due; the tick then serves the Facebook queue.
 * Reloading drops the events with all that their rules have registered, and reads the file again.
 */
#include "hollix_sdk/HolliXClass/AdWorth/events/AdWorthEventUtils.h"

#include "engine/scheduler/Scheduler.h"
#include "hollix_sdk/HolliXClass/AdWorth/Common.h"
#include "hollix_sdk/HolliXClass/AdWorth/events/AdWorthEventDataUtils.h"
#include "hollix_sdk/HolliXClass/bridge/HollixPlatform.h"
#include "hollix_sdk/HolliXClass/config/HollixAppConfig.h"
#include "hollix_sdk/HolliXClass/hot_update/HotUpdateController.h"
#include "hollix_sdk/HolliXClass/player/HollixFile.h"

namespace ad::event {

AdWorthEventUtils* AdWorthEventUtils::getInstance() {
    // It is there before its set-up runs: an "init" or a "trigger" may ask for other events.
    static AdWorthEventUtils* instance = nullptr;
    if (!instance) (instance = new AdWorthEventUtils)->_init();
    return instance;
}

void AdWorthEventUtils::_init() {
    _read();
    _readEventIndexVector();
    _scheduler();
    _addConfigUpdateListener();
}

// ---- When

void AdWorthEventUtils::_scheduler() {
    // An install from before attribution never ticks.
    _ticks = HollixFile::getInstance()->getFirstVersionCode() >=
             HollixAppConfig::getInstance()->getAdSourceStartUseEventAppVersion();
    // Without ticks, the moments that the game reports still have their events looked at.
    if (!_ticks) return;
    hollix::statistics::scheduleEvery(3, this, "AdWorthDataUtils_ScheduleCountTimeInGameForEvent", [this] { tick(); });
}

void AdWorthEventUtils::tick() {
    if (!HollixPlatform::isNetworkAvailable()) return;
    data().updateCommonValue();
    const int today = getUserDays(TimeType::UTC);
    // The first tick has no earlier day and counts as unchanged. With ticks on days 4, 4 and 5,
    // only the third reloads, and it does so before looking at the events of the new day.
    if (std::exchange(_dayOfLastTick, today).value_or(today) != today) {
        reload();
        evaluate(AWESendingTime::dayFirstLogin);
    }
    evaluate(AWESendingTime::update);
    _sendFackBookEvent();
}

void AdWorthEventUtils::sendTotalWorthForEventByGame() {
    if (!HollixPlatform::isNetworkAvailable()) return;
    evaluate(AWESendingTime::gameStart);
    if (isNewLoginDay()) evaluate(AWESendingTime::dayFirstLogin);
}

void AdWorthEventUtils::sendEventsInTimePoint(AWESendingTime time) {
    if (HollixPlatform::isNetworkAvailable()) evaluate(time);
}

// Events are taken in the order of their indexes, and each is checked just before its own sending.
// What one sends can therefore decide whether a later one still holds.
void AdWorthEventUtils::evaluate(AWESendingTime time) {
    for (const auto& [index, event] : eventMap)
        if (event->isSendAtThisTime(time) && event->checkEventSend(false)) event->sendMsgToPlatform();
}

// The interval is passed over, since the question is whether the conditions hold, not whether the
// event may be sent again.
bool AdWorthEventUtils::getEventResult(int index) const {
    const base::RefPtr<AdWorthEvent> event = worth::valueOf(eventMap, index);
    return event && event->checkEventSend(true);
}

bool AdWorthEventUtils::getEventHasBeSent(int index) const {
    const base::RefPtr<AdWorthEvent> event = worth::valueOf(eventMap, index);
    return event && event->isEventHasBeenSent();
}

// ---- Anew

void AdWorthEventUtils::_addConfigUpdateListener() {
    using namespace HXHotUpdate;
    // A reload empties eventMap, so it is handed to the main thread, and only when the rules file
    // itself has changed.
    HotUpdateController::getInstance()->hotUpdateEndObservers.append([this](const DownloadSummary& summary) {
        if (summary.success && std::ranges::count(summary.changedFiles, RulesFile))
            engine::Scheduler::get().runOnMainThread([this] { reload(); });
    });
}

// The release must come first: indexes and keys still registered would count as repeated, and a
// weight type left over would win against the new one of its name.
void AdWorthEventUtils::reload() {
    _releaseAll();
    _read();
    _readEventIndexVector();
}

void AdWorthEventUtils::_releaseAll() {
    eventMap.clear();
    data().clearAllKeysWhenRestart();
    _dropInitIndexSet();
    weightedWorthTimeType.clear();
}

}  // namespace ad::event
