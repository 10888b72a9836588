#pragma once

#include <memory>
#include <string>

#include "deruvo/data/ConfigService.h"
#include "deruvo/model/BoardModel.h"
#include "deruvo/model/CoinModel.h"
#include "deruvo/model/IGameModel.h"
#include "deruvo/model/LifeModel.h"
#include "deruvo/model/ProfileModel.h"
#include "deruvo/model/PropModel.h"
#include "deruvo/model/StorageModel.h"

namespace Vellora {

/// Owns the puzzle's models. Every change of coins or boosters is saved at once.
class GameModel : public IGameModel {
public:
    /// Reads the configuration at once, its pictures in the background.
    explicit GameModel(const std::string& configFile);
    ~GameModel() override;

    void initializeLevel(const LevelIdentity& identity) override;
    void shutdownLevel() override;

    IBoardModel* getBoardModel() const override { return _board.get(); }
    ICoinModel* getCoinModel() const override { return _coins.get(); }
    ILifeModel* getLifeModel() const override { return _lives.get(); }
    IPropModel* getPropModel() const override { return _props.get(); }
    IProfileModel* getProfileModel() const override { return _profile.get(); }
    IStorageModel* getStorageModel() const override { return _storage.get(); }
    IConfigService* getConfigService() const override { return _configService.get(); }

    bool isLevelUnlocked(int levelId) const override;
    bool tryUnlockStageByCoin(int stage) override;
    void processLevelWinTransaction(const LevelIdentity& identity) override;
    void getDailyTaskBrief(int& done, int& total, bool& isFinished) const override;
    void saveCurrentState() override;
    void setSavesHeld(bool held) override;
    void subscribeLevelWin(const void* owner, LevelWinHandler handler) override;

private:
    void save(bool refreshSetTexts);

    std::unique_ptr<BoardModel> _board = std::make_unique<BoardModel>();
    std::unique_ptr<CoinModel> _coins = std::make_unique<CoinModel>();
    std::unique_ptr<LifeModel> _lives = std::make_unique<LifeModel>();
    std::unique_ptr<PropModel> _props = std::make_unique<PropModel>();
    std::unique_ptr<ProfileModel> _profile = std::make_unique<ProfileModel>();
    std::unique_ptr<StorageModel> _storage;
    std::unique_ptr<ConfigService> _configService;
    std::unique_ptr<ConfigRepository> _configRepository = std::make_unique<ConfigRepository>();
    Subscribers<LevelWinEvent> _levelWinSubscribers{*this};
    bool _areSavesHeld = false;
    bool _isSaveDue = false;
};

}  // namespace Vellora
