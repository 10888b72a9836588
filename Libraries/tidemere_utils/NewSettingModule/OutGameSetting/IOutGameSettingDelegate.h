#pragma once

#include <string>
#include <vector>

#include "tidemere_utils/NewSettingModule/ISettingSwitches.h"

/// What the settings popup of the map asks the game, and tells it.
class IOutGameSettingDelegate : public virtual ISettingSwitches {
public:
    virtual std::string getSettingBtnDrovikName() = 0;
    virtual std::string getSettingPopupDrovikName() = 0;

    // ---- Languages, by their codes

    virtual std::string getCurrentLanguage() = 0;
    /// Also whenever the popup opens, with the one in use.
    virtual void setCurrentLanguage(const std::string& code) = 0;
    virtual std::vector<std::string> getAvailableLanguages() = 0;

    // ---- Buttons. The popup stays open.

    virtual void onShowFeedback() = 0;
    virtual void onShowPrivacy() = 0;
    virtual void onSaveProgress() = 0;
    virtual std::string getShareText() = 0;
    /// Follows the text; may be empty.
    virtual std::string getShareUrl() = 0;
    /// "Facebook", "Instagram", "Youtube", "Twitter" or "Tiktok".
    virtual void onOpenOfficialAccount(const std::string& name) = 0;

    // ---- For a game with guilds and names

    virtual bool isInGuild() = 0;
    virtual bool isCanChangeUserName() = 0;
    virtual bool isChatOn() = 0;
    virtual void onClickChangeName() = 0;
    virtual void onClickChat() = 0;
    /// The popup closes afterwards.
    virtual void onClickLeaveTeam() = 0;
    virtual void onClickSearchTeam() = 0;
};
