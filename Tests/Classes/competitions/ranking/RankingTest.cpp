#include "ActivityLib/Bots/Opponents.h"
#include "ActivityLib/PickParty/CtlListItem4Bots.h"
#include "Classes/competitions/Competitions.h"
#include "base/Clock.h"
#include "engine/nodes/Node.h"

using namespace actlib;

using RankingTest = Competitions;

TEST(RankingRow, ANameIsCutBetweenCharacters) {
    EXPECT_EQ(shortName("Bartholomews"), "Bartholome");
    EXPECT_EQ(shortName("蘑菇采摘者"), "蘑菇采");
    EXPECT_EQ(shortName("Al"), "Al");
}

TEST_F(RankingTest, TheFirstPickerIsPaidOnce) {
    enter("picking_party");
    start([&] {
        join();
        for (const int mushrooms : {41, 92, 160}) {
            winQuietly(1);
            EXPECT_EQ(score(), mushrooms);
        }
        leadTheField();
        hour(2);
        win();
        kill();
    });
    start([&] {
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
        wait(2);
        ASSERT_TRUE(MetaGameController::getInstance()->isMetaGameStarted());
        MetaGameController::getInstance()->quitMetaGame(false);
        wait(2);
        waitForMap();
        visitPage();
        expectWorkingMap();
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

        press("own_row/reward");
        EXPECT_TRUE(sees("tip_body"));
        hour(2);
        ASSERT_TRUE(waitFor("settle"));
        wait(0.5f);
        EXPECT_FALSE(sees("tip_body")) << "the list is another one";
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

TEST_F(RankingTest, IconAndListShowTheSamePlaceAsTheOthersGoOn) {
    enter("manor_cup");
    start([&] {
        join();
        winQuietly(3);
        std::set<std::string> places;
        for (const int hours : {0, 10, 20}) {
            hour(hours);
            wait(1.1f);
            const std::string onIcon = text("manor_cup/number");
            openPage();
            EXPECT_EQ(text("own_row/place"), onIcon);
            places.insert(onIcon);
            press("close");
        }
        EXPECT_GT(places.size(), 1u);
    });
}

TEST_F(RankingTest, RowsSlideInAndTheSettlementPinsNone) {
    enter("manor_cup");
    start([&] {
        join();
        hour(30);
        tapOnceThere("manor_cup/open");
        wait(0.1f);
        const engine::Node* row = engine::Steps::find("row");
        ASSERT_TRUE(row);
        const float outside = row->getPositionX();
        wait(1.5f);
        EXPECT_LT(row->getPositionX(), outside - 400);
        ASSERT_TRUE(sees("own_row"));
        hour(20);
        ASSERT_TRUE(waitFor("settle"));
        wait(1);
        EXPECT_FALSE(sees("own_row"));
    });
}

TEST_F(RankingTest, PartyAndCupKeepTheirScoresApart) {
    setAsset("manor_cup.json", R"({"global": {"name": "manor_cup", "activeLv": "1", "res2collect": "cup",
        "durationCycle": "3d", "durationRound": "2d", "playersCnt": "50", "resStrategy": "byLv:1"},
        "resources": {"entry": "cup/icon", "tokenAnim": "cup/token"}})");
    enter("picking_party");
    switchOn({"picking_party", "manor_cup"});
    const auto expectScores = [&] {
        const ALBaseRuntime& cup = *ActivityManager::getInstance()->getSystem("manor_cup")->runtime;
        EXPECT_EQ(std::pair(score(), cup.userData->getCntResourcesGot()), std::pair(160, 4));
        EXPECT_EQ(std::pair(opponentsOf(runtime()).size(), opponentsOf(cup).size()), std::pair(size_t(14), size_t(49)));
    };
    start([&] {
        join();
        winQuietly(3);
        expectScores();
    });
    start([&] {
        waitForMap();
        expectScores();
    });
}

TEST_F(RankingTest, ARankedRoundEndsWhenItsPageHasGoneMissing) {
    enter("picking_party");
    start([&] {
        join();
        leadTheField();
        hour(2);
        openPage();
        ASSERT_TRUE(waitFor("settle"));
    });
    leaveOut({"party/page.drovik"});
    start([&] {
        if (!waitFor("claim", 5)) openPage();
        press("claim");
        waitForMap();
        EXPECT_EQ(coins(), 200);
        EXPECT_FALSE(runtime().roundIsValid());
        EXPECT_FALSE(sees("picking_party/open"));
    });
}
