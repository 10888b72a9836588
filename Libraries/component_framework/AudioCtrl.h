#pragma once

#include <functional>
#include <map>
#include <string>

#include "local_storage/spaces/DataDefault.h"

namespace ririr {

/// Plays sound files, and keeps the player's switches and volumes for them.
///
/// Music that is asked for while it is off begins when it is switched on. Make this object right after the start-up
/// step that sets the engine's switches: it tells the scenes whether to play their sounds.
class AudioCtrl {
public:
    static AudioCtrl* getInstance();

    // ---- The player's wishes, kept at once. The switches answer the new state.

    bool switchEFSound();
    bool switchBGMusic();
    bool isEffectsOn() const { return _effects; }
    bool isMusicOn() const { return _music; }
    /// From 0 to 1. Effects that play now keep their volume.
    void setEFSoundVolume(float volume);
    void setBGMusicVolume(float volume);

    // ---- Effects and music. IDs are those of `engine::FileSounds`.

    /// Below 0, the volume is the player's.
    int playEffectSound(const std::string& file, float volume = -1);
    void stopEffectSound(int id);
    /// From the start, also when it plays.
    int playBGMusic(const std::string& file, bool loop);
    void stopBGMusic(const std::string& file);
    void stopAllBackground();

    /// The music that was asked for last.
    void onPause();
    void onResume();

    // ---- Fades. A new one ends the other. Faded out, a sound is paused.

    /// While music is off, the sound is only made as loud as the player wants it.
    void fadeInAudio(int id);
    void fadeOutAudio(int id);
    void fadeInAllMusic();
    void fadeOutAllMusic();

    // ---- Files. `done` is always called, later, whether there is such a file or not.

    void preload(const std::string& file, std::function<void(const std::string& file)> done);
    void uncache(const std::string& file);

    /// Reads what was stored. Comes by itself.
    void initCoreAudio();

private:
    AudioCtrl() { initCoreAudio(); }
    void endFades(int id);
    int getLastMusicId() const;

    bool _music = true, _effects = true;
    float _effectVolume = 1, _musicVolume = 1;
    DataDefault _settings;
    std::map<std::string, int> _playing;  ///< Music by file; also what waits to be switched on.
    std::string _lastMusic;               ///< The file.
};

}  // namespace ririr
