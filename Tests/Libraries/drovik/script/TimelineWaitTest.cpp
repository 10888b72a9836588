/*
 * Checks how a script tree waits for a timeline: it goes on when the timeline ends by itself and
 * fails when it is stopped, replaced or not found. The fixture gives the script manager a player
 * with three timelines, and each test registers trees, runs them and moves time on with seconds().
 * Trees report through one variable, which told() reads, so a later report hides an earlier one.
 */
#include "Libraries/drovik/script/ScriptScene.h"
#include "Support/Stage.h"
#include "drovik/timeline/VORNAnimationManager.h"

namespace {

/// A scene with the timelines 0 and 1, of half a second, and 2, of a quarter.
struct TimelineWait : tests::Stage {
    TimelineWait() {
        BTManger::getInstance()->startGame();
        for (int id : {0, 1, 2}) {
            const auto timeline = engine::make<drovik::VORNSequence>();
            timeline->setSequenceId(id);
            timeline->setDuration(id == 2 ? 0.25f : 0.5f);
            player->getSequences().push_back(timeline);
        }
        player->setRootNode(scripts.root.get());
        scripts.manager->setVORNAnimationManager(player.get());
        add(scripts.root.get());
        scripts.manager->parseTreeMapAndStartUpdate();
        scripts.tree("after", tell("after"));
    }

    ScriptScene scripts;
    engine::RefPtr<drovik::VORNAnimationManager> player = engine::make<drovik::VORNAnimationManager>();
};

}  // namespace

// The other tree acts at 0.1 s, and the checks at 0.2 and 0.6 s lie on both sides of the
// timeline's end at 0.5 s. The id is read as a number: " 1st" waits for timeline 1, while "in"
// fails like the unknown 7. Playing timeline 2 fails the wait for 1 at once.
TEST_F(TimelineWait, EndsWithItsTimeline) {
    struct {
        const char* id;      ///< The timeline to wait for.
        const char* action;  ///< What another tree does a tenth of a second later.
        const char* told;    ///< What the waiting tree saw after 0.2 and after 0.6 seconds.
        const char* late;
    } cases[] = {
        {"1", "<action call='clearFunLocalMap'/>", "", "success"},
        {"0", "<action call='clearFunLocalMap'/>", "", "success"},
        {" 1st", "<action call='clearFunLocalMap'/>", "", "success"},
        {"1", "<action call='stopTimeLine'><text/></action>", "failure", "failure"},
        {"1", "<action call='playTimeLine'><text/><text>2</text></action>", "failure", "failure"},
        {"7", "<action call='clearFunLocalMap'/>", "failure", "failure"},
        {"in", "<action call='clearFunLocalMap'/>", "failure", "failure"},
    };
    for (const auto& row : cases) {
        // The rows share one manager, so without this the result of one row would still stand at
        // the first check of the next.
        scripts.manager->setCustomDataVar("told", "");
        const std::string name = "f" + std::to_string(&row - cases);
        scripts.tree(name,
                     "<selector>" +
                         sequence(call("playTimeLineWait", "", row.id), call("getTimeLineState", ""), tell("success")) +
                         tell("failure") + "</selector>");
        scripts.tree(name + " meanwhile", row.action);
        scripts.run(name);
        seconds(0.1f);
        scripts.run(name + " meanwhile");
        seconds(0.1f);
        EXPECT_EQ(scripts.told(), row.told) << row.id << row.action;
        seconds(0.4f);
        EXPECT_EQ(scripts.told(), row.late) << row.id << row.action;
    }
}

TEST_F(TimelineWait, ATreeFollowsOnlyATimelineThatEnds) {
    scripts.tree("f", call("playTimeLineWithCallBack", "", "1", "$after"));
    scripts.run("f");
    scripts.run("f");  // stops the first
    EXPECT_EQ(scripts.manager->countWaiters(), 1u);
    seconds(0.4f);
    EXPECT_EQ(scripts.told(), "");
    seconds(0.2f);
    EXPECT_EQ(scripts.told(), "after");
    EXPECT_EQ(scripts.manager->countWaiters(), 0u);
}

// The stop comes from a branch of the very tree that waits. It fails the wait at 0.1 s, so the
// parallel and the sequence fail and the selector goes on to its last step, long before the
// timeline would end at 0.5 s.
TEST_F(TimelineWait, ATreeMayStopWhatItWaitsFor) {
    scripts.tree("f", "<selector>" +
                          sequence(call("playTimeLineWait", "", "1"),
                                   "<parallel>" + call("getTimeLineState", "") +
                                       sequence("<wait>0.1</wait>", call("stopTimeLine", "")) + "</parallel>") +
                          tell("stopped") + "</selector>");
    scripts.run("f");
    seconds(0.2f);
    EXPECT_EQ(scripts.told(), "stopped");
}
