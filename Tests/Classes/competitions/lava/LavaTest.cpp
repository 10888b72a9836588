#include <set>

#include "ActivityLib/Lava/LavaCtlRuntime.h"
#include "ActivityLib/Lava/LavaPace.h"
#include "Classes/competitions/Competitions.h"
#include "engine/nodes/Scene.h"
#include "engine/stage/Director.h"
#include "vorn_utils/QCore/scenes/NodeHelpers.h"

using namespace actlib;

TEST(LavaPace, TheFieldThinsOutByThePlayersSpeed) {
    const struct {
        LavaStep step;
        int fewest, most;
    } cases[] = {
        {{1, 79, 99}, 15, 18},  {{1, 80, 99}, 20, 34},        {{1, 120, 99}, 50, 69},       {{1, 300, 99}, 60, 79},
        {{2, 119, 40}, 20, 20}, {{2, 119, 15}, 15, 15},       {{2, 119, 10}, 9, 10},        {{3, 120, 40}, 28, 28},
        {{4, 300, 40}, 32, 32}, {{4, 300, 9}, 9, 9},          {{5, 0, 30}, 15, 15},         {{5, 0, 10}, 9, 10},
        {{6, 0, 4}, 4, 4},      {{7, 0, 3, true, 299}, 2, 3}, {{7, 0, 3, true, 300}, 0, 3}, {{7, 0, 0, true, 1}, 0, 0},
    };
    for (const auto& [step, fewest, most] : cases) {
        std::set<int> drawn;
        for (int i = 0; i < 2000; ++i) drawn.insert(drawFollowers(step));
        EXPECT_EQ(std::pair(*drawn.begin(), *drawn.rbegin()), std::pair(fewest, most))
            << step.stage << ", " << step.field;
    }
}

class LavaTest : public Competitions {
protected:
    LavaCtlRuntime& lava() { return static_cast<LavaCtlRuntime&>(runtime()); }
    LavaTest() { enter("lava_treasure"); }

    std::vector<engine::Node*> figures() {
        std::vector<engine::Node*> all;
        vornutils::iterateNode(engine::Director::get().getRunningScene(), [&](engine::Node* node) {
            if (node->getName().ends_with("figure")) all.push_back(node);
        });
        return all;
    }
    std::string firstToMove() {
        std::map<engine::Node*, engine::Vec2> places;
        for (engine::Node* figure : figures()) places[figure] = figure->getPosition();
        for (int frame = 0; frame < 300; ++frame, frames())
            for (const auto& [figure, place] : places)
                if (figure->getPosition() != place) return figure->getName();
        return "nobody";
    }
    void setOut() {
        press("start");
        press("found");
        EXPECT_EQ(figures().size(), 15u);
        EXPECT_EQ(text("stage"), "0/7");
        EXPECT_EQ(text("players"), "100/100");
        press("close");
        waitForMap();
    }
};

TEST_F(LavaTest, SevenWinsShareThePrizeAlsoAfterAKill) {
    start([&] {
        setOut();
        for (const int landed : {12, 10, 8, 6, 4, 2}) {
            hour();
            win();
            ASSERT_TRUE(waitFor("own_figure"));
            EXPECT_EQ(firstToMove(), "own_figure");
            wait(3.5f);
            if (landed == 12) {
                EXPECT_GE(std::stoi(text("players")), 61);
                EXPECT_LE(std::stoi(text("players")), 80);
            }
            EXPECT_EQ(lava().race().getBotsShowedLastTime(), landed);
            press("onward");
            waitForMap();
        }
        hour();
        win();
        ASSERT_TRUE(waitFor("claim"));
        kill();
    });
    start([&] {
        ASSERT_TRUE(waitFor("claim"));
        const int winners = lava().countBotsFrom(7) + 1;
        EXPECT_TRUE(winners >= 7 && winners <= 11) << winners;
        wait(1);
        tap("claim");
        tap("claim");
        waitForMap();
        EXPECT_EQ(coins(), 10'000 / winners);
        EXPECT_FALSE(sees("lava_treasure/open"));
        day();
        win();
        EXPECT_TRUE(waitFor("start"));
    });
}

TEST_F(LavaTest, AFallIsWatchedAndCooledDown) {
    start([&] {
        setOut();
        lose();
        press("close");
        EXPECT_TRUE(sees("players"));
        wait(4);
        press("close");
        waitForMap();
    });
    start([&] {
        waitForMap();
        EXPECT_TRUE(text("lava_treasure/text").starts_with("00:29")) << text("lava_treasure/text");
        openPage();
        press("cool");
        hour();
        win();
        EXPECT_TRUE(waitFor("start"));
    });
}

TEST_F(LavaTest, OfflineItLeavesWithItsCycle) {
    start([&] { setOut(); });
    goOffline("2026-03-06");
    start([&] {
        lose();
        ASSERT_TRUE(waitFor("own_figure"));
        wait(4);
        press("close");
        waitForMap();
        EXPECT_FALSE(sees("lava_treasure/open"));
    });
    start([&] {
        waitForMap();
        EXPECT_FALSE(sees("lava_treasure/open"));
    });
}

class SmallLava : public LavaTest, public testing::WithParamInterface<int> {};
INSTANTIATE_TEST_SUITE_P(Players, SmallLava, testing::Values(1, 6));

TEST_P(SmallLava, NoMoreMoveThanStandThere) {
    const int players = GetParam();
    change(R"("playersCnt": "100")", R"("playersCnt": ")" + std::to_string(players) + '"');
    start([&] {
        join();
        lose();
        ASSERT_TRUE(waitFor("own_figure"));
        EXPECT_EQ(int(figures().size()), players);
        const engine::Node& body = *engine::Steps::find("own_figure/body");
        EXPECT_GT(body.getScale(), 0);
        wait(4);
        EXPECT_EQ(body.getScale(), 0) << "The player hasn't melted.";
        press("close");
        hour();
        win();
        join();
        for (int level = 1; level < 7; ++level) {
            win();
            ASSERT_TRUE(waitFor("own_figure"));
            const int standing = int(figures().size());
            press("onward");
            EXPECT_LE(lava().race().getBotsShowedLastTime(), standing);
            EXPECT_LE(standing, players);
        }
        win();
        press("claim");
        waitForMap();
        EXPECT_EQ(coins(), 10'000 / (lava().countBotsFrom(7) + 1));
    });
}

TEST_F(LavaTest, EachOpeningCatchesUpOneStage) {
    start([&] {
        setOut();
        win();
        win();
        for (const int stage : {1, 2, 2}) {
            if (stage > 1) openPage();
            ASSERT_TRUE(waitFor("own_figure"));
            wait(4);
            EXPECT_EQ(lava().race().getProgressUpdated(), stage);
            press("close");
        }
        expectNothingLeftBy([&] { visitPage(); }, 4);
    });
}
