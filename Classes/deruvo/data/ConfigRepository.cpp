#include "deruvo/data/ConfigRepository.h"

namespace Vellora {

LevelData* ConfigRepository::getLevelConfig(int id) {
    const bool isDaily = id < 0;
    auto& known = isDaily ? dailyChallengeLevels : levels;
    const auto& loader = isDaily ? dailyLevelLoader : levelLoader;
    const int key = isDaily ? -id : id;

    auto found = known.find(key);
    if (found == known.end() && loader && loader(key, *this)) found = known.find(key);
    return found == known.end() ? nullptr : &found->second;
}

int ConfigRepository::getMaxLevelId() {
    if (maxLevelIdCache < 0) {
        maxLevelIdCache = int(levelIndex.size());
        for (const auto& [id, level] : levels) maxLevelIdCache = std::max(maxLevelIdCache, id);
    }
    return maxLevelIdCache;
}

}  // namespace Vellora
