#pragma once

#include <string>

#include "tidemere_utils/NewSettingModule/ISettingSwitches.h"

/// What the pause popup asks the game, and tells it.
class IInGamePauseDelegate : public virtual ISettingSwitches {
public:
    /// The module's own button was tapped; the popup opens next.
    virtual void onClickPauseButton() = 0;
    /// The popup has closed, and the level goes on.
    virtual void onResume() = 0;

    virtual bool isBackToMainMenuButton() = 0;
    virtual bool isSaveButton() = 0;
    virtual std::string getPauseBtnDrovikName() = 0;
    virtual std::string getPausePopupDrovikName() = 0;

    /// The popup stays open.
    virtual void onSaveProgress() = 0;
    virtual int getLevelID() = 0;

    // The popup has closed before each of these.
    virtual void restartLevel() = 0;
    virtual void exitLevel() = 0;
    virtual void backToMainMenu() = 0;
};
