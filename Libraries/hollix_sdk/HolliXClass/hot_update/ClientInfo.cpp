#include "hollix_sdk/HolliXClass/hot_update/ClientInfo.h"

#include "base/Chance.h"
#include "engine/files/Settings.h"
#include "hollix_sdk/HolliXClass/bridge/HollixPlatform.h"
#include "hollix_sdk/HolliXClass/entry/HollixSdk.h"
#include "hollix_sdk/HolliXClass/hot_update/StateFiles.h"
#include "hollix_sdk/HolliXClass/player/HollixUserData.h"

namespace HXHotUpdate {

int getRolloutID() {
    engine::Settings& settings = engine::Settings::get();
    if (const int stored = settings.getInt(kRolloutIDKey, -1); stored >= 0 && stored <= 100) return stored;
    const int drawn = int(base::chance::integer(0, 99));
    settings.set(kRolloutIDKey, engine::Value(drawn));
    return drawn;
}

json::Object getHotUpdateDefaultClientInfo(const LocalState& installed) {
    json::Object info = describeInstalled(installed);
    info.insert({
        {"package_name", HollixPlatform::getPackageName()},
        {"version", HollixPlatform::getAppVersion()},
        {"current_level", HollixUserData::getCurLevel()},
        {"rollout_id", getRolloutID()},
        {"crash_times", HollixFile::getCrashTimes()},
        {"max_level", HollixFile::getInstance()->getMaxLevel()},
        {"random_uuid", HollixFile::getInstance()->getRandomUUID()},
        {"client_group", std::to_string(HollixSdk::getInstance()->getUserGroup())},
    });
    return info;
}

json::Object describeInstalled(const LocalState& installed) {
    json::List patches, sets;
    for (const LocalPatchInfo& patch : installed.patches())
        patches.push_back(json::Object{{"id", patch.patchname()}, {"ver", int32_t(patch.version())}});
    for (const KVInfo& set : installed.kvinfos()) sets.push_back(json::Object{{"id", set.id()}});
    return {{"applied_hotfix_patch_info", patches}, {"applied_kv_update_info", sets}};
}

json::Value mergeJson(json::Object defaults, const json::Object& extra) {
    for (const auto& [key, value] : extra) defaults[key] = value;
    return defaults;
}

}  // namespace HXHotUpdate
