/*
 * Records which posted instances of each event still play and whom to tell when they end;
 * excuteEndOfEventCallback has to run before removePlayInfoOfEvent, which throws the callback
 * away.
 */
#include "sound/caches/EventCache.h"

int VornWise::EventCache::addPlayInfoOfEvent(uint32_t eventId, uint32_t playingId, QWPlayInfo info) {
    _events[eventId].emplace(playingId, std::move(info));
    return 1;
}

int VornWise::EventCache::removePlayInfoOfEvent(uint32_t eventId, uint32_t playingId) {
    const auto event = _events.find(eventId);
    if (event == _events.end()) return 0;
    event->second.erase(playingId);
    // isPlaying looks only for the event's key, so the key must go with the last instance.
    if (event->second.empty()) _events.erase(event);
    return 1;
}

int VornWise::EventCache::excuteEndOfEventCallback(uint32_t eventId, uint32_t playingId) const {
    const auto event = _events.find(eventId);
    if (event == _events.end()) return 0;
    const auto info = event->second.find(playingId);
    if (info == event->second.end()) return 0;
    // A copy, as the callback may clear the record it came from. Without a callback the answer is
    // still 1.
    if (const Callback ended = info->second.ended) ended();
    return 1;
}

std::vector<uint32_t> VornWise::EventCache::getPlayIDsByEvent(uint32_t eventId) const {
    std::vector<uint32_t> ids;
    const auto event = _events.find(eventId);
    if (event == _events.end()) return ids;
    for (const auto& [playingId, info] : event->second) ids.push_back(playingId);
    return ids;
}

std::vector<uint32_t> VornWise::EventCache::getEvents() const {
    std::vector<uint32_t> ids;
    for (const auto& [eventId, item] : _events) ids.push_back(eventId);
    return ids;
}
