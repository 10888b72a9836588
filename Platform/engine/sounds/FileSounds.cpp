#include "engine/sounds/FileSounds.h"

#include <optional>

#include "base/Log.h"
#include "engine/files/Files.h"
#include "engine/scheduler/Scheduler.h"
#include "engine/stage/Director.h"
#include "engine/values/EngineConfig.h"
#include "sound/Output.h"

namespace engine {

namespace {

std::string findFile(std::string_view file) {
    const std::string path = Files::get().getFullPath(file);
    if (!path.empty() || !EngineConfig::isAndroidMp3ReplaceOgg()) return path;
    const std::string_view stem = file.substr(0, file.rfind('.'));
    if (file.ends_with(".mp3")) return Files::get().getFullPath(std::string(stem) + ".ogg");
    if (file.ends_with(".ogg")) return Files::get().getFullPath(std::string(stem) + ".mp3");
    return path;
}

void tellOfDamage(const std::string& path) {
    base::log::warning("engine", "%s can't be played", path.c_str());
}

}  // namespace

FileSounds& FileSounds::get() {
    static auto* instance = new FileSounds;
    return *instance;
}

int FileSounds::play(std::string_view file, bool loop, float volume) {
    const std::string path = findFile(file);
    if (path.empty()) return None;
    auto found = _files.find(path);
    if (found == _files.end()) found = _files.emplace(path, Files::get().readText(path)).first;
    auto reader = sound::Reader::open(found->second, loop);
    if (!reader) {
        _files.erase(found);
        tellOfDamage(path);
        return None;
    }

    if (!_output) _output = sound::Output::open();
    Director::get().getScheduler().scheduleUpdate([this](float) { update(); }, this);
    _playing[++_last] = {.voice = _output->mixer().play(std::move(reader), {.gain = volume}), .volume = volume};
    return _last;
}

/// Lets sounds end in time where there is no device, and lets go of the output after the last one.
void FileSounds::update() {
    _output->update();
    std::erase_if(_playing, [&](const auto& one) { return !_output->mixer().isPlaying(one.second.voice); });
    if (!_playing.empty()) return;
    Director::get().getScheduler().unscheduleUpdate(this);
    _output.reset();
}

FileSounds::Playing* FileSounds::find(int id) {
    const auto found = _playing.find(id);
    return found == _playing.end() ? nullptr : &found->second;
}

void FileSounds::stop(int id) {
    const Playing* playing = find(id);
    if (!playing) return;
    _output->mixer().stop(playing->voice);
    _playing.erase(id);
}

void FileSounds::pause(int id) {
    Playing* playing = find(id);
    if (!playing) return;
    playing->paused = true;
    _output->mixer().pause(playing->voice);
}

void FileSounds::resume(int id) {
    Playing* playing = find(id);
    if (!playing) return;
    playing->paused = false;
    _output->mixer().resume(playing->voice);
}

FileSounds::State FileSounds::getState(int id) const {
    const Playing* playing = find(id);
    if (!playing || !_output->mixer().isPlaying(playing->voice)) return State::Ended;
    return playing->paused ? State::Paused : State::Playing;
}

float FileSounds::getVolume(int id) const {
    const Playing* playing = find(id);
    return playing ? playing->volume : 0;
}

void FileSounds::setVolume(int id, float volume) {
    Playing* playing = find(id);
    if (!playing) return;
    playing->volume = volume;
    _output->mixer().setGain(playing->voice, volume);
}

void FileSounds::preload(std::string_view file, std::function<void(bool)> done) {
    const std::string path = findFile(file);
    const auto recording = std::make_shared<std::optional<sound::Recording>>();
    if (!path.empty()) _preloading.insert(path);
    Director::get().getScheduler().runAsync(
        "sounds",
        [path, recording] {
            auto bytes = path.empty() ? std::nullopt : Files::get().readBytes(path);
            if (bytes && sound::Reader::open(sound::Recording(*bytes))) recording->emplace(std::move(*bytes));
        },
        [this, path, recording, done = std::move(done)] {
            const bool isWanted = _preloading.erase(path) > 0;
            if (isWanted && *recording) _files.insert_or_assign(path, **recording);
            // One that has gone since is missing, and not damaged.
            if (isWanted && !*recording && Files::get().isFile(path)) tellOfDamage(path);
            if (done) done(recording->has_value());
        });
}

void FileSounds::uncache(std::string_view file) {
    const std::string path = findFile(file);
    _files.erase(path);
    _preloading.erase(path);
}

}  // namespace engine
