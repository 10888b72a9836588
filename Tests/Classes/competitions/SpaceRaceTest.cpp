#include "ActivityLib/SpaceMission/SpaceMCtlRuntime.h"
#include "Competitions.h"

class SpaceRaceTest : public Competitions {
protected:
    SpaceRaceTest() { enter("space_mission"); }
    int stage() { return static_cast<actlib::SpaceMCtlRuntime&>(runtime()).stage(); }
};

TEST_F(SpaceRaceTest, AWonStagePaysOnceAlsoAfterAKill) {
    start([&] {
        join();
        winQuietly(2);
        win();
        ASSERT_TRUE(waitFor("track1/prize"));
        kill();
    });
    start([&] {
        waitForMap();
        openPage();
        press("track1/prize");
        press("claim");
        press("start");
        EXPECT_EQ(stage(), 2);
        EXPECT_TRUE(sees("track4"));
        EXPECT_FALSE(sees("track5"));
        press("close");
        waitForMap();
        EXPECT_EQ(coins(), 50);
    });
}

TEST_F(SpaceRaceTest, ALossSinksTheRocketAndALostRaceIsOfferedAgain) {
    start([&] {
        join();
        winQuietly(2);
        openPage();
        wait(2);
        EXPECT_EQ(text("track1/count"), "2");
        press("close");
        lose();
        waitForMap();
        openPage();
        wait(3);
        EXPECT_FALSE(sees("track1/scoreboard"));
        press("help");
        press("start");
        press("close");

        hour(3);
        win();
        press("close");
        EXPECT_TRUE(waitFor("start"));
        EXPECT_EQ(stage(), 1);
        EXPECT_EQ(coins(), 0);
    });
}

TEST_F(SpaceRaceTest, TheSecondStagesBoxPaysOnceForTwoTaps) {
    start([&] {
        ASSERT_TRUE(waitFor("start"));
        static_cast<actlib::SpaceMCtlRuntime&>(runtime()).race().setStageIdx(2);
        join();
        runtime().userData->someResourcesGot(4);
        win();
        press("track1/prize");
        ASSERT_TRUE(waitFor("claim"));
        wait(1);
        tap("claim");
        tap("claim");
        press("start");
        press("close");
        waitForMap();
        EXPECT_EQ(coins(), 100);
        EXPECT_NEAR(doubleTime(), 15 * 60, 20);
        EXPECT_EQ(stage(), 3);
    });
}
