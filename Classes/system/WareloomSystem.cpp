/*
 * Starts puzzle levels for the shell and puts the shell back in order when a level ends. A start
 * method sets the daily flag and the puzzle's store flag, then hands over to MetaGameController;
 * the LevelHost overrides hide the map when a level shows and bring it back when it is left. A
 * change of group is only noted as pending: leaving a level turns the note into a short delayed
 * job, which rebuilds puzzle, script variables, daily levels and map, or waits for another level
 * to end.
 */
#include "system/WareloomSystem.h"

#include "JigsawGame/JigsawGameController.h"
#include "base/Numbers.h"
#include "config/GameConf.h"
#include "config/VornABTest.h"
#include "deruvo/data/GlobalConfig.h"
#include "drovik/script/BTManger.h"
#include "engine/events/EventDispatcher.h"
#include "engine/files/Files.h"
#include "engine/stage/Director.h"
#include "engine/stage/Vibrator.h"
#include "features/DailySignInActivityDelegateImpl.h"
#include "features/RewardCollectionController.h"
#include "features/SystemManager.h"
#include "hollix_sdk/HolliXClass/entry/HollixSdk.h"
#include "hollix_sdk/HolliXClass/statistics/HollixLevelStatistics.h"
#include "main_view/AppUIModController.h"
#include "player/LifeSystem.h"
#include "player/Player.h"
#include "puzzle/MetaGameController.h"
#include "system/AudioPlayer.h"
#include "system/MetaGameDelegateImpl.h"

namespace WL {

namespace {

constexpr char ReloadJob[] = "wl_flush_cn_shell_reload";
constexpr float SaveDelay = 0.5f;

/// The handler takes the first number out of the list, the action's, and keeps the others with it.
void recordBehaviour(UserBehavRec& record, engine::CustomEvent* event) {
    // The list belongs to the sender and is changed in place, so it can't be a constant. {1, 0} is
    // recorded as action 1 with the remaining numbers {0}; a null or empty list is dropped, as
    // `front` needs an element.
    auto* numbers = static_cast<std::vector<int>*>(event->getUserData());
    if (!numbers || numbers->empty()) return;
    const int action = numbers->front();
    numbers->erase(numbers->begin());
    record.recordAction(action, *numbers);
}

}  // namespace

WareloomSystem* WareloomSystem::getInstance() {
    // `_wlCtrl` is set only after the constructor has returned. Nothing that the constructor calls
    // may come back here, or it would find null and build a second system.
    if (!_wlCtrl) _wlCtrl = new WareloomSystem;
    return _wlCtrl;
}

void wl_setQuiverGlobalDataVar(const std::string& name, const std::string& value) {
    BTManger::getInstance()->setGlobalDataVar(name, value);
}

WareloomSystem::WareloomSystem() {
    // The player's data comes first, because the vibrator setting below is read from it.
    // `currentPlayer` only borrows the pointer; `_userData` stays the owner.
    _userData = std::make_unique<wlUserData>();
    currentPlayer = _userData.get();
    engine::Vibrator::get().setEnabled(_userData->getVibrate());
    _views = std::make_unique<wlViews>();
    reinitDailyChangeLevelController();
    engine::Director::get().getEventDispatcher().addCustomListener(
        "EVT_USER_BEHAV", [this](engine::CustomEvent* event) { recordBehaviour(_behavRec, event); });
}

WareloomSystem::~WareloomSystem() {
    // The delayed reload captures `this`, so it must not outlive the system.
    engine::Scheduler::get().unscheduleAll(this);
}

void WareloomSystem::init(int) {
    MapUIController::setInstance(AppUIModController::create());
    LifeSystem::whenChanged = [] {
        // Lives can change while no map exists, so the controller is looked up at each change and
        // not captured once.
        if (MapUIController* map = MapUIController::getInstance()) map->refreshLife();
    };
}

CtlMainView* mainView() {
    return WareloomSystem::getInstance()->getViews()->getMainView();
}

engine::Scene* WareloomSystem::getCurrentScene() {
    auto& director = engine::Director::get();
    // Callers add children to the result at once, so there has to be a scene even before the first
    // screen. `_currentScene` holds a reference to it, while the caller gets a plain pointer.
    if (!director.getRunningScene()) director.runWithScene(engine::Scene::create());
    _currentScene = director.getRunningScene();
    return _currentScene.get();
}

int WareloomSystem::getUserGroup() const {
    return VornABTest::getInstance()->getCurrentGroup();
}

// ---- Levels

int WareloomSystem::startMetaGame() {
    _dailyChallenge = false;
    auto* puzzle = MetaGameController::getInstance();
    // Set before the start, like the daily flag above it, so that both already hold when the level
    // begins. The two daily starts pass false here.
    puzzle->setIsStoreLevelData1(true);
    puzzle->startMetaGame(_userData->getLevel());
    return Started;
}

// Plays the player's current level, as `startMetaGame` does, but as a daily challenge: `levelLeft`
// then skips the calendar icon and the jigsaw animation.
void WareloomSystem::startMetaGame4DailyNormal() {
    _dailyChallenge = true;
    auto* puzzle = MetaGameController::getInstance();
    puzzle->setIsStoreLevelData1(false);
    puzzle->startMetaGame(_userData->getLevel());
}

void WareloomSystem::startMetaGame4Daily(int, int year, int month, int day) {
    _dailyChallenge = true;
    auto* puzzle = MetaGameController::getInstance();
    puzzle->setIsStoreLevelData1(false);
    // The date becomes a negative number, which keeps it apart from ordinary levels, counted from
    // 1. Year 2030, month 3, day 5 gives -(20300000 + 300 + 5) = -20300305.
    const int level = -(year * 10000 + month * 100 + day);
    const std::string file = _dailyLevels.getLevelConfigFile(year, month, day);
    // A day may have no file of its own, or one that isn't on the device. The level is then
    // started by its negative number alone.
    if (!file.empty() && engine::Files::get().isFile(file))
        puzzle->startMetaGame(file, level);
    else
        puzzle->startMetaGame(level);
}

void WareloomSystem::metaGameFinished(bool levelSucceeded) {
    auto* map = MapUIController::getInstance();
    auto* calendar = dsi_activity::DailySignInActivityDelegateImpl::getInstance();
    map->restoreLifeNode();
    map->refreshMeta();
    SystemManager::getInstance()->tryCreateDailySignInIcon();
    calendar->checkIconCreated();
}

bool WareloomSystem::isLevelSuccess() const {
    return MetaGameDelegateImpl::getInstance()->isLevelSuccess();
}

Vellora::GameDelegate* WareloomSystem::getGameDelegate() {
    return MetaGameDelegateImpl::getInstance();
}

void WareloomSystem::levelWillShow() {
    // Goes through `wlViews` and not straight to the map, because the views also send the hidden
    // and shown events and cope with a map that isn't built yet.
    _views->setMainViewVisible(false);
}

void WareloomSystem::levelWillBeQuit() {
    dsi_activity::DailySignInActivityDelegateImpl::getInstance()->dropChallenge();
}

void WareloomSystem::levelLeft(bool levelSucceeded) {
    _views->setMainViewVisible(true);
    // Stands before the early return, so that a pending reload is also carried out after a lost or
    // a daily level.
    flushShellReloadAfterCNIfPending();
    if (!levelSucceeded || !VornABTest::getInstance()->isEnableDeruvo() || _dailyChallenge) return;
    if (auto* calendar = SystemManager::getInstance()->dailySignIn.get()) calendar->refreshIconView();
    JigsawGameController::getInstance()->onNewJigsawPieceCollectedAnimation();
}

// ---- Around start-up

void WareloomSystem::onLaunchFinished() {
    // The first question reads the puzzle's settings, which would hold up the first level.
    const int level = _userData->getLevel();
    // Asks for the levels around the player's own, five to each side, and skips numbers below 1.
    // At level 3 the steps reach from -2 to 8, and only 1 to 8 are asked for.
    for (int step = -5; step <= 5; ++step)
        if (const int near = base::addClamped(level, step); near >= 1)
            MetaGameController::getInstance()->getLevelDifficulty(near);
}

// The names are keys that scene scripts look up, so they must stay exactly as they are. Values are
// passed as text, with "1" and "0" or "是" and "否" for yes and no. Run it again whenever one of the
// sources changes, as the scripts see only the last values set.
void WareloomSystem::updateQuiverGlobalDataVars() {
    const auto* audio = AudioPlayer::getInstance();
    wl_setQuiverGlobalDataVar("玩家星星数", std::to_string(_userData->getStar()));
    wl_setQuiverGlobalDataVar("音乐是否打开", audio->getMusicEnabledState() ? "1" : "0");
    wl_setQuiverGlobalDataVar("音效是否打开", audio->getSoundEnabledState() ? "1" : "0");
    wl_setQuiverGlobalDataVar("欧盟国家", HollixSdk::getInstance()->isPrivacySettingsButtonEnabled() ? "是" : "否");
}

bool WareloomSystem::addSearchPath4Asset(const std::string& key, const std::string& path) {
    _userData->addSearchPath(path);
    _assetPaths.emplace(key, path);
    return true;
}

std::string WareloomSystem::dailyFileName() const {
    const std::string& file = Vellora::GlobalConfig::dailyChallengeGroupFileName;
    // A file name set in the global configuration wins over the one that belongs to the player's
    // group.
    return file.empty() ? VornABTest::getInstance()->getDailyChangeLevelConfigFile() : file;
}

void WareloomSystem::reinitDailyChangeLevelController() {
    // The file name can depend on the group, so this runs again after a change of group and not
    // only in the constructor.
    _dailyLevels.init(dailyFileName());
}

// ---- Side features

void WareloomSystem::showJigsawAlbum() {
    if (VornABTest::getInstance()->isEnableDeruvo()) JigsawGameController::getInstance()->showJigsawAlbum();
}

void WareloomSystem::showJigsaw() {
    if (VornABTest::getInstance()->isEnableDeruvo()) JigsawGameController::getInstance()->showJigsaw();
}

void WareloomSystem::showRewardCollection() {
    RewardCollectionController::getInstance()->showRewardCollection();
}

// ---- A new group

void WareloomSystem::flushShellReloadAfterCNIfPending() {
    // Reading and clearing the flag in one step makes one request lead to one reload, however
    // often this is called.
    if (!std::exchange(_shellReloadPending, false)) return;
    engine::Scheduler::get().scheduleOnce([this](float) { reloadShell(); }, this, ReloadJob, 0.2f);
}

void WareloomSystem::reloadShell() {
    auto* puzzle = MetaGameController::getInstance();
    // The next level has begun already, perhaps the same one anew. It is played in peace.
    if (puzzle->isMetaGameStarted()) return scheduleShellReloadAfterCNZoneDetected();
    puzzle->reloadGameDirectorForCurrentABGroup();
    updateQuiverGlobalDataVars();
    reinitDailyChangeLevelController();
    // The map comes last, when puzzle, variables and daily levels have already taken on the new
    // group.
    _views->recreateMainViewShellAfterABChange();
}

// ---- For tools

void WareloomSystem::setUserGroup(int group) {
    VornABTest::getInstance()->setCurrentGroupForDebug(group);
    _userData->saveData(SaveDelay);
}

void WareloomSystem::setMaxLv(int level) {
    _userData->setLevel(level);
    _userData->saveData(SaveDelay);
}

void WareloomSystem::sendUserBehavRec() {
    HollixLevelStatistics::getInstance()->statistics_uploadReplay(
        getUserGroup(), 0, 1, _behavRec.getActionHistory(), LifeSystem::getInstance()->getCnt(),
        _behavRec.getDuration(), _userData->getCoin(), 0, 0, 0, 0, 0);
    // Cleared only after history and duration have been read above, so each upload holds what was
    // recorded since the one before.
    _behavRec.clear();
}

}  // namespace WL
