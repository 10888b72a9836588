#pragma once

#include "tidemere_utils/NewSettingModule/InGamePause/IInGamePauseDelegate.h"
#include "tidemere_utils/NewSettingModule/InGamePause/InGamePauseView.h"
#include "tidemere_utils/NewSettingModule/SettingSystem.h"

struct InGamePauseSystemParams {
    IInGamePauseDelegate* delegate = nullptr;  ///< Not owned.
};

/// None is retained.
struct InGamePauseSystemNodes {
    engine::Node* buttonParent = nullptr;
    engine::Node* popupParent = nullptr;
    InGamePauseView* pauseView = nullptr;  ///< Null, unless one is to be taken over.
};

/// The newer pause popup of a level, and a button that opens it. What needs the delegate does nothing without one.
class InGamePauseSystem : public SettingSystem {
public:
    /// The caller owns it.
    static InGamePauseSystem* create() { return new InGamePauseSystem; }
    ~InGamePauseSystem() override;

    void setUp(const InGamePauseSystemParams& params) { _delegate = params.delegate; }
    /// At the start of each level. Closes the popup of the one before.
    void setNodes(const InGamePauseSystemNodes& nodes);

    void loadRes() {}
    void unloadRes();

    // ---- The button, for a game whose levels have none of their own

    void createButton();
    void showButton() { createButton(); }
    void destoryButton();
    void destoryPauseView() { destoryButton(); }

    // ---- The popup

    /// Does nothing while it is open. When it can't open, the level goes on.
    void show();

    /// "关闭", "保存进度", "重新开始", "退出游戏" or "返回主页".
    void onButtonClicked(const std::string& name);
    void onSaveProgress();
    void onResume() { _leave(&IInGamePauseDelegate::onResume); }
    void onRestartLevel() { _leave(&IInGamePauseDelegate::restartLevel); }
    void onExitLevel() { _leave(&IInGamePauseDelegate::exitLevel); }
    void onBackToMainMenu() { _leave(&IInGamePauseDelegate::backToMainMenu); }

    int getLevelID() { return _delegate ? _delegate->getLevelID() : 0; }

private:
    ISettingSwitches* _switches() const override { return _delegate; }
    void _leave(void (IInGamePauseDelegate::*way)());

    engine::WeakPtr<engine::Node> _buttonParent, _popupParent, _button;
    IInGamePauseDelegate* _delegate = nullptr;
};
