#include "tidemere_utils/NewSettingModule/SettingSystem.h"

namespace {

using Type = SettingSwitchButtonType;

constexpr struct Switch {
    Type type;
    bool (ISettingSwitches::*get)();
    void (ISettingSwitches::*set)(bool);
    void (ISettingView::*show)(bool);
} Switches[] = {
    {Type::Music, &ISettingSwitches::getMusicEnable, &ISettingSwitches::setMusicEnable,
     &ISettingView::updateMusicSwitch},
    {Type::SoundEffect, &ISettingSwitches::getSoundEffectEnable, &ISettingSwitches::setSoundEffectEnable,
     &ISettingView::updateSoundEffectSwitch},
    {Type::Vibrate, &ISettingSwitches::getVibrateEnable, &ISettingSwitches::setVibrateEnable,
     &ISettingView::updateVibrateSwitch},
};

const Switch* find(Type type) {
    return size_t(type) < std::size(Switches) ? &Switches[size_t(type)] : nullptr;
}

}  // namespace

void SettingSystem::hide() {
    if (_view) _view->hide();
}

bool SettingSystem::_addView(SettingView* view, engine::Node* parent) {
    if (!view || !parent) return false;
    if (_view) _view->removeFromParent();
    _view = view;
    _hadView = true;
    parent->addChild(view);
    return true;
}

SettingViewParams SettingSystem::_makeParams() const {
    SettingViewParams params;
    for (const Switch& each : Switches) params.switchStates[each.type] = (_switches()->*each.get)();
    params.isVibrateButton = _switches()->isVibrateButton();
    return params;
}

void SettingSystem::onSwitchChanged(const Type& type) {
    const Switch* which = find(type);
    if (which && _switches()) onSwitchChanged(type, !(_switches()->*which->get)());
}

void SettingSystem::onSwitchChanged(const Type& type, bool on) {
    const Switch* which = find(type);
    if (!which || !_switches() || !_hadView) return;
    (_switches()->*which->set)(on);
    if (_view) (_view.get()->*which->show)(on);
}
