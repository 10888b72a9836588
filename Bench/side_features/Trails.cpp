/*
 * Checks what two bars add to the idle map, and whether a pass of 99 steps opens and scrolls about
 * as well as one of 12. The passes are made up as JSON text and set as assets before the game
 * starts. Inside the game a system is created from each by name, and its page is opened, dragged
 * and closed repeatedly.
 */
#include "../Costs.h"
#include "../Verdicts.h"
#include "ActivityLib/TilePass/TilePassSystem.h"
#include "Support/Events/Events.h"
#include "base/Log.h"
#include "engine/nodes/Node.h"

namespace {

double timeOf(const std::function<void()>& work) {
    return costOf(work).time;
}

// Writes the config of a pass with the given number of steps. For 3 steps the costs are "0,2,2",
// one entry per step with the first at 0, and the rewards run from step_1 to step_3. The free and
// the pass row get the same rewards.
std::string passOf(int steps) {
    std::string costs = "0", rewards;
    for (int step = 2; step <= steps; ++step) costs += ",2";
    // The comma goes in front of all steps but the first, as JSON allows none after the last.
    for (int step = 1; step <= steps; ++step)
        rewards +=
            (step > 1 ? ",\"step_" : "\"step_") + std::to_string(step) + R"(": {"reward": "coin", "reward_cnt": "9"})";
    return R"({"global": {"name": "pass", "durationCycle": "32d", "durationRound": "32d"},
        "resources": {"detailPage": "tile_pass/page", "stepPage": "tile_pass/row", "hdrPage": "tile_pass/header",
            "step.height": "220", "rewards": {"coin": {"sp": "reward_coin.png", "plist": "events/ui.plist"}}},
        "steps": {"steelsafe": {"capacity": "9", "keys_each_step": "3"}, "total": ")" +
           std::to_string(steps) + R"(", "res_cnts": ")" + costs + R"(", "free": {)" + rewards + R"(}, "pass": {)" +
           rewards + "}}}";
}

struct Trails : Events {
    Trails() {
        base::log::setLowest(base::log::Priority::Warning);
        switchOn({"clover_treasure", "daily"});
        beginAt(30);
    }
};

TEST_F(Trails, CloverAndCatAddAtMostAQuarterToTheIdleMap) {
    start([this] {
        win();
        // Which buttons appear after the win, and when, is left open: whatever is seen in these
        // fifteen rounds is tapped, so that the map can come back.
        for (int i = 0; i < 15; ++i) {
            wait(1);
            for (const char* button : {"claim", "listen", "btn_maoMi_guanBi/press"})
                if (sees(button)) tap(button);
        }
        waitForMap();
        // Both bars have to be there, since the lambda below uses what find returns without a
        // check.
        ASSERT_TRUE(sees("clover_treasure") && sees("daily_task"));
        const double ratio = bench::medianRatio(201, [](bool hasBars) {
            for (const char* bar : {"clover_treasure", "daily_task"}) engine::Steps::find(bar)->setVisible(hasBars);
            return timeOfWholeFrame();
        });
        EXPECT_TRUE(bench::atMost("idle map: clover and cat add", 100 * (ratio - 1), 25, "%"));
    });
}

TEST_F(Trails, ALongPassOpensLikeAShortOneAndScrollsWithinTheFrame) {
    for (const int steps : {12, 99}) setAsset("pass" + std::to_string(steps), passOf(steps));
    start([this] {
        waitForMap();
        double worstFrame = 0;
        const auto timeOfOpening = [&](const char* file) {
            // The pointer keeps the pass alive through all seven openings and lets go of it when
            // the lambda returns.
            const auto pass = engine::RefPtr<actlib::TilePassSystem>::adopt(actlib::TilePassSystem::create(file));
            // Larger than any real time, so the first run replaces it.
            double best = 1e9;
            for (int i = 0; i < 7; ++i) {
                best = std::min(best, timeOf([&] { pass->showDetailPage(nullptr), frames(); }));
                wait(1);
                engine::Steps().drag({540, 400}, {540, 1300}, 0.1f);
                // The sixty frames after the drag are timed, not the drag itself. The worst is
                // shared by both passes, so its verdict covers the short one too.
                for (int frame = 0; frame < 60; ++frame) worstFrame = std::max(worstFrame, timeOf([&] { frames(); }));
                tap("frame/close");
                wait(1);
            }
            return best;
        };
        // The short pass is measured first, as declarators are worked through from left to right.
        const double brief = timeOfOpening("pass12"), longest = timeOfOpening("pass99");
        EXPECT_TRUE(bench::withinTimes("pass: opens with 99 steps, against 12", longest, 2, brief));
        EXPECT_TRUE(bench::atMost("pass: its longest frame while it scrolls", worstFrame, FrameTime, "ms"));
    });
}

}  // namespace
