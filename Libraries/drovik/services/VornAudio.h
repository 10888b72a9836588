#pragma once

#include <memory>
#include <string>
#include <vector>

#include "scene_format/AudioParam.h"

namespace vornprotocol {

/// What plays the sounds of scenes. This one plays none.
class VornAudioImpl {
public:
    virtual void playAudio(const std::string& event) {}
    /// The event of the sound bank in a file.
    virtual void playAudio(const std::string& bank, const std::string& event) {}
    /// With force, also while the same event still plays.
    virtual void playAudio(const std::string& bank, const std::string& event, bool isForce,
                           const std::vector<AudioParam>& params) {}
    /// In percent.
    virtual void setEventVolume(const std::string& bank, const std::string& event, int volume) {}
    virtual ~VornAudioImpl() = default;
};

/// Through which timelines, buttons and scripts of scenes ask for sounds. The game installs who plays them.
class VornAudio {
public:
    static VornAudio* getInstance();

    /// Null is silent.
    void setAudioImpl(const std::shared_ptr<VornAudioImpl>& impl) { _impl = impl; }

    void playAudio(const std::string& event);
    void playAudio(const std::string& bank, const std::string& event);
    void playAudio(const std::string& bank, const std::string& event, bool isForce,
                   const std::vector<AudioParam>& params);
    void setEventVolume(const std::string& bank, const std::string& event, int volume);

private:
    std::shared_ptr<VornAudioImpl> _impl = std::make_shared<VornAudioImpl>();
};

}  // namespace vornprotocol
