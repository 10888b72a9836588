#include "Support/Stage.h"
#include "component_framework/AudioCtrl.h"
#include "engine/files/Files.h"
#include "engine/sounds/FileSounds.h"
#include "engine/values/EngineConfig.h"
#include "sound/Wave.h"

using engine::FileSounds;
using State = FileSounds::State;

struct AudioCtrlTest : tests::Stage {
    AudioCtrlTest() {
        engine::Files::get().write(tune, sound::toWave(std::vector<float>(sound::Rate / 2, 0.1f), 1));
        audio.initCoreAudio();
    }
    ~AudioCtrlTest() override { audio.stopAllBackground(); }

    const std::string tune = engine::Files::get().getWritablePath() + "tune.wav";
    FileSounds& sounds = FileSounds::get();
    ririr::AudioCtrl& audio = *ririr::AudioCtrl::getInstance();
};

TEST_F(AudioCtrlTest, MusicWaitsForItsSwitchAndGoesOn) {
    EXPECT_FALSE(audio.switchBGMusic());
    EXPECT_EQ(audio.playBGMusic(tune, false), FileSounds::None);
    EXPECT_TRUE(audio.switchBGMusic());
    audio.stopBGMusic(tune);

    const int id = audio.playBGMusic(tune, true);
    audio.setBGMusicVolume(0.5f);
    EXPECT_EQ(sounds.getVolume(id), 0.5f);
    audio.switchBGMusic();
    EXPECT_EQ(sounds.getState(id), State::Paused);
    audio.switchBGMusic();
    EXPECT_EQ(sounds.getState(id), State::Playing);
    audio.setBGMusicVolume(1);
}

TEST_F(AudioCtrlTest, NothingSoundsThatCantBeStopped) {
    const int first = audio.playBGMusic(tune, true), second = audio.playBGMusic(tune, true);
    EXPECT_NE(sounds.getState(first), State::Playing);
    EXPECT_EQ(sounds.getState(second), State::Playing);

    audio.fadeOutAllMusic();
    seconds(2);
    audio.switchBGMusic();
    audio.fadeInAllMusic();
    seconds(6);
    EXPECT_EQ(sounds.getState(second), State::Paused);
    audio.switchBGMusic();
    EXPECT_EQ(sounds.getState(second), State::Playing);
    EXPECT_EQ(sounds.getVolume(second), 1);
}

TEST_F(AudioCtrlTest, WishesOutliveTheProgram) {
    EXPECT_FALSE(audio.switchEFSound());
    EXPECT_FALSE(EngineConfig::getCCBAudioEnable());
    audio.setEFSoundVolume(0.25f);
    EngineConfig::setCCBAudioEnable(true);
    audio.initCoreAudio();  // as the next start does
    EXPECT_FALSE(EngineConfig::getCCBAudioEnable());
    EXPECT_EQ(audio.playEffectSound(tune), FileSounds::None);
    EXPECT_TRUE(audio.switchEFSound());
    EXPECT_EQ(sounds.getVolume(audio.playEffectSound(tune)), 0.25f);
    EXPECT_EQ(sounds.getVolume(audio.playEffectSound(tune, 0)), 0);
}

TEST_F(AudioCtrlTest, TheLastFadeCounts) {
    const int id = audio.playBGMusic(tune, true);
    audio.fadeOutAudio(id);
    seconds(1.6f);
    EXPECT_NEAR(sounds.getVolume(id), 0.7f, 0.001f);
    audio.fadeInAudio(id);
    seconds(6);
    EXPECT_EQ(sounds.getVolume(id), 1);
    EXPECT_EQ(sounds.getState(id), State::Playing);
    audio.fadeOutAllMusic();
    seconds(6);
    EXPECT_EQ(sounds.getState(id), State::Paused);
}
