#pragma once

#include "sound/VornWise.h"
#include "tidemere_utils/NewSettingModule/ISettingSwitches.h"

/// The switches of the newer popups are those of the sound facade.
class SoundSwitches : public virtual ISettingSwitches {
public:
    bool isVibrateButton() override { return true; }

    bool getMusicEnable() override { return VornWise::getInstance()->isBGMEnable(); }
    bool getSoundEffectEnable() override { return VornWise::getInstance()->isSFXEnable(); }
    bool getVibrateEnable() override { return VornWise::getInstance()->isVibrateEnable(); }
    void setMusicEnable(bool on) override { VornWise::getInstance()->setBGMEnable(on); }
    void setSoundEffectEnable(bool on) override { VornWise::getInstance()->setSFXEnable(on); }
    void setVibrateEnable(bool on) override { VornWise::getInstance()->setVibrateEnable(on); }
};
