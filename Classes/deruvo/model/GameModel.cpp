#include "deruvo/model/GameModel.h"

#include "deruvo/data/ConfigParser.h"

namespace Vellora {

GameModel::GameModel(const std::string& configFile) {
    _configService = std::make_unique<ConfigService>(
        _configRepository.get(),
        [configFile](ConfigRepository& repository) { return ConfigParser::LoadAll(repository, configFile); });
    _configService->loadAllConfigsAsync(nullptr);

    _storage = std::make_unique<StorageModel>(_profile.get(), _coins.get(), _props.get());
    _storage->setBoardModel(_board.get());
    _coins->subscribeCoinChanged(this, [this](const CoinChangedEvent&) { save(false); });
    _props->subscribePropChanged(this, [this](const PropChangedEvent&) { save(false); });
}

GameModel::~GameModel() {
    _coins->unsubscribe(this);
    _props->unsubscribe(this);
}

void GameModel::initializeLevel(const LevelIdentity&) {
    _board->reset();
}

void GameModel::shutdownLevel() {
    saveCurrentState();
    _storage->finishSaves();  // The progress may travel to the cloud next.
    _board->reset();
}

bool GameModel::isLevelUnlocked(int levelId) const {
    const int current = _storage->getCurrentLevelId();
    return _profile->isLevelPassed(levelId - 1) || current < 0 || current >= levelId;
}

bool GameModel::tryUnlockStageByCoin(int) {
    return true;
}

void GameModel::processLevelWinTransaction(const LevelIdentity& identity) {
    _profile->addPassedLevel(identity.levelId);
    save(true);
    _levelWinSubscribers.publish({.levelId = identity.levelId});
}

void GameModel::getDailyTaskBrief(int& done, int& total, bool& isFinished) const {
    done = 0;
    total = 10;
    isFinished = false;
}

void GameModel::saveCurrentState() {
    if (_board->getCellCount() > 0) save(false);
}

void GameModel::setSavesHeld(bool held) {
    _areSavesHeld = held;
    if (!held && _isSaveDue) save(false);
}

void GameModel::save(bool refreshSetTexts) {
    _isSaveDue = _areSavesHeld && !refreshSetTexts;
    if (!_isSaveDue) _storage->saveSoon("default", refreshSetTexts);
}

void GameModel::subscribeLevelWin(const void* owner, LevelWinHandler handler) {
    _levelWinSubscribers.add(owner, std::move(handler));
}

BoardModel* getBoardOf(const IGameModel* game) {
    return game ? dynamic_cast<BoardModel*>(game->getBoardModel()) : nullptr;
}

}  // namespace Vellora
