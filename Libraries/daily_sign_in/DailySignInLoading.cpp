// Brings the calendar up without holding a frame for its files.

#include "daily_sign_in/DailySignInActivity.h"
#include "daily_sign_in/data/DataSerializeService.h"
#include "drovik/reader/DrovikProtobufCache.h"
#include "engine/files/Files.h"
#include "engine/pictures/TextureCache.h"
#include "engine/scheduler/Scheduler.h"

namespace dsi_activity {

using engine::Files;

namespace {

// Read in advance by the worker; the pictures below go through the texture cache instead.
constexpr const char* IconFiles[] = {"每日挑战入口动画.skel", "每日挑战入口动画.atlas"};
constexpr const char* IconPictures[] = {"Lirasto_每日挑战活动icon.webp", "每日挑战入口动画.webp"};

std::string iconScene() {
    // Needs no configuration object, so it can be asked before any file is read.
    return ActivityConfig::iconDrovikFile.empty() ? ActivityConfig::UsualIconScene : ActivityConfig::iconDrovikFile;
}

void loadIconPictures(const std::function<void()>& done) {
    // The count is complete before the first request, so a picture that answers at once can't end
    // the wait early. It goes from 2 to 1 to 0, and whichever picture comes last calls `done`. The
    // texture isn't looked at. The counter has no lock, so the answers must come on one thread.
    const auto pending = std::make_shared<size_t>(std::size(IconPictures));
    for (const char* picture : IconPictures) {
        engine::TextureCache::get().addImageAsync(picture, [=](engine::Texture*) {
            if (--*pending == 0) done();
        });
    }
}

}  // namespace

void DailySignInActivity::loadDataAsync(const DailySignInActivityParams& params,
                                        const std::function<void(const AsyncLoadResult&)>& loaded) {
    const Files& files = Files::get();
    // All paths are looked up here, before the work is handed over, so the worker gets finished
    // strings.
    const std::string config = files.getFullPath(params.configPath), scene = files.getFullPath(iconScene());
    const std::string save = DataSerializeService::_getSaveFilePath();
    const bool saveExists = files.isFile(save);
    std::vector<std::string> preReads;
    for (const char* name : IconFiles)
        if (std::string path = files.getFullPath(name); !path.empty()) preReads.push_back(std::move(path));

    // Both steps share this result: the worker fills it, and the answer reads it once the pictures
    // are there too. The lambdas copy what they need, because `params` and `loaded` are references
    // that may end before the work does.
    const auto result = std::make_shared<AsyncLoadResult>();
    const auto read = [=] { *result = _loadDataOnWorkerThreadSafe(config, save, saveExists, scene, preReads); };
    const auto answer = [=] {
        if (loaded) loaded(*result);
    };
    engine::Scheduler::get().runAsync("daily sign-in", read, [answer] { loadIconPictures(answer); });
}

DailySignInActivity::AsyncLoadResult DailySignInActivity::_loadDataOnWorkerThreadSafe(
    const std::string& configPath, const std::string& savePath, bool saveExists, const std::string& iconScenePath,
    const std::vector<std::string>& preReads) {
    // Works from its arguments alone and touches no activity, as none exists yet.
    const Files& files = Files::get();
    const auto config = files.readBytes(configPath);
    // The icon's files are only brought into the system's cache.
    files.readBytes(iconScenePath);
    for (const std::string& path : preReads) files.readBytes(path);
    // The values follow the order of the fields in `AsyncLoadResult`. A configuration that can't
    // be read becomes "" with `isConfigLoaded` off.
    return {config.value_or(""), saveExists ? files.readText(savePath) : "", iconScenePath, config.has_value(),
            saveExists};
}

DailySignInActivity* DailySignInActivity::createFromLoadResult(DailySignInActivityDelegate* delegate,
                                                               const DailySignInActivityParams& params,
                                                               const AsyncLoadResult& result) {
    std::unique_ptr<DailySignInActivity> activity(new DailySignInActivity(delegate, params));
    return activity->_initFromLoadResult(result) ? activity.release() : nullptr;
}

bool DailySignInActivity::_initFromLoadResult(const AsyncLoadResult& result) {
    // Missing or empty text leads to a second try, which reads the file on this thread. Text that
    // is there but makes no model fails without one.
    const bool hasText = result.isConfigLoaded && !result.configJson.empty();
    if (!(hasText ? takeConfig(ActivityConfig::createFromJsonString(result.configJson))
                  : _setupWithConfig(_configPath)))
        return false;
    DataSerializeService::Records records;
    if (result.isSaveLoaded) DataSerializeService::parse(result.saveJson, records);
    // For an id that has no record yet, the lookup adds a new one, and `startFrom` decides by its
    // id whether to begin anew.
    startFrom(records[_activityId]);
    // Done only when the scene's path was found; the worker has already read that file once.
    if (!result.iconScenePath.empty()) drovik::DrovikProtobufCache::getInstance()->addDrovikInfo(iconScene());
    return true;
}

}  // namespace dsi_activity
