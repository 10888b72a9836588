#include "puzzle/MetaGameController.h"

#include "base/Log.h"
#include "config/VornABTest.h"
#include "deruvo/flow/GameDirector.h"
#include "engine/nodes/Scene.h"
#include "engine/stage/Director.h"
#include "hollix_sdk/HolliXClass/statistics/HollixLevelStatistics.h"
#include "map/Feedback.h"
#include "map/MapUIController.h"
#include "puzzle/LevelHost.h"
#include "puzzle/MetaGameUI.h"

MetaGameController* MetaGameController::getInstance() {
    if (!_instance) _instance = new MetaGameController;
    return _instance;
}

void MetaGameController::destoryInstance() {
    if (!_instance) return;
    _instance->_releaseGameDirector();
    delete std::exchange(_instance, nullptr);
}

// ---- The puzzle

void MetaGameController::_initGameDirector() {
    _director = Vellora::GameDirector::create();
    _director->init(VornABTest::getInstance()->getMetaGameGlobalConfigFile());
    _director->setDelegate(LevelHost::get().getGameDelegate());
    auto* ui = MetaGameUI::getInstance();
    ui->onRestart = [this] { _showLevelRestartView(); };
    ui->onQuit = [this] { _onVoluntaryQuitMetaGame(); };
    ui->isGameOver = [this] { return gameIsOver(); };
}

void MetaGameController::_releaseGameDirector() {
    if (_director) _director->release();
    _director = nullptr;
}

void MetaGameController::reloadGameDirectorForCurrentABGroup() {
    if (!_director) return;
    _director->hardReinit(VornABTest::getInstance()->getMetaGameGlobalConfigFile());
    _director->setDelegate(LevelHost::get().getGameDelegate());
}

void MetaGameController::progressWillChange() {
    quitMetaGame(false);
    _releaseGameDirector();
}

void MetaGameController::progressChanged(bool) {
    _initGameDirector();
    if (MapUIController* map = MapUIController::getInstance()) map->refreshMeta();
}

int MetaGameController::getLevelDifficulty(int level) {
    return _director ? _director->getLevelDifficulty(level) : 0;
}

std::map<int, int> MetaGameController::countGems(int level) {
    return _director ? _director->countGems(level) : std::map<int, int>();
}

void MetaGameController::setIsStoreLevelData1(bool isNormal) {
    if (_director) _director->setIsStoreLevelData1(isNormal);
}

// ---- Into the level

void MetaGameController::_readyStartMetaGame() {
    LevelHost::get().levelWillShow();
    engine::Scene* scene = engine::Scene::create();
    engine::Director::get().pushScene(scene);
    MetaGameUI::getInstance()->draw(scene);
}

void MetaGameController::startMetaGame(const std::string& levelFile, int level) {
    if (_started || !_director) return;
    _started = true;
    _levelId = level;
    _levelFile = levelFile;
    _readyStartMetaGame();
    if (levelFile.empty())
        _director->launch(level);
    else
        _director->launch(levelFile, level);
    if (_director->draw()) return;

    const char* failure = levelFile.empty() ? "[MetaGame] 进入关卡 %d 失败，退出游戏场景"
                                            : "[MetaGame] 从文件进入关卡 %d 失败，退出游戏场景";
    char line[128];
    std::snprintf(line, sizeof line, failure, level);
    base::log::write(base::log::Priority::Error, "shell", line);
    quitMetaGame(false);
}

// ---- And out of it

void MetaGameController::quitMetaGame(bool levelSucceeded) {
    LevelHost::get().levelWillBeQuit();
    leaveLevel(levelSucceeded);
}

void MetaGameController::leaveLevel(bool levelSucceeded) {
    if (!_director || !_started) return;
    _started = false;
    _director->quitLevel();
    MetaGameUI::getInstance()->remove();
    engine::Director::get().popScene();
    LevelHost::get().levelLeft(levelSucceeded);
    feedback::sound("BGM_dy_reset");
}

void MetaGameController::tryAgainGame(int) {
    const std::string levelFile = _levelFile;
    const bool isDaily = LevelHost::get().isDailyChallenge();
    leaveLevel(false);
    setIsStoreLevelData1(!isDaily);
    startMetaGame(isDaily ? levelFile : "", _levelId);
}

void MetaGameController::requestRestartLevel() {
    if (!_director || !_started) return;
    _director->resumeGame();
    _director->requestRestartLevel();
}

void MetaGameController::requestAbortLevel() {
    if (!_director || !_started) return;
    _director->resumeGame();
    _director->requestAbortLevel();
}

void MetaGameController::resumeGame() {
    if (_director) _director->resumeGame();
}

void MetaGameController::finishSaves() {
    if (_director) _director->finishSaves();
}

void MetaGameController::_onVoluntaryQuitMetaGame() {
    HollixLevelStatistics::getInstance()->levelQuit_statistics(VornABTest::getInstance()->getInitialGroup(), _levelId,
                                                               0, 0, "", {});
    quitMetaGame(LevelHost::get().isLevelSuccess());
}

void MetaGameController::setBtnHintVisible(bool visible) {
    MetaGameUI::getInstance()->setBtnHintVisible(visible);
}

void MetaGameController::enableAllBtns(bool enabled) {
    MetaGameUI::getInstance()->enableAllBtns(enabled);
}
