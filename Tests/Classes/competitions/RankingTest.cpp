#include "ActivityLib/Bots/Opponents.h"
#include "ActivityLib/Darts/DartsCtlRuntime.h"
#include "ActivityLib/PickParty/CtlListItem4Bots.h"
#include "Competitions.h"
#include "Support/Game/Living.h"
#include "base/Clock.h"
#include "engine/nodes/Node.h"

using namespace actlib;

class RankingTest : public Competitions {
protected:
    void leadTheField() { runtime().userData->someResourcesGot(1'000'000); }
    int ratio() { return static_cast<DartsCtlRuntime&>(runtime()).darts().getCurrentMagRatio(); }
};

TEST(RankingRow, ANameIsCutBetweenCharacters) {
    EXPECT_EQ(shortName("Bartholomews"), "Bartholome");
    EXPECT_EQ(shortName("蘑菇采摘者"), "蘑菇采");
    EXPECT_EQ(shortName("Al"), "Al");
}

TEST_F(RankingTest, TheFirstPickerIsPaidOnce) {
    enter("picking_party");
    start([&] {
        join();
        winQuietly(3);
        EXPECT_EQ(score(), 160);
        leadTheField();
        openPage();
        hour(2);
        ASSERT_TRUE(waitFor("settle"));
        EXPECT_EQ(text("board/rank"), "Rank 1");
        wait(1);
        tap("settle");
        tap("settle");
        press("claim");
        waitForMap();
        EXPECT_EQ(coins(), 200);
        EXPECT_NEAR(doubleTime(), 3600, 20);
        EXPECT_FALSE(sees("picking_party/open"));
        day();
        win();
        EXPECT_TRUE(waitFor("start"));
    });
}

TEST_F(RankingTest, AKillAfterTheSettlementLosesNothing) {
    enter("picking_party");
    start([&] {
        join();
        leadTheField();
        hour(2);
        openPage();
        tapOnceThere("settle");
        kill();
    });
    for (int again = 0; again < 2; ++again)
        start([&] {
            waitForMap();
            EXPECT_EQ(coins(), 200);
        });
}

TEST_F(RankingTest, APlayerFarDownIsPinnedAndTheHelpLeadsToTheLevel) {
    enter("manor_cup");
    start([&] {
        join();
        hour(30);
        openPage();
        EXPECT_TRUE(sees("own_row"));
        press("help");
        press("start");
        EXPECT_EQ(runtime().detailPage, nullptr);
    });
}

TEST_F(RankingTest, NothingIsSettledOffline) {
    enter("picking_party");
    start([&] {
        join();
        hour(2);
        setHost("network", "off");
        openPage();
        wait(4);
        EXPECT_FALSE(sees("row"));
        EXPECT_FALSE(runtime().userData->isRankConfirmed());
    });
}

TEST_F(RankingTest, DartsClimbTheRatiosAndFillTheTrail) {
    enter("darts");
    start([&] {
        join();
        winQuietly(3);
        EXPECT_EQ(score(), 6);
        EXPECT_EQ(ratio(), 5);
        openPage();
        wait(4);
        EXPECT_EQ(text("trail/count"), "3/6");
        press("close");
        press("claim");
        waitForMap();
        EXPECT_EQ(coins(), 20);

        lose();
        waitForMap();
        EXPECT_EQ(ratio(), 1);
        winQuietly(5);
        EXPECT_EQ(score(), 22);
        day(2);
        openPage();
        EXPECT_FALSE(sees("settle"));  // the bar still moves
        press("settle");
        press("claim");
        wait(3);
        EXPECT_EQ(coins(), 160);
    });
}

TEST_F(RankingTest, ABasketOpensItsBubbleAndADragClosesIt) {
    enter("picking_party");
    start([&] {
        press("start");
        wait(1);
        const size_t atRest = lastingObjects();
        press("own_row/reward");
        const size_t withBubble = lastingObjects();
        EXPECT_GT(withBubble, atRest);
        EXPECT_EQ(engine::Steps().drag("own_row", {0, -100}), "");
        wait(2);
        EXPECT_LT(lastingObjects(), withBubble);
    });
}

TEST_F(RankingTest, TheCupStartsWithAWinWhenItsPageWasClosed) {
    enter("manor_cup");
    start([&] {
        press("close");
        waitForMap();
        EXPECT_FALSE(runtime().roundIsValid());
        win();
        wait(4);
        EXPECT_TRUE(runtime().roundIsValid());
    });
}

TEST_F(RankingTest, ThePinnedRowGoesHomeWhenItsPlaceIsInSight) {
    enter("picking_party");
    start([&] {
        join();
        base::clock::jump(50 * 60);
        openPage();
        wait(1);
        ASSERT_TRUE(sees("own_row"));
        const engine::Node* row = engine::Steps::find("own_row");
        const engine::Node* pinnedIn = row->getParent();
        for (int i = 0; i < 3; ++i) EXPECT_EQ(engine::Steps().drag({540, 800}, {540, 1400}), "");
        wait(2);
        EXPECT_NE(row->getParent(), pinnedIn);
        EXPECT_TRUE(sees("own_row"));
    });
}
