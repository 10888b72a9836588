// When the hot update asks for a newer game: a page of the store, or a web address that the player's data moves to.

#include <cstdio>

#include "engine/files/Files.h"
#include "engine/scheduler/Scheduler.h"
#include "hollix_sdk/HolliXClass/entry/HollixSdk.h"
#include "hollix_sdk/HolliXClass/hot_update/HotUpdateController.h"
#include "hollix_sdk/HolliXClass/player/HollixUserData.h"
#include "hollix_sdk/HolliXClass/tools/HollixTool.h"
#include "hollix_sdk/HolliXClass/tools/Lists.h"

using HXHotUpdate::AskForUpdateConfig;

namespace {

using Parameters = std::vector<std::pair<std::string, std::string>>;

/// All that the game can tell of itself, in the order in which it does so unasked.
Parameters ownParameters() {
    // Built anew at each call, so the time and the level are those of the moment.
    return {
        {"user_id", HollixUserData::getRandomUUID()},
        {"level", std::to_string(HollixUserData::getMaxLevel())},
        {"device_id", HollixPlatform::getDeviceName()},
        {"app_version", std::to_string(HollixUserData::getAppVersion())},
        {"timestamp", std::to_string(HollixTool::getCurTimeSec())},
        {"user_group", std::to_string(HollixSdk::getInstance()->_userGroup)},
    };
}

// A number is written as an integer, 7 as "7", and plain text stands as it is. The word "dynamic"
// asks for the game's own value under the same key: "level" gives the highest level. A dynamic key
// that the game doesn't know gives "", which `migrationParameters` leaves out.
std::string valueOf(const std::string& key, const json::Value& written) {
    if (written.isNumber()) return std::to_string(written.asInt64());
    if (written.asText() != "dynamic") return written.asText();
    for (const auto& [ownKey, value] : ownParameters())
        if (ownKey == key) return value;
    return "";
}

Parameters migrationParameters() {
    const std::string text = engine::Files::get().readText("safari_migration_config.json");
    // Without the file, or with an empty one, all of the game's own values are sent.
    if (text.empty()) return ownParameters();
    const json::Value file = json::parse(text);
    Parameters parameters;
    for (const auto& [key, written] : file["migration_params"].asObject())
        if (std::string value = valueOf(key, written); !value.empty()) parameters.emplace_back(key, std::move(value));
    return parameters;
}

void migrateTo(const std::string& url) {
    std::puts("【Safari迁移】检测到http或https前缀，开始数据迁移...");
    // Gives text such as "level=12&user_group=3".
    const std::string query = join(migrationParameters(), '&',
                                   [](const auto& parameter) { return parameter.first + "=" + parameter.second; });
    std::printf("【Safari迁移】查询字符串: %s\n【Safari迁移】Domain: %s\n", query.c_str(), url.c_str());
    HollixPlatform::openSafariForMigration(query, url);
}

void prompt(const AskForUpdateConfig& update) {
    std::puts("【热更】Ask for upgrade trigger.");
    // Without an address the package name is the target. It has no web prefix, so it leads to the
    // dialog.
    const std::string target = update.url.empty() ? HollixPlatform::getPackageName() : update.url;
    // A web address goes straight to the browser; `isForce` matters to the dialog alone.
    if (target.starts_with("http://") || target.starts_with("https://"))
        migrateTo(target);
    else
        HollixPlatform::showUpdateGameDialog(target, update.isForce);
}

}  // namespace

void HollixSdk::_addOnAskUpgradeTrigger() {
    // The prompt runs later, on the main thread, so the lambda carries its own copy of the update
    // instead of a reference to the observer's argument.
    HXHotUpdate::HotUpdateController::getInstance()->askUpgradeTriggerObservers.append(
        [](AskForUpdateConfig update) { engine::Scheduler::get().runOnMainThread([update] { prompt(update); }); });
}
