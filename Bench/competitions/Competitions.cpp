/*
 * Plays competitions through their pages, and checks that opening, scrolling and winning keep
 * within their times and that repeated rounds leave nothing behind. A test first enters its events
 * and changes their settings, then hands start the steps to play. Times taken inside these steps
 * are judged there, except for the openings of the ranking: they go through a file in the test's
 * folder, so that two plays with different settings can be compared at the end.
 */
#include "Classes/competitions/Competitions.h"

#include "../Costs.h"
#include "../Verdicts.h"
#include "base/Log.h"

namespace {

struct Competing : Competitions {
    // Keeps the writing of lesser log lines out of the measured times.
    Competing() { base::log::setLowest(base::log::Priority::Warning); }
};

TEST_F(Competing, ALongListOpensLikeAShortOneAndScrollsWithinTheFrame) {
    // The first argument has to be the number that the settings hold at that moment: 50 becomes
    // 15, and the second call then turns 15 into 150.
    const auto playWith = [&](const char* was, const char* players) {
        change(std::string(R"("playersCnt": ")") + was, std::string(R"("playersCnt": ")") + players);
        start([&] {
            clickThrough();
            runtime().startANewRound();
            hour();
            double opening = 1e9, scrolling = 0;
            for (int i = 0; i < 9; ++i) {
                const auto open = [&] {
                    runtime().showDetailPage(nullptr);
                    frames(4);
                };
                // The fastest of nine openings is kept but the slowest frame of scrolling, since
                // openings are compared with each other and every frame has to meet its limit.
                opening = std::min(opening, costOf(open).time);
                // Leaves these steps only, not the whole test. Without a row there would be
                // nothing to scroll, and the times would mean nothing.
                ASSERT_TRUE(engine::Steps::find("row"));
                wait(1.5f);
                for (int flings = 0; flings < 4; ++flings) {
                    engine::Steps().drag({540, 600}, {540, 1400}, 0.1f);
                    // The count belongs to the lambda, so every fling starts at 45 again: it
                    // answers false 45 times, and true on the 46th call.
                    scrolling = std::max(scrolling, worstFrame([left = 45]() mutable { return left-- == 0; }).time);
                }
                press("close");
            }
            EXPECT_TRUE(bench::atMost(std::string("ranking: a frame of scrolling through ") + players, scrolling,
                                      FrameTime, "ms"));
            // Appended, so the opening with 15 players comes first and the one with 150 second,
            // the order in which they are read below.
            std::ofstream(folder() + "/openings", std::ios::app) << opening << ' ';
        });
    };
    enter("manor_cup");
    playWith("50", "15");
    playWith("15", "150");
    // If the file is missing, these stay as they are, and 1 against twice 0 fails the check.
    double brief = 0, longest = 1;
    std::ifstream(folder() + "/openings") >> brief >> longest;
    EXPECT_TRUE(bench::withinTimes("ranking: 150 players open, against 15", longest, 2, brief));
}

TEST_F(Competing, AWinWithAllFiveRunningIsReportedWithinAFrame) {
    const std::set<std::string, std::less<>> five{"lava_treasure", "picking_party", "manor_cup", "space_mission",
                                                  "darts"};
    for (const std::string& event : five) {
        enter(event);
        const bool isOnWorkdays = event == "picking_party" || event == "space_mission";
        // These two run on workdays; moved to the weekend, they can be active together with the
        // other three.
        if (isOnWorkdays) change("workday", "weekend");
    }
    // The set is sorted, so the loop has ended with space_mission; darts is entered again for the
    // steps that follow.
    enter("darts");
    switchOn(five);
    start([&] {
        clickThrough();
        double worst = 0;
        for (int wins = 0; wins < 20; ++wins) {
            for (const std::string& event : five) {
                actlib::ALBaseRuntime& race = *ActivityManager::getInstance()->getSystem(event)->runtime;
                // Every event needs a round under way before each of the 20 wins, or the win would
                // have less to report. Starting them isn't timed.
                ASSERT_TRUE(race.active && race.startANewRound()) << event;
            }
            worst = std::max(worst, costOf([&] { win(); }).time);
            clickThrough();
        }
        EXPECT_TRUE(bench::atMost("competitions: a win, with all five running", worst, FrameTime, "ms"));
    });
}

struct Pages : Competing, testing::WithParamInterface<const char*> {};
INSTANTIATE_TEST_SUITE_P(Of, Pages,
                         testing::Values("lava_treasure", "picking_party", "manor_cup", "space_mission", "darts"));

TEST_P(Pages, TwentyOpeningsLeaveNothingBehind) {
    enter(GetParam());
    start([&] {
        clickThrough();
        // The page by itself comes before the whole round, so something left behind by merely
        // opening it shows up here already.
        expectNothingLeftBy([&] { openPage(), press("close"); }, 20);
        const auto wholeRound = [&] {
            ASSERT_TRUE(runtime().startANewRound());
            forcePage();
            tapWhatComes({"found"});
            press("help");
            clickThrough();
            leadTheField();
            // A round of lava_treasure is ended with a loss, that of the others with a win.
            event() == "lava_treasure" ? lose() : win();
            clickThrough();
            openPage();
            clickThrough();
        };
        expectNothingLeftBy(wholeRound, 20);
    });
}

}  // namespace
