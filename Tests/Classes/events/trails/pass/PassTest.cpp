#include "../Trails.h"
#include "ActivityLib/TilePass/TPCtlRuntime.h"
#include "ActivityLib/TilePass/TilePassSystem.h"
#include "engine/widgets/ProgressTimer.h"

namespace {

using namespace actlib;

class Pass : public Trails {
protected:
    Pass() { open("tile_pass"); }

    static TPCtlRuntime& pass() { return static_cast<TPCtlRuntime&>(*event("tile_pass").runtime); }
    void winTimes(int count) {
        waitForMap();
        while (count-- > 0) {
            win();
            waitForMap();
        }
        wait(0.5f);
    }
    void openAndWatch(float seconds = 4) {
        openPage("tile_pass");
        wait(seconds);
    }
    /// After the last evening of the year, the game is started again on New Year's Day, and killed at every moment
    /// until the old pass is settled and the new one there.
    void turnTheYear(const std::function<void()>& lastEvening, int coinsAfterwards) {
        const Kills kills(folder());
        const auto settle = [&] {
            tapWhatComes({"claim", "frame/close"});
            EXPECT_EQ(coins(), coinsAfterwards);
            EXPECT_EQ(text("waiting"), "2");
        };
        setDate("2026-12-31 23:50");
        start([&] {
            lastEvening();
            EXPECT_NEAR(pass().getSecsLeft(), 580, 20);
        });
        setDate("2027-01-01 00:01");
        start([&] {
            ASSERT_TRUE(waitFor("frame/close"));
            kills.during(settle);
        });
        kills.afterEach([&] { start(settle); });
    }
    engine::RefPtr<TilePassSystem> made(const std::string& total, const std::string& costs, const std::string& keys) {
        const std::string file = write("pass.json", R"({"global": {"name": "made"}, "steps": {
            "free": {"step_1": {"reward_style": "box", "reward_content": "coin:5"}}, "total": ")" +
                                                        total + R"(", "res_cnts": ")" + costs + R"(", "steelsafe": {
            "capacity": "200", "coins_each_step": "20", "keys_each_step": ")" +
                                                        keys + R"("}}})");
        return engine::RefPtr<TilePassSystem>::adopt(TilePassSystem::create(file));
    }
};

TEST_F(Pass, KeysOpenRowsAndTheMonthsEndPaysTheRest) {
    start([&] {
        winTimes(0);
        EXPECT_EQ(text("waiting"), "2");
        winTimes(3);
        EXPECT_EQ(text("waiting"), "6");
        openAndWatch();
        EXPECT_EQ(text("head/level"), "3");
        EXPECT_EQ(text("keyCount"), "1/2");
        EXPECT_TRUE(sees("step_3/paid/tag"));
        EXPECT_FALSE(sees("step_4/free/tag"));
        for (int i = 0; i < 2; ++i) tap("step_2/free/take");
        EXPECT_EQ(coins(), 20);
        closePage();
        EXPECT_EQ(text("waiting"), "5");
        EXPECT_EQ(dynamic_cast<engine::ProgressTimer&>(*engine::Steps::find("tile_pass/ring")).getPercentage(), 50);

        day(28);
        wait(1.5f);
        openAndWatch(0);
        EXPECT_EQ(text("timer/time"), "Finished");
        closePage();
        claim();
        EXPECT_EQ(coins(), 180);
        EXPECT_FALSE(sees("tile_pass"));
        winTimes(1);
        EXPECT_EQ(text("waiting"), "2");
    });
}

TEST_F(Pass, AMonthThatEndedMeanwhilePaysWhatIsLeftAndNoKillPaysItTwice) {
    turnTheYear([&] { winTimes(1); }, 90);
}

TEST_F(Pass, TheNextMonthsPassComesAlsoWhenNothingIsLeftToPay) {
    const auto claimAll = [&] {
        winTimes(0);
        openAndWatch();
        for (const char* reward : {"step_1/free/take", "step_1/paid/take"}) tap(reward), wait(1);
    };
    turnTheYear(claimAll, 30);
}

TEST_F(Pass, NoKillPaysTheSafeOrARowTwice) {
    const Kills kills(folder());
    const auto takeAll = [&] {
        openAndWatch(13);
        for (const char* button : {"safe", "step_12/paid/take"}) tap(button), wait(2);
        EXPECT_EQ(coins(), 60 + 240);
        EXPECT_NEAR(doubleTime(), 1785, 15);
    };
    start([&] {
        waitForMap();
        event("tile_pass").addActCoin(39);
        kills.during(takeAll);
    });
    kills.afterEach([&] { start([&] { waitForMap(), takeAll(); }); });
}

TEST_F(Pass, KeysBeyondTheLastStepFillTheSafe) {
    start([&] {
        waitForMap();
        event("tile_pass").addActCoin(39);
        openAndWatch(13);
        EXPECT_EQ(text("savedCount"), "60/200");
        for (int i = 0; i < 2; ++i) tap("safe");
        EXPECT_EQ(coins(), 60);
        tap("step_12/free/take");
        EXPECT_EQ(coins(), 180);
        closePage();

        winTimes(1);
        openAndWatch(2);
        tap("step_11/free/take");
        EXPECT_EQ(coins(), 290);
        drag({540, 1300}, {540, 400});
        drag({540, 1300}, {540, 400});
        EXPECT_TRUE(sees("step_2/free/tag"));

        closePage();
        pass().saved().updateCoins(250);
        openAndWatch(0);
        tap("safe");
        wait(1.2f);
        EXPECT_EQ(coins(), 490);
        EXPECT_EQ(text("savedCount"), "50/200");
    });
}

TEST_F(Pass, ClosedInMidAnimationItStandsAtTheEnd) {
    start([&] {
        waitForMap();
        event("tile_pass").addActCoin(8);
        openAndWatch(0.3f);
        closePage();
        openAndWatch(0);
        EXPECT_EQ(text("head/level"), "5");
        EXPECT_EQ(text("keyCount"), "2/3");
        EXPECT_TRUE(sees("step_5/free/tag"));
        closePage();
        expectNothingStays([&] {
            openAndWatch(0);
            closePage();
        });
    });
}

TEST_F(Pass, TheWalkOverTheCostsAndFilesThatCannotWork) {
    start([&] {
        const auto system = made("3", "0,5,5", "10");
        const auto& conf = static_cast<TPConf&>(*system->runtime->conf);
        const int walks[][4] = {{0, 1, 2, 0}, {3, 1, 2, 3}, {5, 2, 3, 0}, {10, 3, 4, 0}, {27, 3, 5, 7}};
        for (const auto& [keys, reached, step, progress] : walks) {
            const PassPosition at = conf.walk(keys);
            EXPECT_EQ(std::tie(at.reached, at.step, at.progress), std::tie(reached, step, progress)) << keys;
        }
        const int credits[][3] = {{0, 3, 0}, {2, 4, 20}, {2, 5, 40}, {4, 5, 20}, {5, 5, 0}};
        for (const auto& [from, to, coins] : credits) EXPECT_EQ(conf.coinsBetween(from, to), coins);
        EXPECT_EQ(conf.getStepParamsAt(1, true).contents(), (RewardList{{"coin", "5"}})) << "A box needs no name.";

        EXPECT_FALSE(made("1", "0", "10"));
        EXPECT_FALSE(made("4", "0,5,5", "10"));
        EXPECT_FALSE(made("3", "0,5,5", "0"));
        for (const char* key : {"\"res_cnts\"", "\"total\"", "\"keys_each_step\""}) EXPECT_EQ(countLines(key), 1);
    });
}

}  // namespace
