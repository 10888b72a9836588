/*
 * Carries the pause popup's traffic both ways: _start() and the answer to the scene's request set
 * its variables and run its functions, while its notifications become calls of the system. Those
 * calls mostly close the popup.
 */
#include "tidemere_utils/NewSettingModule/InGamePause/InGamePauseView.h"

#include "tidemere_utils/ModuleLog.h"
#include "tidemere_utils/NewSettingModule/InGamePause/InGamePauseSystem.h"
#include "tidemere_utils/NewSettingModule/NamedAction.h"

using tidemere::settingsLog;

namespace {

constexpr std::string_view Closings[] = {"弹窗关闭按钮被点击", "空白关闭按钮被点击", "继续游戏按钮被点击"};

// Two names may share an action: "重新开始按钮被点击" and "重玩按钮被点击" both restart the level.
constexpr tidemere::NamedAction<InGamePauseSystem> Notifications[] = {
    {"保存进度按钮被点击", &InGamePauseSystem::onSaveProgress},
    {"重新开始按钮被点击", &InGamePauseSystem::onRestartLevel},
    {"重玩按钮被点击", &InGamePauseSystem::onRestartLevel},
    {"退出游戏按钮被点击", &InGamePauseSystem::onExitLevel},
    {"返回主页按钮被点击", &InGamePauseSystem::onBackToMainMenu},
};

}  // namespace

InGamePauseView* InGamePauseView::create(InGamePauseSystem* system) {
    return engine::create<InGamePauseView>(&InGamePauseView::init, system);
}

bool InGamePauseView::init(InGamePauseSystem* system) {
    _system = system;
    return true;
}

void InGamePauseView::_start() {
    // Set before the function runs, so that the scene's scripts find the value.
    _set("P-主页有无", _params.isBackToMainMenuButton ? "有" : "无");
    _run("绑定节点");
}

void InGamePauseView::onNotifyDevelopment(const vornutils::QuiverNotifyData& told) {
    settingsLog.info("[{}] notify: {}", told.name);
    if (!_system) return;
    // The three ways to close all count as resuming; returning here keeps them from the switches
    // and the table.
    if (std::ranges::count(Closings, told.name)) {
        settingsLog.info("[{}] 弹窗关闭按钮被点击");
        return _system->onResume();
    }
    _forwardSwitch(told.name, *_system);
    tidemere::dispatch(Notifications, told.name, *_system);
}

void InGamePauseView::onNotifyUpdateSubQuiverVariables(const drovik::UpdateSubQuiverVarsNotifyData& request) {
    // Only a request for the switches is answered, and the scene's functions run once their values
    // are in place.
    if (!_answerSwitches(request)) return;
    _run("初始化");
    _run("按钮状态");
}
