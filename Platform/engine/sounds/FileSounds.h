#pragma once

#include <functional>
#include <map>
#include <memory>
#include <set>
#include <string>
#include <string_view>

#include "sound/Recording.h"

namespace sound {
class Output;
}

namespace engine {

/// Plays sound files (WAV, Ogg Vorbis, MP3) by name. What has ended, and `None`, are harmless everywhere.
class FileSounds {
public:
    static constexpr int None = -1;
    enum class State { Ended = 0, Playing = 1, Paused = 2 };

    /// The program's own, made on first use. It outlives all static objects.
    static FileSounds& get();

    /// Answers an ID, or `None` when the file can't be played. A file asked for as MP3 or OGG is found under either
    /// ending.
    int play(std::string_view file, bool loop = false, float volume = 1);
    void stop(int id);
    void pause(int id);
    void resume(int id);

    State getState(int id) const;
    float getVolume(int id) const;
    void setVolume(int id, float volume);

    /// Reads a file on another thread. `done` is always told, later, on the main thread.
    void preload(std::string_view file, std::function<void(bool loaded)> done);
    /// Also lets go of one that is still being read, whose file may go then.
    void uncache(std::string_view file);

private:
    struct Playing {
        unsigned voice = 0;
        float volume = 1;
        bool paused = false;
    };

    FileSounds() = default;
    void update();
    Playing* find(int id);
    const Playing* find(int id) const { return const_cast<FileSounds*>(this)->find(id); }

    std::shared_ptr<sound::Output> _output;          ///< Held while something plays.
    std::map<std::string, sound::Recording> _files;  ///< By full path.
    std::set<std::string> _preloading;               ///< Full paths.
    std::map<int, Playing> _playing;
    int _last = 0;
};

}  // namespace engine
