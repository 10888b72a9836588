#include "engine/sounds/FileSounds.h"

#include <optional>

#include "engine/files/Files.h"
#include "engine/scheduler/Scheduler.h"
#include "engine/stage/Director.h"
#include "sound/Output.h"

namespace engine {

namespace {

std::string findFile(std::string_view file) {
    const std::string path = Files::get().getFullPath(file);
    if (!path.empty()) return path;
    const std::string_view stem = file.substr(0, file.rfind('.'));
    if (file.ends_with(".mp3")) return Files::get().getFullPath(std::string(stem) + ".ogg");
    if (file.ends_with(".ogg")) return Files::get().getFullPath(std::string(stem) + ".mp3");
    return path;
}

}  // namespace

FileSounds& FileSounds::get() {
    static auto* instance = new FileSounds;
    return *instance;
}

/// The frame job lets sounds end in time where there is no device.
void FileSounds::open() {
    if (!_output) _output = sound::Output::open();
    Director::get().getScheduler().scheduleUpdate([this](float) { _output->update(); }, this);
}

int FileSounds::play(std::string_view file, bool loop, float volume) {
    const std::string path = findFile(file);
    if (path.empty()) return None;
    auto found = _files.find(path);
    if (found == _files.end()) found = _files.emplace(path, Files::get().readText(path)).first;

    open();
    forgetEnded();
    const auto voice = _output->mixer().play(sound::Reader::open(found->second, loop), {.gain = volume});
    if (voice == sound::Mixer::None) return None;
    _playing[int(voice)].volume = volume;
    return int(voice);
}

void FileSounds::forgetEnded() {
    std::erase_if(_playing, [&](const auto& one) { return !_output->mixer().isPlaying(unsigned(one.first)); });
}

FileSounds::Playing* FileSounds::find(int id) {
    const auto found = _playing.find(id);
    return found == _playing.end() ? nullptr : &found->second;
}

void FileSounds::stop(int id) {
    if (!find(id)) return;
    _output->mixer().stop(unsigned(id));
    _playing.erase(id);
}

void FileSounds::pause(int id) {
    Playing* playing = find(id);
    if (!playing) return;
    playing->paused = true;
    _output->mixer().pause(unsigned(id));
}

void FileSounds::resume(int id) {
    Playing* playing = find(id);
    if (!playing) return;
    playing->paused = false;
    _output->mixer().resume(unsigned(id));
}

FileSounds::State FileSounds::getState(int id) const {
    const auto found = _playing.find(id);
    if (found == _playing.end() || !_output->mixer().isPlaying(unsigned(id))) return State::Ended;
    return found->second.paused ? State::Paused : State::Playing;
}

float FileSounds::getVolume(int id) const {
    const auto found = _playing.find(id);
    return found == _playing.end() ? 0 : found->second.volume;
}

void FileSounds::setVolume(int id, float volume) {
    Playing* playing = find(id);
    if (!playing) return;
    playing->volume = volume;
    _output->mixer().setGain(unsigned(id), volume);
}

void FileSounds::preload(std::string_view file, std::function<void(bool)> done) {
    const std::string path = findFile(file);
    const auto recording = std::make_shared<std::optional<sound::Recording>>();
    Director::get().getScheduler().runAsync(
        "sounds",
        [path, recording] {
            auto bytes = path.empty() ? std::nullopt : Files::get().readBytes(path);
            if (bytes && sound::Reader::open(sound::Recording(*bytes))) recording->emplace(std::move(*bytes));
        },
        [this, path, recording, done = std::move(done)] {
            if (*recording) _files.insert_or_assign(path, **recording);
            if (done) done(recording->has_value());
        });
}

void FileSounds::uncache(std::string_view file) {
    _files.erase(findFile(file));
}

}  // namespace engine
