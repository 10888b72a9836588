#include "daily_sign_in/data/ActivityConfig.h"

#include "base/Log.h"
#include "engine/files/Files.h"
#include "json/Members.h"

namespace dsi_activity {

using json::Members;
using rapidjson::Value;

namespace {

constexpr std::pair<const char*, std::string*> Scenes[] = {
    {"活动图标", &ActivityConfig::iconDrovikFile},
    {"主页展示收集奖杯", &ActivityConfig::trophyPageDrovikFile},
    {"活动主页面", &ActivityConfig::mainPageDrovikFile},
    {"签到页日历", &ActivityConfig::calendarDrovikFile},
    {"签到页奖杯", &ActivityConfig::signInTrophyDrovikFile},
    {"活动奖杯", &ActivityConfig::trophyDrovikFile},
    {"奖杯行", &ActivityConfig::trophyCellDrovikFile},
    {"年份行", &ActivityConfig::yearCellDrovikFile},
    {"展示页面", &ActivityConfig::trophyShowPopupDrovikFile},
};

DailyRewardItem readItem(const Value& object) {
    DailyRewardItem item;
    Members::take(object, "奖励物名称", item.rewardName);
    Members::take(object, "奖励物数量", item.rewardCount);
    Members::take(object, "奖励物图片名", item.rewardImageName);
    Members::take(object, "奖励物plist", item.rewardPlistName);
    return item;
}

/// The short form: from names to counts.
std::vector<DailyRewardItem> readNamedItems(const Value& object) {
    std::vector<DailyRewardItem> items;
    for (const auto& [name, count] : object.GetObject())
        if (count.IsString()) items.push_back({name.GetString(), count.GetString()});
    return items;
}

TrophyData readTrophy(const Value& object) {
    TrophyData trophy;
    Members::take(object, "年份", trophy.year);
    Members::take(object, "月份", trophy.month);
    Members::take(object, "奖杯图片", trophy.trophyImageName);
    Members::take(object, "奖杯图片Plist", trophy.trophyPlistName);
    Members::take(object, "奖杯未完成图片", trophy.trophyUnfinishedImageName);
    Members::take(object, "奖杯图片高度", trophy.trophyImageHeight);
    return trophy;
}

}  // namespace

ActivityConfig* ActivityConfig::parseFromFile(const std::string& file) {
    const std::string text = engine::Files::get().readText(file);
    if (!text.empty()) return createFromJsonString(text);
    base::log::warning("sign-in", "The configuration \"%s\" can't be read.", file.c_str());
    return nullptr;
}

ActivityConfig* ActivityConfig::createFromJsonString(const std::string& text) {
    auto* config = new ActivityConfig;
    config->_parseFromJson(text);
    return config;
}

void ActivityConfig::_parseFromJson(const std::string& text) {
    rapidjson::Document root;
    if (!Members::parse(text, root)) return base::log::warning("sign-in", "The configuration is no JSON object.");
    Members::take(root, "开启关卡", openLevel);
    Members::take(root, "活动开启年份", startYear);
    Members::take(root, "活动开启月份", startMonth);
    Members::take(root, "活动开启日期", startDay);
    Members::take(root, "是否开启每日活动奖励弹窗", isRewardPopupEnabled);
    Members::take(root, "是否在游戏胜利后直接返回主页", isReturnHomeAfterWin);
    if (const Value* rates = Members::findArray(root, "每日奖励倍率")) dailyRewardRates = Members::integersOf(*rates);
    if (const Value* items = Members::findArray(root, "每日奖励内容"))
        dailyRewardItems = Members::objectsOf(*items, readItem);
    if (const Value* items = Members::findObject(root, "每日奖励内容")) dailyRewardItems = readNamedItems(*items);
    if (const Value* trophies = Members::findArray(root, "活动奖杯图片配置"))
        trophyConfigs = Members::objectsOf(*trophies, readTrophy);
    if (const Value* scenes = Members::findObject(root, "每日挑战资源文件"))
        for (const auto& [key, file] : Scenes) Members::take(*scenes, key, *file);
}

}  // namespace dsi_activity
