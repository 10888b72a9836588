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
    VornWise::getInstance()->setSFXEnable(enabled);
}

bool AudioPlayer::getSoundEnabledState() const {
    return VornWise::getInstance()->isSFXEnable();
}

void AudioPlayer::setMusicEnabled(bool enabled) {
    VornWise::getInstance()->setBGMEnable(enabled);
}

bool AudioPlayer::getMusicEnabledState() const {
    return VornWise::getInstance()->isBGMEnable();
}

void AudioPlayer::playSFX(const std::string& event) {
    VornWise::getInstance()->postEvent(event, true);
}
