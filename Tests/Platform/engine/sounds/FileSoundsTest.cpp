#include <future>

#include <gmock/gmock.h>

#include "Support/Stage.h"
#include "engine/files/Files.h"
#include "engine/scheduler/Scheduler.h"
#include "engine/sounds/FileSounds.h"
#include "engine/stage/Director.h"
#include "engine/values/EngineConfig.h"
#include "sound/Wave.h"

namespace engine {
namespace {

struct FileSoundsTest : tests::Stage {
    FileSoundsTest() {
        Files::get().write(folder() + "beep.ogg", sound::toWave(std::vector<float>(sound::Rate / 2, 0.1f), 1));
        Files::get().write(folder() + "noise.wav", "no sound");
    }
    static std::string folder() { return Files::get().getWritablePath(); }

    FileSounds& sounds = FileSounds::get();
};

TEST_F(FileSoundsTest, PlaysPausesAndEnds) {
    EXPECT_EQ(sounds.play(folder() + "beep.mp3"), FileSounds::None);
    EngineConfig::setAndroidMp3ReplaceOgg(true);
    const int id = sounds.play(folder() + "beep.mp3", false, 0.5f);
    EngineConfig::setAndroidMp3ReplaceOgg(false);
    ASSERT_NE(id, FileSounds::None);
    EXPECT_EQ(sounds.getState(id), FileSounds::State::Playing);
    EXPECT_EQ(sounds.getVolume(id), 0.5f);

    sounds.pause(id);
    seconds(1);
    EXPECT_EQ(sounds.getState(id), FileSounds::State::Paused);
    sounds.resume(id);
    seconds(0.6f);
    EXPECT_EQ(sounds.getState(id), FileSounds::State::Ended);

    const int loop = sounds.play(folder() + "beep.ogg", true);
    seconds(3);
    EXPECT_EQ(sounds.getState(loop), FileSounds::State::Playing);
    sounds.stop(loop);
    EXPECT_EQ(sounds.getState(loop), FileSounds::State::Ended);
}

TEST_F(FileSoundsTest, KnowsEachFormat) {
    for (const char* file : {"chime.wav", "chime.ogg", "chime.mp3"}) {
        const int id = sounds.play(file);
        EXPECT_EQ(sounds.getState(id), FileSounds::State::Playing) << file;
        seconds(2);
        EXPECT_EQ(sounds.getState(id), FileSounds::State::Ended) << file;
    }
}

TEST_F(FileSoundsTest, ACutFilePlaysWhatItHoldsOrIsNamed) {
    for (const char* file : {"chime.wav", "chime.ogg", "chime.mp3"}) {
        const std::string whole = Files::get().readText(file);
        for (size_t size = 0; size < whole.size(); size += size < 300 ? 7 : whole.size() / 20) {
            const std::string cut = folder() + std::to_string(size) + file;
            Files::get().write(cut, whole.substr(0, size));
            const int id = sounds.play(cut);
            if (id == FileSounds::None)
                EXPECT_THAT(takeComplaints(), testing::ElementsAre(testing::HasSubstr(cut)));
            else
                seconds(0.1f);
            sounds.stop(id);
        }
        EXPECT_THAT(takeComplaints(), testing::IsEmpty());
    }
}

TEST_F(FileSoundsTest, WhatIsNotThereIsHarmless) {
    EXPECT_EQ(sounds.play("missing.mp3"), FileSounds::None);
    EXPECT_EQ(sounds.play(folder() + "noise.wav"), FileSounds::None);
    for (const int id : {FileSounds::None, 123456}) {
        sounds.stop(id);
        sounds.pause(id);
        sounds.resume(id);
        sounds.setVolume(id, 1);
        EXPECT_EQ(sounds.getState(id), FileSounds::State::Ended);
    }
}

TEST_F(FileSoundsTest, PreloadingAlwaysReports) {
    std::vector<bool> reports;
    for (const char* file : {"beep.ogg", "noise.wav", "missing.mp3"})
        sounds.preload(folder() + file, [&](bool loaded) { reports.push_back(loaded); });
    EXPECT_TRUE(reports.empty());
    frames(2);
    EXPECT_EQ(reports, (std::vector<bool>{true, false, false}));
    EXPECT_THAT(takeComplaints(), testing::ElementsAre(testing::HasSubstr("noise.wav")));

    sounds.preload(folder() + "noise.wav", [&](bool loaded) { reports.push_back(loaded); });
    sounds.uncache(folder() + "noise.wav");
    frames(2);
    EXPECT_EQ(reports.size(), 4u);
    EXPECT_THAT(takeComplaints(), testing::IsEmpty()) << "Nobody wants it any more.";

    std::promise<void> gone;
    Director::get().getScheduler().runAsync("sounds", [&] { gone.get_future().wait(); });
    sounds.preload(folder() + "noise.wav", [&](bool loaded) { reports.push_back(loaded); });
    Files::get().remove(folder() + "noise.wav");
    gone.set_value();
    frames(2);
    EXPECT_EQ(reports.size(), 5u);
    EXPECT_THAT(takeComplaints(), testing::IsEmpty()) << "It went before it was read.";
}

}  // namespace
}  // namespace engine
