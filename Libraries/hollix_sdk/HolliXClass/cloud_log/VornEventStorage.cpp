/*
 * Keeps unsent records as a list of texts under a single key. A change reads the whole list, edits
 * it and writes it back, so changes must not overlap: they are ordered on one worker, and the
 * pause, which works on the calling thread, lets that worker finish first. Writes ask for a sync
 * to disk, which another worker does.
 */
#include "hollix_sdk/HolliXClass/cloud_log/VornEventStorage.h"

#include <algorithm>
#include <atomic>

#include "engine/files/Files.h"
#include "engine/scheduler/Scheduler.h"
#include "keyvalue/Store.h"

namespace vornlog {

namespace {

constexpr char FileName[] = "vorn.hollix.log", BacklogKey[] = "VornGoogleLogEventsV2";
constexpr char BacklogWorker[] = "event backlog", DiskWorker[] = "event backlog to disk";
constexpr size_t MostRecords = 400;

/// Also keeps the file small. It has a worker of its own, so that a pause never waits for the disk.
void syncSoon() {
    static std::atomic<bool> isAsked = false;
    if (isAsked.exchange(true)) return;
    engine::Scheduler::get().runAsync(DiskWorker, [] {
        // Cleared before the sync, so that a write arriving during it asks for another.
        isAsked = false;
        VornEventStorage::store().sync();
    });
}

}  // namespace

// Must have run before any other access, as the work below uses _mmkv unchecked. A second call
// keeps the store that is there.
void VornEventStorage::initInSingleThread() {
    if (!_mmkv) _mmkv = new keyvalue::Store(engine::Files::get().getInsyncPath() + FileName, "");
}

// ---- Orders

void VornEventStorage::_performOperationOffthread(std::function<void()> operation, std::function<void()> completion) {
    engine::Scheduler::get().runAsync(BacklogWorker, std::move(operation), std::move(completion));
}

void VornEventStorage::persist(EventList events, std::function<void()> then) {
    // An empty list still goes to the worker if there is a `then`, which runs there in its turn.
    if (events.empty() && !then) return;
    auto operation = [events = std::move(events), then = std::move(then)] {
        _persist(events);
        if (then) then();
    };
    _performOperationOffthread(std::move(operation), syncSoon);
}

void VornEventStorage::remove(EventIds ids) {
    _performOperationOffthread([ids = std::move(ids)] { write(readWithout(ids)); }, syncSoon);
}

void VornEventStorage::readFromFile(std::function<void(EventList)> callback) {
    // Both steps share this list: the worker fills it, and the completion moves it on to the
    // callback.
    const auto events = std::make_shared<EventList>();
    _performOperationOffthread([=] { *events = _readFile(); }, [=] { callback(std::move(*events)); });
}

EventList VornEventStorage::onPausePersistAndRead(const EventList& events) {
    finish();
    // Read before the new events are stored, so the result is only what was there before the
    // pause; the caller has the others in its queue.
    EventList older = _readFile();
    _persist(events);
    return older;
}

void VornEventStorage::finish() {
    engine::Scheduler::get().finishWork(BacklogWorker);
}

// ---- The work

void VornEventStorage::_persist(const EventList& events) {
    EventIds ids;
    for (const EventPtr& event : events) ids.insert(event->id());
    // Stored texts with the same numbers are taken out first, so the new text replaces the old. A
    // backlog of 3, 6 that gets 4, 6 becomes 3, 6, 4, 6 without this step, and 3, 4, 6 with it and
    // the sort.
    Backlog texts = readWithout(ids);
    for (const EventPtr& event : events) texts.push_back(event->toString());
    // Has to precede the discarding, which cuts from the front and relies on the lowest numbers
    // being there.
    std::ranges::stable_sort(texts, {}, VornLogEvent::idOf);
    _discardOldEvents(texts);
    write(std::move(texts));
}

void VornEventStorage::_discardOldEvents(Backlog& texts) {
    // Of 403 texts the first 3 go and 400 stay.
    if (texts.size() > MostRecords) texts.erase(texts.begin(), texts.end() - MostRecords);
}

EventList VornEventStorage::_readFile() {
    // An empty set matches no text, so this is the whole backlog.
    return _parseEventStringToList(readWithout({}));
}

EventList VornEventStorage::_parseEventStringToList(const Backlog& texts) {
    EventList events;
    for (const std::string& text : texts) events.push_back(VornLogEvent::makeEventFromString(text));
    return events;
}

VornEventStorage::Backlog VornEventStorage::readWithout(const EventIds& ids) {
    Backlog texts = _mmkv->get<Backlog>(BacklogKey);
    std::erase_if(texts, [&](const std::string& text) { return ids.contains(VornLogEvent::idOf(text)); });
    return texts;
}

void VornEventStorage::write(Backlog texts) {
    // Replaces the whole list, so texts must hold all that is to be kept.
    _mmkv->set(BacklogKey, std::move(texts));
}

}  // namespace vornlog
