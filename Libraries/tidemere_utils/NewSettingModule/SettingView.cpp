#include "tidemere_utils/NewSettingModule/SettingView.h"

#include "engine/actions/Instants.h"
#include "tidemere_utils/NewSettingModule/SettingSystem.h"
#include "tidemere_utils/Scenes.h"

namespace {

/// What scenes call the switches, in the order of their types.
constexpr struct {
    SettingSwitchButtonType type;
    const char *variable, *turnedOff, *turnedOn;
} SwitchWords[] = {
    {SettingSwitchButtonType::Music, "P-音乐开启", "音乐按钮关闭", "音乐按钮开启"},
    {SettingSwitchButtonType::SoundEffect, "P-音效开启", "音效按钮关闭", "音效按钮开启"},
    {SettingSwitchButtonType::Vibrate, "P-震动开启", "震动按钮关闭", "震动按钮开启"},
};

}  // namespace

void SettingView::create(SettingViewParams params) {
    if (_layer) return;
    _params = std::move(params);
    _layer = tidemere::addScene(_params.popupDrovikName, this);
    if (!_layer) return;
    _layer->registerOnNotify([this](const auto& told) { onNotifyDevelopment(told); });
    _layer->registerOnUpdateSubQuiverVarsNotify([this](const auto& asked) { onNotifyUpdateSubQuiverVariables(asked); });
    _set("P-震动有无", _params.isVibrateButton ? "有" : "无");
    _start();
}

void SettingView::hide() {
    if (!_layer) return;
    _layer->registerOnNotify(nullptr);
    _layer->registerOnUpdateSubQuiverVarsNotify(nullptr);
    _layer->runAction(engine::RemoveSelf::create());
    _layer = nullptr;
    _soundGroupManager = nullptr;
    runAction(engine::Call::create([this] {
        if (!_layer) removeFromParent();
    }));
}

void SettingView::_set(const std::string& variable, const std::string& value) {
    if (_layer) _layer->setCoderDataVar(variable, value);
}

void SettingView::_run(const std::string& function) {
    if (_layer) vornutils::runFunction(_layer->getQuiverVornManager(), function);
}

// ---- Switches

void SettingView::_forwardSwitch(const std::string& notification, SettingSystem& system) {
    for (const auto& each : SwitchWords)
        if (notification == each.turnedOff || notification == each.turnedOn)
            system.onSwitchChanged(each.type, notification == each.turnedOn);
}

bool SettingView::_answerSwitches(const drovik::UpdateSubQuiverVarsNotifyData& request) {
    if (request.displayName != "声效按钮组") return false;
    _soundGroupManager = request.subManager;
    for (const auto& each : SwitchWords) _showSwitch(each.type, _params.switchStates[each.type]);
    vornutils::runFunction(request.subManager, "按钮状态");
    return true;
}

void SettingView::_showSwitch(SettingSwitchButtonType type, bool on) {
    vornutils::setVariables(_soundGroupManager.get(), {{SwitchWords[size_t(type)].variable, on ? "开" : "关"}});
}
