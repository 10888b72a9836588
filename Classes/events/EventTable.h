#pragma once

#include <map>
#include <span>
#include <string>
#include <string_view>

class ActBaseDelegateImpl;
class GameConf;
namespace actlib {
class ALBaseSystem;
}

/// What a won level brings to the events.
struct WonLevel {
    int factor = 1;  ///< By its difficulty: 1, 3 or 5.
    const std::map<int, int>& gems;
};

/// All that the shell knows of one event.
struct EventRow {
    using Yield = std::map<std::string, int> (*)(const WonLevel& level, actlib::ALBaseSystem& system);

    std::string_view name;       ///< Its key in the activity file.
    std::string_view shortName;  ///< For `setActName`; empty for an event that can't be selected.
    bool& flag;
    std::string (GameConf::*file)() const;
    int sourceId = 0;
    int turn = 0;  ///< In which order the events hear of a level.

    // Null for the two that are no `ALBaseSystem`: the daily task and the piggy bank.
    ActBaseDelegateImpl* (*delegate)() = nullptr;
    Yield yield = nullptr;  ///< Null for nothing, too.
    actlib::ALBaseSystem* (*create)(const std::string& file) = nullptr;
};

/// In the order in which they are made.
std::span<const EventRow> eventTable();
/// Null for an unknown name.
const EventRow* findEvent(std::string_view name);
