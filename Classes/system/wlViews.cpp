/*
 * Builds the loading screen and the map, and tears the map down again for another group. The load
 * view first prepares what the screens share, loads the essential pictures, calls `next`, and
 * leaves the remaining pictures for afterwards. The first map and a rebuilt one both go through
 * `buildMap`; around it, the activities get the new map's nodes and the shown and hidden events
 * are sent. `releaseMap` undoes `buildMap` and must run before another map is built.
 */
#include "system/wlViews.h"

#include "JigsawGame/JigsawGameController.h"
#include "JigsawGame/JigsawGameDelegateImpl.h"
#include "component_framework/LoadingLayer.h"
#include "config/VornABTest.h"
#include "engine/actions/Composites.h"
#include "engine/actions/Instants.h"
#include "engine/events/EventDispatcher.h"
#include "engine/files/Settings.h"
#include "engine/pictures/SpriteFrameCache.h"
#include "engine/stage/Director.h"
#include "events/ActivityManager.h"
#include "events/Wiring.h"
#include "features/AccountDelegateImpl.h"
#include "features/SystemManager.h"
#include "hollix_sdk/HolliXClass/player/HollixFile.h"
#include "main_view/CtlMainView.h"
#include "main_view/ResLoadController.h"
#include "player/LifeSystem.h"
#include "puzzle/MetaGameController.h"
#include "system/WareloomSystem.h"
#include "text/LocalizationMgr.h"
#include "tidemere_utils/AccountModule/AccountSystem.h"
#include "vorn_utils/QCore/Platform.h"

namespace WL {

using engine::Node;

namespace {

// The two don't compete: LoadingZ counts among the children of the scene, MapZ inside the map's
// container.
constexpr int LoadingZ = 150, MapZ = 1;

/// For the record of what the player does.
void tellMapOpened() {
    // Action 1 with the single number 0. The list can't be const, because the listener in
    // WareloomSystem removes the action from it, and it lives only as long as this call.
    std::vector<int> action{1, 0};
    engine::Director::get().getEventDispatcher().dispatchCustomEvent("EVT_USER_BEHAV", &action);
}

void reportStart(const WareloomSystem& system) {
    auto* host = vornutils::Platform::getInstance();
    host->reportLog("launching maxLv:" + std::to_string(system.getUserData()->getLevel()));
    host->reportLog("firstV:" + std::to_string(HollixFile::getInstance()->getFirstVersionCode()));
    host->reportLog("g:" + std::to_string(system.getUserGroup()));
}

void openAccount() {
    // Static, because the account system is given only its address and goes on after this function
    // has returned.
    static AccountDelegateImpl delegate;
    // An account system that exists already is left alone, with the delegate it has.
    AccountSystem* account = AccountSystem::getInstance() ? nullptr : AccountSystem::create();
    if (!account) return;
    account->setDelegate(&delegate);
    account->showFailedRestore(WareloomSystem::getInstance()->getCurrentScene());
}

}  // namespace

wlViews::~wlViews() {
    releaseMap();
}

// ---- The load view

void wlViews::createAndShowLoadView(std::function<void()> next) {
    auto* system = WareloomSystem::getInstance();
    engine::SpriteFrameCache::get().addSheet("appLaunchLy1.plist");
    system->updateQuiverGlobalDataVars();
    MetaGameController::getInstance()->preloadCommonRes();
    reportStart(*system);
    // Needs the player's data, which `getInstance` has read by now.
    LifeSystem::getInstance()->initWith(system->getUserData());

    const auto loadTheRest = [] { ResLoadController::getInstance()->loadUnessentialResAsync(nullptr); };
    auto* loading = ririr::LoadingLayer::creatLoadingUI(VornABTest::getInstance()->getLoadingLayerDrovik());
    if (!loading) {
        // Without a loading screen nothing is loaded ahead: `next` runs inside this call, and the
        // pictures that can wait follow it.
        if (next) next();
        return loadTheRest();
    }
    system->getCurrentScene()->addChild(loading, LoadingZ);
    // Callback and list are both set before `startLoadRes`, so that loading can't end without
    // them.
    loading->finishCallBack = [=] {
        const auto leave = [=] {
            // `next` runs while the loading layer still covers the scene, so the player doesn't
            // see the following screen being built. Only then does the layer go, and the rest is
            // loaded.
            if (next) next();
            loading->goOut();
            loadTheRest();
        };
        loading->runAction(engine::Call::create(leave));
    };
    loading->setProLoadRes(ResLoadController::getInstance()->getEssentialResList());
    loading->startLoadRes(nullptr);
}

// ---- The map

void wlViews::_createContainerNode() {
    _container = Node::create();
    WareloomSystem::getInstance()->getCurrentScene()->addChild(_container.get());
}

void wlViews::buildMap() {
    _createContainerNode();
    Node* root = Node::create();
    _container->addChild(root, MapZ);
    // The map is held by a plain pointer, and `releaseMap` calls its `release`. The container is
    // held by a counted reference.
    _mainView = CtlMainView::create(root);
    MapView::setCurrent(_mainView);
}

void wlViews::releaseMap() {
    // Other code must not reach the map through `MapView` while it is taken down, so this comes
    // first. The exchange and the check of the container make a second call harmless, as when the
    // destructor follows an earlier release.
    MapView::setCurrent(nullptr);
    if (CtlMainView* map = std::exchange(_mainView, nullptr)) map->release();
    if (_container) _container->removeFromParent();
    _container = nullptr;
}

void wlViews::createAndShowMainView() {
    // Comes first, because the activities below are given nodes of the map.
    buildMap();
    ActivityManager::getInstance()->initWith(_mainView->getEventBarNode(), _mainView->getNodesListLeft(),
                                             _mainView->getNodesListRight());
    events::mapShown();
    SystemManager::getInstance()->registerUIMods();
    tellMapOpened();
    WareloomSystem::getInstance()->onLaunchFinished();

    const std::string language = engine::Settings::get().getText("user_language");
    // Without a stored choice the language stays as it is.
    if (!language.empty()) LocalizationMgrV2::getInstance().setCurrentLanguageCode(language);
    if (VornABTest::getInstance()->isNenSettingUI()) openAccount();
}

void wlViews::recreateMainViewShellAfterABChange() {
    JigsawGameController::getInstance()->releaseJigsawDirector();
    JigsawGameDelegateImpl::getInstance()->release();
    events::mapHidden();
    // The entries sit on nodes of the old map, so they are lifted before it goes and bound to the
    // nodes of the new one after `buildMap`. Unlike the first time, `initWith` and
    // `onLaunchFinished` are not run again.
    ActivityManager::getInstance()->liftEntries();
    releaseMap();
    WareloomSystem::getInstance()->updateQuiverGlobalDataVars();
    buildMap();
    ActivityManager::getInstance()->rebindMainViewAnchors(_mainView->getEventBarNode(), _mainView->getNodesListLeft(),
                                                          _mainView->getNodesListRight());
    events::mapShown();
    SystemManager::getInstance()->rebuildDailySignInForABGroupChange();
    SystemManager::getInstance()->registerUIMods();
    tellMapOpened();
}

void wlViews::setMainViewVisible(bool visible) {
    // Without a map no event is sent either; `createAndShowMainView` sends the shown event itself
    // once the map is there.
    if (!_mainView) return;
    _mainView->setVisible(visible);
    visible ? events::mapShown() : events::mapHidden();
}

}  // namespace WL
