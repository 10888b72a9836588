#include "deruvo/data/LevelSelectService.h"

#include <algorithm>

#include "base/Chance.h"
#include "base/Log.h"
#include "deruvo/data/GlobalConfig.h"
#include "deruvo/data/JsonHelpers.h"
#include "deruvo/data/Outside.h"

namespace Vellora {

namespace log = base::log;

namespace {

const std::string settingKey = "VQ_LevelSelectMap";

}  // namespace

int LevelSelectService::resolveLevel(int level, int maxLevel, const std::function<int()>& findLevelInPlay) {
    init();
    if (level >= 1 && level <= maxLevel) return level;

    const auto known = std::find_if(_levelMap.begin(), _levelMap.end(),
                                    [level](const Mapping& mapping) { return mapping.level == level; });
    if (known != _levelMap.end() && known->actual >= 1 && known->actual <= maxLevel) {
        log::info("puzzle", "[LevelSelect] 已有映射: 虚拟关卡 %d -> 实际关卡 %d", level, known->actual);
        return known->actual;
    }

    const int start = GlobalConfig::levelLoopStart < 2 ? 1 : GlobalConfig::levelLoopStart;
    int end = GlobalConfig::levelLoopEnd < 1 ? maxLevel + 1 : GlobalConfig::levelLoopEnd;
    if (maxLevel < start || start >= end) {
        log::warning("puzzle", "[LevelSelect] 警告: 循环范围无效 [%d, %d)，回退到关卡1", start, end);
        return 1;
    }
    end = std::min(end, maxLevel + 1);
    if (known != _levelMap.end()) _levelMap.erase(known);  // That level is gone; draw anew.

    auto available = _getAvailableLevels(start, end);
    if (available.empty()) {
        log::info("puzzle", "[LevelSelect] 范围内所有关卡已使用，重置映射");
        const int inPlay = findLevelInPlay ? findLevelInPlay() : 0;
        std::erase_if(_levelMap, [inPlay](const Mapping& mapping) { return mapping.level != inPlay; });
        available = _getAvailableLevels(start, end);
    }
    if (available.empty()) available = {start};  // The range has no other than the one in play.
    const int left = int(available.size()) - 1;
    const int picked = available[size_t(base::chance::integer(0, left))];
    _recordLevelMapping(level, picked);
    log::info("puzzle", "[LevelSelect] 新映射: 虚拟关卡 %d -> 实际关卡 %d (剩余可用: %d)", level, picked, left);
    return picked;
}

void LevelSelectService::init() {
    if (!std::exchange(_initialized, true)) _readLevelMap();
}

void LevelSelectService::cleanup() {
    if (!std::exchange(_initialized, false)) return;
    _saveLevelMap();
    _levelMap.clear();
}

void LevelSelectService::clearLevelMap() {
    _levelMap.clear();
    _saveLevelMap();
}

void LevelSelectService::_readLevelMap() {
    rapidjson::Document list;
    if (!JsonHelpers::parseAny(Outside::get().getSetting(settingKey), list) || !list.IsArray()) return;
    _levelMap.clear();
    for (const auto& entry : list.GetArray())
        if (entry.IsObject() && entry.HasMember("v") && entry["v"].IsInt())
            _levelMap.push_back({entry["v"].GetInt(), JsonHelpers::getIntOrDefault(entry, "a", 0)});
    log::info("puzzle", "[LevelSelect] 从存档读取 %d 条映射", int(_levelMap.size()));
}

void LevelSelectService::_saveLevelMap() {
    std::string text;
    for (const auto& [level, actual] : _levelMap)
        text +=
            (text.empty() ? "[{\"v\":" : ",{\"v\":") + std::to_string(level) + ",\"a\":" + std::to_string(actual) + "}";
    Outside::get().setSetting(settingKey, text.empty() ? text : text + "]");
}

void LevelSelectService::_recordLevelMapping(int level, int actual) {
    _levelMap.push_back({level, actual});
    _saveLevelMap();
}

std::vector<int> LevelSelectService::_getAvailableLevels(int start, int end) {
    std::vector<int> available;
    for (int level = start; level < end; ++level)
        if (std::ranges::find(_levelMap, level, &Mapping::actual) == _levelMap.end()) available.push_back(level);
    return available;
}

}  // namespace Vellora
