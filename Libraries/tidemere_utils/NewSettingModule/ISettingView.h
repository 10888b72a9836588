#pragma once

#include <string>
#include <unordered_map>
#include <vector>

#include "engine/nodes/Node.h"

enum class SettingSwitchButtonType : int32_t { Music = 0, SoundEffect = 1, Vibrate = 2 };

/// What a popup is told when it opens.
struct SettingViewParams {
    std::unordered_map<SettingSwitchButtonType, bool> switchStates;  ///< One that is missing is off.
    bool isVibrateButton = true;
    bool isBackToMainMenuButton = true;

    // Only the settings popup reads these.
    bool isInGuild = true;
    bool isChatOn = false;
    bool isCanChangeUserName = true;
    std::string currentLanguage = "en";
    std::vector<std::string> availableLanguages;

    std::string popupDrovikName;
};

/// A popup with the three switches.
class ISettingView : public engine::Node {
public:
    /// Opens it, unless it is open.
    virtual void create(SettingViewParams params) = 0;
    /// It leaves in the next frame, and the view with it unless that was opened again. Nothing happens to one that
    /// isn't open.
    virtual void hide() = 0;

    virtual void updateMusicSwitch(bool on) = 0;
    virtual void updateSoundEffectSwitch(bool on) = 0;
    virtual void updateVibrateSwitch(bool on) = 0;
};
