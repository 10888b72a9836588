#pragma once

/// The game's side of the three switches, for both popups. A switch that is set counts at once, and is kept.
class ISettingSwitches {
public:
    virtual ~ISettingSwitches() = default;

    /// Whether the third is offered at all.
    virtual bool isVibrateButton() = 0;

    virtual bool getMusicEnable() = 0;
    virtual bool getSoundEffectEnable() = 0;
    virtual bool getVibrateEnable() = 0;
    virtual void setMusicEnable(bool on) = 0;
    virtual void setSoundEffectEnable(bool on) = 0;
    virtual void setVibrateEnable(bool on) = 0;
};
