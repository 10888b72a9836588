/*
 * Tests the bottle rows by themselves and then the whole cauldron game, played by taps. A bottle
 * laid in the open row takes a potion, and taking it off gives the potion back. Many tests
 * therefore count potions after they have closed the page, killed the game or tapped at random,
 * since none may get lost on the way. The page reveals the right order, so a test can lay a right
 * or a wrong row as it needs.
 */
#include <random>

#include "Classes/minigames/Cauldron.h"
#include "engine/events/EventDispatcher.h"

using namespace actlib;
using Row = BottleRows::Row;

TEST(BottleRows, KeepWhatStoodRightAndTrustNothingElse) {
    // Tried is 3 7 1 5, right is 3 1 7 5. So 3 and 5 stay where they are, while 1 and 7 are to be
    // placed again.
    BottleRows rows{{{3, 7, 1, 5}}, {3, 1, 7, 5}, {1, 3, 5, 7}};
    rows.openNextRow();
    EXPECT_EQ(rows.current(), (Row{3, -1, -1, 5}));
    EXPECT_EQ(rows.containColor, (Row{1, 7}));
    EXPECT_TRUE(rows.fits(4));
    EXPECT_FALSE(rows.fits(3));
    // In turn: colour 1 twice, a colour 2 that isn't in the game, the kept 3 gone, and a row that
    // is too short.
    for (const Row& bad : {Row{3, 1, 1, 5}, {3, 2, -1, 5}, {-1, -1, -1, 5}, {3, -1, -1}}) {
        rows.current() = bad;
        EXPECT_FALSE(rows.fits(4));
    }
}

TEST(BottleRows, StoredOnesComeBackWholeOrNotAtAll) {
    const std::vector<Row> rows{{1, -1, -1}, {2, 3, -1}};
    const std::string bytes = MagicUserData::serializeVector(rows);
    // That is an 8-byte count of rows, then for each row an 8-byte count and three 4-byte colours:
    // 8 + 2 * (8 + 12).
    ASSERT_EQ(bytes.size(), 48u);
    EXPECT_EQ(MagicUserData::deserializeVector(bytes), rows);
    // Even a cut right behind the first row gives nothing, not that one row.
    for (size_t cut = 0; cut < bytes.size(); ++cut)
        EXPECT_TRUE(MagicUserData::deserializeVector(bytes.substr(0, cut)).empty()) << cut;
    // These are the top bytes of the count of rows and of the first row's length. The size they
    // then claim is far beyond the bytes at hand.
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
        tapWithTwoFingers("guideBar");
        tapOnceThere("steps/close");
        wait(1.2f);
        tap("onward");
        // The first bottle stood right and stays, so just the other two are laid, swapped. 5
        // potions less 3 and less 2 leave 0.
        attempt({first[2], first[1]});
        EXPECT_EQ(text("stepNumber") + ", " + text("potions"), "Step 2, 0");
        // With no potion left, the next pick brings up the notice.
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
        // The same wrong row again is free: 10 - 3 = 7 after both tries, and there are still two
        // rows, the tried one and the open one.
        attempt(turned(1));
        EXPECT_EQ(game().tokens(), 7);
        EXPECT_EQ(page().getOperates().size(), 2u);
    });
}

TEST_F(Cauldron, ABottlePickedWhileTheShelvesAreAwayLandsWhenTheyAreBack) {
    change(R"("step_1": {"cnt": "3")", R"("step_1": {"cnt": "5")");
    start([&] {
        begin(30);
        // Four different wrong rows of five bottles cost 20 of the 30 potions. None of them
        // repeats another, which would be free.
        for (int by = 1; by <= 4; ++by) {
            wait(1);
            attempt(turned(by));
        }
        wait(1);
        engine::Steps().drag({60, 1200}, {60, 700}, 0.5f);
        wait(1.5f);
        // The pick is accepted while the shelves are away but paid for when the bottle lands: 10
        // potions right after the tap, 9 once the page takes input.
        place({order()[0]});
        EXPECT_EQ(game().tokens(), 10);
        waitForInput();
        EXPECT_EQ(game().tokens(), 9);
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
        // The row tried before the kill is gone, and a single empty one is open.
        ASSERT_EQ(page().getOperates(), (std::vector<Row>{{-1, -1, -1}}));
        const Row first = page().rows().containColor;
        attempt(first);
        EXPECT_EQ(text("guidePotions"), text("potions"));
        // The guide relies on this pattern: of the offered colours the first is right and the
        // other two are swapped.
        EXPECT_EQ(order(), (Row{first[0], first[2], first[1]}));
    });
}

TEST_F(Cauldron, WildTappingWithTwoFingersLosesNoPotionAndLeavesNoBottleDead) {
    change(R"("step_1": {"cnt": "3")", R"("step_1": {"cnt": "5")");
    start([&] {
        begin(200);
        // A fixed seed, so each run draws the same numbers and a failure can be repeated.
        std::mt19937 chance(11);
        auto& screen = engine::EventDispatcher::get();
        struct Finger {
            engine::Vec2 place;
            bool isDown = false;
        } fingers[2];
        for (int move = 0; move < 1500; ++move) {
            const int id = int(chance() % 2), color = order()[chance() % 5];
            const std::string bottle = (chance() % 4 == 0 ? "placed" : "offered") + std::to_string(color) + "/take";
            Finger& finger = fingers[id];
            // A finger that is down is lifted in this move; otherwise it may press a bottle. The
            // two fingers are chosen at random, so their presses overlap.
            if (std::exchange(finger.isDown, false)) {
                // The first place is never right, so no row may count as solved.
                const engine::Node* first = engine::Steps::find("offered" + std::to_string(order()[0]) + "/take");
                const bool wouldBeRight =
                    page().rows().nextSlot() == 0 && first && (placeOf(first) - finger.place).length() < 130;
                // The finger is cancelled when the right first bottle now lies near its place and
                // the first slot is open. What counts is where the bottle lies now, not which one
                // was pressed.
                wouldBeRight ? screen.touchCancelled(id) : screen.touchEnded(id, finger.place);
            } else if (sees(bottle) && color != page().rows().current()[0]) {
                finger = {placeOf(engine::Steps::find(bottle)), true};
                screen.touchBegan(id, finger.place);
            }
            frames(int(chance() % 3));
            ASSERT_NE(page().rows().current()[0], order()[0]) << move;
            ASSERT_EQ(step(), 1);
        }
        for (const int id : {0, 1}) screen.touchCancelled(id);
        wait(3);
        waitForInput();
        wait(1);
        ASSERT_GT(page().getOperates().size(), 1u);
        ASSERT_TRUE(page().rows().fits(5));
        int spent = 0;
        // Works on a copy and drops the last row each time, so that cost() and current() speak of
        // the row before, until all are added up.
        for (BottleRows rows = page().rows(); !rows.operates.empty(); rows.operates.pop_back())
            spent += rows.cost() - int(std::ranges::count(rows.current(), BottleRows::Empty));
        EXPECT_EQ(game().tokens(), 200 - spent);

        // Clears what the tapping left in the open row. The colours kept from earlier rows are not
        // in this list and stay.
        for (const int color : page().rows().containColor)
            if (page().rows().isPlaced(color)) tap("placed" + std::to_string(color) + "/take");
        wait(1);
        Row rest = order();
        // Only the colours that are not yet kept are laid, in their right order. If one of their
        // bottles no longer answered, step 2 would not come.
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
        // Step 1 has just been solved, so its reward is no longer to come, while that of step 3
        // is.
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
        wait(30);  // what the game makes once, some time after its start, is there then
        // Counted after the page has been open once, so that whatever a first opening leaves for
        // good isn't taken for a leak at the end.
        const auto first = living();
        reopen();
        for (int step = 1; step <= 12; ++step) {
            wait(1.2f);
            // Read afresh for each step, as the right order belongs to the step that is open.
            attempt(order());
        }
        for (const char* button : {"leave", "trade", "claim"}) tapOnceThere(button);
        waitForMap();
        wait(1);
        EXPECT_EQ(coins(), 1860 + 5);
        EXPECT_FALSE(sees("magic_cauldron"));
        expectNoMoreThan(first);
    });
}

TEST_F(Cauldron, WithoutItsShelfThePageClosesAndTheMapGoesOn) {
    // The page then looks for a part that doesn't exist. It has to close by itself and write one
    // line about it.
    change("cauldron/shelf", "nothing");
    start([&] {
        tapOnceThere("start");
        waitForMap();
        EXPECT_EQ(countLines("places on its shelves"), 1);
    });
}

TEST_F(Events, TheMiniGamesTakeTurns) {
    const auto beginsWith = [&](const char* event, const char* page, bool hasGuide) {
        start([&] {
            ASSERT_TRUE(waitFor("start")) << event;
            auto& game = static_cast<StepsRuntime&>(*ActivityManager::getInstance()->getSystem(event)->runtime);
            // Exactly one of the two icons is on the map.
            EXPECT_NE(sees("moco_fortune"), sees("magic_cauldron"));
            tapOnceThere("start");
            EXPECT_TRUE(waitFor(page)) << event;
            EXPECT_EQ(waitFor("speech", 2), hasGuide) << event;
            // The player now counts as knowing this game, which is why the third call expects no
            // guide.
            game.progress().setIsNewUser(false);
            game.progress().someResourcesGot(-game.tokens());  // else its round would wait for the player
        });
    };
    open("moco_fortune");
    switchOn({"moco_fortune", "magic_cauldron"});
    beginsWith("moco_fortune", "machine", true);
    setDate("2026-03-09");
    beginsWith("magic_cauldron", "kitchen", true);
    // Five days after the cauldron's turn the other game is on again.
    setDate("2026-03-14");
    beginsWith("moco_fortune", "machine", false);
}

TEST_F(Cauldron, ClosedAtAnyFrameOfATryTheStepKeepsItsPotions) {
    start([&] {
        begin(10);
        wait(1);
        // The same bottle is laid in even rounds and taken off in odd ones, and the page closes
        // one frame later each time. So 9 or 10 tokens are left, but always 10 potions with the
        // one in the row.
        for (int frame = 0; frame < 24; ++frame) {
            const std::string color = std::to_string(order()[0]);
            tap((page().rows().isPlaced(order()[0]) ? "placed" : "offered") + color + "/take");
            frames(frame);
            leave();
            reopen();
            wait(0.8f);
            ASSERT_EQ(std::pair(game().tokens(), potions()), std::pair(9 + frame % 2, 10)) << frame;
        }
        place(turned(1));
        // Leaves while the full row is still being judged, tapping again until the page has
        // closed.
        for (int taps = 0; taps < 100 && game().detailPage; ++taps) engine::Steps().tap("leave");
        reopen();
        // The wrong row stays paid, 10 - 3 = 7. Solving the step takes 3 more and leaves the 4
        // below.
        EXPECT_EQ(potions(), 7);
        solveStep();
        EXPECT_EQ(std::pair(step(), game().tokens()), std::pair(2, 4));
    });
}

TEST_F(Cauldron, WhenTheTimeIsOverLeavingAsksFirst) {
    start([&] {
        begin(5);
        day(3);
        hour();
        // After the end of the time, leaving asks first. Whoever stays can still solve the step
        // and get its 20 coins.
        for (const char* button : {"leave", "stay"}) tapOnceThere(button);
        solveStep();
        wait(1);
        for (const char* button : {"leave", "forfeit"}) tapOnceThere(button);
        waitForMap();
        EXPECT_EQ(coins(), 20);
        EXPECT_FALSE(sees("magic_cauldron"));
    });
}
