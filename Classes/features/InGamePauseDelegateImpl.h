#pragma once

#include <functional>

#include "features/SoundSwitches.h"
#include "tidemere_utils/NewSettingModule/InGamePause/InGamePauseSystem.h"

/// What the pause popup of a level can do to the game.
class InGamePauseDelegateImpl : public IInGamePauseDelegate, public SoundSwitches {
public:
    /// The popup has closed, and the level goes on.
    std::function<void()> resumeCallback;

    void onClickPauseButton() override {}
    void onResume() override;

    bool isBackToMainMenuButton() override { return true; }
    bool isSaveButton() override;

    std::string getPauseBtnDrovikName() override { return ""; }
    std::string getPausePopupDrovikName() override;

    void onSaveProgress() override;
    int getLevelID() override;
    void restartLevel() override;
    void exitLevel() override;
    void backToMainMenu() override { exitLevel(); }
};
