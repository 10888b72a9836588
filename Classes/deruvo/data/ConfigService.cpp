#include "deruvo/data/ConfigService.h"

#include <algorithm>

#include "deruvo/data/ConfigParser.h"
#include "deruvo/data/GlobalConfig.h"
#include "deruvo/data/Outside.h"

namespace Vellora {

namespace {

template <class Map>
auto* findIn(Map& map, const typename Map::key_type& key) {
    const auto found = map.find(key);
    return found == map.end() ? nullptr : &found->second;
}

}  // namespace

ConfigService::ConfigService(ConfigRepository* repository, Loader configLoader)
    : _repository(repository),
      _configLoader(std::move(configLoader)),
      _sheetsOnTheirWay(std::make_shared<std::vector<std::string>>()) {}

bool ConfigService::loadAllConfigs() {
    if (!_configLoader || !_configLoader(*_repository)) return false;
    for (const auto& sheet : _repository->spriteSheetFiles) Outside::get().loadSheet(sheet);
    return true;
}

void ConfigService::loadAllConfigsAsync(std::function<void(bool)> done) {
    if (!done) done = [](bool) {};
    if (!_configLoader || !_configLoader(*_repository)) return done(false);

    const auto sheets = _repository->spriteSheetFiles;
    if (sheets.empty()) return done(true);
    // Shared with the answers, which may come after the service has gone.
    _sheetsOnTheirWay = std::make_shared<std::vector<std::string>>(sheets);
    for (const auto& sheet : sheets) {
        Outside::get().loadSheetLater(sheet, [sheet, done, left = _sheetsOnTheirWay] {
            left->erase(std::find(left->begin(), left->end(), sheet));
            if (left->empty()) done(true);
        });
    }
}

void ConfigService::finishSpriteSheets() {
    for (const auto& sheet : std::vector(*_sheetsOnTheirWay)) Outside::get().loadSheet(sheet);
}

int ConfigService::getLevelsPerStage() const {
    return GlobalConfig::levelsPerStage;
}

int ConfigService::getMaxLevelId() const {
    return _repository->getMaxLevelId();
}

LevelData* ConfigService::getLevelConfig(int id) const {
    return _repository->getLevelConfig(id);
}

bool ConfigService::reloadLevels() {
    if (!ConfigParser::loadLevelLists(*_repository)) return false;
    _repository->levels.clear();
    _repository->dailyChallengeLevels.clear();
    return true;
}

const LevelMeta* ConfigService::getLevelMeta(int id) const {
    return findIn(_repository->levelMetas, id);
}

const ItemConfig* ConfigService::getItemConfig(const std::string& id) const {
    return findIn(_repository->itemConfigs, id);
}

std::map<std::string, int> ConfigService::getDefaultPropCounts() const {
    std::map<std::string, int> counts;
    for (const auto& [id, item] : _repository->itemConfigs) counts[id] = std::max(item.initialCount, 0);
    return counts;
}

std::string ConfigService::getResourcePath(const std::string& key) const {
    const auto* path = findIn(_repository->resourcePaths, key);
    return path ? *path : std::string();
}

}  // namespace Vellora
