#pragma once

#include "ActivityLib/Base/ALBaseSystem.h"
#include "ActivityLib/PickParty/PPCtlRuntime.h"

namespace actlib {

/// A ranking of the player among opponents. Its file makes it the picking party or the manor cup.
class PickPartySystem : public ALBaseSystem {
public:
    /// The caller holds one reference. Null for a broken file.
    static PickPartySystem* create(const std::string& configFile) {
        return assemble<PickPartySystem, PPCtlRuntime>(configFile);
    }
};

}  // namespace actlib
