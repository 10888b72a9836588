/*
 * Tests the daily calendar over several starts of the game, on a clock that the tests move. A
 * day's gift comes after a won level or a tap on the icon, and a longer absence puts a welcome
 * reward before it. The helpers drive the page and return the coin total, so the expected numbers
 * are running sums. Later tests repeat this under kills, a full disk, absent scenes and no server
 * time.
 */
#include "ActivityLib/DailyReward/DailyUserData.h"
#include "Support/Events/Events.h"
#include "Support/FullDisk.h"
#include "Support/Game/Kills.h"
#include "engine/files/Settings.h"

namespace {

class Calendar : public Events {
protected:
    Calendar() { open("daily_reward"); }

    int claim(const char* button = "week/claim") {
        tapOnceThere(button);
        waitForMap();
        return coins();
    }
    int claimAfter(int days) {
        day(days);
        win();
        return claim();
    }
    // Reaches the saved calendar by its key, so a test can read the counters or move them ahead.
    static auto stored() { return engine::make<actlib::DailyUserData>("daily_reward"); }
};

}  // namespace

TEST_F(Calendar, PaysOnceADayAndWelcomesWhoReturns) {
    start([&] {
        // From Wednesday to Sunday the totals 20, 50, 140, 190 and 210 mean 20, 30, 90, 50 and 20
        // coins a day.
        EXPECT_EQ(claim(), 20);
        EXPECT_EQ(claimAfter(1), 50);
        EXPECT_EQ(doubleTime(), 0);
        EXPECT_EQ(claimAfter(1), 140) << "Friday opens the first box.";
        EXPECT_NEAR(doubleTime(), 1800, 5);
        EXPECT_EQ(claimAfter(1), 190);
        EXPECT_EQ(claimAfter(1), 210) << "Sunday begins a week.";

        tap("daily_reward");
        tapOnceThere("box1");
        wait(0.5f);
        EXPECT_EQ(text("item2/amount"), "30m");
        EXPECT_EQ(text("week/days"), "5");
        tap("plate2");
        // Today's gift is already taken, so closing adds nothing.
        EXPECT_EQ(claim("week/close"), 210);

        // Leads from Sunday to Thursday: the welcome's 100 makes 310, and 30 for this week's
        // second claim makes 340.
        day(4);
        win();
        tapOnceThere("claim");
        ASSERT_TRUE(waitFor("week"));
        EXPECT_EQ(coins(), 310);
        EXPECT_EQ(claim("week/close"), 340) << "Closing claims, too.";
        EXPECT_EQ(countLines("script: "), 0);
    });
}

TEST_F(Calendar, ItsIconOpensTodaysPageOnceAlsoWhenNoLevelWasPlayedSinceMidnight) {
    start([&] {
        EXPECT_EQ(claim(), 20);
        day();
        tap("daily_reward");
        EXPECT_EQ(claim(), 50);
        win();
        waitForMap();
        EXPECT_FALSE(sees("week"));

        day(7);
        tap("daily_reward");
        tapOnceThere("claim");
        ASSERT_TRUE(waitFor("week"));
        EXPECT_EQ(claim(), 50 + 100 + 20 + 50) << "The welcome, a new week's first day, and a box.";
    });
}

TEST_F(Calendar, CountsWeeksByDatesAndBeginsAnewAfterThirtyDays) {
    setDate("2026-03-04 20:00");
    start([&] { claim(); });
    // Only 6 days and 14 hours have passed, but seven dates, so the week begins anew with 20.
    setDate("2026-03-11 10:00");
    start([&] {
        tapOnceThere("claim");
        EXPECT_EQ(claim(), 20 + 100 + 20);

        // Jumps to the last step and the last day, so that one more claim pays 500 and takes both
        // counters back to 0.
        stored()->updateStepIndex(29);
        stored()->updateLastLoginDay(6);
        EXPECT_EQ(claimAfter(1), 140 + 100 + 400);
        EXPECT_EQ(stored()->getStepIndex(), 0);
        EXPECT_EQ(stored()->getLastLoginDay(), 0);
    });
}

TEST_F(Calendar, NoKillLosesOrDoublesTheReturnRewardOrTheDaysGift) {
    const Kills kills(folder());
    start([&] {
        claim();
        day(7);
        win();
        kills.during([&] {
            tapOnceThere("claim");
            claim();
        });
    });
    // A kill can leave the welcome or the gift still to be claimed; with whatever comes claimed,
    // the sum must be 140.
    kills.afterEach([&] {
        start([&] {
            tapWhatComes({"claim"});
            waitForMap();
            EXPECT_EQ(coins(), 20 + 100 + 20);
        });
    });
}

TEST_F(Calendar, AFullDiskPaysOnce) {
    const auto fillDisk = [] {
        // The disk stays full for as long as the caller holds this object.
        auto full = std::make_unique<FullDisk>(1000);
        engine::Settings::get().set("filler", std::string(100'000, 'x'));  // more than the store has room for
        return full;
    };
    const auto claimAgain = [&] {
        tap("daily_reward");
        return claim("week/close");
    };
    start([&] {
        const auto full = fillDisk();
        EXPECT_EQ(claim(), 20);
        EXPECT_EQ(claimAgain(), 20);
        // Ends the run with the disk still full, so the next start knows nothing of the 20 coins
        // and pays them again.
        kill();
    });
    start([&] {
        const auto full = fillDisk();
        EXPECT_EQ(claim(), 20) << "Neither the coins nor the mark were saved.";
    });
    start([&] {
        waitForMap();
        EXPECT_EQ(coins(), 20) << "There was room again at the end.";
        EXPECT_EQ(claimAgain(), 20);
    });
}

TEST_F(Calendar, PaysWithoutItsScenes) {
    start([&] { claim(); });
    setAsset("daily_reward.json", R"({
        "global": {"name": "daily_reward", "activeLv": "3", "durationCycle": "1000d", "durationRound": "1000d"},
        "steps": {"step_1": {"reward": "coin", "reward_cnt": "7"}},
        "returnReward": {"step_1": {"day": "3", "reward": "box", "reward_content": "coin:100"}, "step_2": {"day": "14"}},
        "resources": {"entry": "gone", "detailPage": "gone", "rewardPage": "gone"}})");
    setDate("2026-03-11");
    start([&] {
        waitForMap();
        // 20 from the first start, 100 for the return and 7 for the new step, all without a tap.
        EXPECT_EQ(coins(), 127);
    });
}

TEST_F(Calendar, APageThatHasLostItsFrameIsNotShown) {
    leaveOut({"events"});
    start([&] {
        waitForMap();
        EXPECT_EQ(coins(), 20);
    });
}

TEST_F(Calendar, WithoutServerTimeItOnlyCloses) {
    start([&] { claim(); });
    goOffline("2026-03-05");
    start([&] {
        waitForMap();
        tap("daily_reward");
        tapOnceThere("plate2");
        // The second day's 30 coins are not paid, so the total stays at 20.
        EXPECT_EQ(claim("week/close"), 20);
    });
}
