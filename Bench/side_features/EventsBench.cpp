/*
 * Holds the cost of the side events on the map against limits: what their icons add to an idle
 * frame, and what reporting a win takes. Both tests first arrive at the map and work on the
 * running game inside start.
 */
#include "../Costs.h"
#include "../Verdicts.h"
#include "Support/Events/FullMap.h"
#include "base/Log.h"

namespace {

TEST_F(FullMap, TwelveIconsAddAtMostHalfToTheIdleMap) {
    base::log::setLowest(base::log::Priority::Warning);
    start([this] {
        arrive();
        std::vector<engine::Node*> icons;
        for (const char* name : Icons) icons.push_back(engine::Steps::find(name));
        const double ratio = bench::medianRatio(201, [&](bool hasIcons) {
            // Hiding the icons instead of removing them keeps the pointers found above valid for
            // all rounds.
            for (engine::Node* icon : icons) icon->setVisible(hasIcons);
            return timeOfWholeFrame();
        });
        EXPECT_TRUE(bench::atMost("events: twelve icons add to the idle map", 100 * (ratio - 1), 50, "%"));
    });
}

TEST_F(FullMap, ReportingAWinTakesLessThanAFrame) {
    base::log::setLowest(base::log::Priority::Warning);
    start([this] {
        arrive();
        double worst = 0;
        long syncs = 0;
        for (int i = 0; i < 20; ++i) {
            const Cost cost = costOf([this] { win(); });
            // The worst of the twenty wins is kept, so one slow win cannot hide in an average.
            worst = std::max(worst, cost.time);
            // The limit for these is 0, so a single sync in twenty wins fails the test.
            syncs += std::ranges::count(cost.disk, "sync");
        }
        EXPECT_TRUE(bench::atMost("events: a win, with all of them on", worst, FrameTime, "ms"));
        EXPECT_TRUE(bench::atMost("events: waits for the disk in twenty wins", double(syncs), 0));
    });
}

}  // namespace
