#pragma once

#include "tidemere_utils/NewSettingModule/ISettingView.h"
#include "vorn_utils/QCore/scripts/QUQuiverLayer.h"

class SettingSystem;

/// What the views of both popups share: the scene, its inner scene of switches, opening and closing.
class SettingView : public ISettingView {
public:
    /// A damaged scene leaves it closed.
    void create(SettingViewParams params) override;
    void hide() override;
    bool isOpen() const { return _layer; }

    // Each only tells the inner scene, once that has asked for its variables.
    void updateMusicSwitch(bool on) override { _showSwitch(SettingSwitchButtonType::Music, on); }
    void updateSoundEffectSwitch(bool on) override { _showSwitch(SettingSwitchButtonType::SoundEffect, on); }
    void updateVibrateSwitch(bool on) override { _showSwitch(SettingSwitchButtonType::Vibrate, on); }

    /// What the scene tells, and what its inner scenes ask for.
    virtual void onNotifyDevelopment(const vornutils::QuiverNotifyData& told) = 0;
    virtual void onNotifyUpdateSubQuiverVariables(const drovik::UpdateSubQuiverVarsNotifyData& request) = 0;

protected:
    /// The scene is there and is heard; none of its scripts has run.
    virtual void _start() = 0;

    /// Both are harmless when it is closed.
    void _set(const std::string& variable, const std::string& value);
    void _run(const std::string& function);

    /// Passes a notification on to the system, if it is that of a switch.
    static void _forwardSwitch(const std::string& notification, SettingSystem& system);
    /// Tells the scene of switches how they stand. False when another one asks.
    bool _answerSwitches(const drovik::UpdateSubQuiverVarsNotifyData& request);

    SettingViewParams _params;

private:
    void _showSwitch(SettingSwitchButtonType type, bool on);

    vornutils::QUQuiverLayer* _layer = nullptr;
    engine::WeakPtr<drovik::QuiverVornManager> _soundGroupManager;
};
