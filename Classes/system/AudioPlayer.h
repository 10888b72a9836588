#pragma once

#include <string>

/// The shell's switches for music and sounds. The sound facade keeps them.
class AudioPlayer {
public:
    static AudioPlayer* getInstance();
    static void destoryInstance();

    void setSoundEnabled(bool enabled);
    bool getSoundEnabledState() const;
    void setMusicEnabled(bool enabled);
    bool getMusicEnabledState() const;

    void playMapBGM() { playSFX("CM_sound_game_musicOut"); }
    void stopMapBGM() { playSFX("CM_sound_game_musicOut_stop"); }
    void playSFX(const std::string& event);

private:
    static inline AudioPlayer* _instance = nullptr;
};
