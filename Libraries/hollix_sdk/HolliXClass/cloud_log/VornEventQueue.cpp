/*
 * Holds the waiting records in a list behind one mutex, which each method takes for its whole
 * work. Single records are appended; a returning backlog is merged, sorted and freed of doubles.
 */
#include "hollix_sdk/HolliXClass/cloud_log/VornEventQueue.h"

namespace vornlog {

void VornEventQueue::addEvent(EventPtr event) {
    const std::lock_guard guard(_mutex);
    _events.push_back(std::move(event));
}

void VornEventQueue::addEvent(EventList events) {
    // Of two with one number the first stays: a whole one before a damaged one, and else the queue's own.
    const auto rank = [](const EventPtr& event) { return std::pair(event->id(), event->document().IsNull()); };
    const std::lock_guard guard(_mutex);
    // The additions go behind the queue's own, and list::sort is stable, so at equal rank the own
    // record stays first and unique keeps it. A queue of 5, 7 that gets 3, 5 ends as 3, 5, 7.
    _events.splice(_events.end(), events);
    _events.sort([&](const EventPtr& a, const EventPtr& b) { return rank(a) < rank(b); });
    _events.unique([](const EventPtr& a, const EventPtr& b) { return a->id() == b->id(); });
}

EventList VornEventQueue::getNowEventList() const {
    const std::lock_guard guard(_mutex);
    return _events;
}

int VornEventQueue::size() const {
    const std::lock_guard guard(_mutex);
    return int(_events.size());
}

EventList VornEventQueue::exportAllEvents() {
    const std::lock_guard guard(_mutex);
    // Taking and emptying under one lock means that no record added by another thread falls
    // between the two.
    return std::exchange(_events, {});
}

void VornEventQueue::clearEvents(const EventIds& ids) {
    const std::lock_guard guard(_mutex);
    _events.remove_if([&](const EventPtr& event) { return ids.contains(event->id()); });
}

}  // namespace vornlog
