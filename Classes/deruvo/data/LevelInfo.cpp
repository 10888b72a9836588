#include "base/Log.h"
#include "deruvo/data/FileHelper.h"
#include "deruvo/data/JsonHelpers.h"
#include "deruvo/data/LevelParser.h"

namespace Vellora {

namespace {

using rapidjson::Value;

void readBasics(const Value& section, LevelData& level) {
    level.stageId = JsonHelpers::getIntOrDefault(section, "阶段ID", 0);
    level.playMode = JsonHelpers::getStringOrDefault(section, "玩法模式", "Standard");
    level.difficulty = uint8_t(JsonHelpers::parseDifficulty(JsonHelpers::getStringOrDefault(section, "难度", "M")));
    level.layoutFile = JsonHelpers::getStringOrDefault(section, "布局文件ID", "");
}

void readRules(const Value& section, LevelData& level) {
    level.isAdvanced = JsonHelpers::getBoolOrDefault(section, "是否高级关卡", false);
    level.slotCapacity = JsonHelpers::getIntOrDefault(section, "暂存区容量", 7);
    level.timeLimit = JsonHelpers::getIntOrDefault(section, "时间限制", -1);
    level.staminaCost = JsonHelpers::getIntOrDefault(section, "体力消耗", 1);
}

void readTimeChallenges(const Value& section, LevelData& level) {
    level.timeChallengeEnabled = JsonHelpers::getBoolOrDefault(section, "启用", false);
    const auto* areas = JsonHelpers::findArray(section, "区域列表");
    if (!level.timeChallengeEnabled || !areas) return;
    for (const auto& entry : areas->GetArray()) {
        TimeChallengeArea area;
        area.id = JsonHelpers::getIntOrDefault(entry, "区域ID", 0);
        area.name = JsonHelpers::getStringOrDefault(entry, "区域名称", "");
        area.time = JsonHelpers::getIntOrDefault(entry, "限时秒数", 0);
        if (area.id <= 0 || area.time <= 0) continue;
        base::log::info("puzzle", "[LevelParser] TimeChallenge from info: area=%d name=%s time=%d", area.id,
                        area.name.c_str(), area.time);
        level.timeChallengeAreas.push_back(std::move(area));
    }
}

}  // namespace

bool LevelParser::loadLevelInfo(const std::string& path, LevelData& level) {
    const std::string content = FileHelper::readFile(path);
    rapidjson::Document root;
    if (content.empty() || !JsonHelpers::parse(content, root)) return false;

    if (const auto* basics = JsonHelpers::findObject(root, "基本信息")) readBasics(*basics, level);
    if (const auto* rules = JsonHelpers::findObject(root, "规则配置")) readRules(*rules, level);
    if (const auto* rewards = JsonHelpers::findObject(root, "奖励配置"))
        level.baseCoins = JsonHelpers::getIntOrDefault(*rewards, "基础金币", 0);
    if (const auto* mechanics = JsonHelpers::findArray(root, "特殊机制"))
        for (const auto& entry : mechanics->GetArray())
            level.specialMechanics.push_back(entry.IsString() ? entry.GetString() : JsonHelpers::toJsonString(entry));
    if (const auto* challenges = JsonHelpers::findObject(root, "限时挑战配置")) readTimeChallenges(*challenges, level);
    return true;
}

}  // namespace Vellora
