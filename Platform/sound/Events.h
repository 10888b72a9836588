#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

namespace sound {

/// One thing that an event does.
///
///     play a.wav b.wav     one of them by chance; more by the options below
///     stop Event 200       ends what another event plays, within 200 ms
///     mute effects 50      fades a bus off; `unmute` fades it on again
///     tune map.ogg 1000    chooses the tune, fading over from another one
///     endtune 800          fades the tune out, so that none is chosen
///     stoptune 50          silences the tune's place; choices are remembered
///     playtune map.ogg     lets it sound again, with this tune if none is chosen
struct Deed {
    enum class Verb : uint8_t { Play, Stop, Mute, Unmute, Tune, EndTune, StopTune, PlayTune };

    /// A group and the value that it must have, or nothing. Until a value is set, a group has the first one that an
    /// event names.
    struct Condition {
        std::string group, value;
    };

    Verb verb = Verb::Play;
    std::vector<std::string> names;  ///< Recordings, events or buses, as the verb asks.
    float seconds = 0;               ///< The number at the end, which is written in milliseconds.

    std::string bus = "effects";  ///< bus=NAME
    float volume = 1;             ///< volume=0.5
    std::string parameter;        ///< parameter=NAME scales the volume, by 0 to 100 percent.
    int most = 0;                 ///< most=4: a fifth at once ends the oldest.
    float restart = 1;            ///< restart=1.5: after so many seconds of silence `turn` begins anew.
    bool inTurn = false;          ///< turn: the recordings one after another.
    bool loop = false;            ///< loop
    Condition whenSwitch;         ///< switch=Ground:Wood
    Condition whenState;          ///< state=Mood:Calm
};

struct Event {
    std::string name;
    std::vector<Deed> deeds;
};

struct Events {
    std::vector<Event> list;
    std::string error;  ///< The first line that can't be read, with the reason. Empty when all is well.
};

/// Reads lines of the form `event NAME DEED`. The same name again adds a deed. "#" begins a comment.
Events parseEvents(std::string_view text);

}  // namespace sound
