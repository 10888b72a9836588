#pragma once

#include "ActivityLib/Base/ALBaseSystem.h"
#include "ActivityLib/IslandTreasure/IslandCtlRuntime.h"
#include "ActivityLib/IslandTreasure/IslandTreasureDelegate.h"

namespace actlib {

/// A chain of gifts that only claims move on. It takes nothing from levels.
class IslandTreasureSystem : public ALBaseSystem {
public:
    /// The caller holds one reference. Null for a broken file.
    static IslandTreasureSystem* create(const std::string& configFile) {
        return assemble<IslandTreasureSystem, IslandCtlRuntime, IslandConf, IslandUserData>(configFile);
    }
};

}  // namespace actlib
