#pragma once

#include <cstdint>
#include <string>
#include <vector>

/// How a post, or another wish to the sound facade, went.
struct QWReturn {
    enum Status : int32_t {
        Undecided = 0,
        Forced = 1,   ///< Posted; an earlier instance may still play.
        Refused = 2,  ///< An instance still plays.
        Posted = 3,
        VolumeStored = 14,
        VolumeNotStored = 15,
    };

    bool valid = false;  ///< Whether a bank table holds the event.
    int32_t status = Undecided;
    uint32_t eventId = 0;    ///< 0 when nothing was posted.
    uint32_t playingId = 0;  ///< 0 when nothing plays.
    std::string errors, warnings;
};

/// A parameter to set on an event after its post. The range is carried along for editors.
struct QWDrovikParam {
    std::string name;
    float value = 0;
    float min = 0, max = 100;
};

/// The events of one bank with their parameters, for editors.
struct QWDrovikInfo {
    struct Event {
        std::string name;
        std::vector<QWDrovikParam> params;
    };
    std::vector<Event> events;
    std::string errors, warnings;
};
