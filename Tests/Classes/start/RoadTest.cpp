/*
 * Plays one player's first three levels by touch, leaves the third half done and starts the game
 * again to see what was kept. The steps build on each other: the level number, the count of
 * interstitials and the switches in the settings are checked against what the steps before have
 * left. The whole road is run once for each player group.
 */
#include "Support/Game/Game.h"
#include "base/SafeFile.h"

namespace {

/// The road of one player, with nothing but touches and time.
struct RoadTest : Game, testing::WithParamInterface<int> {
    RoadTest() { setGroup(GetParam()); }

    void learnAndWinTheFirstLevel() {
        wait(1);
        ASSERT_TRUE(sees("hand") || sees("trayHand"));
        const std::string firstWords = text("words/text");
        // A touch away from the hand must not move the lesson on, so the words have to stay the
        // same.
        tap({540, 1990});
        wait(0.5f);
        EXPECT_EQ(text("words/text"), firstWords);

        std::string before;
        for (int step = 1; step <= 6; ++step) {
            ASSERT_TRUE(waitFor("words"));
            EXPECT_NE(text("words/text"), before) << step;
            before = text("words/text");
            playOn(1);
            wait(1);
        }
        ASSERT_TRUE(waitFor("next"));
        EXPECT_EQ(text("count1"), "100");
        EXPECT_EQ(text("count2"), "10");
        wait(1);
        // With the level won, a touch near the top edge must leave the "next" button in place.
        tap({540, 40});
        wait(1);
        ASSERT_TRUE(sees("next"));
        tap("next");
        ASSERT_TRUE(waitFor("play"));
        EXPECT_EQ(text("play/number"), "2");
        EXPECT_EQ(countLines("interstitial Before"), 1);
        waitForJigsaw();
    }

    void winTheSecond() {
        tapOnceThere("play");
        wait(1);
        winLevel();
        EXPECT_EQ(text("play/number"), "3");
        EXPECT_EQ(countLines("interstitial Before"), 2);
    }

    void switchMusicAndVibrationOff() {
        tap("settings");
        // The second tap follows at once; the card must still be open a second later.
        tap("settings");
        wait(1);
        ASSERT_TRUE(sees("card/music/on"));
        tap("card/music");
        tap("card/shake");
        wait(0.3f);
        expectOnlySoundsOn();
        tap("card/close");
        wait(1);
        EXPECT_FALSE(sees("card"));
    }

    void expectOnlySoundsOn() {
        EXPECT_TRUE(!sees("card/music/on") && sees("card/sound/on") && !sees("card/shake/on"));
    }

    void leaveTheThirdHalfPlayed() {
        tap("play");
        wait(1);
        playOn(2);
        wait(2);
        // The half-played board goes into a file, because the second launch has to show exactly
        // these gems.
        base::replaceFile(folder() + "/gems", gems());
        tap("pause");
        tapOnceThere("home");
        ASSERT_TRUE(waitFor("play"));
        EXPECT_EQ(text("play/number"), "3");
        EXPECT_EQ(countLines("interstitial Before"), 2);
    }
};

TEST_P(RoadTest, FromTheFirstStartToTheThirdLevel) {
    start([this] {
        learnAndWinTheFirstLevel();
        // A failed ASSERT leaves just the helper it stands in, so without these checks the later
        // steps would run on from the wrong screen.
        if (!HasFatalFailure()) winTheSecond();
        if (!HasFatalFailure()) switchMusicAndVibrationOff();
        if (!HasFatalFailure()) leaveTheThirdHalfPlayed();
        EXPECT_EQ(countLines("errorDes"), 0) << "a script made a mistake";
    });
    if (HasFailure()) return;
    start([this] {
        EXPECT_FALSE(sees("play"));
        tapOnceThere("settings");
        EXPECT_EQ(text("play/number"), "3");
        wait(1);
        expectOnlySoundsOn();
        tap("card/close");
        wait(1);
        tap("play");
        tap({540, 210});  // The broom, which would empty the strip, lies under a hasty second tap.
        wait(1);
        EXPECT_EQ(gems(), base::readFile(folder() + "/gems"));
    });
}

INSTANTIATE_TEST_SUITE_P(Groups, RoadTest, testing::Values(27, 28), testing::PrintToStringParamName());

}  // namespace
