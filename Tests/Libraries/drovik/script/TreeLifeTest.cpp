/*
 * Runs small script trees and checks how they start, wait, nest, loop, get stopped and report
 * errors. A tree runs inside run() up to its first wait. A notification hands its waiter to Game,
 * and ending that waiter resumes the tree on the spot, without a tick. Trees leave their results
 * in custom variables, so a check sees the value written last.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "Libraries/drovik/script/ScriptScene.h"
#include "base/Log.h"
#include "drovik/script/NotifyDevelopmentDelegate.h"
#include "drovik/script/waiters/NotifyDevelopmentWaiter.h"
#include "engine/widgets/Control.h"

using drovik::NotifyDevelopmentWaiter;
using drovik::QuiverVornManager;
using testing::ElementsAre;
using testing::EndsWith;
using testing::HasSubstr;

namespace {

/// The game: writes down notifications and does what the test says.
struct Game : drovik::NotifyDevelopmentDelegate {
    void onNotifyDevelopment(QuiverVornManager*, NotifyDevelopmentWaiter* waiter, const std::string& name,
                             const std::string& param, bool isWait, engine::Node* node) override {
        heard.push_back(name + "(" + param + ")" + (isWait ? " waits" : "") + (node ? " with node" : ""));
        // Stored before act runs, because a handler may answer through it at once. The reference
        // also keeps the waiter usable after its tree or scene has gone.
        last = waiter;
        // Calls a copy, so the running function stays alive even if the handler replaces act.
        if (const auto copy = act) copy();
    }
    std::vector<std::string> heard;
    engine::RefPtr<NotifyDevelopmentWaiter> last;
    std::function<void()> act;
};

// Gives three bare steps that need a sequence around them. The notification gets the name of a
// variable, not the text itself, so the text has to be stored first; the last step is the one that
// waits.
std::string notifyAndWait(const std::string& name) {
    return call("storageTemporaryVariablesString", "name", name) + call("notifyDevelopmentWait", "1", "name") +
           call("getNotifyDevelopmentState", "1");
}

}  // namespace

TEST(TreeLife, GoesToItsFirstWaitBeforeTheCallReturns) {
    ScriptScene scene;
    Game game;
    const auto icon = scene.node("icon");
    scene.manager->setNotifyDevelopmentDelegate4AllChildren(&game);
    scene.tree("open", sequence(call("hiddenNode", "1", "icon"), notifyAndWait("opened"), tell("answered")));

    // The number counts the runs of this tree. It goes on to 2 and 3 below, although the first run
    // has ended and the second was stopped.
    EXPECT_THAT(scene.run("open"), EndsWith("open::1"));
    EXPECT_FALSE(icon->isVisible());
    EXPECT_THAT(game.heard, ElementsAre("opened() waits"));
    scene.tick(3);
    EXPECT_EQ(scene.told(), "");
    game.last->notifyDevelopmentEnd();  // the tree goes on inside the answer
    EXPECT_EQ(scene.told(), "answered");

    EXPECT_THAT(scene.run("open"), EndsWith("open::2"));
    scene.manager->stopAllBehaviacTree();
    EXPECT_THAT(scene.run("open"), EndsWith("open::3"));
    EXPECT_EQ(scene.run("close"), "");
}

TEST(TreeLife, AnAnswerInsideTheNotificationCostsNoTick) {
    ScriptScene scene;
    Game game;
    // Answers while the tree is still inside its notifying step, before it has reached the step
    // that waits. The answer must not be lost: both notifications and the last step are done when
    // run() returns.
    game.act = [&] { game.last->notifyDevelopmentEnd(); };
    scene.manager->setNotifyDevelopmentDelegate(&game);
    scene.tree("f", sequence(notifyAndWait("a"), notifyAndWait("b"), tell("done")));
    scene.run("f");
    EXPECT_EQ(scene.told(), "done");
    EXPECT_EQ(game.heard.size(), 2u);
}

// Each action is tried in a notification sent from run() and in one sent from update(), since
// either may be on the stack when its trees or its whole scene go away. The handler then still
// answers the waiter, which must do no harm after a stop or a removal.
TEST(TreeLife, AHandlerMayStopStartOrRemoveEverything) {
    enum What { Stop, Start, Remove };
    auto& workspace = BTManger::getInstance()->getWorkspace();
    for (const What what : {Stop, Start, Remove}) {
        for (const bool inTick : {false, true}) {
            auto scene = std::make_unique<ScriptScene>();
            // Taken early, as the scene may be gone later. With Remove this pointer may dangle
            // once the handler has run, and nothing uses it after that: outside a tick the updates
            // are skipped, and in a tick the handler runs in the last one.
            QuiverVornManager* manager = scene->manager.get();
            scene->tree("f", sequence(inTick ? "<wait>1</wait>" : "", notifyAndWait("now"), tell("went on")));
            scene->tree("g", tell("g ran"));
            Game game;
            manager->setNotifyDevelopmentDelegate(&game);
            game.act = [&] {
                if (what == Stop) manager->stopAllBehaviacTree();
                // Tree g writes its text first and the answer then lets f write "went on" over it,
                // which is why that text is expected below.
                if (what == Start) scene->run("g");
                if (what == Remove) scene.reset();
                game.last->notifyDevelopmentEnd();
            };
            scene->run("f");
            if (inTick) {
                manager->update(0);
                // Waits follow the clock of the workspace and not the time passed to update(),
                // which is 0 here. Two seconds more are enough for the wait of one.
                workspace.setSeconds(workspace.seconds() + 2);
                manager->update(0);
            }
            EXPECT_EQ(game.heard.size(), 1u);
            EXPECT_EQ(scene == nullptr, what == Remove);
            if (!scene) continue;
            EXPECT_EQ(scene->told(), what == Stop ? "" : "went on");
            scene->run("g");
            EXPECT_EQ(scene->told(), "g ran");
        }
    }
}

/// What a tree sees that waits for another one.
TEST(TreeLife, SubTrees) {
    struct {
        const char* body;
        const char* told;
    } cases[] = {{"<action call='clearFunLocalMap'/>", "success"},
                 {"<condition call='isHiddenNode'>missing</condition>", "success"},
                 {nullptr, "failure"}};
    // The last row registers no inner tree, so there is nothing to start and the selector falls
    // through to its failure step.
    for (const auto& row : cases) {
        ScriptScene scene;
        if (row.body) scene.tree("inner", row.body);
        scene.tree("f", "<selector>" +
                            sequence(call("customFunc", "1", "$inner"), call("getTreeState"), tell("success")) +
                            tell("failure") + "</selector>");
        scene.run("f");
        EXPECT_EQ(scene.told(), row.told);
    }
}

// The inner tree reads "from" after its wait, two ticks after the outer tree set it, so the value
// must outlast the call that started the inner tree. One answer then finishes both trees without
// another tick.
TEST(TreeLife, ASubTreeThatWaitsWakesTheOneThatWaitsForIt) {
    ScriptScene scene;
    Game game;
    scene.manager->setNotifyDevelopmentDelegate(&game);
    scene.tree("inner", sequence(notifyAndWait("inner"),
                                 "<action call='setCustomDataVar'><text/><text>argument</text>"
                                 "<call name='getFunStringVar'>from</call></action>"));
    scene.tree("f", sequence(call("addFunLocalStringToMap", "from", "outer"), call("customFunc", "1", "$inner"),
                             call("getTreeState"), tell("done")));
    scene.run("f");
    scene.tick(2);
    game.last->notifyDevelopmentEnd();
    EXPECT_EQ(scene.told("argument"), "outer");
    EXPECT_EQ(scene.told(), "done");
}

// Rounds count from 1. In rounds 1 and 2 the condition fails and ends the body early, which starts
// the next round; in round 3 it holds and onLoopEnd is reached, so the counter stops at 3.
TEST(TreeLife, ALoopEndsWhenItsBodySaysSo) {
    ScriptScene scene;
    scene.tree("body", sequence(call("addCustomDataVar", "", "rounds", "1"),
                                "<condition test='=='><call name='getLoopTimes'/><text>3</text></condition>",
                                call("onLoopEnd")));
    scene.tree("f", sequence(call("startLoop", "$body"), call("getLoopState", ""), tell("over")));
    scene.run("f");
    EXPECT_EQ(scene.told("rounds"), "3.000000");
    EXPECT_EQ(scene.told(), "over");
}

// Both trees write the same variable. The check wants the body's text to be the last, so the body
// must go on after onLoopEnd and still read round 1, even if the outer tree has been released
// meanwhile.
TEST(TreeLife, ABodyKnowsItsRoundAlsoAfterTheLoop) {
    ScriptScene scene;
    Game game;
    scene.manager->setNotifyDevelopmentDelegate(&game);
    scene.tree("body",
               sequence(notifyAndWait("round"), call("onLoopEnd"),
                        "<condition test='=='><call name='getLoopTimes'/><text>1</text></condition>", tell("first")));
    scene.tree("f", sequence(call("startLoop", "$body"), call("getLoopState", ""), tell("over")));
    scene.run("f");
    game.last->notifyDevelopmentEnd();
    EXPECT_EQ(scene.told(), "first");
}

// The body never calls onLoopEnd and never waits, yet run() and each tick have to return. The
// rounds are thus spread over ticks: the count grows with them until all trees are stopped.
TEST(TreeLife, ALoopWithoutEndStopsNeitherStackNorFrames) {
    ScriptScene scene;
    scene.tree("body", call("addCustomDataVar", "", "rounds", "1"));
    scene.tree("f", sequence(call("startLoop", "$body"), call("getLoopState", ""), tell("over")));
    scene.run("f");
    const std::string first = scene.told("rounds");
    scene.tick(2);
    // std::stod throws on a text without a number, so at least one round must have run before the
    // first tick.
    EXPECT_GT(std::stod(scene.told("rounds")), std::stod(first));
    EXPECT_EQ(scene.told(), "");
    scene.manager->stopAllBehaviacTree();
    const std::string last = scene.told("rounds");
    scene.tick(2);
    EXPECT_EQ(scene.told("rounds"), last);
}

// Every tree starts itself twice, so a bare limit on depth would let the number of starts double
// from level to level. Expected are 32 starts in all and a single logged line.
TEST(TreeLife, TreesThatStartThemselvesAreRefusedInTheEnd) {
    ScriptScene scene;
    int lines = 0;
    const auto before = base::log::setHook([&](auto, auto, std::string_view text) {
        if (text.find("start each other") != text.npos) ++lines;
    });
    scene.tree("f", sequence(call("addCustomDataVar", "", "started", "1"), call("customFunc", "1", "$f"),
                             call("customFunc", "1", "$f")));
    scene.run("f");
    EXPECT_EQ(scene.told("started"), "32.000000");
    EXPECT_EQ(lines, 1);
    // The hook refers to a local counter, so it has to be replaced before the test returns.
    base::log::setHook(before);
}

/// A row "a" inside a list "b" inside a page.
TEST(Clicks, GoFromTheSceneOutwards) {
    ScriptScene page, list, row;
    const auto button = row.add("ok", engine::make<engine::Control>());
    // Each entry pairs a manager with the path that leads from its scene to the row. The path and
    // the button's name make the tree's name there: "b::a" and "ok" give "b::a::ok" in the page.
    row.manager->setRootList({{"b::a", page.manager.get()}, {"a", list.manager.get()}, {"", row.manager.get()}});

    std::string order;
    Game game;
    game.act = [&] { order += game.heard.back() + " "; };
    const auto notify = [](const std::string& name) {
        return sequence(call("storageTemporaryVariablesString", "name", name), call("notifyDevelopment", "", "name"));
    };
    for (auto* scene : {&page, &list, &row}) scene->manager->setNotifyDevelopmentDelegate(&game);
    page.tree("b::a::ok", notify("page"), "btn");
    list.tree("a::ok", notify("list"), "btn");
    row.tree("ok", notify("row"), "btn");
    button->sendActionsForControlEvents(engine::TouchUpInside);
    // The button's own scene comes first, then the others in the order of the root list.
    EXPECT_EQ(order, "row() page() list() ");
}

// The root is node, button and owner of the attached manager at once. If the two held each other
// by counted references, both would outlive the resets and the count would stay above its start.
TEST(Clicks, ASceneWhoseRootIsAButtonCanGo) {
    const size_t before = base::Ref::livingObjects();
    auto root = engine::make<engine::Control>();
    auto manager = engine::make<QuiverVornManager>();
    manager->setRootNode(root.get());
    root->setAttachment<QuiverVornManager>(manager.get());
    manager->onAssignVORNQuiverVornManagerQuiverName(nullptr, "", "ok", root.get());
    manager.reset();
    root.reset();
    EXPECT_EQ(base::Ref::livingObjects(), before);
}

TEST(Errors, NameWhatIsMissing) {
    struct {
        std::string step;
        const char* text;
    } cases[] = {
        {call("hiddenNode", "7", "nose"), "没找到【scene】中的【nose】节点"},
        {call("showVornNode", "7", "far", "nose"), "找不到这个路径[far]对应的vorn文件"},
        {call("setSubvornButtonEnable", "7", "far", "nose", "true"), "[far] 子vorn不存在"},
        {call("setLabelTitle", "7", "icon", "x"), "[icon] 名字对应的节点不是字体"},
    };
    // A step that fails to find its node or finds one of the wrong kind reports one error with its
    // block id, 7, and the tree still goes on to the next step.
    for (const auto& row : cases) {
        ScriptScene scene;
        Reports reports;
        scene.node("icon");
        scene.tree("f", sequence(row.step, tell("went on")));
        scene.run("f");
        // Asserted, because the lines below read the first element.
        ASSERT_EQ(reports.errors.size(), 1u) << row.step;
        EXPECT_THAT(reports.errors[0], HasSubstr(std::string("\"errorDes\":\"") + row.text));
        EXPECT_THAT(reports.errors[0], HasSubstr("\"blockId\":\"7\""));
        EXPECT_EQ(scene.told(), "went on");
    }
}

TEST(Errors, ANodeThatIsGoneIsMissing) {
    ScriptScene scene;
    Reports reports;
    auto icon = scene.node("icon");
    scene.tree("f", call("hiddenNode", "7", "icon"));
    // The parent and the local variable each hold the node, so both must let go before it can die.
    icon->removeFromParent();
    icon.reset();
    scene.run("f");
    EXPECT_EQ(reports.errors.size(), 1u);
}

TEST(TreeLife, ForgetsAReceiverThatHasDied) {
    ScriptScene scene;
    scene.tree("open", sequence(notifyAndWait("opened")));
    // The temporary Game dies at the end of this statement, so the manager has to notice that by
    // itself. The run below then notifies nobody.
    scene.manager->setNotifyDevelopmentDelegate(std::make_unique<Game>().get());
    EXPECT_EQ(scene.manager->getNotifyDevelopmentDelegate(), nullptr);
    scene.run("open");
}

TEST(TreeLife, ATreeIsWokenAndRemovedByItsName) {
    ScriptScene scene;
    Game game;
    scene.manager->setNotifyDevelopmentDelegate(&game);
    scene.tree("open", sequence(notifyAndWait("opened"), tell("answered")));
    const std::string name = scene.run("open");
    scene.tick();
    // Waking a tree by name makes it look again at what it waits for; without an answer it stays
    // where it is. Once it is removed, the late answer no longer resumes it.
    scene.manager->updateTreeWithName("", name, "");
    EXPECT_EQ(scene.told(), "") << "it still waits";
    scene.manager->removeBehaviacTree(name);
    game.last->notifyDevelopmentEnd();
    scene.tick();
    EXPECT_EQ(scene.told(), "");
}
