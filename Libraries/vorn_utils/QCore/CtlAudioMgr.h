#pragma once

#include <string>

namespace vornutils {

/// Plays the sound events of the timed events, and keeps two switches of its own. Muting is up to `VornWise`: the
/// switches only tell others, and decide whether music starts and stops.
class CtlAudioMgr {
public:
    static CtlAudioMgr* getInstance();

    /// As stored; on at first.
    bool getMusicEnabled() const;
    void setMusicEnabled(bool on);
    bool getSoundEnabled() const;
    void setSoundEnabled(bool on);

    void playEffect(const std::string& event);
    /// Posts the event NAMEstart, and later NAMEend. Neither does anything after music was switched off in this run of
    /// the program.
    void playMusic(const std::string& name);
    void stopMusic();

private:
    std::string _currentMusic;
    bool _music = true;
};

}  // namespace vornutils
