#pragma once

#include <functional>
#include <string>

#include "deruvo/model/LevelIdentity.h"

namespace Vellora {

class EnergyPopupController;
class IBoardController;
class IGameHUDController;
class IGameModel;
class IGameView;
class IPausePopupController;
class ISettlementPopupController;
class ShopController;

/// The level in play: how it is entered, paused, won and left, and who takes part in it.
class IGameController {
public:
    using Outcome = std::function<void(const LevelIdentity& identity)>;
    using VideoAnswer = std::function<void(bool success)>;

    virtual ~IGameController() = default;

    virtual void init(IGameView* view, IGameModel* game) = 0;

    // ---- A level from start to end

    /// Loads the level; false when there is none or the lives don't suffice. `showView` then brings it on screen.
    virtual bool requestEnterLevel(int level) = 0;
    virtual void showView() = 0;
    // The requests only report what the player wants; the shell acts on them.
    virtual void requestRestartLevel() = 0;
    virtual void requestAbortLevel() = 0;
    virtual void requestNextLevel() = 0;
    virtual void onLevelWin(const LevelIdentity& identity) = 0;

    virtual void pauseGame() = 0;
    virtual void resumeGame() = 0;
    virtual bool isGamePaused() const = 0;
    /// Won, or on its way out.
    virtual bool isGameEnded() const = 0;

    // ---- What a tutorial waits for, and what it keeps the player from

    virtual void notifyTutorialValidAction() = 0;
    virtual void onGemSelected(int index) = 0;
    virtual void onGemMovingToBuffer(int index) = 0;
    virtual bool isTutorialBlockingAll() const = 0;
    virtual bool isTutorialBlockingSlots() const = 0;

    // ---- Videos and purchases

    /// Asks for a rewarded video; `done` hears once whether the reward is due.
    virtual void requestWatchAd(const std::string& placement, VideoAnswer done) = 0;
    /// Everything is free here: `done` hears true at once.
    virtual void requestBuyItem(const std::string& item, VideoAnswer done) = 0;

    // ---- Who takes part. Each may be null.

    virtual IBoardController* getBoardController() const = 0;
    virtual IGameHUDController* getGameHUDController() const = 0;
    virtual ShopController* getShopController() const = 0;
    virtual EnergyPopupController* getEnergyPopupController() const = 0;
    virtual IPausePopupController* getPausePopupController() const = 0;
    virtual ISettlementPopupController* getSettlementPopupController() const = 0;

    // ---- Who hears how it goes. Each replaces the one before.

    virtual void setOnGameStarted(Outcome callback) = 0;
    virtual void setOnGameFinished(Outcome callback) = 0;
    virtual void setOnGameFailed(Outcome callback) = 0;
    virtual void setOnGameExited(Outcome callback) = 0;
    virtual void setOnGameQuit(Outcome callback) = 0;
    virtual void setOnNextLevel(Outcome callback) = 0;
    virtual void setOnGameRestart(Outcome callback) = 0;
};

}  // namespace Vellora
