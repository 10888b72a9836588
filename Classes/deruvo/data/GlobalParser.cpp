/*
 * Copies the global configuration into GlobalConfig's static constants and the repository's
 * booster list, and the resource map into the repository's sheet list and picture paths. A value
 * that is missing or has the wrong type leaves the constant as it was, so a file needs to name
 * only what it changes. The global configuration can name the resource map's file, so it has to be
 * loaded first for that name to count.
 */
#include <variant>

#include "base/Log.h"
#include "base/Numbers.h"
#include "deruvo/data/ConfigParser.h"
#include "deruvo/data/ConfigRepository.h"
#include "deruvo/data/FileHelper.h"
#include "deruvo/data/GlobalConfig.h"
#include "deruvo/data/JsonHelpers.h"

namespace Vellora {

namespace {

using G = GlobalConfig;
using rapidjson::Value;

// Ties a JSON key to the constant it sets; the pointer's type decides which JSON type is accepted.
struct ConstantKey {
    const char* key;
    std::variant<bool*, int*, float*, std::string*> constant;
};

// Adding a row is enough to make another constant of these four types configurable, since
// readConstants walks the whole table.
const ConstantKey constantKeys[] = {
    {"体力模式", &G::staminaEnabled},
    {"体力上限", &G::maxLives},
    {"体力恢复秒数", &G::lifeRecoverSeconds},
    {"道具冷却时间", &G::itemCooldownSeconds},
    {"广告恢复体力值", &G::adRecoverLives},
    {"阶段包含关卡数", &G::levelsPerStage},
    {"默认暂存区容量", &G::defaultSlotCapacity},
    {"开启暂存区扩容功能关卡", &G::slotExpansionUnlockLevel},
    {"暂存区解锁模式", &G::slotUnlockMode},
    {"颜色匹配解锁格数", &G::colorMatchUnlockCells},
    {"颜色匹配解锁方式", &G::colorMatchUnlockStyle},
    {"颜色匹配主界面文件", &G::colorMatchMainLayerFile},
    {"颜色匹配飞行动画文件", &G::colorMatchFlyDrovikFile},
    {"颜色匹配虚线文件", &G::colorMatchDashlineDrovikFile},
    {"最大魔棒持有数", &G::maxWandCount},
    {"当前资源映射表", &G::currentResourceMap},
    {"新手配置文件", &G::tutorialConfigFileName},
    {"当前关卡索引", &G::levelIndexFileName},
    {"当前关卡配置工程", &G::levelGroupFileName},
    {"阶段默认解锁费用", &G::stageUnlockCost},
    {"点击容错倍数", &G::clickTolerance},
    {"棋盘最小缩放", &G::boardMinScale},
    {"棋盘最大缩放", &G::boardMaxScale},
    {"关卡循环范围起始", &G::levelLoopStart},
    {"关卡循环范围结束", &G::levelLoopEnd},
    {"广告解锁格子数", &G::adUnlockSlotCount},
    {"暂存区点击优先级", &G::slotClickPriority},
    {"当前每日挑战配置", &G::dailyChallengeGroupFileName},
};

// In this and the three overloads below, the current value is its own fallback, so a second file
// changes only the keys that it holds.
void readConstant(const Value& constants, const char* key, bool& constant) {
    constant = JsonHelpers::getBoolOrDefault(constants, key, constant);
}
void readConstant(const Value& constants, const char* key, int& constant) {
    constant = JsonHelpers::getIntOrDefault(constants, key, constant);
}
void readConstant(const Value& constants, const char* key, float& constant) {
    constant = JsonHelpers::getFloatOrDefault(constants, key, constant);
}
void readConstant(const Value& constants, const char* key, std::string& constant) {
    constant = JsonHelpers::getStringOrDefault(constants, key, constant);
}

void readConstants(const Value& constants) {
    // The visitor sees the real pointer type, and overload resolution then picks the matching
    // readConstant.
    for (const auto& [key, constant] : constantKeys)
        std::visit([&, key = key](auto* target) { readConstant(constants, key, *target); }, constant);

    const auto* steps = JsonHelpers::findArray(constants, "复活价格阶梯");
    // Without the array the earlier steps stay; an empty array, by contrast, clears them.
    if (!steps) return;
    G::revivePriceSteps.clear();
    for (const auto& step : steps->GetArray()) {
        // A step may be written as 30 or as "30". Entries of other types are skipped, which moves
        // the later steps forward.
        if (step.IsInt()) G::revivePriceSteps.push_back(step.GetInt());
        if (step.IsString()) G::revivePriceSteps.push_back(int(base::leadingInteger(step.GetString())));
    }
}

void readItem(const Value& entry, ConfigRepository& repository) {
    ItemConfig item;
    item.id = JsonHelpers::getStringOrDefault(entry, "道具ID", "");
    item.price = JsonHelpers::getIntOrDefault(entry, "价格", 0);
    item.unlockLevel = JsonHelpers::getIntOrDefault(entry, "解锁关卡", 0);
    item.initialCount = JsonHelpers::getIntOrDefault(entry, "初始数量", 0);
    // The id is the map key, so an entry without one is dropped, and of two entries with the same
    // id the later one wins.
    if (!item.id.empty()) repository.itemConfigs[item.id] = item;
}

/// The number behind "分组" in the file's path says which group's configuration it is.
void takeGroupFrom(const std::string& path) {
    static const std::string mark = "分组";
    const size_t place = path.find(mark);
    if (place == std::string::npos) return;
    const std::string rest = path.substr(place + mark.size());
    // The digits must follow the mark directly: "分组7_a.json" gives 7, while "分组_7.json" gives 0
    // and leaves the current group alone.
    const int group = rest.find_first_of("0123456789") == 0 ? int(base::leadingInteger(rest)) : 0;
    if (group > 0) G::currentGroupId = group;
}

int numberOf(const Value& name) {
    // JSON object keys are text even when they stand for numbers, so colour and base numbers have
    // to be converted.
    return int(base::leadingInteger(name.GetString()));
}

void readGemPictures(const Value& gem, int color, ConfigRepository& repository) {
    // Each state is stored on its own, so a gem with just one of the two pictures still gets that
    // one registered.
    if (const auto* normal = JsonHelpers::findText(gem, "正常状态"))
        repository.resourcePaths[GlobalParser::makeResourceKey("Gem", color, "Normal")] = normal->GetString();
    if (const auto* wrong = JsonHelpers::findText(gem, "错误状态"))
        repository.resourcePaths[GlobalParser::makeResourceKey("Gem", color, "Wrong")] = wrong->GetString();
}

}  // namespace

bool GlobalParser::loadGlobalConfig(ConfigRepository& repository, const std::string& path) {
    const std::string name = path.empty() ? "全局配置.json" : path;
    // The group comes from the name alone, so it is set even when the file turns out to be missing
    // or broken.
    takeGroupFrom(name);
    const std::string content = FileHelper::readFile(name);
    if (content.empty()) return false;
    rapidjson::Document root;
    if (!JsonHelpers::parse(content, root)) {
        base::log::error("puzzle", "[GlobalParser] Failed to parse Global Config.");
        return false;
    }
    // Both sections are optional; a file that parses but has neither still counts as loaded.
    if (const auto* constants = JsonHelpers::findObject(root, "全局常量")) readConstants(*constants);
    if (const auto* items = JsonHelpers::findArray(root, "道具配置"))
        for (const auto& entry : items->GetArray()) readItem(entry, repository);
    return true;
}

bool GlobalParser::loadResourceMap(ConfigRepository& repository) {
    static const std::string usual = "资源映射表.json";
    // The configured name is tried first, and the usual one stands in when that name is empty.
    std::string content = FileHelper::readFile(G::currentResourceMap.empty() ? usual : G::currentResourceMap);
    // The second attempt covers a configured file that is missing or empty. One that has text but
    // doesn't parse isn't replaced, and the load fails below.
    if (content.empty()) content = FileHelper::readFile(usual);
    rapidjson::Document root;
    if (content.empty() || !JsonHelpers::parse(content, root)) return false;

    // Sheets are appended to those already in the repository, whereas the pictures below replace
    // earlier ones with the same key.
    if (const auto* sheets = JsonHelpers::findArray(root, "资源Plist"))
        for (const auto& sheet : sheets->GetArray())
            if (sheet.IsString()) repository.spriteSheetFiles.push_back(sheet.GetString());
    if (const auto* bases = JsonHelpers::findObject(root, "棋盘底座映射"))
        for (const auto& [number, picture] : bases->GetObject())
            if (picture.IsString())
                repository.resourcePaths[makeResourceKey("Base", numberOf(number))] = picture.GetString();
    if (const auto* gems = JsonHelpers::findObject(root, "宝石图块映射"))
        for (const auto& [number, pictures] : gems->GetObject())
            readGemPictures(pictures, numberOf(number), repository);
    return true;
}

std::string GlobalParser::makeResourceKey(const std::string& prefix, int number, const std::string& suffix) {
    const std::string key = prefix + "_" + std::to_string(number);
    // ("Gem", 3, "Normal") gives "Gem_3_Normal", and ("Base", 2) with an empty suffix gives
    // "Base_2". Lookups in resourcePaths must build their keys the same way.
    return suffix.empty() ? key : key + "_" + suffix;
}

}  // namespace Vellora
