#include "start/AppDelegate.h"

#include "base/Log.h"
#include "engine/files/Files.h"
#include "engine/files/Settings.h"
#include "engine/scheduler/Scheduler.h"
#include "engine/stage/Director.h"
#include "hollix_sdk/HolliXClass/entry/HollixSdk.h"
#include "hollix_sdk/HolliXClass/hot_update/HotUpdateController.h"
#include "host/Table.h"
#include "local_storage/BigFile.h"
#include "local_storage/spaces/DataSave.h"
#include "puzzle/MetaGameController.h"
#include "sound/VornWise.h"
#include "start/StartGame.h"
#include "system/WareloomSystem.h"
#include "tidemere_utils/AccountModule/AccountSystem.h"

using engine::Director;
using engine::Files;

namespace {

constexpr float DesignWidth = 1080, DesignHeight = 2080;
constexpr float FrameInterval = 1 / 60.f;

void openView() {
    auto& director = Director::get();
    if (!director.getView()) director.setView(engine::View::create("Gems"));
    engine::View* view = director.getView();
    if (!view) return;
    const auto [size, policy] = DesignResolution::forScreen(director.getVisibleSize(), view->getSafeAreaFractions());
    view->setDesignResolutionSize(size.width, size.height, policy);
}

}  // namespace

DesignResolution DesignResolution::forScreen(engine::Size visible, engine::Size safe) {
    const float shape = safe.height * visible.height / (safe.width * visible.width);
    if (shape > DesignHeight / DesignWidth)
        return {{DesignWidth / safe.width, DesignHeight}, engine::ResolutionPolicy::FixedWidth};
    return {{DesignWidth, DesignHeight / safe.height}, engine::ResolutionPolicy::FixedHeight};
}

AppDelegate::AppDelegate() {
    host::entries().answer(host::NativeUtils, "addAssetPath",
                           [this](std::string key, std::string path) { addAssetPath(key, path); });
}

AppDelegate::~AppDelegate() {
    host::entries().answer(host::NativeUtils, "addAssetPath", [](std::string, std::string) {});
    HXHotUpdate::HotUpdateController::stop();
    if (!_launched) return;
    MetaGameController::getInstance()->_releaseGameDirector();
    if (VornWise* sound = VornWise::getCurrent()) sound->applicationWillTerminate();
}

void AppDelegate::initGLContextAttrs() {
    setGLContextAttrs({8, 8, 8, 8, 24, 8, 0});
}

bool AppDelegate::applicationDidFinishLaunching() {
    Files::get().addSearchPath("bin", true);
    Files::get().addSearchPath("bin/res_sound", true);
    DataSave::getInstance();
    BigFile::getInstance();
    AccountSystem::commitRestoredSave();
    openView();
    Director::get().setAnimationInterval(FrameInterval);
    Director::get().setDisplayStats(false);
    wareloom_StartGame();
    _launched = true;
    for (const auto& [key, path] : _pendingAssetPaths) {
        base::log::info("shell", "add search path while launched: %s, %s", key.c_str(), path.c_str());
        takeAssetPath(key, path);
    }
    return true;
}

// ---- Folders of the host

void AppDelegate::addAssetPath(const std::string& key, const std::string& path) {
    engine::Scheduler::get().runOnMainThread([this, key, path] {
        base::log::info("shell", "add search path by JAVA: %s, %s", key.c_str(), path.c_str());
        if (_launched)
            takeAssetPath(key, path);
        else
            _pendingAssetPaths.emplace(key, path);
    });
}

void AppDelegate::takeAssetPath(const std::string& key, const std::string& path) {
    if (WL::WareloomSystem::getInstance()->addSearchPath4Asset(key, path)) Files::get().addSearchPath(path, true);
}

// ---- Background and back

void AppDelegate::applicationDidEnterBackground() {
    Director::get().stopAnimation();
    engine::Settings::get().flush();
    wareloom_applicationDidEnterBackground();
}

void AppDelegate::applicationWillEnterForeground() {
    Director::get().startAnimation();
    wareloom_applicationWillEnterForeground();
}

void AppDelegate::applicationDidBecomeActive() {
    HollixSdk::getInstance()->applicationDidBecomeActive();
}
