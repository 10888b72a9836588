#include "component_framework/AudioCtrl.h"

#include <algorithm>

#include "engine/scheduler/Scheduler.h"
#include "engine/sounds/FileSounds.h"
#include "engine/values/EngineConfig.h"

namespace ririr {

namespace {

using engine::FileSounds;

// The stored switches say what is off.
constexpr char EffectsOff[] = "a0", MusicOff[] = "a1", EffectVolume[] = "a2", MusicVolume[] = "a3";

constexpr float FadeInterval = 0.15f, FadeStep = 0.03f;

FileSounds& sounds() {
    return FileSounds::get();
}

std::string fadeKey(const char* direction, int id) {
    return std::string("PzBGMUSIC") + direction + std::to_string(id);
}

}  // namespace

AudioCtrl* AudioCtrl::getInstance() {
    static auto* only = new AudioCtrl;
    return only;
}

void AudioCtrl::initCoreAudio() {
    _settings.setMainDataKey("music", false);
    _effects = _settings.getIntegerForKey(EffectsOff, 0) == 0;
    _music = _settings.getIntegerForKey(MusicOff, 0) == 0;
    _effectVolume = _settings.getFloatForKey(EffectVolume, 1);
    _musicVolume = _settings.getFloatForKey(MusicVolume, 1);
    EngineConfig::setCCBAudioEnable(_effects);
}

// ---- The player's wishes

bool AudioCtrl::switchEFSound() {
    _settings.setIntegerForKey(EffectsOff, _effects);
    _settings.flush();
    _effects = !_effects;
    EngineConfig::setCCBAudioEnable(_effects);
    return _effects;
}

bool AudioCtrl::switchBGMusic() {
    _settings.setIntegerForKey(MusicOff, _music);
    _settings.flush();
    _music = !_music;
    for (auto& [file, id] : _playing) {
        const FileSounds::State state = sounds().getState(id);
        if (!_music) {
            sounds().pause(id);
        } else if (state == FileSounds::State::Paused) {
            sounds().resume(id);
        } else if (!file.empty()) {
            id = sounds().play(file, true, _musicVolume);
        }
    }
    return _music;
}

void AudioCtrl::setEFSoundVolume(float volume) {
    _effectVolume = volume;
    _settings.setFloatForKey(EffectVolume, volume);
    _settings.flush();
}

void AudioCtrl::setBGMusicVolume(float volume) {
    _musicVolume = volume;
    _settings.setFloatForKey(MusicVolume, volume);
    _settings.flush();
    for (const auto& [file, id] : _playing) sounds().setVolume(id, volume);
}

// ---- Effects and music

int AudioCtrl::playEffectSound(const std::string& file, float volume) {
    return _effects ? sounds().play(file, false, volume < 0 ? _effectVolume : volume) : FileSounds::None;
}

void AudioCtrl::stopEffectSound(int id) {
    sounds().stop(id);
}

int AudioCtrl::playBGMusic(const std::string& file, bool loop) {
    stopBGMusic(file);
    _lastMusic = file;
    return _playing[file] = _music ? sounds().play(file, loop, _musicVolume) : FileSounds::None;
}

void AudioCtrl::stopBGMusic(const std::string& file) {
    if (const auto entry = _playing.extract(file)) sounds().stop(entry.mapped());
}

void AudioCtrl::stopAllBackground() {
    for (const auto& [file, id] : std::exchange(_playing, {})) sounds().stop(id);
}

int AudioCtrl::getLastMusicId() const {
    const auto found = _playing.find(_lastMusic);
    return found == _playing.end() ? FileSounds::None : found->second;
}

void AudioCtrl::onPause() {
    sounds().pause(getLastMusicId());
}

void AudioCtrl::onResume() {
    if (_music) sounds().resume(getLastMusicId());
}

// ---- Fades

void AudioCtrl::endFades(int id) {
    engine::Scheduler::get().unschedule(this, fadeKey("IN", id));
    engine::Scheduler::get().unschedule(this, fadeKey("OUT", id));
}

void AudioCtrl::fadeInAudio(int id) {
    endFades(id);
    if (!_music) return sounds().setVolume(id, _musicVolume);
    sounds().resume(id);
    sounds().setVolume(id, 0);
    const auto step = [this, id, level = 0.f](float) mutable {
        level = std::min({level + FadeStep, _musicVolume, 1.f});
        sounds().setVolume(id, level);
        if (level >= std::min(_musicVolume, 1.f)) endFades(id);
    };
    engine::Scheduler::get().schedule(step, this, fadeKey("IN", id), FadeInterval);
}

void AudioCtrl::fadeOutAudio(int id) {
    endFades(id);
    const auto step = [this, id, level = sounds().getVolume(id)](float) mutable {
        level = std::max(level - FadeStep, 0.f);
        sounds().setVolume(id, level);
        if (level > 0) return;
        sounds().pause(id);
        endFades(id);
    };
    engine::Scheduler::get().schedule(step, this, fadeKey("OUT", id), FadeInterval);
}

void AudioCtrl::fadeInAllMusic() {
    for (const auto& [file, id] : _playing) fadeInAudio(id);
}

void AudioCtrl::fadeOutAllMusic() {
    for (const auto& [file, id] : _playing) fadeOutAudio(id);
}

// ---- Files

void AudioCtrl::preload(const std::string& file, std::function<void(const std::string&)> done) {
    sounds().preload(file, [file, done = std::move(done)](bool) {
        if (done) done(file);
    });
}

void AudioCtrl::uncache(const std::string& file) {
    sounds().uncache(file);
}

}  // namespace ririr
