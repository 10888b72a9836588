#pragma once

#include <string>
#include <vector>

#include "engine/widgets/Button.h"
#include "scene_format/AudioParam.h"

namespace drovik {

/// The button of scenes: shows its children, grows while it is pressed and may sound.
class VORNNodeButton : public engine::Button {
public:
    static VORNNodeButton* create() { return engine::create<VORNNodeButton>(); }

    // Sounds of the audio service. Without a bank or an event there is none.

    void setTouchDownAudioData(const std::string& bank, const std::string& event,
                               const std::vector<vornprotocol::AudioParam>& params, bool isForce) {
        _downSound = {bank, event, params, isForce};
    }
    void setTouchUpInsideAudioData(const std::string& bank, const std::string& event,
                                   const std::vector<vornprotocol::AudioParam>& params, bool isForce) {
        _upSound = {bank, event, params, isForce};
    }

    /// On, a finger that is farther than `distance` from where it went down counts as outside, also over the button.
    void setTouchMovedCanceled(bool enabled, float distance) {
        _moveCancels = enabled;
        _cancelDistance = distance;
    }
    bool isTouchMovedCanceled() const { return _moveCancels; }
    float getTouchMovedCancelDistance() const { return _cancelDistance; }

protected:
    void beforeTouchDown(engine::Touch*) override { play(_downSound); }
    void beforeTouchUpInside(engine::Touch*) override { play(_upSound); }
    bool isStray(const engine::Touch* touch) const override;

private:
    struct Sound {
        std::string bank, event;
        std::vector<vornprotocol::AudioParam> params;
        bool isForce = false;
    };
    static void play(const Sound& sound);

    Sound _downSound, _upSound;
    bool _moveCancels = false;
    float _cancelDistance = 20;
};

}  // namespace drovik
