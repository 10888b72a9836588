#pragma once

#include <map>
#include <string>

/// The switches of `CArabicReshaper`, and one for each ligature under its name.
class CReshaperConfig {
public:
    using Switches = std::map<std::string, bool, std::less<>>;

    /// The game's own switches, with the five ligatures that every font has.
    static const Switches& autoConfig();
};
