#pragma once

#include "tidemere_utils/NewSettingModule/OutGameSetting/IOutGameSettingDelegate.h"
#include "tidemere_utils/NewSettingModule/SettingSystem.h"

class OutGameSettingView;

/// The newer settings popup of the map, and a button that opens it. What needs the delegate does nothing without one.
class OutGameSettingSystem : public SettingSystem {
public:
    /// The caller owns it, and fills the three fields.
    static OutGameSettingSystem* create() { return new OutGameSettingSystem; }
    ~OutGameSettingSystem() override;

    IOutGameSettingDelegate* delegate = nullptr;  ///< Not owned.
    engine::WeakPtr<engine::Node> entranceParent, popupParent;

    // ---- The button, for a game whose map has none of its own

    void initSettingEntrance();
    void destorySettingEntrance();

    // ---- The popup. Neither of the first two does anything while it is open.

    /// Adds a view that shows nothing yet.
    void initView();
    void show();
    /// Null without one.
    OutGameSettingView* settingView() const;

    /// "反馈", "隐私政策", "保存进度", "分享好友" or "关闭". "官方账号" doesn't say which one, and does nothing.
    void onButtonClicked(const std::string& name);

    void onShowFeedback() { _tell(&IOutGameSettingDelegate::onShowFeedback); }
    void onShowPrivacy() { _tell(&IOutGameSettingDelegate::onShowPrivacy); }
    void onSaveProgress() { _tell(&IOutGameSettingDelegate::onSaveProgress); }
    void onShare();
    void onOpenOfficialAccount(const std::string& name);
    void onLanguageSelected(const std::string& code);

    void onClickChangeName() { _tell(&IOutGameSettingDelegate::onClickChangeName); }
    void onClickSearchTeam() { _tell(&IOutGameSettingDelegate::onClickSearchTeam); }
    void onClickChat();
    void onClickLeaveTeam();

private:
    ISettingSwitches* _switches() const override { return delegate; }
    void _tell(void (IOutGameSettingDelegate::*news)());

    engine::WeakPtr<engine::Node> _entrance;
};
