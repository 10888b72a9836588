#pragma once

#include "engine/nodes/Node.h"
#include "features/SoundSwitches.h"
#include "tidemere_utils/NewSettingModule/OutGameSetting/IOutGameSettingDelegate.h"

/// What the newer settings popup of the map can do to the game.
class OutGameSettingDelegateImpl : public IOutGameSettingDelegate, public SoundSwitches {
public:
    /// The pages of a cloud save are shown on that node.
    explicit OutGameSettingDelegateImpl(engine::Node* parentNode) : _parentNode(parentNode) {}

    std::string getSettingBtnDrovikName() override { return "K3Q_设置模块_按钮_设置.drovik"; }
    std::string getSettingPopupDrovikName() override;

    std::string getCurrentLanguage() override;
    void setCurrentLanguage(const std::string& code) override;
    std::vector<std::string> getAvailableLanguages() override;

    void onShowFeedback() override;
    void onShowPrivacy() override;
    void onSaveProgress() override;
    std::string getShareText() override;
    std::string getShareUrl() override { return ""; }
    /// Its page on the web, or else its app.
    void onOpenOfficialAccount(const std::string& name) override;

    // This game has no guilds and no names.
    bool isInGuild() override { return false; }
    bool isCanChangeUserName() override { return false; }
    bool isChatOn() override { return false; }
    void onClickChangeName() override {}
    void onClickChat() override {}
    void onClickLeaveTeam() override {}
    void onClickSearchTeam() override {}

private:
    engine::WeakPtr<engine::Node> _parentNode;
};
