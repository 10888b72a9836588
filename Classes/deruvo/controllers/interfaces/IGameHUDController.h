#pragma once

#include <string>

#include "deruvo/controllers/interfaces/IGameHUDView.h"

namespace Vellora {

class IGameController;
class IGameModel;

/// What stands behind lives, coins and booster buttons while a level runs.
///
/// A booster that was picked and waits for the player to use it on the board is being aimed, at most one at a time.
/// Boosters are known here by the ids of their buttons; see PropTable.h.
class IGameHUDController {
public:
    virtual ~IGameHUDController() = default;

    /// Each may be null.
    virtual void init(IGameModel* game, IGameController* controller, IGameHUDView* view) = 0;

    /// With what the models say, or with numbers to look at when there is no model.
    virtual void showView() = 0;
    virtual void showView(const IGameHUDView::Data& data) = 0;
    virtual void hideView() = 0;

    // What the player presses
    virtual void onBtnPauseClick() = 0;
    virtual void onBtnShopClick() = 0;
    virtual void onBtnPropClick(const std::string& propId) = 0;

    // What the models report
    virtual void onMsgCoinChanged(int delta) = 0;
    /// Takes a button's id or the model's name.
    virtual void onMsgPropChanged(const std::string& prop, int delta) = 0;
    virtual void onMsgLifeChanged(int lives) = 0;

    // Aiming
    virtual PropState getPropState(const std::string& propId) const = 0;
    /// False when another booster is being aimed, this one isn't at hand, or the board is busy.
    virtual bool enterAimingState(const std::string& propId) = 0;
    /// Puts down the booster that is being aimed, if any.
    virtual void exitAimingState() = 0;
    virtual void confirmUseProp() = 0;
    /// Empty when none is.
    virtual std::string getAimingPropId() const = 0;
};

}  // namespace Vellora
