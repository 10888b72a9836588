#include <random>

#include "ActivityLib/MagicCauldron/MagicCtlDetailPage.h"
#include "Classes/minigames/MiniGame.h"
#include "Support/Game/Living.h"

namespace {

using namespace actlib;
using Row = BottleRows::Row;

class Cauldron : public MiniGameTest {
protected:
    Cauldron() : MiniGameTest("magic_cauldron") {}

    MagicCtlDetailPage& page() { return static_cast<MagicCtlDetailPage&>(*game().detailPage); }
    Row order() { return page().getCorrectSort(); }
    /// So that no bottle stands right.
    Row turned(int by) {
        Row row = order();
        std::rotate(row.begin(), row.begin() + by, row.end());
        return row;
    }
    void place(const Row& colors) {
        for (const int color : colors) tapOnceThere("offered" + std::to_string(color) + "/take");
    }
    void attempt(const Row& colors) {
        place(colors);
        waitForInput();
    }
};

}  // namespace

TEST(BottleRows, KeepWhatStoodRightAndTrustNothingElse) {
    BottleRows rows{{{3, 7, 1, 5}}, {3, 1, 7, 5}, {1, 3, 5, 7}};
    rows.openNextRow();
    EXPECT_EQ(rows.current(), (Row{3, -1, -1, 5}));
    EXPECT_EQ(rows.containColor, (Row{1, 7}));
    EXPECT_TRUE(rows.fits(4));
    EXPECT_FALSE(rows.fits(3));
    for (const Row& bad : {Row{3, 1, 1, 5}, {3, 2, -1, 5}, {-1, -1, -1, 5}, {3, -1, -1}}) {
        rows.current() = bad;
        EXPECT_FALSE(rows.fits(4));
    }
}

TEST(BottleRows, StoredOnesComeBackWholeOrNotAtAll) {
    const std::vector<Row> rows{{1, -1, -1}, {2, 3, -1}};
    const std::string bytes = MagicUserData::serializeVector(rows);
    ASSERT_EQ(bytes.size(), 48u);
    EXPECT_EQ(MagicUserData::deserializeVector(bytes), rows);
    for (size_t cut = 0; cut < bytes.size(); ++cut)
        EXPECT_TRUE(MagicUserData::deserializeVector(bytes.substr(0, cut)).empty()) << cut;
    for (const size_t highByte : {7u, 15u})
        EXPECT_TRUE(MagicUserData::deserializeVector(std::string(bytes).replace(highByte, 1, "\xFF")).empty());
}

TEST_F(Cauldron, TheGuideLeadsToTheFirstStep) {
    start([&] {
        tapOnceThere("start");
        waitForInput();
        EXPECT_EQ(text("potions"), "5");
        const Row first = page().rows().containColor;
        attempt(first);
        for (int taps = 0; taps < 2; ++taps) {
            wait(1.2f);
            tap("onward");
        }
        for (const char* button : {"guideBar", "steps/close"}) tapOnceThere(button);
        wait(1.2f);
        tap("onward");
        attempt({first[2], first[1]});
        EXPECT_EQ(text("stepNumber") + ", " + text("potions"), "Step 2, 0");
        place({order()[0]});
        EXPECT_TRUE(waitFor("noPotions", 1));
        leave();
        EXPECT_EQ(coins(), 20);
        win();
        waitForMap();
        EXPECT_EQ(game().tokens(), 1);
    });
}

TEST_F(Cauldron, PotionsComeBackWithABottleAndWithARepeatedOrder) {
    start([&] {
        begin(10);
        place({order()[0]});
        EXPECT_EQ(game().tokens(), 9);
        wait(0.5f);
        tap("placed" + std::to_string(order()[0]) + "/take");
        EXPECT_EQ(game().tokens(), 10);
        wait(0.5f);
        attempt(turned(1));
        wait(1);
        attempt(turned(1));
        EXPECT_EQ(game().tokens(), 7);
        EXPECT_EQ(page().getOperates().size(), 2u);
    });
}

TEST_F(Cauldron, ABottlePickedWhileTheShelvesAreAwayLandsWhenTheyAreBack) {
    change(R"("step_1": {"cnt": "3")", R"("step_1": {"cnt": "5")");
    start([&] {
        begin(30);
        for (int by = 1; by <= 4; ++by) {
            wait(1);
            attempt(turned(by));
        }
        wait(1);
        engine::Steps().drag({60, 1200}, {60, 700}, 0.5f);
        wait(1.5f);
        place({order()[0]});
        EXPECT_EQ(game().tokens(), 10);
        waitForInput();
        EXPECT_EQ(game().tokens(), 9);
    });
}

TEST_F(Cauldron, AKillDuringATryLosesAndDoublesNothing) {
    change(R"("total": "12")", R"("total": "1")");
    start([&] { begin(10); });
    // The last bottle flies; the row is judged; it is poured.
    start([&] {
        reopen();
        wait(1);
        place(turned(1));
        kill();
    });
    for (const float seconds : {0.8f, 3.f, 7.5f})
        start([&] {
            reopen();
            wait(1);
            EXPECT_EQ(game().tokens(), 7) << seconds;
            place(order());
            wait(seconds);
            kill();
        });
    start([&] {
        waitForMap();
        EXPECT_EQ(coins(), 20 + 300 + 4);
    });
}

TEST_F(Cauldron, AGuideThatIsKilledBeginsAnew) {
    start([&] {
        tapOnceThere("start");
        waitForInput();
        attempt(page().rows().containColor);
        kill();
    });
    start([&] {
        reopen();
        ASSERT_EQ(page().getOperates(), (std::vector<Row>{{-1, -1, -1}}));
        const Row first = page().rows().containColor;
        attempt(first);
        EXPECT_EQ(text("guidePotions"), text("potions"));
        EXPECT_EQ(order(), (Row{first[0], first[2], first[1]}));
    });
}

TEST_F(Cauldron, WildTappingLosesNoPotionAndLeavesNoBottleDead) {
    change(R"("step_1": {"cnt": "3")", R"("step_1": {"cnt": "5")");
    start([&] {
        begin(200);
        std::mt19937 fingers(5);
        // The first place is never right, so that the step goes on.
        const int first = order()[0];
        for (int taps = 0; taps < 300; ++taps) {
            const int color = order()[fingers() % 5];
            const bool takesBack = fingers() % 4 == 0;
            const std::string bottle = (takesBack ? "placed" : "offered") + std::to_string(color) + "/take";
            if (sees(bottle) && (color != first || page().rows().nextSlot() > 0)) engine::Steps().tap(bottle);
            frames(int(fingers() % 6));
        }
        wait(3);
        waitForInput();
        wait(1);
        ASSERT_GT(page().getOperates().size(), 1u);
        ASSERT_TRUE(page().rows().fits(5));
        int spent = 0;
        for (BottleRows rows = page().rows(); !rows.operates.empty(); rows.operates.pop_back())
            spent += rows.cost() - int(std::ranges::count(rows.current(), BottleRows::Empty));
        EXPECT_EQ(game().tokens(), 200 - spent);

        for (const int color : page().rows().containColor)
            if (page().rows().isPlaced(color)) tap("placed" + std::to_string(color) + "/take");
        wait(1);
        Row rest = order();
        std::erase_if(rest, [&](int color) { return page().rows().isPlaced(color); });
        attempt(rest);
        EXPECT_EQ(text("stepNumber"), "Step 2");
    });
}

TEST_F(Cauldron, InTheListOnlyARewardThatIsToComeHasABubble) {
    start([&] {
        begin(3);
        wait(1);
        attempt(order());
        tap("rewards");
        wait(1);
        tap("step1/look");
        EXPECT_FALSE(waitFor("tip_text", 0.5f));
        tap("step3/look");
        EXPECT_TRUE(waitFor("tip_text", 0.5f));
    });
}

TEST_F(Cauldron, TwelveStepsAndTheChestPayAndLeaveNothingBehind) {
    start([&] {
        begin(60);
        leave();
        wait(2);
        const size_t living = lastingObjects();
        reopen();
        for (int step = 1; step <= 12; ++step) {
            wait(1.2f);
            attempt(order());
        }
        for (const char* button : {"leave", "trade", "claim"}) tapOnceThere(button);
        waitForMap();
        wait(3);
        EXPECT_EQ(coins(), 1860 + 5);
        EXPECT_FALSE(sees("magic_cauldron"));
        EXPECT_LE(lastingObjects(), living);
    });
}

TEST_F(Cauldron, WithoutItsShelfThePageClosesAndTheMapGoesOn) {
    change("cauldron/shelf", "nothing");
    start([&] {
        tapOnceThere("start");
        waitForMap();
        EXPECT_EQ(countLines("places on its shelves"), 1);
    });
}

TEST_F(Events, TheMiniGamesTakeTurns) {
    const auto beginsWith = [&](const char* event, const char* page) {
        start([&] {
            ASSERT_TRUE(waitFor("start")) << event;
            auto& game = static_cast<StepsRuntime&>(*ActivityManager::getInstance()->getSystem(event)->runtime);
            game.progress().setIsNewUser(false);
            tapOnceThere("start");
            EXPECT_TRUE(waitFor(page)) << event;
        });
    };
    open("moco_fortune");
    beginsWith("moco_fortune", "machine");
    switchOn({"moco_fortune", "magic_cauldron"});
    setDate("2026-03-09");
    beginsWith("magic_cauldron", "kitchen");
    setDate("2026-03-14");
    beginsWith("moco_fortune", "machine");
}
