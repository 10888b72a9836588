#pragma once

#include "deruvo/model/LevelIdentity.h"
#include "deruvo/model/SubscribeModel.h"

namespace Vellora {

class BoardModel;
class IBoardModel;
class ICoinModel;
class IConfigService;
class ILifeModel;
class IProfileModel;
class IPropModel;
class IStorageModel;

struct LevelWinEvent {
    int levelId = 0;
    bool isWon = true;
    // Left as they are: the puzzle pays nothing and keeps no records.
    int coins = 0;
    int stars = 0;
    bool isRecord = false;
};

/// Everything that the puzzle knows and keeps. The parts live as long as the model and are never null.
class IGameModel : public SubscribeModel {
public:
    using LevelWinHandler = Subscribers<LevelWinEvent>::Handler;

    /// Clears the board for a level.
    virtual void initializeLevel(const LevelIdentity& identity) = 0;
    /// Saves the level and clears the board.
    virtual void shutdownLevel() = 0;

    virtual IBoardModel* getBoardModel() const = 0;
    virtual ICoinModel* getCoinModel() const = 0;
    virtual ILifeModel* getLifeModel() const = 0;
    virtual IPropModel* getPropModel() const = 0;
    virtual IProfileModel* getProfileModel() const = 0;
    virtual IStorageModel* getStorageModel() const = 0;
    virtual IConfigService* getConfigService() const = 0;

    virtual bool isLevelUnlocked(int levelId) const = 0;
    /// Stages cost nothing: always true.
    virtual bool tryUnlockStageByCoin(int stage) = 0;
    /// Notes the level as passed, saves, and tells who waits for a win.
    virtual void processLevelWinTransaction(const LevelIdentity& identity) = 0;
    virtual void getDailyTaskBrief(int& done, int& total, bool& isFinished) const = 0;

    /// Nothing while no level lies on the board: the saved one stays as it is.
    virtual void saveCurrentState() = 0;
    /// While true, saves wait, so that what belongs together reaches the disk in one. Only a win is saved all the same.
    virtual void setSavesHeld(bool held) = 0;
    virtual void subscribeLevelWin(const void* owner, LevelWinHandler handler) = 0;
};

/// The game's board with all that it can do; null without one.
BoardModel* getBoardOf(const IGameModel* game);

}  // namespace Vellora
