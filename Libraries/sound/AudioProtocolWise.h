/*
 * Declares the adapter that lets code written against VornAudioImpl play sounds and set event
 * volumes; it holds no state, so one object serves as well as another.
 */
#pragma once

#include "drovik/services/VornAudio.h"

/// Plays the sounds of scenes through the sound facade.
class AudioProtocolWise : public vornprotocol::VornAudioImpl {
public:
    void playAudio(const std::string& event) override;
    void playAudio(const std::string& bank, const std::string& event) override;
    void playAudio(const std::string& bank, const std::string& event, bool isForce,
                   const std::vector<vornprotocol::AudioParam>& params) override;
    void setEventVolume(const std::string& bank, const std::string& event, int volume) override;
};
