#include "ActivityLib/Bots/ALCtlBots.h"
#include "ActivityLib/Rewards/CtlRewardProcessV1.h"
#include "ActivityLib/SpaceMission/SpaceMCtlRuntime.h"
#include "Classes/competitions/Competitions.h"
#include "engine/nodes/Node.h"

class SpaceRaceTest : public Competitions {
protected:
    SpaceRaceTest() { enter("space_mission"); }
    int stage() { return static_cast<actlib::SpaceMCtlRuntime&>(runtime()).stage(); }
    float height() { return engine::Steps::find("track1/rocket")->getPositionY(); }
    /// A start that ends before the player has seen the page of the won stage.
    void winStageUnseen() {
        start([&] {
            join();
            winQuietly(2);
            win();
            kill();
        });
    }
    /// On a later visit than that of the win.
    void claimFirstStage() {
        waitForMap();
        openPage();
        press("track1/prize");
        press("claim");
        press("start");
        EXPECT_EQ(stage(), 2);
    }
};

TEST_F(SpaceRaceTest, AWonStagePaysOnceAlsoAfterAKill) {
    winStageUnseen();
    start([&] {
        ASSERT_TRUE(waitFor("track1/prize")) << "The page that nobody has seen doesn't open.";
        kill();
    });
    start([&] {
        claimFirstStage();
        EXPECT_TRUE(sees("track4"));
        EXPECT_FALSE(sees("track5"));
        press("close");
        waitForMap();
        EXPECT_EQ(coins(), 50);
    });
}

TEST_F(SpaceRaceTest, ATieGoesToThePlayer) {
    start([&] {
        join();
        winQuietly(2);
        runtime().bots->getBotsData().front().progress = {{0, 3}};
        win();
        ASSERT_TRUE(waitFor("close"));
        tap("close");  // before the rocket starts, so the prize waits
        claimFirstStage();
        press("close");
        EXPECT_EQ(coins(), 50);
    });
}

TEST_F(SpaceRaceTest, WithADateBeforeItsStartAndNoServerAWonStagePaysOnce) {
    winStageUnseen();
    goOffline("2026-03-01");
    start([&] {
        press("track1/prize");
        press("claim");
        for (int visit = 0; visit < 2; ++visit) {
            press("close");
            waitForMap();
            openPage();
        }
        EXPECT_EQ(coins(), 50);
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

TEST_F(SpaceRaceTest, ARaceWonAfterItsCycleMakesWayForTodays) {
    start([&] {
        join();
        winQuietly(2);
        win();
        ASSERT_TRUE(waitFor("track1/prize"));
        day();
        press("track1/prize");
        press("claim");
        ASSERT_TRUE(waitFor("start"));
        EXPECT_EQ(coins(), 50);
        EXPECT_EQ(stage(), 1);
        press("close");
        waitForMap();
        EXPECT_TRUE(sees("space_mission/open"));
        win();
        wait(0.2f);
        EXPECT_FALSE(sees("mask")) << "The map waits for a page that it has shown.";
    });
}

TEST_F(SpaceRaceTest, OfflineAWonRaceIsTheLastOfACycleThatIsOver) {
    winStageUnseen();
    goOffline("2026-03-05");
    start([&] {
        press("track1/prize");
        press("claim");
        waitForMap();
        EXPECT_EQ(coins(), 50);
        EXPECT_FALSE(sees("space_mission/open"));
    });
}

TEST_F(SpaceRaceTest, ALossSinksTheRocketAndALostStageIsOfferedAgainUntilTheNextDay) {
    start([&] {
        join();
        winQuietly(2);
        win();
        ASSERT_TRUE(waitFor("track1/prize"));
        wait(1);
        EXPECT_EQ(engine::Steps::find("track1/body")->getScale(), 0) << "The rocket has not left.";
        press("close");
        press("claim");
        join();

        winQuietly(2);
        tapOnceThere("space_mission/open");
        wait(0.5f);
        const float pad = height();
        wait(3);
        EXPECT_GT(height(), pad + 100);
        EXPECT_EQ(text("track1/count"), "2");
        press("close");
        lose();
        tapOnceThere("space_mission/open");
        std::string counts;
        for (int frame = 0; frame < 240; ++frame, frames())
            if (sees("track1/count") && !counts.ends_with(text("track1/count"))) counts += text("track1/count");
        EXPECT_EQ(counts, "21");
        EXPECT_FALSE(sees("track1/scoreboard"));
        EXPECT_NEAR(height(), pad, 1);
        press("help");
        press("start");
        press("close");
        tapOnceThere("space_mission/open");
        for (int frame = 0; frame < 150; ++frame, frames()) ASSERT_NEAR(height(), pad, 1);
        press("close");

        hour(3);
        win();
        press("close");
        EXPECT_TRUE(waitFor("start"));
        EXPECT_EQ(stage(), 2);
        EXPECT_EQ(coins(), 50);
        press("close");
    });
    setDate("2026-03-05");
    start([&] {
        clickThrough();
        EXPECT_EQ(text("space_mission/text"), "START");
        EXPECT_EQ(stage(), 1);
    });
}

TEST_F(SpaceRaceTest, AnOfferThatWaitedOvernightMakesWayForTodaysRace) {
    setDate("2026-03-02");
    start([&] {
        press("close");
        waitForMap();
        day();
        win();
        day();
        waitForMap();
        EXPECT_EQ(text("space_mission/text"), "START");
    });
}

TEST_F(SpaceRaceTest, ItsHandOutPaysEachItemOnceWhateverTheSlots) {
    const struct {
        actlib::RewardList items;
        int slots;
    } cases[] = {
        {{{"coin", "1"}}, 1},
        {{{"coin", "1"}, {"reward_double", "1h30m"}}, 2},
        {{{"coin", "1"}, {"reward_double", "1h30m"}}, 0},
        {actlib::RewardList(9, {"coin", "1"}), 8},
    };
    start([&] {
        join();
        for (const auto& [items, slots] : cases) {
            const int coinsBefore = coins(), timeBefore = doubleTime();
            int ends = 0;
            auto* handOut = actlib::CtlRewardProcessV1::create();
            handOut->setDelegate(runtime().delegate);
            handOut->setCBWhileFinished([&] { ++ends; });
            handOut->initWith(
                "space/rewards", runtime().conf->withPictures(items),
                [slots = slots](actlib::Page* page) { page->setCoderDataVar("P-奖励物个数", std::to_string(slots)); });
            wait(0.5f);
            EXPECT_EQ(text("number2"), slots == 2 ? "1h30m" : slots == 8 ? "1" : "");
            tap("claim");
            tap("claim");
            waitForMap();
            wait(1);
            const int paid = int(std::ranges::count(items, actlib::RewardList::value_type("coin", "1")));
            EXPECT_EQ(std::pair(coins() - coinsBefore, ends), std::pair(paid, 1));
            EXPECT_NEAR(doubleTime() - timeBefore, (int(items.size()) - paid) * 5400, 20);
        }
        expectNothingLeftBy([&] { visitPage(); }, 4);
    });
}
