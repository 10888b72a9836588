#include "ActivityLib/TilePass/TilePassSystem.h"

#include "ActivityLib/TilePass/TPCtlRuntime.h"
#include "base/Log.h"

namespace actlib {

TilePassSystem* TilePassSystem::create(const std::string& configFile) {
    auto* system = assemble<TilePassSystem, TPCtlRuntime, TPConf, TPUserData>(configFile);
    const std::string fault = system ? static_cast<TPConf&>(*system->runtime->conf).findFault() : "";
    if (fault.empty()) return system;
    base::log::warning("events", "\"%s\" in the file \"%s\" can't work. Its event stays off.", fault.c_str(),
                       configFile.c_str());
    system->release();
    return nullptr;
}

}  // namespace actlib
