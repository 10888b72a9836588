/*
 * Checks how the game comes up: the resolution chosen for a screen, the order and the effects of
 * the start steps, saving on the way to the background, and which folder a picture is read from.
 * The resolution test is a plain table and launches nothing; the others launch the game through
 * start and look at it from inside the story they pass. What has to be in place earlier goes into
 * beginAt or beforeLaunch, so these come before start.
 */
#include "Support/Game/Game.h"
#include "daily_sign_in/DailySignInActivity.h"
#include "engine/events/EventDispatcher.h"
#include "engine/files/Files.h"
#include "engine/files/Settings.h"
#include "engine/scheduler/Scheduler.h"
#include "engine/stage/Director.h"
#include "engine/stage/Vibrator.h"
#include "engine/values/EngineConfig.h"
#include "hollix_sdk/HolliXClass/Classes_Ad/AdUtils.h"
#include "hollix_sdk/HolliXClass/entry/VornMusic.h"
#include "host/Table.h"
#include "start/AppDelegate.h"
#include "system/WareloomSystem.h"

namespace {

using engine::Files;
using engine::ResolutionPolicy;
using engine::Size;

TEST(DesignResolutionTest, TheDesignFitsIntoTheSafeArea) {
    struct Row {
        Size visible, safe, design;
        ResolutionPolicy policy;
    };
    for (const Row& row : {
             // The design is 1080 / 2080 = 0.519 wide for its height. The screen here has 1080 /
             // 2400 = 0.45, which is narrower, so the width is fixed; 1200 / 1920 = 0.625 is
             // wider, so the height is. With a safe height of 0.9 the third row still has 1080 /
             // 2160 = 0.5 and keeps the width, but the fourth has 1080 / 1980 = 0.545: there the
             // height is fixed and grows to 2080 / 0.9 = 2311.1, so that the safe part keeps 2080.
             Row{{1080, 2400}, {1, 1}, {1080, 2080}, ResolutionPolicy::FixedWidth},
             Row{{1200, 1920}, {1, 1}, {1080, 2080}, ResolutionPolicy::FixedHeight},
             Row{{1080, 2400}, {1, 0.9f}, {1080, 2080}, ResolutionPolicy::FixedWidth},
             Row{{1080, 2200}, {1, 0.9f}, {1080, 2311.1f}, ResolutionPolicy::FixedHeight},
         }) {
        const auto [size, policy] = DesignResolution::forScreen(row.visible, row.safe);
        EXPECT_NEAR(size.width, row.design.width, 0.1f);
        EXPECT_NEAR(size.height, row.design.height, 0.1f);
        EXPECT_EQ(policy, row.policy);
    }
}

struct StartTest : Game {
    // Lines keep the order of the log, whatever the order of the tags. The colon belongs to the
    // match, so "ad" does not take a line that merely begins with these letters.
    std::vector<std::string> linesOf(const std::vector<std::string>& tags) const {
        std::vector<std::string> found;
        for (const std::string& line : lines())
            for (const std::string& tag : tags)
                if (line.starts_with(tag + ": ")) found.push_back(line);
        return found;
    }

    /// A folder of the host with a picture that the game has, too.
    std::string makeFolder(const std::string& name) {
        const std::string path = folder() + "/" + name + "/";
        // The picture's content is the folder's name, so found() tells which folder was searched
        // first.
        Files::get().write(path + "0.png", name);
        return path;
    }
    static void announce(const std::string& key, const std::string& path) {
        host::entries().ask(host::NativeUtils, "addAssetPath", key, path);
        // A pass of zero seconds runs what the call may have left to the scheduler, without moving
        // the game's time on.
        engine::Scheduler::get().update(0);
    }
    static std::string found() { return Files::get().readText("0.png"); }
};

TEST_F(StartTest, EverythingComesUpInOrder) {
    start([this] {
        // The whole list is compared, so a step that is missing, doubled or out of turn fails, and
        // so does an extra line under one of the three tags.
        const std::vector<std::string> expected = {
            "start: behaviour trees",
            "start: engine switches",
            "start: player's data",
            "start: settings of the group",
            "start: touch",
            "start: vibration",
            "start: ads",
            "ad: on",
            "start: SDK and sound",
            "sdk: start in group 27, 27",
            "sdk: level 0 started in group 27",
            "start: statistics",
            "sdk: level -1 started in group 27",
            "sdk: level -1 finished in group 27",
            "start: side features",
            "start: stories",
            "start: folders of the host",
            "start: first screen",
        };
        EXPECT_EQ(linesOf({"start", "sdk", "ad"}), expected);
    });
}

TEST_F(StartTest, EachStepHasItsEffect) {
    beginAt(2);
    // Switched off beforehand, so that the two fingers counted below prove that the start switches
    // it on.
    beforeLaunch([] { engine::EventDispatcher::get().setMultipleTouchEnabled(false); });
    start([this] {
        EXPECT_TRUE(EngineConfig::getAutoAddSingleImage2Cache() && EngineConfig::isCCBParticleUseEmitrate() &&
                    EngineConfig::getParticleVisibleReset() && EngineConfig::isAndroidMp3ReplaceOgg());
        EXPECT_EQ(EngineConfig::getDefaultEmptyPic(), "0.png");
        EXPECT_TRUE(engine::Vibrator::get().isEnabled());
        EXPECT_TRUE(hollix::VornMusic::getInstance()->getDelegate());
        EXPECT_TRUE(ad::AdUtils::shared()->_skipResumeInterstitial);
        EXPECT_EQ(dsi_activity::ActivityConfig::iconDrovikFile, "每日挑战模块_活动入口.drovik");

        settle();
        frames();
        int fingers = 0;
        auto* listener = engine::TouchListener::create();
        // The count is at least 1 after the increment, so the listener accepts both touches.
        listener->onTouchBegan = [&](auto*, auto*) { return ++fingers > 0; };
        engine::EventDispatcher::get().addListener(listener, -1);
        engine::Steps().pinch({540, 1000}, 100, 200);
        // The callback holds a reference to the local counter and must be gone before the story
        // returns.
        engine::EventDispatcher::get().removeListener(listener);
        EXPECT_EQ(fingers, 2);
    });
}

TEST_F(StartTest, InTheBackgroundEverythingIsSavedAndStandsStill) {
    beginAt(2);
    start([this] {
        ASSERT_TRUE(waitFor("play"));
        WL::WareloomSystem::getInstance()->getUserData()->setCoin(70);
        engine::Application::get()->enterBackground();
        // No frame runs between entering the background and this look, so the save has to be done
        // when enterBackground returns.
        EXPECT_NE(engine::Settings::get().getText("wareloom_user_data_20240223180211").find("\"a4\":70"),
                  std::string::npos);
        EXPECT_FALSE(engine::Director::get().isAnimating());
        engine::Application::get()->enterForeground();
        tapOnceThere("play");
        EXPECT_TRUE(waitFor("pause"));
    });
}

TEST_F(StartTest, FoldersOfTheHostGoBeforeTheGamesOwn) {
    beforeLaunch([this] {
        // Two folders share the key "a", and the one under "b" wins at launch. A folder announced
        // in the running game goes before it.
        announce("b", makeFolder("second"));
        announce("a", makeFolder("first"));
        announce("a", makeFolder("ignored"));
    });
    start([this] {
        EXPECT_EQ(found(), "second");
        announce("a", makeFolder("later"));
        EXPECT_EQ(found(), "later");
    });
    // Without this the second launch would announce the three folders again; now "later" can come
    // only from what the first launch left behind.
    beforeLaunch(nullptr);
    start([] { EXPECT_EQ(found(), "later"); });
}

}  // namespace
