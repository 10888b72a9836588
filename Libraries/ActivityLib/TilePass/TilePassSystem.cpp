#include "ActivityLib/TilePass/TilePassSystem.h"

#include "ActivityLib/TilePass/TPCtlRuntime.h"

namespace actlib {

TilePassSystem* TilePassSystem::create(const std::string& configFile) {
    return assemble<TilePassSystem, TPCtlRuntime, TPConf, TPUserData>(configFile);
}

}  // namespace actlib
