#include "config/VornABTest.h"

#include <algorithm>
#include <unordered_map>

#include "base/Chance.h"
#include "base/Log.h"
#include "engine/files/Settings.h"

namespace {

constexpr char CurrentKey[] = "abtest_now_group_id", FirstKey[] = "abtest_first_group_id";

struct VersionConfig {
    int group;
    double weight;
    const char* name;
};

/// By group, as they are drawn.
constexpr VersionConfig drawable[] = {
    {27, 0.166667, "分组27"}, {28, 0.166667, "分组28"}, {30, 0.166667, "分组30"},
    {31, 0.166667, "分组31"}, {32, 0.166667, "分组32"}, {33, 0.166667, "分组33"},
};

/// Old groups whose players belong to another one now.
const std::unordered_map<int, int> groupMigrations;

int draw() {
    const double chosen = base::chance::unit();
    double sum = 0;
    for (const VersionConfig& version : drawable) {
        sum += version.weight;
        if (sum >= chosen) return version.group;
    }
    return drawable[0].group;
}

}  // namespace

VornABTest* VornABTest::getInstance() {
    static VornABTest* instance = [] {
        auto* made = new VornABTest;
        made->initializeUserGroup();
        return made;
    }();
    return instance;
}

bool VornABTest::setGroupOfNewPlayer(int group) {
    if (isKnown(group)) _groupOfNewPlayer = group;
    return isKnown(group);
}

bool VornABTest::initializeUserGroup() {
    auto& settings = engine::Settings::get();
    _currentGroup = settings.getInt(CurrentKey, -1);
    if (_currentGroup != -1) {
        checkAndUpdateGroupId();
        if (isKnown()) return true;
        base::log::error("shell", "The stored group %d is unknown, so another one is drawn", _currentGroup);
    }
    _currentGroup = isKnown(_groupOfNewPlayer) ? _groupOfNewPlayer : draw();
    settings.set(CurrentKey, _currentGroup);
    settings.set(FirstKey, _currentGroup);
    settings.flush();
    return true;
}

bool VornABTest::checkAndUpdateGroupId() {
    const auto found = groupMigrations.find(_currentGroup);
    if (found == groupMigrations.end()) return false;
    _currentGroup = found->second;
    engine::Settings::get().set(CurrentKey, _currentGroup);
    engine::Settings::get().flush();
    return true;
}

int VornABTest::getInitialGroup() const {
    return engine::Settings::get().getInt(FirstKey, -1);
}

std::string VornABTest::getGroupName(int group) const {
    const auto* found = std::ranges::find(drawable, group, &VersionConfig::group);
    return found == std::end(drawable) ? "Unknown Group" : found->name;
}

std::vector<std::string> VornABTest::getAllGroupNames() const {
    std::vector<std::string> names;
    for (const VersionConfig& version : drawable) names.push_back(version.name);
    return names;
}

std::vector<int> VornABTest::getAllGroupIds() const {
    std::vector<int> groups;
    for (const VersionConfig& version : drawable) groups.push_back(version.group);
    return groups;
}

// ---- Files

std::string VornABTest::getMetaGameGlobalConfigFile() const {
    const int group = _currentGroup == 10 ? 1 : _currentGroup;
    return known("全局配置_分组" + std::to_string(group) + ".json");
}

std::string VornABTest::getDailyChangeLevelConfigFile() const {
    return known("每日挑战关卡_分组1.json");
}

std::string VornABTest::getMetaGameSceneDrovik() const {
    return known("Quillmere_游戏场景位点.drovik");
}

std::string VornABTest::getSettingPageDrovik() const {
    return known("Wareloom_弹框界面_设置界面.drovik");
}

std::string VornABTest::getMainLayerDrovik() const {
    return known(_currentGroup == 17 ? "分组17_Tessaly_主页界面.drovik" : "分组28_Tessaly_主页界面.drovik");
}

std::string VornABTest::getLoadingLayerDrovik() const {
    return known("Tessaly_加载界面.drovik");
}

std::string VornABTest::getDailyChangeConfig() const {
    return known("DailySignInConfig_默认.json");
}

std::string VornABTest::getJigsawConfig() const {
    return known("JigsawConfig_默认.json");
}

std::string VornABTest::getRatingPageDrovik() const {
    return known("Wareloom_弹窗_游戏评分.drovik");
}

// ---- Features

bool VornABTest::isEnableDailyChange() const {
    return isKnown() && _currentGroup != 10 && _currentGroup != 18;
}

bool VornABTest::isEnableDeruvo() const {
    return isKnown() && _currentGroup != 10 && _currentGroup != 18;
}

bool VornABTest::isEnableRewaedCollection() const {
    return _currentGroup == 17;
}

bool VornABTest::isEnableSaveData() const {
    return _currentGroup == 28;
}

bool VornABTest::isNenSettingUI() const {
    return _currentGroup == 28;
}

int VornABTest::getAutoEnterLevel() const {
    return isKnown() ? 1 : 0;
}
