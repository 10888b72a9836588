#pragma once

#include "sound/VornWise.h"
#include "tidemere_utils/NewSettingModule/ISettingSwitches.h"

/// The switches of the newer popups are those of the sound facade.
class SoundSwitches : public virtual ISettingSwitches {
public:
    bool isVibrateButton() override { return true; }

    bool getMusicEnable() override { return VornWise::isEnabled(Switch::Music); }
    bool getSoundEffectEnable() override { return VornWise::isEnabled(Switch::Effects); }
    bool getVibrateEnable() override { return VornWise::isEnabled(Switch::Vibration); }
    void setMusicEnable(bool on) override { VornWise::setEnabled(Switch::Music, on); }
    void setSoundEffectEnable(bool on) override { VornWise::setEnabled(Switch::Effects, on); }
    void setVibrateEnable(bool on) override { VornWise::setEnabled(Switch::Vibration, on); }

private:
    using Switch = VornWise::Switch;
};
