#pragma once

#include <functional>

/// Something that may want to act when the map is ready: an event with news, for instance.
class MapUIModule {
public:
    virtual ~MapUIModule() = default;

    /// `nonBlocking` becomes true when the map's buttons can be used meanwhile.
    virtual bool needDoWhileMapIsReady(bool& nonBlocking) const = 0;
    /// Calls `done` once, at the end.
    virtual void doWhileMapIsReady(std::function<void()> done) = 0;
    virtual void skip() {}
    /// The player has left the map, perhaps while this was at work. `done` no longer counts.
    virtual void passEnded() {}
    /// Higher comes earlier.
    virtual int getPriority() { return 10; }
    /// Whether later ones wait until this one is done.
    virtual bool isOtherExcluded() { return true; }
};
