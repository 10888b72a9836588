#pragma once

#include "ActivityLib/Base/ALBaseSystem.h"
#include "ActivityLib/TilePass/TilePassDelegate.h"

namespace actlib {

/// A month's trail: keys of won levels open its steps, each with two rewards, and then fill a safe.
class TilePassSystem : public ALBaseSystem {
public:
    /// The caller holds one reference. Null for a file that is broken or can't work.
    static TilePassSystem* create(const std::string& configFile);
};

}  // namespace actlib
