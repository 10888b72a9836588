/*
 * Plays the game by touches and checks which ads come, at what moment, and what the player gets
 * for them. The steps of PlayerTest are one continuous story: each begins on the screen, with the
 * level and the loaded ads, that the step before has left, so their order can't be changed.
 * Moments are measured with secondsUntil, which moves the game frame by frame, and takeAdCalls
 * hands out the networks' calls since the last time it was asked. The tests after the long story
 * begin at later levels and look at single rules.
 */
#include "Classes/ads/AdsGame.h"
#include "Support/Game/NextTap.h"
#include "base/Clock.h"
#include "deruvo/flow/GameDirector.h"
#include "features/DailySignInActivityDelegateImpl.h"
#include "hollix_sdk/HolliXClass/player/HollixFile.h"
#include "hollix_sdk/HolliXClass/statistics/tables/HollixAdStatistics.h"
#include "sdk/hollixSDKObj.h"

using testing::Contains;
using testing::ElementsAre;

namespace {

/// One new player, with nothing but touches and time.
struct PlayerTest : AdsGame {
    // The moments and the order of ads expected below are those that hold without ad_rule.json.
    PlayerTest() { leaveOut({"ad_rule.json"}); }

    // Must come first: it measures from the start of the launch to the registration, and from
    // there to each call of the first cycle.
    void seeTheFirstCycle() {
        const double begun = base::clock::monotonicSeconds();
        secondsUntil("init banner-low");
        const double registered = base::clock::monotonicSeconds();
        EXPECT_NEAR(registered - begun, 10, ThreeFrames);
        // Besides counting the units, this takes their lines away, so that each check in the loop
        // below sees one call alone.
        EXPECT_EQ(takeAdCalls().size(), 11u);

        // Seconds after the registration. The requests are 0.6 s apart; the notice to the losing
        // bidder at 9.0 falls between two of them, and the winner is loaded last.
        const std::pair<float, const char*> expected[] = {
            {5.6, "preload banner-mid"},           {6.2, "preload inter-mid"},         {6.8, "preload video-mid"},
            {7.4, "bidQueryPrice video-bid-a"},    {8.0, "bidQueryPrice video-bid-b"}, {8.6, "preload banner-high"},
            {9.0, "bidNotifyLoss video-bid-b 14"}, {9.2, "preload inter-high"},        {9.8, "preload video-high"},
            {10.4, "preload video-bid-a"},
        };
        for (const auto& [time, call] : expected) {
            secondsUntil(call);
            EXPECT_NEAR(base::clock::monotonicSeconds() - registered, time, ThreeFrames) << call;
            // Fails as well when some other call has come in between.
            EXPECT_THAT(takeAdCalls(), ElementsAre(call));
        }
        wait(2);
    }

    void doubleTheFirstReward() {
        playOn();
        ASSERT_TRUE(waitFor("double"));
        wait(2);
        // Drops the calls made so far, so that only those caused by the tap are compared.
        takeAdCalls();
        tap("double");
        ASSERT_TRUE(waitFor("host_card/cross", 0.2f));
        EXPECT_THAT(takeAdCalls(), ElementsAre("bidNotifyWin video-bid-a 12", "show video-bid-a"));
        EXPECT_EQ(text("host_card/unit"), "video-bid-a · 14.00");
        // The button lies behind the ad and must not get this tap. The next one hits the ad itself
        // and counts as its one click.
        tap("next");
        tap("host_card/picture");
        wait(4);
        // Four seconds aren't enough to earn the reward, so there is still the cross and no
        // Collect.
        EXPECT_TRUE(sees("host_card/cross") && !sees("host_card/Collect"));
        EXPECT_EQ(countLines("interstitial Before"), 0) << "The tap has reached the game.";
        EXPECT_EQ(countLines("ANA_kAdClick"), 1);

        watchVideo();
        // The tip is what a player sees who gets no reward, as in the next step.
        EXPECT_FALSE(waitFor("tip", 3));
        // Twice the 100 and 10 that leaveTheSecondVideoEarly gets for an undoubled win.
        EXPECT_EQ(text("count1") + " " + text("count2"), "200 20");
        EXPECT_EQ(HollixAdStatistics::getInstance()->queryAdShowCount(ad::AdShowType::Video), 1);
        EXPECT_EQ(HollixAdStatistics::getInstance()->getHistoryMaxPriceOfAdShow(ad::AdShowType::Video), 14);
        continueToTheMap();
    }

    // Closing the video after 2 s brings the tip and leaves the reward as it was.
    void leaveTheSecondVideoEarly() {
        enterLevel();
        playOn();
        tapOnceThere("double");
        wait(2);
        tap("host_card/cross");
        EXPECT_TRUE(waitFor("tip", 1));
        wait(3);
        EXPECT_EQ(text("count1") + " " + text("count2"), "100 10");
        EXPECT_FALSE(sees("host_banner"));
        continueToTheMap();
    }

    void seeTheBanner() {
        ASSERT_TRUE(waitFor("host_banner", 50));
        EXPECT_EQ(text("host_banner/unit"), "banner-high");
        // The first wait only reaches the beginning of a period; from there the next show must be
        // a full 30 s away.
        secondsUntil("show banner-high", 31);
        EXPECT_NEAR(secondsUntil("show banner-high", 31), 30, ThreeFrames);
        wait(1);
        tap("host_banner");
        frames(3);
        EXPECT_EQ(HollixFile::getInstance()->getTotalBannerAdClickNum(), 1);
    }

    void seeAnInterstitial() {
        enterLevel();
        playOn();
        tapOnceThere("next");
        ASSERT_TRUE(waitFor("host_card"));
        EXPECT_EQ(text("host_card/unit"), "inter-high");
        // The cross is still missing after 1.8 s and must take the tap after 2.1 s.
        wait(1.8f);
        EXPECT_FALSE(sees("host_card/cross"));
        wait(0.3f);
        tap("host_card/cross");
        ASSERT_TRUE(waitFor("play"));
        // Closing the card leads on to the map, and the banner must be in sight there.
        EXPECT_TRUE(!sees("host_card") && sees("host_banner"));
        wait(1);
        waitForJigsaw();
    }

    void earnABroom() {
        enterLevel();
        // Uses up the brooms until the button carries the film sign. Ten tries keep a game that
        // never shows it from running on for ever.
        for (int tries = 0; tries < 10 && !sees("broomButton/film"); ++tries) {
            playOn(2);
            wait(1);
            tap("broomButton");
            tap("broomButton");
            wait(3);
            EXPECT_FALSE(sees("host_card")) << "Only one who has seen that none is left asks for a video.";
        }
        ASSERT_TRUE(sees("broomButton/film"));
        // With the sign in sight a single tap opens the video, and watching it to the end brings
        // one broom.
        tap("broomButton");
        watchVideo();
        wait(1);
        EXPECT_EQ(text("broomButton/count"), "1");

        wait(31);  // both gaps are over
        tap("pause");
        tapOnceThere("home");
        ASSERT_TRUE(waitFor("play"));
        // Leaving a level through the pause brings no interstitial, even when enough time has
        // passed for one.
        EXPECT_FALSE(waitFor("host_card", 1));
    }

    void enterLevel() {
        tapOnceThere("play");
        wait(2);
    }

    void continueToTheMap() {
        tapOnceThere("next");
        ASSERT_TRUE(waitFor("play"));
        // On the way back to the map from these early levels no interstitial may come.
        EXPECT_FALSE(waitFor("host_card", 1));
        waitForJigsaw();
    }
};

TEST_F(PlayerTest, WatchesVideosAndSeesBannerAndInterstitial) {
    start([this] {
        for (const auto step :
             {&PlayerTest::seeTheFirstCycle, &PlayerTest::doubleTheFirstReward, &PlayerTest::leaveTheSecondVideoEarly,
              &PlayerTest::seeTheBanner, &PlayerTest::seeAnInterstitial, &PlayerTest::earnABroom})
            if (!HasFatalFailure()) (this->*step)();
    });
    // The second launch looks for the broom earned in the first, which means nothing if that one
    // failed.
    if (HasFailure()) return;
    start([this] {
        enterLevel();
        EXPECT_EQ(text("broomButton/count"), "1");
    });
}

// Each answer is collected in a list and taken out by std::exchange, so a callback that came twice
// would show as a second element.
TEST_F(PlayerTest, TheCalendarHearsOnceOfEachVideo) {
    beginAt(2);
    start([this] {
        dsi_activity::DailySignInActivityDelegateImpl calendar;
        std::vector<bool> heard;
        const auto ask = [&] { calendar.tryShowAdToStartChallenge([&](bool watched) { heard.push_back(watched); }); };
        // No ad is loaded yet, so the answer must be false, and waiting until ads are there must
        // not add another.
        ask();
        waitForAds();
        EXPECT_THAT(std::exchange(heard, {}), ElementsAre(false));

        ask();
        wait(1);
        // The second request is refused while the first video is running, and the first one's
        // answer is still open.
        ask();
        EXPECT_THAT(std::exchange(heard, {}), ElementsAre(false)) << "One at a time.";
        watchVideo();
        EXPECT_THAT(std::exchange(heard, {}), ElementsAre(true));

        // A video closed after a second is answered with false, as if there had been none.
        ask();
        wait(1);
        tap("host_card/cross");
        wait(1);
        EXPECT_THAT(heard, ElementsAre(false));
    });
}

TEST_F(PlayerTest, NoTimeChallengeRunsBehindAVideo) {
    beginAt(19);
    start([this] {
        waitForAds();
        enterLevel();
        auto& game = *Vellora::GameDirector::create()->getController();
        // Which cell holds a time challenge isn't known here, so each is tried until the countdown
        // is in sight.
        for (int cell = 0; cell < Vellora::getBoardOf(game.getModel())->getBoardCellCount() && !sees("left"); ++cell)
            game.tryStartChallenge(cell);
        wait(2.5f);
        const int before = std::stoi(text("left"));

        hollixSDKObj::getInstance()->showVideo("PropVideo", nullptr, nullptr);
        // More than ten seconds pass behind the video, yet the countdown must stand where it was
        // and then go on by 2 in 2 s.
        wait(10);
        watchVideo();
        EXPECT_EQ(std::stoi(text("left")), before);
        wait(2);
        EXPECT_EQ(std::stoi(text("left")), before - 2);
    });
}

TEST_F(PlayerTest, ComesBackToNoInterstitialAndTheBannerGoesOn) {
    beginAt(5);
    start([this] {
        waitForAds();
        ASSERT_TRUE(sees("host_banner"));
        // Coming back after 100 s must neither open an interstitial nor end the banner's round of
        // shows.
        stayAway(100);
        EXPECT_FALSE(waitFor("host_card", 2));
        EXPECT_EQ(countLines("ad: interstitial"), 0);
        // secondsUntil gives infinity when nothing comes, so this also fails if the banner has
        // stopped.
        EXPECT_LT(secondsUntil("show banner-high", 31), 31);
        EXPECT_TRUE(sees("host_banner"));
    });
}

}  // namespace
