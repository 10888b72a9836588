#include "deruvo/flow/GameDirector.h"

#include "deruvo/controllers/EngineOutside.h"
#include "deruvo/data/ConfigParser.h"
#include "deruvo/data/ConfigService.h"
#include "deruvo/data/GlobalConfig.h"
#include "deruvo/data/LevelSelectService.h"
#include "deruvo/flow/EngineTickProvider.h"
#include "deruvo/flow/GameController.h"
#include "deruvo/flow/GameDelegate.h"
#include "deruvo/flow/GameFlowHelper.h"
#include "deruvo/model/GameModel.h"
#include "deruvo/views/GameView.h"
#include "deruvo/views/board/effects/SoundManager.h"
#include "engine/nodes/Scene.h"
#include "engine/stage/Director.h"

namespace Vellora {

namespace {

constexpr const char* ReenterJob = "deferred_reenter";

/// Files, settings and sounds are those of the engine from now on.
void connectToEngine() {
    Outside::install(std::make_unique<EngineOutside>(
        [](const std::string& sound) { SoundManager::getInstance()->playSoundEffect(sound); }));
}

}  // namespace

GameDirector* GameDirector::create() {
    static auto* const director = new GameDirector;
    return director;
}

// ---- Building and ending

void GameDirector::init(const std::string& configFile) {
    tearDown();
    connectToEngine();
    _configFile = configFile;
    _levelFile.clear();
    _levelId = 0;
    _levelEntered = false;
    _model = std::make_unique<GameModel>(configFile);
    _tickProvider = std::make_unique<EngineTickProvider>();
    _controller = std::make_unique<GameController>(_tickProvider.get());
    _view = GameView::create();
    _controller->init(_view.get(), _model.get());
    setDelegate(_delegate);
}

void GameDirector::tearDown() {
    engine::Scheduler::get().unschedule(this, ReenterJob);
    detachView();
    _controller.reset();
    _tickProvider.reset();
    _model.reset();
    _view = nullptr;
    _configService.reset();
    _configRepository.reset();
}

void GameDirector::release() {
    if (_model) LevelSelectService::cleanup();  // Other progress may be restored before the next level.
    tearDown();
    _delegate = nullptr;
}

void GameDirector::hardReinit(const std::string& configFile) {
    release();
    GlobalConfig::resetToDefaults();
    init(configFile);
}

void GameDirector::detachView() {
    if (_view) _view->removeFromParent(false);
}

// ---- What the program hears. Each callback asks for the delegate of the moment.

void GameDirector::setDelegate(GameDelegate* delegate) {
    _delegate = delegate;
    if (!_controller) return;
    _controller->setDelegate(_delegate);
    if (_delegate) _bindCallbacks();
}

void GameDirector::_bindCallbacks() {
    using Report = void (GameDelegate::*)(const LevelIdentity&);
    const auto forward = [this](Report report) {
        return [this, report](const LevelIdentity& identity) {
            if (_delegate) (_delegate->*report)(identity);
        };
    };
    _controller->setOnGameStarted(forward(&GameDelegate::onGameStarted));
    _controller->setOnGameFinished(forward(&GameDelegate::onGameFinished));
    _controller->setOnGameFailed(forward(&GameDelegate::onGameFailed));
    _controller->setOnGameQuit(forward(&GameDelegate::onGameQuitRequested));
    _controller->setOnNextLevel(forward(&GameDelegate::onNextLevelRequested));
    _controller->setOnGameRestart(forward(&GameDelegate::onGameRestartRequested));
    _controller->setOnGameExited([this](const LevelIdentity& identity) {
        if (!_delegate) return;
        detachView();
        _delegate->onGameExited(identity);
    });
    _controller->setOnRequestRewardAd([this](const std::string& placement, IGameController::VideoAnswer done) {
        if (_delegate)
            _delegate->onRequestRewardAd(placement, std::move(done));
        else
            done(false);
    });
}

// ---- One level

void GameDirector::setIsStoreLevelData1(bool isNormal) {
    if (_controller) _controller->setIsStoreLevelData1(isNormal);
}

bool GameDirector::launch(int level) {
    return launch("", level);
}

bool GameDirector::launch(const std::string& levelFile, int level) {
    _levelFile = levelFile;
    _levelId = level;
    return _enterLevel();
}

bool GameDirector::_enterLevel() {
    if (!_controller) return false;
    if (!_levelFile.empty())
        _levelEntered = _controller->enterLevelFromFile(_levelFile, _levelId);
    else
        _levelEntered = _levelId != 0 && _controller->requestEnterLevel(_levelId);
    return _levelEntered;
}

bool GameDirector::draw() {
    if (!_levelEntered || !_delegate || !_view) return _levelEntered;
    _view->buildUI();
    if (engine::Node* layer = _delegate->getGameLayer()) {
        detachView();
        layer->addChild(_view.get());
    }
    _controller->showView();
    return true;
}

void GameDirector::quitLevel() {
    if (_controller) _controller->quitLevel();
    detachView();
}

void GameDirector::_deferredReenterLevel(int level) {
    const auto reenter = [this, level](float) {
        quitLevel();
        if (level == 0) return;
        launch(level);
        draw();
    };
    engine::Scheduler::get().scheduleOnce(reenter, this, ReenterJob, 0);
}

void GameDirector::requestRestartLevel() {
    if (_controller) _controller->requestRestartLevel();
}

void GameDirector::requestAbortLevel() {
    if (_controller) _controller->requestAbortLevel();
}

void GameDirector::pauseGame() {
    if (_controller) _controller->pauseGame();
}

void GameDirector::resumeGame() {
    if (_controller) _controller->resumeGame();
}

bool GameDirector::isGamePaused() const {
    return _controller && _controller->isGamePaused();
}

void GameDirector::finishSaves() {
    if (_controller) _controller->finishSaves();
}

// ---- Difficulty, also before there is a model

int GameDirector::getLevelDifficulty(int level) {
    if (!_model) _ensureConfigLoaded();
    const IConfigService* service = _model ? _model->getConfigService() : _configService.get();
    const LevelData* record = service ? service->getLevelConfig(level) : nullptr;
    return record ? record->difficulty : 0;
}

std::map<int, int> GameDirector::countGems(int level) {
    std::map<int, int> gems;
    int id = 0;
    const LevelData* record = _model ? GameFlowHelper::resolveLevelData(*_model, level, &id) : nullptr;
    if (!record) return gems;
    for (const CellData& cell : record->cells)
        if (cell.cellColor >= 0) ++gems[cell.cellColor];
    return gems;
}

void GameDirector::_ensureConfigLoaded() {
    if (_configRepository || _configFile.empty()) return;
    connectToEngine();
    _configRepository = std::make_unique<ConfigRepository>();
    _configService = std::make_unique<ConfigService>(
        _configRepository.get(),
        [file = _configFile](ConfigRepository& repository) { return ConfigParser::LoadAll(repository, file); });
    _configService->loadAllConfigs();
}

}  // namespace Vellora
