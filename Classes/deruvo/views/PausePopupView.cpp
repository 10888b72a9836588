#include "deruvo/views/PausePopupView.h"

#include "engine/scheduler/Scheduler.h"

namespace Vellora {

namespace {

struct Toggle {
    const char* name;
    ToggleType type;
    bool isOn;
};

constexpr Toggle toggles[] = {
    {"音乐开启", ToggleType::BGM, true},     {"音乐关闭", ToggleType::BGM, false},
    {"音效开启", ToggleType::SFX, true},     {"音效关闭", ToggleType::SFX, false},
    {"震动开启", ToggleType::Vibrate, true}, {"震动关闭", ToggleType::Vibrate, false},
};

std::string stateOf(bool isOn) {
    return isOn ? "开启" : "关闭";
}

}  // namespace

void PausePopupView::show(const Data& data) {
    const auto onNotify = [this](const vornutils::QuiverNotifyData& notice) { _onNotify(notice.name); };
    if (!_popup.open("Lirasto_主游戏模块_暂停弹窗.drovik", _parentNode, 20000, onNotify)) {
        const auto resume = [this](float) {  // The player must get on all the same.
            if (const auto callback = _onResume) callback();
        };
        return engine::Scheduler::get().scheduleOnce(resume, this, "no_popup", 0);
    }
    _popup.getLayer()->setName(LayerName);
    refresh(_popup.getScene(), {{"P-音乐按钮", stateOf(data.isMusicOn)},
                                {"P-音效按钮", stateOf(data.isSoundOn)},
                                {"P-震动按钮", stateOf(data.isVibrationOn)}});
}

void PausePopupView::removeUI() {
    engine::Scheduler::get().unscheduleAll(this);
    _popup.close();
}

void PausePopupView::_removeSelfUI() {
    engine::Scheduler::get().unscheduleAll(this);
    const auto layer = _popup.letGo();
    if (!layer) return;
    layer->stopAllBehaviacs();
    layer->removeFromParent(false);
}

void PausePopupView::_onNotify(const std::string& name) {
    for (const auto& toggle : toggles)
        if (name == toggle.name && _onToggle) return std::function(_onToggle)(toggle.type, toggle.isOn);
    if (name == "返回主页按钮被点击") _popup.closeSoon(_onQuit);
    if (name == "重玩按钮被点击") _popup.closeSoon(_onRestart);
    if (name == "弹窗消失动画播放完毕") _popup.closeSoon(_onResume);
}

}  // namespace Vellora
