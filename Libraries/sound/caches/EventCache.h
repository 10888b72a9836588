#pragma once

#include "sound/VornWise.h"

/// What waits for the end of one posted instance.
struct QWPlayInfo {
    VornWise::Callback ended;
};

/// The instances that play, by event. An event is in it from its first post to the end of its last instance.
class VornWise::EventCache {
public:
    /// Always 1. An instance that is recorded already keeps its record.
    int addPlayInfoOfEvent(uint32_t eventId, uint32_t playingId, QWPlayInfo info);
    /// Whether the event was recorded.
    int removePlayInfoOfEvent(uint32_t eventId, uint32_t playingId);
    /// Whether the instance is recorded; it still is while its callback runs, which may end the facade.
    int excuteEndOfEventCallback(uint32_t eventId, uint32_t playingId) const;
    std::vector<uint32_t> getPlayIDsByEvent(uint32_t eventId) const;

    bool isPlaying(uint32_t eventId) const { return _events.contains(eventId); }
    std::vector<uint32_t> getEvents() const;
    /// Calls nothing.
    void clear() { _events.clear(); }

private:
    using QWEventCacheItem = std::map<uint32_t, QWPlayInfo>;

    std::map<uint32_t, QWEventCacheItem> _events;
};
