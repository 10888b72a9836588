#pragma once

#include <functional>
#include <string>
#include <vector>

#include "hollix_sdk/HolliXClass/cloud_log/VornLogEvent.h"

namespace keyvalue {
class Store;
}

namespace vornlog {

/// The backlog: the newest 400 records that the cloud hasn't taken yet, each once. The main thread gives the orders,
/// and one worker carries them out in turn.
class VornEventStorage {
public:
    static void initInSingleThread();
    /// The log's file, which holds its counters too. For any thread.
    static keyvalue::Store& store() { return *_mmkv; }

    /// `then` runs on the worker, once they are stored.
    static void persist(EventList events, std::function<void()> then = nullptr);
    static void remove(EventIds ids);
    /// What is read stays in the backlog. The callback runs on the main thread.
    static void readFromFile(std::function<void(EventList)> callback);

    // ---- For a pause, after which the program may never run again

    /// Stores the records before it returns. Answers what the backlog held until then.
    static EventList onPausePersistAndRead(const EventList& events);
    /// Waits until all orders are carried out.
    static void finish();

private:
    using Backlog = std::vector<std::string>;

    static void _performOperationOffthread(std::function<void()> operation, std::function<void()> completion = nullptr);
    static void _persist(const EventList& events);
    static EventList _readFile();
    static EventList _parseEventStringToList(const Backlog& texts);
    static void _discardOldEvents(Backlog& texts);
    static Backlog readWithout(const EventIds& ids);
    static void write(Backlog texts);

    static inline keyvalue::Store* _mmkv = nullptr;
};

}  // namespace vornlog
