/*
 * Collects events from any thread and brings them to the sender on the main thread. Tracking puts
 * a record in the queue and posts errands; a flush then reads the stored backlog, merges it into
 * the queue and hands the queue to VornLogRequestHandle. If there is no network or no token, the
 * queue moves to storage instead. The flag isFlushing spans this whole path, so a flush asked for
 * meanwhile does nothing and its records wait for a later one.
 */
#include "hollix_sdk/HolliXClass/cloud_log/VornEventLogger.h"

#include "engine/scheduler/Scheduler.h"
#include "hollix_sdk/HolliXClass/bridge/HollixPlatform.h"
#include "hollix_sdk/HolliXClass/cloud_log/VornEventStorage.h"
#include "hollix_sdk/HolliXClass/cloud_log/VornLogRequestHandle.h"
#include "hollix_sdk/HolliXClass/cloud_log/VornLogTokenHandle.h"
#include "hollix_sdk/HolliXClass/statistics/tools/Common.h"

namespace vornlog {

namespace {

constexpr int FullQueue = 20;
constexpr float SecondsBetweenFlushes = 60;
constexpr char Job[] = "vornGoogleLogSchedulerName";

/// Work for the main thread. Asking again before it has run changes nothing.
class Errand {
public:
    void post(void (*work)()) {
        // exchange returns the old value, so only the caller that turns false into true posts.
        if (_isPosted.exchange(true)) return;
        engine::Scheduler::get().runOnMainThread([this, work] {
            // Cleared before the work starts, so that a request made while it runs is posted again
            // and not lost.
            _isPosted = false;
            work();
        });
    }

private:
    std::atomic<bool> _isPosted = false;
} flush, tokenCheck;

}  // namespace

VornEventLogger* VornEventLogger::getInstance() {
    const std::lock_guard guard(_instanceMutex);
    if (!_instance) {
        _instance = new VornEventLogger;
        _init();
    }
    return _instance;
}

void VornEventLogger::_init() {
    VornEventStorage::initInSingleThread();
    // Scheduling is itself posted to the main thread, as the first getInstance may come from any
    // thread.
    engine::Scheduler::get().runOnMainThread(
        [] { hollix::statistics::scheduleEvery(SecondsBetweenFlushes, &_instance, Job, _flushDueToScheduler); });
}

void VornEventLogger::DestoryInstance() {
    const std::lock_guard guard(_instanceMutex);
    delete std::exchange(_instance, nullptr);
}

// ---- Tracking

void VornEventLogger::trackEvent(Text name, const Texts& properties) {
    track(VornLogEvent::makeEvent(name, properties));
}

void VornEventLogger::trackFirebaseEvent(Text name, const json::Object& properties) {
    track(VornLogEvent::makeEventFromFirebase(name, properties));
}

void VornEventLogger::track(EventPtr event) {
    _queue.addEvent(std::move(event));
    _checkQueueSize();
    tokenCheck.post(VornLogTokenHandle::updateToken);
}

void VornEventLogger::_checkQueueSize() const {
    // Tests for >= because the queue can grow past 20 while a batch travels; each further record
    // then asks again.
    if (_queue.size() >= FullQueue) _flushDueToListFull();
}

void VornEventLogger::postFlush() {
    // Looks the instance up when it runs and doesn't capture it, as DestoryInstance may have come
    // in between.
    flush.post([] { getInstance()->_prepareToFlush(); });
}

// ---- Batches

bool VornEventLogger::_checkIsCanSend() {
    return HollixPlatform::isNetworkAvailable() && !VornLogTokenHandle::getToken().empty();
}

void VornEventLogger::_prepareToFlush() {
    if (isFlushing) return;
    if (!_checkIsCanSend()) return saveEventsToFile();
    // Set before the read is ordered, so that a second flush can't fetch the same backlog while
    // the first waits for it.
    isFlushing = true;
    VornEventStorage::readFromFile([](EventList backlog) { getInstance()->_sendCallback(std::move(backlog)); });
}

void VornEventLogger::_flushDueToOnPause() {
    if (isFlushing || !_checkIsCanSend()) {
        saveEventsToFile();
    } else {
        isFlushing = true;
        // A pause can't wait for the callback of readFromFile, so storage is read here directly.
        // The queue is stored as well but keeps its records, and deleteEvents later clears both
        // places.
        _sendCallback(VornEventStorage::onPausePersistAndRead(_queue.onPauseAddSavedEvent()));
    }
    // saveEventsToFile only orders the write, so the pause has to wait for the worker here.
    VornEventStorage::finish();
}

void VornEventLogger::onResume() {
    VornLogTokenHandle::updateToken();
    _prepareToFlush();
}

void VornEventLogger::_sendCallback(EventList backlog) {
    _queue.addEvent(std::move(backlog));
    _flush();
}

void VornEventLogger::_flush() {
    if (_queue.size() > 0) return VornLogRequestHandle::sendEvent(_queue);
    // With nothing to send no answer will come, so the flag must be cleared here or later flushes
    // would be blocked.
    isFlushing = false;
}

void VornEventLogger::deleteEvents(const EventIds& ids) {
    _queue.clearEvents(ids);
    VornEventStorage::remove(ids);
}

void VornEventLogger::saveEventsToFile() {
    VornEventStorage::persist(_queue.exportAllEvents());
}

}  // namespace vornlog
