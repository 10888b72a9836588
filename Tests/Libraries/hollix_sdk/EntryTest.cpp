/*
 * Runs the SDK from its start through pauses, levels, update prompts and music, and checks the
 * order in which its parts take their turn. The SDK logs the name of each step under a few
 * headings; takeLines returns them joined by commas and empties the record, so a later check sees
 * just what came since. Shell stands in for the game and receives the SDK's callbacks. The clock
 * is moved by hand, which makes play time exact.
 */
#include <thread>

#include <gmock/gmock.h>

#include "Support/Sdk/Sdk.h"
#include "base/Clock.h"
#include "hollix_sdk/HolliXClass/Classes_Ad/AdUtils.h"
#include "hollix_sdk/HolliXClass/entry/HollixDelegate.h"
#include "hollix_sdk/HolliXClass/entry/HollixSdk.h"
#include "hollix_sdk/HolliXClass/entry/VornMusic.h"
#include "hollix_sdk/HolliXClass/hot_update/HotUpdateController.h"
#include "hollix_sdk/HolliXClass/player/HollixUserData.h"
#include "hollix_sdk/HolliXClass/statistics/reports/UserBehaviorData.h"

namespace {

using testing::HasSubstr;
using testing::Not;

// The steps of a start in their order, split where the start may have to wait for the player's
// consent. A step added to the start or moved within it has to be changed here too.
const std::string FirstHalf =
    "ad folder, hot update, clock, remote configuration, choice of ad file, ad timers, ad file, word to the host, "
    "language, count of launches, play time, ad worth, countries, retention, user record, install source, "
    "group for retention, ad switches";
const std::string SecondHalf =
    "ad front end, ad prices, new player, level type, timers, behaviour, analytics, server's configuration, event log, "
    "retention report, session, revenue, worth events, consent, music";

// The game's side of the SDK. The function that goes on after consent is kept and not called, so
// that a test decides when the player agrees, and how often.
struct Shell : HollixDelegate {
    std::string heard;
    std::function<void()> accept;

    void hollixInterstitialAdCallback(const std::string& text) override { heard += text; }
    void hollixInterstitialAdOpen() override {}
    void hollixInterstitialAdClose() override {}
    void bannerFirstShowCallback() override {}
    void showGDPRAcceptTip(const std::function<void()>& goOn) override { accept = goOn; }
    void attAuthorizationCallback(int status) override { heard += std::to_string(status); }
};

struct EntryTest : Sdk {
    Shell shell;

    static HollixSdk& sdk() { return *HollixSdk::getInstance(); }
    // Starts the SDK with this shell before the story, inside the same launch. The 27 comes back
    // as the user group.
    void started(const std::function<void()>& story) {
        launch([&] {
            sdk().init(&shell, 1, 27);
            story();
        });
    }
};

// ---- The start

TEST_F(EntryTest, TheStartGoesInOrder) {
    // These bidders don't need ads before consent, so both halves run in one go and the shell is
    // never asked.
    asset("ad.json", R"({"package": "org.example.gems", "ad": {"banners": {"bidders": {"admob": 1}}, "videos": {}}})");
    started([this] {
        EXPECT_EQ(takeLines("sdk start"), FirstHalf + ", " + SecondHalf);
        EXPECT_FALSE(shell.accept);
        EXPECT_EQ(sdk()._userGroup, 27);
        EXPECT_EQ(sdk()._adTestGroup, 0);
        EXPECT_EQ(HollixUserData::getInstance()->getCurLoginGameTimeSec(), Morning);
        // Becoming active reports the status 3 to the shell, which puts the first character into
        // heard.
        sdk().applicationDidBecomeActive();
        tell("nativeHollixInterstitialAdCallback", " closed");
        EXPECT_EQ(shell.heard, "3 closed");
    });
    // The second launch turns the ad SDK off. "ad front end" is then followed directly by "level
    // type", without ad prices and new player in between.
    asset("app.txt",
          "version=3\n[ad]\nisUseAdSdk=no\n[ab_test]\ngroup=5\n[init_sdk]\ntiktok=1\ntiktok_app_id=a\ntiktok_tt_app_id="
          "b");
    started([this] {
        EXPECT_THAT(takeLines("sdk start"), HasSubstr("ad front end, level type"));
        EXPECT_THAT(takeCalls(), HasSubstr("initTiktokSDK(a, b)"));
        EXPECT_EQ(sdk()._adTestGroup, 5);
        EXPECT_EQ(HollixUserData::getLoginGameNum(), 2);
    });
}

TEST_F(EntryTest, WhereAdsStartFirstTheRestWaitsForConsent) {
    asset("ad.json", R"({"package": "org.example.gems", "ad": {"videos": {"bidders": {"applovin": null}}}})");
    started([this] {
        EXPECT_EQ(takeLines("sdk start"), FirstHalf + ", ads before consent");
        // Agreeing twice must not run the second half twice: the steps logged have to match it
        // exactly once.
        for (int answers = 0; answers < 2; ++answers) shell.accept();
        EXPECT_EQ(takeLines("sdk start"), SecondHalf);
    });
    // The consent given before is remembered, so the start goes through without stopping. It also
    // has to manage without a delegate, as does the hook below.
    launch([this] {
        sdk().init(nullptr, 1, 27);
        EXPECT_THAT(takeLines("sdk start"), HasSubstr("ads before consent, ad front end"));
        sdk().applicationDidBecomeActive();
    });
}

// ---- Hooks

TEST_F(EntryTest, HooksGoInOrderAndAnAdIsNoPauseForAnalytics) {
    started([this] {
        sdk().applicationDidEnterBackground();
        EXPECT_EQ(takeLines("sdk background"),
                  "throttle, ads, user record, worth log, ad timers, play time, day, running level, behaviour, "
                  "level report, retention, analytics, event log");
        sdk().applicationWillEnterForeground();
        EXPECT_EQ(takeLines("sdk foreground"),
                  "analytics, ads, day, user record, worth log, play time, ad timers, retention, unsent conversions, "
                  "event log, hot update");
        // The program is already in front, so this call has no pause to end and must give
        // analytics nothing. Its lines are checked together with those of the pause for an ad.
        sdk().applicationWillEnterForeground();
        ad::AdUtils::shared()->setAdShowingVideo(true);
        sdk().applicationDidEnterBackground();
        sdk().applicationWillEnterForeground();
        EXPECT_THAT(takeLines("sdk background") + takeLines("sdk foreground"), Not(HasSubstr("analytics")));

        takeLines("sdk attempt");  // A first launch has started level 0.
        sdk().levelStart(3);
        EXPECT_EQ(takeLines("sdk attempt"), "timer, count of plays, day, new record, level report");
        sdk().levelEnd(3, 1);
        EXPECT_EQ(takeLines("sdk attempt"), "consent, level time, level report, play time, behaviour, day, timer");
    });
}

TEST_F(EntryTest, PlayTimeIsCountedOnceCappedAndNeverTakenAway) {
    started([this] {
        // Lets time pass, then sends the program to the background and back, and returns the total
        // play time in whole seconds.
        const auto playThenLeave = [](double seconds) {
            base::clock::jump(seconds);
            sdk().applicationDidEnterBackground();
            sdk().applicationWillEnterForeground();
            return HollixUserData::getGameTotalTimeSec();
        };
        base::clock::advance(10);
        sdk().levelStart(3);
        base::clock::advance(30);
        sdk().levelEnd(3, 1);
        // 10 seconds before the level, 30 in it and 3.5 after make 43.5, shown as 43. The half
        // second is carried on: with 1.5 more the total is 45, where adding whole seconds would
        // give 44.
        EXPECT_EQ(playThenLeave(3.5), 43);
        EXPECT_EQ(playThenLeave(1.5), 45);
        sdk().levelStart(3);
        // A clock set back by 1000 seconds in the middle of a level adds nothing and takes nothing
        // away.
        EXPECT_EQ(playThenLeave(-1000), 45);
        sdk().levelEnd(3, 2);
        // One stretch counts for at most 36000 seconds, so 50000 bring the total to 45 + 36000.
        EXPECT_EQ(playThenLeave(50000), 36045);
        EXPECT_EQ(HollixUserData::getInstance()->getCurPlayGameTimeSec(), 36045);
        // The 30 seconds of the first attempt are all there is, for the second had just the clock
        // set back. It still counts as a play.
        EXPECT_EQ(HollixUserData::getLevelTotalTimeSec(), 30);
        EXPECT_EQ(HollixUserData::getPlayNumForLevel(3), 2);
    });
}

TEST_F(EntryTest, TheShotsOfAnAttemptMakeOneText) {
    started([] {
        HollixUserData::setCurLevel(3);
        sdk().levelStart(3);
        for (int shot = 0; shot < 2; ++shot) {
            sdk().levelShootStart();
            sdk().levelShootEnd();
        }
        // Both shots stand in one text, numbered 1 and 2. Their second fields are left open by the
        // pattern.
        EXPECT_THAT(UserBehaviorData::getInstance()->getLevelInfoForShootStep(3, 1),
                    testing::MatchesRegex("1,[0-9]+,@10000,10000(,0){7},2,[0-9]+,@10000,10000(,0){7}@"));
    });
}

// ---- The prompt for an update

TEST_F(EntryTest, TheHotUpdateAsksForAPackageOrAMove) {
    started([this] {
        const auto prompt = [this](bool isForce, const char* url) {
            testing::internal::CaptureStdout();
            auto& observers = HXHotUpdate::HotUpdateController::getInstance()->askUpgradeTriggerObservers;
            // The question comes from another thread, and the frames afterwards let the main
            // thread act on it. Opening a web address shows up on the standard output, which is
            // captured around the call.
            std::thread([&] { observers({isForce, url}); }).join();
            frames();
            return testing::internal::GetCapturedStdout();
        };
        takeCalls();
        // Without an address the game's own package is offered. One that isn't a web address is
        // taken as the name of a package.
        prompt(true, "");
        prompt(false, "a.b");
        HollixFile::getInstance()->setMaxLevel(7);
        EXPECT_THAT(prompt(true, "http://example.org"),
                    HasSubstr(": user_id=" + HollixUserData::getRandomUUID() +
                              "&level=7&device_id=&app_version=1&timestamp=1800000000&user_group=27\n"));
        // The file replaces the built-in set of parameters. "level" is filled in with the 7 set
        // above and 2.9 is cut to 2, while the truth value and the "dynamic" under an unknown name
        // are left out.
        asset("safari_migration_config.json",
              R"({"migration_params": {"level": "dynamic", "a": "1", "b": 2.9, "c": true, "d": "dynamic"}})");
        EXPECT_THAT(prompt(true, "https://example.org"), HasSubstr(": a=1&b=2&level=7\n"));
        // Two calls for four prompts: the web addresses open no dialog.
        EXPECT_EQ(takeCalls(), "showUpdateGameDialog(org.example.gems, 1); showUpdateGameDialog(a.b, 0)");
    });
}

// ---- Music

struct Music : hollix::VornMusicDelegate {
    std::string heard;
    bool isMuted = false;

    void pauseGameMusic() override { heard += "pause "; }
    void resumeGameMusic() override { heard += "resume "; }
    bool isGameMuted() override { return isMuted; }
};

TEST_F(EntryTest, TheGamesMusicGivesWayToAdsAndOtherPrograms) {
    launch([this] {
        using hollix::VornMusic;
        // One step of the story: the state of the world, the event, and what the game's music and
        // the sound of ads should do. An empty text means that nothing may happen.
        struct Row {
            bool isOtherPlaying, isMuted;
            void (VornMusic::*event)();
            const char *music, *adSound;
        };
        Music music;
        VornMusic::getInstance()->setDelegate(&music);
        // The rows build on one another, so their order matters. When another program plays, the
        // game pauses once; the same event again does nothing, and the music resumes when the
        // other program stops. In the last row the game is muted, so it isn't resumed and the ad
        // sound stays as it was.
        for (const Row& row : {
                 Row{false, false, &VornMusic::onGameLaunch, "", "on"},
                 Row{false, true, &VornMusic::onGameLaunch, "", "off"},
                 Row{false, false, &VornMusic::onAdShowStart, "pause ", ""},
                 Row{false, false, &VornMusic::onAdShowClosed, "resume ", ""},
                 Row{false, true, &VornMusic::onAdShowClosed, "", ""},
                 Row{true, false, &VornMusic::onAdShowClosed, "pause ", ""},
                 Row{true, false, &VornMusic::onAppBecomeActive, "pause ", "off"},
                 Row{true, false, &VornMusic::onAppBecomeActive, "", ""},
                 Row{false, false, &VornMusic::onAppBecomeActive, "resume ", "on"},
                 Row{true, true, &VornMusic::onAppBecomeActive, "pause ", "off"},
                 Row{false, true, &VornMusic::onAppBecomeActive, "", ""},
             }) {
            answer("is3rdAppMusicPlaying", [=] { return row.isOtherPlaying; });
            music.isMuted = row.isMuted;
            (VornMusic::getInstance()->*row.event)();
            // Taking the text also empties it, so each row is judged by its own calls.
            EXPECT_EQ(std::exchange(music.heard, ""), row.music);
            EXPECT_EQ(takeLines("ad sound"), row.adSound);
        }
    });
}

}  // namespace
