#include "features/SystemManager.h"

#include "config/VornABTest.h"
#include "engine/nodes/Node.h"
#include "favorites/FavoritesDelegate.h"
#include "favorites/FavoritesSystem.h"
#include "features/DailySignInActivityDelegateImpl.h"
#include "map/MapView.h"

using dsi_activity::DailySignInActivity;
using dsi_activity::DailySignInActivityDelegateImpl;

SystemManager* SystemManager::getInstance() {
    static SystemManager* instance = new SystemManager;
    return instance;
}

void SystemManager::initDelegates() {
    favorites = FavoritesSystem::getInstance("");
    favorites->setDelegate(FavoritesDelegateImpl::getInstance());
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
        dailySignIn.reset(
            DailySignInActivity::createFromLoadResult(DailySignInActivityDelegateImpl::getInstance(), params, result));
        dailySignInLoaded = true;
        tryCreateDailySignInIcon();
    };
    DailySignInActivity::loadDataAsync(params, loaded);
}

void SystemManager::tryCreateDailySignInIcon() {
    const MapView* map = MapView::current();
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
