#include "system/SystemManager.h"

#include "config/VornABTest.h"
#include "features/DailySignInActivityDelegateImpl.h"
#include "map/CtlMainView.h"
#include "system/WareloomSystem.h"

using dsi_activity::ActivityConfig;
using dsi_activity::DailySignInActivity;
using dsi_activity::DailySignInActivityDelegateImpl;

namespace {

void nameScenes() {
    ActivityConfig::iconDrovikFile = "每日挑战模块_活动入口.drovik";
    ActivityConfig::mainPageDrovikFile = "每日挑战模块_签到页_主页.drovik";
    ActivityConfig::calendarDrovikFile = "每日挑战模块_签到页_日历.drovik";
    ActivityConfig::signInTrophyDrovikFile = "每日挑战模块_签到页_奖杯.drovik";
    ActivityConfig::trophyPageDrovikFile = "每日挑战模块_签到页_浮层_完成挑战浮层.drovik";
    ActivityConfig::trophyDrovikFile = "每日挑战模块_展示页_主页.drovik";
    ActivityConfig::trophyCellDrovikFile = "每日挑战模块_展示页_主页_奖杯行.drovik";
    ActivityConfig::yearCellDrovikFile = "每日挑战模块_展示页_主页_年份行.drovik";
    ActivityConfig::trophyShowPopupDrovikFile = "每日挑战模块_展示页_浮层_奖杯展示浮层.drovik";
}

}  // namespace

SystemManager* SystemManager::getInstance() {
    static SystemManager* instance = new SystemManager;
    return instance;
}

void SystemManager::initDelegates() {
    nameScenes();
    dailySignIn = nullptr;
    dailySignInLoaded = false;
    _initDailySignInAsync();
}

void SystemManager::_initDailySignInAsync() {
    if (!VornABTest::getInstance()->isEnableDailyChange()) return;
    const int generation = ++_loadGeneration;
    const dsi_activity::DailySignInActivityParams params{"Verdanth_0",
                                                         VornABTest::getInstance()->getDailyChangeConfig()};
    const auto loaded = [this, generation, params](const DailySignInActivity::AsyncLoadResult& result) {
        if (generation != _loadGeneration) return;
        dailySignIn = engine::RefPtr<DailySignInActivity>::adopt(
            DailySignInActivity::createFromLoadResult(DailySignInActivityDelegateImpl::getInstance(), params, result));
        dailySignInLoaded = true;
        tryCreateDailySignInIcon();
    };
    DailySignInActivity::loadDataAsync(params, loaded);
}

void SystemManager::tryCreateDailySignInIcon() {
    const CtlMainView* map = WL::mainView();
    const engine::Node* place = map ? map->getDailyEntry() : nullptr;
    if (dailySignIn && place && place->getParent()) dailySignIn->createIconView();
}

void SystemManager::rebuildDailySignInForABGroupChange() {
    ++_loadGeneration;
    dailySignIn = nullptr;
    dailySignInLoaded = false;
    DailySignInActivityDelegateImpl::getInstance()->resetIconCreated();
    _initDailySignInAsync();
}
