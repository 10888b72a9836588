#include "system/AudioPlayer.h"

#include "sound/VornWise.h"

AudioPlayer* AudioPlayer::getInstance() {
    if (!_instance) _instance = new AudioPlayer;
    return _instance;
}

void AudioPlayer::destoryInstance() {
    delete std::exchange(_instance, nullptr);
}

void AudioPlayer::setSoundEnabled(bool enabled) {
    VornWise::setEnabled(VornWise::Switch::Effects, enabled);
}

bool AudioPlayer::getSoundEnabledState() const {
    return VornWise::isEnabled(VornWise::Switch::Effects);
}

void AudioPlayer::setMusicEnabled(bool enabled) {
    VornWise::setEnabled(VornWise::Switch::Music, enabled);
}

bool AudioPlayer::getMusicEnabledState() const {
    return VornWise::isEnabled(VornWise::Switch::Music);
}

void AudioPlayer::playSFX(const std::string& event) {
    VornWise::post(event);
}
