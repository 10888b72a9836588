#pragma once

#include <string>

namespace Vellora {

struct ConfigRepository;

/// Reads all of the puzzle's configuration.
class ConfigParser {
public:
    /// The global configuration, the resource map and the lists of levels. False when one of them is of no use; daily
    /// challenges alone may be missing. An empty path means "全局配置.json".
    static bool LoadAll(ConfigRepository& repository, const std::string& globalConfigPath);

    /// The last step of `LoadAll`.
    static bool loadLevelLists(ConfigRepository& repository);
};

/// Reads the two files that hold no levels.
class GlobalParser {
public:
    /// Overwrites the constants that the file names, and adds its boosters to the repository.
    static bool loadGlobalConfig(ConfigRepository& repository, const std::string& path);

    /// Adds the sprite sheets and the pictures of gems and cells that `GlobalConfig::currentResourceMap` names.
    static bool loadResourceMap(ConfigRepository& repository);

    /// "Base_3", or with a suffix "Gem_12_Normal".
    static std::string makeResourceKey(const std::string& prefix, int number, const std::string& suffix = {});
};

}  // namespace Vellora
