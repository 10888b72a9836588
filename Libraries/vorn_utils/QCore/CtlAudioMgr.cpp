#include "vorn_utils/QCore/CtlAudioMgr.h"

#include "engine/files/Settings.h"
#include "sound/VornWise.h"

namespace vornutils {

namespace {

constexpr char MusicKey[] = "user.music.switch", SoundKey[] = "user.sound.switch";

void store(const char* key, bool on) {
    engine::Settings::get().set(key, on);
    engine::Settings::get().flush();
}

}  // namespace

CtlAudioMgr* CtlAudioMgr::getInstance() {
    static auto* only = new CtlAudioMgr;
    return only;
}

bool CtlAudioMgr::getMusicEnabled() const {
    return engine::Settings::get().getBool(MusicKey, true);
}

bool CtlAudioMgr::getSoundEnabled() const {
    return engine::Settings::get().getBool(SoundKey, true);
}

void CtlAudioMgr::setMusicEnabled(bool on) {
    _music = on;
    store(MusicKey, on);
}

void CtlAudioMgr::setSoundEnabled(bool on) {
    store(SoundKey, on);
}

void CtlAudioMgr::playEffect(const std::string& event) {
    VornWise::post(event);
}

void CtlAudioMgr::playMusic(const std::string& name) {
    if (!_music) return;
    _currentMusic = name;
    playEffect(name + "start");
}

void CtlAudioMgr::stopMusic() {
    if (_music) playEffect(_currentMusic + "end");
}

}  // namespace vornutils
