#pragma once

#include <functional>

#include "tidemere_utils/NewSettingModule/InGamePauseSystem.h"

/// What the pause popup of a level can do to the game.
class InGamePauseDelegateImpl : public IInGamePauseDelegate {
public:
    /// The popup has closed, and the level goes on.
    std::function<void()> resumeCallback;

    void onClickPauseButton() override {}
    void onResume() override;

    bool isVibrateButton() override { return true; }
    bool isBackToMainMenuButton() override { return true; }
    bool isSaveButton() override;

    bool getMusicEnable() override;
    bool getSoundEffectEnable() override;
    bool getVibrateEnable() override;
    void setMusicEnable(bool on) override;
    void setSoundEffectEnable(bool on) override;
    void setVibrateEnable(bool on) override;

    std::string getPauseBtnDrovikName() override { return ""; }
    std::string getPausePopupDrovikName() override;

    void onSaveProgress() override;
    int getLevelID() override;
    void restartLevel() override;
    void exitLevel() override;
    void backToMainMenu() override { exitLevel(); }
};
