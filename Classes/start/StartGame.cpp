#include "start/StartGame.h"

#include "base/Log.h"
#include "component_framework/AudioCtrl.h"
#include "config/GameConf.h"
#include "config/GameOptions.h"
#include "config/VornABTest.h"
#include "drovik/script/BTManger.h"
#include "drovik/script/quiverBtLoader.h"
#include "engine/events/EventDispatcher.h"
#include "engine/files/Files.h"
#include "engine/stage/Director.h"
#include "engine/stage/Vibrator.h"
#include "engine/values/EngineConfig.h"
#include "features/SystemManager.h"
#include "hollix_sdk/HolliXClass/bridge/HollixPlatform.h"
#include "hollix_sdk/HolliXClass/entry/HollixSdk.h"
#include "hollix_sdk/HolliXClass/statistics/HollixLevelStatistics.h"
#include "main_view/CtlMainView.h"
#include "player/LifeSystem.h"
#include "sdk/HollixDelegateImpl.h"
#include "sdk/VornMusicDelegateImpl.h"
#include "sdk/hollixSDKObj.h"
#include "sound/VornWise.h"
#include "system/PlayerSwitches.h"
#include "system/WareloomSystem.h"

namespace {

using WL::WareloomSystem;

constexpr char EnterJob[] = "SCH_startMetaGame";
constexpr float EnterDelay = 0.02f;

int group() {
    return WareloomSystem::getInstance()->getUserGroup();
}

WL::wlUserData* player() {
    return WareloomSystem::getInstance()->getUserData();
}

void _initBehaviac() {
    behaviac::quiverBtLoader::addMetaToVornLader();
    BTManger::getInstance()->startGame();
}

void setEngineSwitches() {
    EngineConfig::setCCBAudioEnable(true);
    EngineConfig::setAutoAddSingleImage2Cache(true);
    EngineConfig::setOpacityCCBEnable(true);
    EngineConfig::setCCBParticleUseEmitrate(true);
    EngineConfig::setParticleVisibleReset(true);
    EngineConfig::setAndroidMp3ReplaceOgg(true);
    EngineConfig::setIgnoreScaleFactor4Label(true);
    EngineConfig::setAddImageAsyncWith2Threads(true);
    EngineConfig::setDefaultEmptyPic("0.png");
    // It decides whether scenes play their sounds, by the player's own choice.
    ririr::AudioCtrl::getInstance();
}

void readSettings() {
    static const auto* groups = new vornutils::BaseConf("appGrps.json");
    GameConf::initWith(groups);
    WareloomSystem::getInstance()->init(group());
    GameConf::getInstance()->setUserGroup(group());
    GameOptions::setGameType(*groups, group());
}

void switchAds() {
    if (GameOptions::_bAdEnabled)
        ad::AdUtils::shared()->enableAdSystem(true);
    else
        ad::AdUtils::shared()->disableAdSystem(true);
}

void _initSdk() {
    hollix::VornMusic::getInstance()->setDelegate(new VornMusicDelegateImpl);
    hollixSDKObj::getInstance()->initHollix(HollixDelegateImpl::getInstance(), group(), group());
    shareSwitches();
    VornWise::getInstance();
    ad::AdUtils::shared()->_skipResumeInterstitial = true;
}

/// The start itself counts as a level, the one before all others.
void reportStart() {
    auto* statistics = HollixLevelStatistics::getInstance();
    statistics->levelStart_statistics(group(), -1);
    statistics->levelFinish_statistics(group(), -1, 0, 0, 0, 100, 100, "", {});
}

void useSavedAssetPaths() {
    std::vector<std::string> paths;
    player()->getSearchPathAdded(paths);
    for (const std::string& path : paths) engine::Files::get().addSearchPath(path, true);
}

/// Into the puzzle, with the map behind it.
void enterPuzzle() {
    auto* system = WareloomSystem::getInstance();
    LifeSystem::getInstance()->initWith(player());
    system->updateQuiverGlobalDataVars();
    system->getViews()->createAndShowMainView();
    system->getViews()->setMainViewVisible(false);
    // The level may come before the map was ever on stage, and its win brings a piece.
    WL::mainView()->enterJigsaw();
    engine::Scheduler::get().scheduleOnce([system](float) { system->startMetaGame(); }, system, EnterJob, EnterDelay);
}

void send(const char* event) {
    engine::Director::get().getEventDispatcher().dispatchCustomEvent(event);
}

void showFirstScreen() {
    send(BeforeFirstScreen);
    if (player()->getLevel() <= VornABTest::getInstance()->getAutoEnterLevel()) return enterPuzzle();
    WL::wlViews* views = WareloomSystem::getInstance()->getViews();
    views->createAndShowLoadView([views] { views->createAndShowMainView(); });
}

struct Step {
    const char* name;
    void (*run)();
};

/// Each stands on those before it.
constexpr Step steps[] = {
    {"behaviour trees", _initBehaviac},
    {"engine switches", setEngineSwitches},
    {"player's data", [] { WareloomSystem::getInstance(); }},
    {"settings of the group", readSettings},
    {"touch", [] { HollixPlatform::getInstance()->setMultipleTouchEnabled(true); }},
    {"vibration", [] { engine::Vibrator::get().setEnabled(player()->getVibrate()); }},
    {"ads", switchAds},
    {"SDK and sound", _initSdk},
    {"statistics", reportStart},
    {"side features", [] { SystemManager::getInstance()->initDelegates(); }},
    {"stories", [] { WareloomSystem::getInstance()->loadStoryConfigs(); }},
    {"folders of the host", useSavedAssetPaths},
    {"first screen", showFirstScreen},
};

}  // namespace

void wareloom_StartGame() {
    for (const Step& step : steps) {
        base::log::debug("start", "%s", step.name);
        step.run();
    }
}

void wareloom_applicationDidEnterBackground() {
    send("appEnterBackground");
    if (VornWise* sound = VornWise::getInstance()) sound->applicationDidEnterBackground();
    HollixSdk::getInstance()->applicationDidEnterBackground();
}

void wareloom_applicationWillEnterForeground() {
    send("appEnterForeground");
    if (VornWise* sound = VornWise::getInstance()) sound->applicationWillEnterForeground();
    HollixSdk::getInstance()->applicationWillEnterForeground();
}
