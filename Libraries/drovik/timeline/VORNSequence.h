#pragma once

#include "drovik/timeline/VORNKeyframe.h"

namespace drovik {

/// One timeline of a scene. What it does to nodes is kept by the player, its events are here.
class VORNSequence : public engine::Ref {
public:
    float getDuration() const { return _duration; }
    void setDuration(float seconds) { _duration = seconds; }
    const std::string& getName() const { return _name; }
    void setName(std::string name) { _name = std::move(name); }
    int getSequenceId() const { return _id; }
    void setSequenceId(int id) { _id = id; }

    /// The timeline that follows; -1 for none.
    int getChainedSequenceId() const { return _chainedId; }
    void setChainedSequenceId(int id) { _chainedId = id; }

    // Channels without keyframes are null.

    VORNSequenceProperty* getCallbackChannel() const { return _callbacks.get(); }
    void setCallbackChannel(VORNSequenceProperty* channel) { _callbacks = channel; }
    VORNSequenceProperty* getSoundChannel() const { return _sounds.get(); }
    void setSoundChannel(VORNSequenceProperty* channel) { _sounds = channel; }
    VORNSequenceProperty* getWiseChannel() const { return _wise.get(); }
    void setWiseChannel(VORNSequenceProperty* channel) { _wise = channel; }
    VORNSequenceProperty* getShakeChannel() const { return _shakes.get(); }
    void setShakeChannel(VORNSequenceProperty* channel) { _shakes = channel; }
    VORNSequenceProperty* getShake2Channel() const { return _shakes2.get(); }
    void setShake2Channel(VORNSequenceProperty* channel) { _shakes2 = channel; }

private:
    float _duration = 0;
    std::string _name;
    int _id = 0, _chainedId = 0;
    engine::RefPtr<VORNSequenceProperty> _callbacks, _sounds, _wise, _shakes, _shakes2;
};

}  // namespace drovik
