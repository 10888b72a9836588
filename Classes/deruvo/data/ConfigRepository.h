#pragma once

#include <functional>
#include <string>
#include <unordered_map>
#include <vector>

#include "deruvo/data/LevelData.h"

namespace Vellora {

/// Everything that was read from the configuration files. `ConfigParser` fills it; levels appear one by one, when they
/// are first asked for.
struct ConfigRepository {
    /// Reads one level into the repository.
    using LevelLoader = std::function<bool(int id, ConfigRepository& repository)>;

    /// The record of a level, or null. A negative id -k is the k-th daily challenge. The record stays where it is until
    /// the same level is loaded again, or all levels are.
    LevelData* getLevelConfig(int id);

    /// The highest level id that a list or a record knows.
    int getMaxLevelId();

    std::unordered_map<int, LevelData> levels;
    std::unordered_map<int, LevelData> dailyChallengeLevels;  ///< By position in the daily list, from 1.
    std::unordered_map<int, LevelMeta> levelMetas;
    std::unordered_map<std::string, ItemConfig> itemConfigs;
    std::unordered_map<std::string, std::string> resourcePaths;
    std::vector<std::string> spriteSheetFiles;

    int maxLevelIdCache = -1;             ///< -1: to be computed.
    std::vector<std::string> levelIndex;  ///< Entry p belongs to level p + 1.
    LevelLoader levelLoader;
    std::vector<std::string> dailyLevelIndex;
    LevelLoader dailyLevelLoader;
};

}  // namespace Vellora
