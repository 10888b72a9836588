#include "deruvo/data/ConfigParser.h"

#include "base/Log.h"
#include "deruvo/data/ConfigRepository.h"
#include "deruvo/data/GlobalConfig.h"
#include "deruvo/data/LevelParser.h"

namespace Vellora {

bool ConfigParser::LoadAll(ConfigRepository& repository, const std::string& globalConfigPath) {
    return GlobalParser::loadGlobalConfig(repository, globalConfigPath) && GlobalParser::loadResourceMap(repository) &&
           loadLevelLists(repository);
}

bool ConfigParser::loadLevelLists(ConfigRepository& repository) {
    if (!LevelParser::loadLevels(repository)) return false;

    const std::string& daily = GlobalConfig::dailyChallengeGroupFileName;
    if (daily.empty()) return true;
    base::log::info("puzzle", "[ConfigParser] Registering daily challenge levels for lazy loading: %s", daily.c_str());
    if (!LevelParser::registerDailyChallengeIndex(repository, daily))
        base::log::error("puzzle", "[ConfigParser] Warning: Failed to register daily challenge level index!");
    return true;
}

}  // namespace Vellora
