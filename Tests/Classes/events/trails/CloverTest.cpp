#include "ActivityLib/CloverTreasure/CTDelegateImpl.h"
#include "ActivityLib/CloverTreasure/CloverTreasureSystem.h"
#include "ActivityLib/Rewards/Amounts.h"
#include "Trails.h"
#include "engine/nodes/Scene.h"
#include "engine/stage/Director.h"
#include "hollix_sdk/HolliXClass/player/HollixFile.h"
#include "puzzle/MetaGameController.h"

namespace {

using namespace actlib;

class Clover : public Trails {
protected:
    Clover() { open("clover_treasure"); }

    engine::RefPtr<CTDelegateImpl> _inner = engine::make<CTDelegateImpl>();

    std::string bar() { return text("clover_treasure/count"); }
    void winAndRest() {
        win();
        waitForMap();
    }
    void playUpToLevelTen() {
        claim();
        EXPECT_EQ(coins(), 20);
        EXPECT_EQ(bar(), "2/20");
        winAndRest();
        EXPECT_EQ(bar(), "2/20");
        winAndRest();
        EXPECT_EQ(bar(), "13/20");
        win();
        claim();
        EXPECT_EQ(coins(), 50);
        EXPECT_EQ(bar(), "6/30");
    }

    /// Steps of 5, 0, 4 and 5 units, or the first of them; step n pays n coins.
    engine::RefPtr<CloverTreasureSystem> embedded(const std::string& name, int total = 4) {
        const std::string file = write(name + std::to_string(total), R"({
            "global": {"name": ")" + name + R"(", "embeded": "1", "durationCycle": "1h", "durationRound": "1h"},
            "steps": {"total": ")" + std::to_string(total) + R"(",
                "step_1": {"cnt": "5", "reward": "coin", "reward_cnt": "1"},
                "step_2": {"cnt": "0", "reward": "coin", "reward_cnt": "2"},
                "step_3": {"cnt": "4", "reward": "box", "reward_content": "coin:3,life:1h"},
                "step_4": {"cnt": "5", "reward": "coin", "reward_cnt": "4"}},
            "resources": {"entry": "clover/entry", "rewards": {"coin": {"sp": "reward_coin.png", "plist": "events/ui.plist"},
                "box": {"sp": "reward_box.png", "plist": "events/ui.plist"}},
                "collectResPng": "clover_gem.png", "collectResPlist": "events/ui.plist"}})");
        auto trail = engine::RefPtr<CloverTreasureSystem>::adopt(CloverTreasureSystem::create(file));
        trail->setDelegate(_inner.get());
        return trail;
    }
};

TEST_F(Clover, WonLevelsFillStepAfterStep) {
    start([&] {
        playUpToLevelTen();
        win();
        ASSERT_TRUE(waitFor("claim"));
        wait(1);
        EXPECT_EQ(text("slot1/amount") + " " + text("slot2/amount"), "90 15m");
        claim();
        EXPECT_EQ(coins(), 140);
        EXPECT_GT(doubleTime(), 14 * 60);
        EXPECT_EQ(bar(), "13/80");
        winAndRest();
        EXPECT_EQ(bar(), "73/80");
    });
}

TEST_F(Clover, NoKillBetweenTheWinAndTheClaimLosesOrDoublesAStep) {
    const Kills kills(folder());
    start([&] {
        playUpToLevelTen();
        win();
        kills.during([&] { claim(); });
    });
    int copies = 0;
    kills.afterEach([&] {
        start([&, isAtSettlement = copies++ == 0] {
            if (isAtSettlement || waitFor("claim", 3)) claim();
            waitForMap();
            EXPECT_EQ(coins(), 140);
            EXPECT_NEAR(doubleTime(), 890, 10);
            EXPECT_EQ(bar(), "13/80");
        });
    });
}

TEST_F(Clover, TheRoundOfAnEarlyVersionBecomesItsCycle) {
    start([&] {
        claim();
        for (const int firstVersion : {41, 42}) {
            setHost("version", std::to_string(firstVersion));
            HollixFile::getInstance()->saveFirstVersionCode();
            const auto trail = embedded("version" + std::to_string(firstVersion));
            ALBaseUserData& data = *trail->runtime->userData;
            const int begun = int(serverTime()) - 600;
            data.activate(begun);
            trail->init(false);
            EXPECT_EQ(data.getTSCycleStarted() == begun, firstVersion == 41);
        }
    });
}

TEST_F(Clover, ASkippedFlightSetsTheBarAtOnce) {
    start([&] {
        claim();
        win();
        win();
        wait(1);
        lose();
        EXPECT_EQ(bar(), "13/20");
        waitForMap();
        EXPECT_FALSE(sees("twice"));
    });
}

TEST_F(Clover, ThePageTellsOfRewardsAndEndsARoundThatIsOver) {
    start([&] {
        claim();
        expectNothingStays([&] {
            openPage("clover_treasure");
            closePage();
        });
        openPage("clover_treasure");
        EXPECT_TRUE(sees("step_2/current"));
        EXPECT_FALSE(sees("step_3/current"));
        tap("step_1/tell");
        EXPECT_FALSE(waitFor("tip_body", 0.5f));
        tap("step_4/tell");
        EXPECT_TRUE(waitFor("tip_body", 0.5f));
        drag({540, 1300}, {540, 700});
        EXPECT_FALSE(sees("tip_body"));
        EXPECT_TRUE(sees("step_6"));
        EXPECT_GT(heightOf("step_6"), heightOf("step_5"));
        closePage();

        day(4);
        openPage("clover_treasure");
        closePage();
        EXPECT_FALSE(sees("clover_treasure"));
        winAndRest();
        EXPECT_EQ(bar(), "0/10") << "The next one has been due since the day after the end.";
    });
}

TEST_F(Clover, ThePageGoesBeforeTheLevelThatItStarts) {
    start([&] {
        claim();
        openPage("clover_treasure");
        tap("go");
        wait(2);
        EXPECT_TRUE(MetaGameController::getInstance()->isMetaGameStarted());
        EXPECT_FALSE(event("clover_treasure").runtime->detailPage);
    });
}

TEST_F(Clover, PaysWithoutItsScenes) {
    loseScenes("clover_treasure.json", {"clover/entry", "clover/token", "events/rewards"});
    start([&] {
        waitForMap();
        for (int i = 0; i < 3; ++i) winAndRest();
        EXPECT_EQ(coins(), 50);
    });
}

TEST_F(Clover, UnitsCarryOverUntilTheTrailIsWon) {
    struct Case {
        std::vector<int> units;
        int step, progress;
        std::string rewards;
    };
    const Case cases[] = {
        {{0, -3}, 1, 0, ""},
        {{3, 1}, 1, 4, ""},
        {{5}, 2, 0, "coin:1"},
        {{5, 1}, 3, 1, "coin:3"},
        {{3, 10}, 4, 4, "coin:6,life:1h"},
        {{99}, 4, 5, "coin:10,life:1h"},
        {{14, 1, 7}, 4, 5, "coin:10,life:1h"},
    };
    start([&] {
        claim();
        for (const Case& each : cases) {
            const auto trail = embedded("case" + std::to_string(&each - cases));
            for (const int units : each.units) trail->updateProgress(units);
            EXPECT_EQ(trail->getCurrectStepIdx(), each.step);
            EXPECT_EQ(trail->getPercentInCurStep(), each.progress);
            EXPECT_EQ(writeRewards(trail->takeRewards()), each.rewards);
        }

        embedded("shrunk")->updateProgress(10);
        const auto shrunk = embedded("shrunk", 1);
        EXPECT_FALSE(shrunk->updateProgress(1));
        EXPECT_EQ(shrunk->getCurrectStepIdx(), 1);
        EXPECT_TRUE(shrunk->runtime->userData->isWon());
    });
}

TEST_F(Clover, EmbeddedItFillsForItsHostAndAlwaysCallsBack) {
    start([&] {
        claim();
        const auto trail = embedded("inner");
        trail->startANewRound();
        trail->addEntryInto(engine::Director::get().getRunningScene());
        int calls = 0;
        const std::tuple<int, const char*, bool> fills[] = {
            {7, "2/4", false}, {2, "0/5", false}, {20, "5/5", true}, {1, "5/5", true}};
        for (const auto& [units, shown, glows] : fills) {
            trail->resCollected(units, [&] { ++calls; });
            wait(3);
            EXPECT_EQ(text("inner/count"), shown);
            EXPECT_EQ(engine::Steps::find("inner/glow")->getOpacity() > 0, glows) << shown;
        }
        EXPECT_EQ(calls, 4);
        EXPECT_FALSE(trail->isActive());
        EXPECT_EQ(writeRewards(trail->takeRewards()), "coin:10,life:1h");

        trail->endARound();
        wait(1);
        trail->startANewRound();
        EXPECT_EQ(text("inner/count"), "0/5");
        trail->removeEntry();
        EXPECT_FALSE(sees("inner"));
    });
}

}  // namespace
