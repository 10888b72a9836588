/*
 * Checks script trees while the engine's own loop steps them. The fixture puts the root of a
 * `ScriptScene` on the stage, so `seconds` and `frames` move trees, animations and waits together,
 * and no test here calls `tick`. A test writes a tree, starts it with `run`, lets time pass and
 * reads through `told` how far the tree came. The last test needs no stage and checks the easing
 * curves alone.
 */
#include "Libraries/drovik/script/ScriptScene.h"
#include "Support/Scenes/Scenes.h"
#include "Support/Stage.h"
#include "drovik/script/BTCurveActionFactory.h"
#include "drovik/services/VornAd.h"
#include "engine/actions/Changes.h"
#include "engine/actions/Ease.h"

namespace {

/// Scripts that the engine steps: with a tick, actions and messages.
struct OnStage : tests::Stage {
    // The update starts before any tree exists; tests add theirs later through `scripts.tree`,
    // which hands the manager the whole map again.
    OnStage() {
        BTManger::getInstance()->startGame();
        add(scripts.root.get());
        scripts.manager->parseTreeMapAndStartUpdate();
    }

    /// "playRotationAnim" and its kin, with numbers in variables.
    static std::string turn(const std::string& form, const std::string& node, const std::string& seconds,
                            const std::string& tree = {}) {
        // The animation takes names of variables, not numbers, so both values are stored first.
        // `turn("Wait", "box", "0.5")` gives three actions side by side, which therefore belong
        // inside a `sequence`.
        const std::string action = "playRotationAnim" + form;
        return call("storageTemporaryVariables", "time", seconds) + call("storageTemporaryVariables", "angle", "90") +
               (tree.empty() ? call(action, "", node, "time", "angle", "EaseIn")
                             : call(action, "", node, "time", "angle", "EaseIn", tree));
    }

    ScriptScene scripts;
};

}  // namespace

TEST_F(OnStage, ATreeWaitsForAnAnimation) {
    const auto box = scripts.node("box");
    scripts.tree("f", sequence(turn("Wait", "box", "0.5"), call("getRotationAnimState", ""), tell("turned")));
    scripts.run("f");
    // The turn takes 0.5 seconds: at 0.4 the tree still waits, at 0.6 it has gone on.
    seconds(0.4f);
    EXPECT_EQ(scripts.told(), "");
    seconds(0.2f);
    EXPECT_EQ(scripts.told(), "turned");
    EXPECT_EQ(box->getRotation(), 90);
}

TEST_F(OnStage, ATreeFollowsAnAnimationOnce) {
    scripts.node("box");
    scripts.tree("after", call("addCustomDataVar", "", "ends", "1"));
    // `$after` becomes the prefixed name under which the tree above was saved, so the callback
    // finds the tree of this very scene.
    scripts.tree("f", sequence(turn("WithCallBack", "box", "0.1", "$after"), tell("went on")));
    scripts.run("f");
    EXPECT_EQ(scripts.told(), "went on");
    EXPECT_EQ(scripts.manager->countWaiters(), 1u);
    seconds(0.5f);
    // The callback tree adds 1 whenever it runs, so this value means a single run, although 0.5
    // seconds is five times the length of the turn.
    EXPECT_EQ(scripts.told("ends"), "1.000000");
    EXPECT_EQ(scripts.manager->countWaiters(), 0u);
}

TEST_F(OnStage, AnotherAnimationTakesTheWaitOver) {
    const auto a = scripts.node("a"), b = scripts.node("b");
    // Both turns start in the same run, and the second wait replaces the first. Asking for the
    // state of a scale animation waits for a rotation just as well.
    scripts.tree(
        "f", sequence(turn("Wait", "a", "0.1"), turn("Wait", "b", "0.5"), call("getScaleAnimState", ""), tell("done")));
    scripts.run("f");
    seconds(0.3f);
    // The turn of `a` would have ended after 0.1 seconds. An angle of 0 shows that it was dropped,
    // not finished.
    EXPECT_EQ(a->getRotation(), 0);
    EXPECT_EQ(scripts.told(), "");
    seconds(0.3f);
    EXPECT_EQ(b->getRotation(), 90);
    EXPECT_EQ(scripts.told(), "done");
}

TEST_F(OnStage, ANodeFollowsThePathOfAFile) {
    tests::useContent();
    const auto icon = scripts.node("icon");
    // Moves the parent away from the origin, so that points of the world and positions of the icon
    // differ: 100,100 and 300,200 are 50,100 and 250,200 within the root.
    scripts.root->setPosition(50, 0);
    const auto number = [](const char* name, const char* value) {
        return call("storageTemporaryVariables", name, value);
    };
    scripts.tree("f", sequence(number("x0", "100"), number("y0", "100"), number("x1", "300"), number("y1", "200"),
                               call("nodeSetAnimWaitAction", "", "icon", "demo/fly.vornanim", "x0", "y0", "x1", "y1"),
                               call("getNodeAnimState", "", ""), tell("landed")));
    scripts.run("f");
    frames(3);
    EXPECT_LT(icon->getPosition().distance({50, 100}), 60);
    seconds(3);
    EXPECT_EQ(scripts.told(), "landed");
    EXPECT_LT(icon->getPosition().distance({250, 200}), 1);
}

TEST_F(OnStage, LeavingTheStageHaltsTreesAndWaits) {
    scripts.tree("f", sequence("<wait>0.1</wait>", tell("waited")));
    scripts.run("f");
    const engine::RefPtr<engine::Node> root = scripts.root;
    root->removeFromParent(false);
    // Five times the length of the wait passes off stage without counting. The tree goes on only
    // when its root is back.
    seconds(0.5f);
    EXPECT_EQ(scripts.told(), "");
    add(root.get());
    seconds(0.1f);
    EXPECT_EQ(scripts.told(), "waited");
}

TEST_F(OnStage, MessagesReachTheScenesOnStage) {
    // Both scenes bind a tree to the same message, but only `here` is added to the stage. Nothing
    // in these scenes is bound to "pong", and sending it must do no harm.
    ScriptScene here, elsewhere;
    add(here.root.get());
    for (auto* scene : {&here, &elsewhere}) {
        scene->manager->parseTreeMapAndStartUpdate();
        scene->tree(
            "ping",
            "<action call='setCustomDataVar'><text/><text>told</text><call name='getFunStringVar'>消息参数</call>"
            "</action>",
            "msg");
    }
    // The message is given the name of a variable, and the listener receives what it holds:
    // "hello", not "value".
    scripts.tree("f", sequence(call("storageTemporaryVariablesString", "value", "hello"),
                               call("messageSend", "", "ping", "value"), call("messageSend", "", "pong", "value")));
    scripts.run("f");
    EXPECT_EQ(here.told(), "hello");
    EXPECT_EQ(elsewhere.told(), "");
}

TEST_F(OnStage, AVideoThatNobodyShowsIsOverAndNotWatched) {
    // The property is set to true first, so the false that the condition asks for can only come
    // from the request. If the condition failed, the sequence would end before `tell`.
    scripts.tree("f", sequence("<set property='videoIsSuccess'>true</set>", call("showRewardVideoAds", "", "coins"),
                               call("getRewardVideoAdsState", ""),
                               "<condition test='=='><property>videoIsSuccess</property><text>false</text></condition>",
                               tell("not watched")));
    scripts.run("f");
    EXPECT_EQ(scripts.told(), "not watched");
}

TEST_F(OnStage, AVideoThatWasWatchedIsSeenAtTheNextTick) {
    // Keeps the first callback in place of showing a video, so that the test decides when the
    // video has been watched.
    struct Ads : vornprotocol::VornAdImpl {
        void showVideo(std::string, const Callback& first, const Callback&) override { watched = first; }
        void cancelShowCallback() override { watched = nullptr; }
        Callback watched;
    };
    const auto ads = std::make_shared<Ads>();
    vornprotocol::VornAd::getInstance()->setVornAdImpl(ads);
    scripts.tree("f", sequence(call("showRewardVideoAds", "", "gems"),  // nobody waits for this one
                               call("showRewardVideoAds", "", "coins"), call("getRewardVideoAdsState", ""),
                               "<condition test='=='><property>videoIsSuccess</property><text>true</text></condition>",
                               tell("watched")));
    scripts.run("f");
    frames(3);
    // The callback does not run the tree itself. The tree notices the result when it is next
    // stepped, hence the empty text before the two frames.
    ads->watched();
    EXPECT_EQ(scripts.told(), "");
    frames(2);
    EXPECT_EQ(scripts.told(), "watched");
    // The service is a singleton that outlives the test, and the test above counts on nobody
    // showing videos.
    vornprotocol::VornAd::getInstance()->setVornAdImpl(nullptr);
}

TEST(Curves, ByName) {
    // Where `eased` is false, the very same action must come back and `half` is not read. Rate 0
    // gives `EaseIn` a power of 2, 0.5 * 0.5 = 0.25, and rate 50 acts like 10, since 0.5 to the
    // tenth is 1/1024. Names must match in case too.
    struct {
        const char* name;
        float rate;
        bool eased;
        float half;  ///< Where the action is after half of its time.
    } cases[] = {{"EaseIn", 0, true, 0.25f},    {"EaseIn", 50, true, 1 / 1024.f},
                 {"EaseInOut", -1, true, 0.5f}, {"EaseCubicActionIn", 0, true, 0.125f},
                 {"EasingLinear", 0, false, 0}, {"easeIn", 0, false, 0},
                 {"EaseBounceIn", 0, false, 0}, {"", 0, false, 0}};
    for (const auto& row : cases) {
        const auto node = engine::make<engine::Node>();
        auto* action = engine::RotateTo::create(1, 100);
        auto* result = BTCurveActionFactory::createEaseAction(action, row.name, row.rate);
        EXPECT_EQ(result != action, row.eased) << row.name;
        if (!row.eased) continue;
        result->startWithTarget(node.get());
        result->update(0.5f);
        EXPECT_NEAR(node->getRotation(), 100 * row.half, 0.01f) << row.name;
    }
    EXPECT_EQ(BTCurveActionFactory::createEaseAction(nullptr, "EaseIn"), nullptr);
}
