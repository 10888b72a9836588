#include <gmock/gmock.h>

#include "Support/Scenes/Scenes.h"
#include "Support/Stage.h"
#include "base/Clock.h"
#include "drovik/services/VornAudio.h"
#include "engine/events/EventDispatcher.h"
#include "engine/stage/Director.h"
#include "engine/stage/Vibrator.h"
#include "engine/values/EngineConfig.h"
#include "host/Table.h"

using namespace drovik;
using testing::ElementsAre, testing::IsEmpty;

namespace {

using Heard = std::vector<std::string>;

/// Knows all callbacks but "nobody".
struct Owner : engine::Ref, VORNSelectorResolver {
    explicit Owner(Heard& heard) : heard(heard) {}
    MenuItemHandler onResolveVORNCCMenuItemSelector(Ref*, const std::string&) override { return {}; }
    ControlHandler onResolveVORNCCControlSelector(Ref*, const std::string&) override { return {}; }
    CallFuncHandler onResolveVORNCCCallFuncSelector(Ref*, const std::string& name) override {
        // An empty handler is how a resolver says that it doesn't know a name.
        if (name == "nobody") return {};
        return [this, name](engine::Node*) { heard.push_back(name); };
    }
    Heard& heard;
};

struct Sounds : vornprotocol::VornAudioImpl {
    explicit Sounds(Heard& heard) : heard(heard) {}
    void playAudio(const std::string& event) override { heard.push_back(event); }
    void playAudio(const std::string&, const std::string&) override {}
    void playAudio(const std::string& bank, const std::string& event, bool isForce,
                   const std::vector<vornprotocol::AudioParam>& params) override {
        // A forced sound is marked with "!", and parameters lose their fractions: "Gem.bnk:Pickup!
        // pitch=3".
        std::string line = bank + ":" + event + (isForce ? "!" : "");
        for (const auto& param : params) line += " " + param.name + "=" + std::to_string(int(param.value));
        heard.push_back(line);
    }
    void setEventVolume(const std::string&, const std::string& event, int volume) override {
        heard.push_back(event + " at " + std::to_string(volume));
    }
    Heard& heard;
};

struct EventsTest : tests::Stage {
    EventsTest() { vornprotocol::VornAudio::getInstance()->setAudioImpl(std::make_shared<Sounds>(heard)); }
    // These settings outlive a single test, so they are put back. The audio implementation refers
    // to heard and has to be let go before that field is destroyed.
    ~EventsTest() override {
        vornprotocol::VornAudio::getInstance()->setAudioImpl(nullptr);
        EngineConfig::setCCBAudioEnable(true);
        engine::Vibrator::get().setEnabled(false);
    }

    // The same scene name is written anew each time, so a second call opens another scene beside
    // the first.
    VORNAnimationManager* play(const char* events) {
        tests::writeScene(dataFolder(), "main", "CCNode\ntimeline go 1\n" + std::string(events));
        engine::Node* root = add(tests::openScene("main", owner.get()));
        VORNAnimationManager* player = VORNAnimationManager::fromNode(root);
        player->runAnimationsForSequenceNamedTweenDuration(
            "go", 0, [this](engine::Node*, AnimationCompleteType) { heard.push_back("end"); });
        return player;
    }

    Heard heard;
    engine::RefPtr<Owner> owner = engine::make<Owner>(heard);
};

}  // namespace

TEST_F(EventsTest, ComeAtTheirTimesAndBeforeTheEnd) {
    // The event is announced under the callback's name with a prefix, just before the callback
    // itself runs.
    engine::EventDispatcher::get().addCustomListener("__CCCallFuncSelector__late",
                                                     [&](engine::CustomEvent*) { heard.push_back("announced"); });
    // The checks fall at 0.15, 0.25, 0.65 and 1.05 s. By 0.65 the unknown "nobody" has passed
    // without a trace; the two calls at 0.7 keep the order of the file.
    play("  call 0.2 owner:a; 0.5 owner:nobody; 0.7 owner:b; 0.7 owner:c; 1 owner:late\n");
    seconds(0.15f);
    EXPECT_THAT(heard, IsEmpty());
    seconds(0.1f);
    EXPECT_THAT(heard, ElementsAre("a"));
    seconds(0.4f);
    EXPECT_THAT(heard, ElementsAre("a"));
    seconds(0.4f);
    EXPECT_THAT(heard, ElementsAre("a", "b", "c", "announced", "late", "end"));
}

TEST_F(EventsTest, AllComeInOneLongFrame) {
    play("  call 0 owner:a; 0.5 owner:b; 1 owner:c\n");
    frames();
    // The jump of 3 s is longer than the whole timeline, so one frame has to bring what is left,
    // in order and before the end.
    base::clock::advance(3);
    engine::Director::get().runFrame();
    EXPECT_THAT(heard, ElementsAre("a", "b", "c", "end"));
}

/// Many short waits add up to a little more than the timeline.
TEST_F(EventsTest, TheLastOneIsNotLostToRounding) {
    std::string calls = "  call 0 owner:x";
    for (int i = 1; i < 100; ++i) calls += "; " + std::to_string(float(i) / 100 + 0.0001f) + " owner:x";
    play((calls + "; 1 owner:last\n").c_str());
    seconds(1.1f);
    // There are 100 calls of "x", at indexes 0 to 99, then "last" at 100 and "end" at 101.
    ASSERT_EQ(heard.size(), 102u);
    EXPECT_EQ(heard[100], "last");
}

/// What lies behind the end of a timeline comes as long as no other one starts.
TEST_F(EventsTest, GiveWayToTheNextTimeline) {
    VORNAnimationManager* player = play("  call 1.5 owner:behind\n");
    seconds(1.6f);
    EXPECT_THAT(heard, ElementsAre("end", "behind"));
    // This run is replaced after 1.1 s and the next one is watched for 1 s, so neither gets to 1.5
    // s. Neither was given the callback, so no "end" is added either.
    player->runAnimations("go");
    seconds(1.1f);
    player->runAnimations("go");
    seconds(1);
    EXPECT_EQ(heard.size(), 2u);
}

TEST_F(EventsTest, SoundWhileScenesMay) {
    constexpr const char* Events = "  sound 0 ui/click.ogg\n  event 0 Gem.bnk:Pickup,force,pitch=3 60\n";
    play(Events);
    frames(2);
    // The file ending is dropped from the plain sound, and the volume is set before the event is
    // played.
    EXPECT_THAT(heard, ElementsAre("ui/click", "Pickup at 60", "Gem.bnk:Pickup! pitch=3"));
    heard.clear();
    EngineConfig::setCCBAudioEnable(false);
    play(Events);
    frames(2);
    EXPECT_THAT(heard, IsEmpty());
}

TEST_F(EventsTest, ShakeThePhoneWhileItMay) {
    constexpr const char* Phone = "org/engine/cpp/NativeUtils";
    host::table()->answer(Phone, "vibrate", [this](int a, int b) { heard.push_back(std::to_string(a + b)); });
    host::table()->answer(Phone, "playVibrationSequence", [this](std::string pattern) { heard.push_back(pattern); });
    // The switched off round comes first and must add nothing; otherwise the list would hold four
    // entries. The 60 is the sum of both arguments, 20 + 40.
    for (const bool enabled : {false, true}) {
        engine::Vibrator::get().setEnabled(enabled);
        play("  vibrate 0 20,40\n  pattern 0 \"10,20\"\n");
        frames(2);
    }
    EXPECT_THAT(heard, ElementsAre("60", "10,20"));
}
