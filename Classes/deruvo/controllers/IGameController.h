#pragma once

#include <functional>
#include <string>

#include "deruvo/model/LevelIdentity.h"

namespace Vellora {

class IGameHUDController {
public:
    virtual ~IGameHUDController() = default;

    /// Puts down the booster that is being aimed, if any.
    virtual void exitAimingState() = 0;
};

/// The level in play, as the board reports to it.
class IGameController {
public:
    virtual ~IGameController() = default;

    virtual void onLevelWin(const LevelIdentity& identity) = 0;
    virtual bool isGameEnded() const = 0;

    // What a tutorial waits for
    virtual void notifyTutorialValidAction() = 0;
    virtual void onGemSelected(int index) = 0;
    virtual void onGemMovingToBuffer(int index) = 0;

    /// Asks for a rewarded video; `done` hears whether the reward is due.
    virtual void requestWatchAd(const std::string& placement, std::function<void(bool success)> done) = 0;

    /// May be null.
    virtual IGameHUDController* getGameHUDController() const = 0;
};

}  // namespace Vellora
