#include <chrono>
#include <cstdlib>
#include <functional>
#include <thread>

#include <SDL.h>
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "Platform/sound/Bench.h"

namespace sound {
namespace {

using testing::ElementsAre;

std::string smallBank() {
    return packBank(
        "event Short  play short.wav\n"
        "event Long   play long.wav loop bus=effects\n"
        "event Notes  play a.wav b.wav c.wav turn restart=1 most=2\n"
        "event Loud   play a.wav parameter=Speed\n"
        "event Step   play a.wav switch=Ground:Wood\n"
        "event Step   play b.wav switch=Ground:Stone\n"
        "event Quiet  mute effects 50\n"
        "event Heard  unmute effects 50\n"
        "event Enough stop Long 100\n"
        "event Map    tune a.wav 1000\n"
        "event Level  tune b.wav 1000\n"
        "event NoTune endtune 500\n"
        "event Off    stoptune 50\n"
        "event On     playtune a.wav 50\n"
        "event Broken play nothing.wav\n",
        {{"short.wav", tone(440, 0.2f)},
         {"long.wav", tone(440, 1)},
         {"a.wav", tone(500, 0.5f)},
         {"b.wav", tone(800, 0.5f)},
         {"c.wav", tone(1100, 0.5f)}});
}

struct PlayerTest : testing::Test, Bench {
    PlayerTest() { bank = engine.loadBank(smallBank()); }
    uint32_t bank;
};

TEST_F(PlayerTest, EveryAcceptedPostEndsOnce) {
    struct Case {
        const char* event;
        std::function<void(uint32_t id)> then;
        double seconds;
    };
    const Case cases[] = {
        {"short", [](uint32_t) {}, 0.25},
        {"Long", [&](uint32_t id) { engine.stop(id, 0, Curve::Linear); }, 0.02},
        {"Long", [&](uint32_t id) { engine.stop(id, 300, Curve::Sine); }, 0.32},
        {"Long", [&](uint32_t) { engine.stopAll(1); }, 0.02},
        {"Long", [&](uint32_t) { post("Enough"); }, 0.12},
        {"Quiet", [](uint32_t) {}, 0.01},
        {"Broken", [](uint32_t) {}, 0.01},
        {"Long", [&](uint32_t) { engine.unregisterObject(1); }, 0.02},
    };
    for (const Case& one : cases) {
        engine.registerObject(1, "");
        std::vector<uint32_t> ended;
        const uint32_t id = post(one.event, [&](const End& end) {
            EXPECT_EQ(end.type & End::EndOfEvent, 1u);
            EXPECT_EQ(end.eventId, idOf(one.event));
            ended.push_back(end.playingId);
        });
        EXPECT_GT(id, 14u);
        one.then(id);
        EXPECT_TRUE(ended.empty()) << "inside the post of " << one.event;
        pass(one.seconds);
        pass(0.01);
        EXPECT_THAT(ended, ElementsAre(id)) << one.event;
        pass(2);
        EXPECT_EQ(ended.size(), 1u) << one.event;
    }
}

TEST_F(PlayerTest, RefusesWhatItCanNotPlay) {
    EXPECT_EQ(post("Unknown"), 0u);
    EXPECT_EQ(post("Short", nullptr, 77), 0u);
    EXPECT_TRUE(engine.unloadBank(bank));
    EXPECT_EQ(post("Short"), 0u);
    engine.end();
    EXPECT_EQ(post("Short"), 0u);
}

TEST_F(PlayerTest, TheEndOfTheEngineEndsWhatPlays) {
    int ended = 0;
    post("Long", [&](const End&) { ++ended; });
    engine.end();
    engine.end();
    EXPECT_EQ(ended, 1);
}

TEST_F(PlayerTest, AnEndMayPostTheSameEventAgain) {
    int rounds = 0;
    std::function<void(const End&)> again = [&](const End&) {
        if (++rounds < 3) post("Short", again);
    };
    post("Short", again);
    for (int i = 0; i < 60; ++i) pass(0.02);
    EXPECT_EQ(rounds, 3);
}

TEST_F(PlayerTest, PausedSoundsWait) {
    bool ended = false;
    post("Short", [&](const End&) { ended = true; });
    engine.act(idOf("Short"), Engine::Action::Pause, 1, 0, Curve::Linear);
    pass(3);
    EXPECT_FALSE(ended);
    engine.act(idOf("Short"), Engine::Action::Resume, 1, 0, Curve::Linear);
    pass(0.3);
    EXPECT_TRUE(ended);
}

TEST_F(PlayerTest, RecordingsTakeTurnsAndBeginAnewAfterSilence) {
    const auto pitch = [&] {
        post("Notes");
        pass(0.1);
        const float levels[] = {level(500), level(800), level(1100)};
        return "abc"[std::max_element(levels, levels + 3) - levels];
    };
    std::string notes;
    for (int i = 0; i < 4; ++i) {
        notes += pitch();
        pass(0.5);
    }
    EXPECT_EQ(notes, "abca");
    pass(1.1);
    EXPECT_EQ(pitch(), 'a');
}

TEST_F(PlayerTest, KeepsToTheLargestNumberAtOnce) {
    for (int i = 0; i < 3; ++i) post("Notes");
    pass(0.1);
    pass(0.1);
    EXPECT_LT(level(500), 0.01f);
    EXPECT_GT(level(800), 0.2f);
    EXPECT_GT(level(1100), 0.2f);
}

TEST_F(PlayerTest, BusesAreSilentWithinTheirFade) {
    post("Long");
    post("Quiet");
    pass(0.06);
    pass(0.1);
    EXPECT_LT(level(440), 0.001f);
    post("Heard");
    pass(0.06);
    pass(0.1);
    EXPECT_GT(level(440), 0.25f);
}

TEST_F(PlayerTest, ObjectsAndParametersChangeTheVolume) {
    engine.registerObject(2, "");
    engine.setVolume(2, AllListeners, 0.5f);
    const uint32_t id = post("Loud", nullptr, 2);
    pass(0.1);
    EXPECT_NEAR(level(500), 0.15f, 0.01f);
    engine.setParameterOfPlaying("Speed", 50, id);
    pass(0.05);
    pass(0.1);
    EXPECT_NEAR(level(500), 0.075f, 0.01f);
}

TEST_F(PlayerTest, SwitchesChooseTheDeed) {
    post("Step");
    pass(0.1);
    EXPECT_GT(level(500), 0.2f);
    pass(1);
    engine.setSwitch("Ground", "Stone", 1);
    post("Step");
    pass(0.1);
    EXPECT_LT(level(500), 0.01f);
    EXPECT_GT(level(800), 0.2f);
}

TEST_F(PlayerTest, OneTuneAtATime) {
    struct Step {
        const char* event;
        float map, level;
    };
    const Step story[] = {
        {"On", 0.3f, 0},     // None was chosen yet.
        {"Level", 0, 0.3f},  // Fades over.
        {"Off", 0, 0},      {"NoTune", 0, 0}, {"Map", 0, 0},    {"Level", 0, 0},
        {"On", 0, 0.3f},    {"Map", 0.3f, 0}, {"Map", 0.3f, 0}, {"NoTune", 0, 0},
    };
    for (const Step& step : story) {
        post(step.event);
        pass(1.1);
        pass(0.2);
        EXPECT_NEAR(level(500), step.map, 0.02f) << step.event;
        EXPECT_NEAR(level(800), step.level, 0.02f) << step.event;
    }
}

TEST_F(PlayerTest, NoTimePassesWhileSuspended) {
    bool ended = false;
    post("Short", [&](const End&) { ended = true; });
    engine.suspend();
    pass(5);
    engine.wake();
    pass(0.1);
    EXPECT_FALSE(ended);
    pass(0.2);
    EXPECT_TRUE(ended);
}

TEST_F(PlayerTest, LeavingAndReturningMakesNoStep) {
    std::vector<float> all;
    Output::open()->listen([&](const float* stereo, size_t frames) {
        for (size_t i = 0; i < frames; ++i) all.push_back(stereo[2 * i]);
    });
    post("Long");
    pass(0.1005);
    engine.suspend();
    all.resize(all.size() + 100);  // what a paused device plays
    engine.wake();
    pass(0.1);
    EXPECT_GT(*std::max_element(all.end() - 1000, all.end()), 0.29f);
    for (size_t i = 1; i < all.size(); ++i) ASSERT_LT(std::abs(all[i] - all[i - 1]), 0.02f) << i;
}

TEST_F(PlayerTest, ManyLoudSoundsDoNotClip) {
    for (int i = 0; i < 20; ++i) post("Long");
    pass(0.5);
    for (const float sample : heard) ASSERT_LT(std::abs(sample), 1.0f);
}

TEST_F(PlayerTest, DamagedBanksAreRefused) {
    const std::string whole = smallBank();
    for (size_t size = 0; size < whole.size(); size += size < 1000 ? 1 : 997)
        EXPECT_EQ(engine.loadBank(whole.substr(0, size)), 0u) << size;
}

TEST(DeviceTest, PlaysAndEndsOnItsOwnTime) {
    setenv("SDL_AUDIODRIVER", "dummy", 1);
    Player engine;
    engine.start();
    engine.registerObject(1, "Listener");
    engine.setDefaultListener(1);
    engine.loadBank(smallBank());
    int ended = 0;
    const double start = base::clock::monotonicSeconds();
    engine.post(idOf("Short"), 1, End::EndOfEvent, [&](const End&) { ++ended; });
    while (!ended && base::clock::monotonicSeconds() < start + 100) {
        std::this_thread::sleep_for(std::chrono::milliseconds(5));
        engine.render();
    }
    EXPECT_EQ(ended, 1);
    EXPECT_GE(base::clock::monotonicSeconds(), start + 0.15);
}

TEST(DeviceTest, IsLookedForAgainWhenThePlayerReturns) {
    setenv("SDL_AUDIODRIVER", "none", 1);
    const auto output = Output::open();
    EXPECT_FALSE(SDL_WasInit(SDL_INIT_AUDIO));
    setenv("SDL_AUDIODRIVER", "dummy", 1);
    output->suspend();
    output->wake();
    EXPECT_TRUE(SDL_WasInit(SDL_INIT_AUDIO));
}

TEST(EventsTest, NamesTheFirstWrongLine) {
    const std::pair<const char*, const char*> cases[] = {
        {"event A play a.wav # fine\n\n  event A stop B 20\r\n", ""},
        {"event A\n", "line 1: expected: event NAME DEED"},
        {"\nevent A sing a.wav\n", "line 2: unknown deed \"sing\""},
        {"event A play a.wav pitch=2\n", "line 1: unknown option \"pitch=2\""},
        {"event A play a.wav switch=Ground\n", "line 1: unknown option \"switch=Ground\""},
        {"event A tune a.ogg b.ogg\n", "line 1: wrong number of names"},
    };
    for (const auto& [text, error] : cases) EXPECT_EQ(parseEvents(text).error, error) << text;
}

}  // namespace
}  // namespace sound
