// Killed at any moment between earning a reward and having it, the player gets it once.
#include "Classes/competitions/Competitions.h"
#include "Support/Game/Kills.h"

class KilledCompetitions : public Competitions {
protected:
    void play(const std::function<void()>& earn, const std::function<void()>& check) {
        const Kills kills(folder());
        start([&] {
            join();
            earn();
            kills.during([&] { collectWhatIsOwed(); });
        });
        kills.afterEach([&] {
            start([&] {
                ASSERT_TRUE(waitFor("coinNumber"));
                collectWhatIsOwed();
                check();
            });
        });
    }
    void expectPaid(int amount, int minutes) {
        EXPECT_EQ(coins(), amount);
        EXPECT_NEAR(doubleTime(), minutes * 60, 120);
    }
};

TEST_F(KilledCompetitions, TheLavasPrize) {
    if (!std::getenv("SWEEP")) GTEST_SKIP() << "The lava's own test has a kill at one moment.";
    enter("lava_treasure");
    change(R"("playersCnt": "100")", R"("playersCnt": "1")");
    change(R"("stages": "7")", R"("stages": "1")");
    play([&] { win(); }, [&] { expectPaid(10'000, 0); });
}

TEST_F(KilledCompetitions, ARanksReward) {
    enter("picking_party");
    play([&] { leadTheField(), day(), win(); },
         [&] {
             expectPaid(200, 60);
             win();
             EXPECT_TRUE(waitFor("picking_party/open")) << "The next day's is lost.";
         });
}

TEST_F(KilledCompetitions, AStagesReward) {
    if (!std::getenv("SWEEP")) GTEST_SKIP() << "The race's own test has a kill at one moment.";
    enter("space_mission");
    play([&] { winQuietly(2), win(); }, [&] { expectPaid(50, 0); });
}

TEST_F(KilledCompetitions, TheTrailsRewardsAndThenTheRanks) {
    if (!std::getenv("SWEEP")) GTEST_SKIP() << "It takes some twenty starts.";
    enter("darts");
    play([&] { winQuietly(6), leadTheField(), day(2); }, [&] { expectPaid(160 + 200, 30 + 60); });
}
