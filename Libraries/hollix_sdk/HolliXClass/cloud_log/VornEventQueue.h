#pragma once

#include <mutex>

#include "hollix_sdk/HolliXClass/cloud_log/VornLogEvent.h"

namespace vornlog {

/// The records that wait in memory, for any thread.
class VornEventQueue {
public:
    /// At the end.
    void addEvent(EventPtr event);
    /// Afterwards all are in the order of their numbers, and each number is there once.
    void addEvent(EventList events);

    /// A copy, as others may add meanwhile.
    EventList getNowEventList() const;
    EventList onPauseAddSavedEvent() const { return getNowEventList(); }
    int size() const;
    void printNowQueue() const {}

    /// Leaves the queue empty.
    EventList exportAllEvents();
    void clearEvents(const EventIds& ids);
    void clearAll() { exportAllEvents(); }

private:
    mutable std::mutex _mutex;
    EventList _events;
};

}  // namespace vornlog
