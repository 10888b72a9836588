/*
 * Runs actions on nodes and checks where they leave their properties, when their steps happen and
 * who keeps whom alive. Some tests call the manager's update directly with a chosen time, which
 * makes positions exact; those about scenes and lifetimes go through the stage's own frames.
 * Callbacks write into `heard`, so the order and absence of steps can be compared. The curves of
 * Ease are tested as plain functions at the end.
 */
#include <gmock/gmock.h>

#include "Support/Stage.h"
#include "engine/actions/ActionManager.h"
#include "engine/actions/Changes.h"
#include "engine/actions/Composites.h"
#include "engine/actions/Ease.h"
#include "engine/actions/Instants.h"

using namespace engine;
using testing::ElementsAre;

namespace {

struct ActionsTest : tests::Stage {
    // Held here as well as by the scene, so the node outlives a test that removes it.
    const RefPtr<Node> node = add(Node::create());
    std::vector<std::string> heard;

    // Copies the word into the closure, which runs long after this call; `heard` belongs to the
    // fixture and is still there then.
    Call* hear(const std::string& what) {
        return Call::create([this, what] { heard.push_back(what); });
    }
    /// One frame of any length, without the rest of the program.
    void step(float dt) { ActionManager::get().update(dt); }
};

struct Dial : Node, TweenDelegate {
    // Cuts the value to a whole number, so only the integer part can be compared.
    void updateTweenAction(float value, const std::string& key) override { shown = key + std::to_string(int(value)); }
    std::string shown;
};

}  // namespace

TEST_F(ActionsTest, StartInTheNextFrameByItsWholeTime) {
    // Without this the first update would already count, as it does in the next test. With it, an
    // action added during a frame is not charged for that frame's time, and 0.25 of the one second
    // then gives 25.
    ActionManager::get().beginFrame();
    node->runAction(MoveTo::create(1, {100, 0}));
    step(0.5f);
    EXPECT_EQ(node->getPositionX(), 0);
    step(0.25f);
    EXPECT_EQ(node->getPositionX(), 25);
    step(9);
    EXPECT_EQ(node->getPositionX(), 100);
    EXPECT_EQ(node->getNumberOfRunningActions(), 0u);
}

TEST_F(ActionsTest, ALongFrameTakesEveryStepInOrder) {
    node->runAction(Sequence::create(hear("a"), Delay::create(0.1f), hear("b"), MoveTo::create(0.1f, {10, 0}),
                                     hear("c"), Delay::create(0), hear("d"), MoveTo::create(1, {110, 0}),
                                     hear("late")));
    // Two steps of 0.1 leave 0.5 for the last move, which starts at 10 and goes 100 further: 10 +
    // 50 = 60. Time left over by one step must pass to the next within the same update.
    step(0.7f);
    EXPECT_THAT(heard, ElementsAre("a", "b", "c", "d"));
    EXPECT_EQ(node->getPosition(), Vec2(60, 0));
    step(0.5f);
    EXPECT_EQ(heard.back(), "late");
}

// Frame times added up as floats can fall just short of 0.5. The callbacks must still come in the
// frame that completes the half second and not one later.
TEST_F(ActionsTest, StepsEndOnTimeThoughFramesDontAddUp) {
    node->runAction(Sequence::create(Delay::create(0.5f), hear("half"), Delay::create(0.5f), hear("whole")));
    seconds(0.5f);
    EXPECT_THAT(heard, ElementsAre("half"));
    seconds(0.5f);
    EXPECT_THAT(heard, ElementsAre("half", "whole"));
}

TEST_F(ActionsTest, ChangeTheirPropertyFromWhereItIs) {
    node->setRotation(350);
    node->setScale(2, 4);
    node->setColor({0, 100, 200});
    const struct {
        const char* what;
        Action* action;
        std::function<float()> value;
        // Expected after 0.5 and after 1 second. A row starts where the earlier ones left the
        // node: rotation goes from 350 to 10 by way of 180, not the short way round, and the next
        // row adds 90 to that 10. Opacity 127.5 is cut to 127, and the curve's height at half time
        // is 0.375 * 80 + 0.375 * 80 = 60.
        float half, end;
    } cases[] = {
        {"rotate to", RotateTo::create(1, 10), [this] { return node->getRotation(); }, 180, 10},
        {"rotate by", RotateBy::create(1, 90), [this] { return node->getRotation(); }, 55, 100},
        {"scale by", ScaleBy::create(1, 3), [this] { return node->getScaleY(); }, 8, 12},
        {"scale to", ScaleTo::create(1, 1, 2), [this] { return node->getScaleY(); }, 7, 2},
        {"skew to", SkewTo::create(1, 10, 20), [this] { return node->getSkewY(); }, 10, 20},
        {"fade out", FadeOut::create(1), [this] { return float(node->getOpacity()); }, 127, 0},
        {"tint to", TintTo::create(1, 255, 0, 0), [this] { return float(node->getColor().g); }, 50, 0},
        {"in no time", MoveTo::create(-1, {7, 0}), [this] { return node->getPositionX(); }, 7, 7},
        {"curve", BezierTo::create(1, {{8, 0}, 2, {{0, 80}, {8, 80}}}), [this] { return node->getPositionY(); }, 60, 0},
    };
    // The table has bare pointers, so the actions of later rows need an owner until their turn
    // comes.
    std::vector<RefPtr<Action>> held;
    for (const auto& row : cases) held.emplace_back(row.action);
    for (const auto& row : cases) {
        node->runAction(row.action);
        step(0.5f);
        EXPECT_NEAR(row.value(), row.half, 1e-3f) << row.what;
        step(0.5f);
        // The end is compared exactly, unlike the half: an action must finish on its target and
        // not merely near it.
        EXPECT_EQ(row.value(), row.end) << row.what;
    }
}

TEST_F(ActionsTest, TweensTellTheirNode) {
    Dial* dial = add(create<Dial>());
    dial->runAction(Tween::create(1, "level ", 10, 20));
    step(0.5f);
    EXPECT_EQ(dial->shown, "level 15");
}

TEST_F(ActionsTest, AStepMayTakeEverythingAway) {
    const struct {
        const char* what;
        std::function<void()> step;
    } cases[] = {
        {"stops its action", [this] { node->stopAllActions(); }},
        {"removes its node", [this] { node->removeFromParent(); }},
        {"removes the scene's children", [this] { scene()->removeAllChildren(); }},
    };
    for (const auto& row : cases) {
        // The second row has taken the node off the scene, so it is put back for the third.
        if (!node->getParent()) scene()->addChild(node.get());
        // The count falls back to 1 only when the second callback has been destroyed, which must
        // happen although it never ran.
        const auto closure = std::make_shared<int>(0);
        node->runAction(
            Sequence::create(Call::create(row.step), Call::create([this, closure] { heard.push_back("left"); })));
        // A second action on the same node, which the first one's callback must also stop before
        // it says anything.
        node->runAction(Spawn::create(hear("also left"), Delay::create(1)));
        frames(2);
        EXPECT_THAT(heard, ElementsAre()) << row.what;
        EXPECT_EQ(closure.use_count(), 1) << row.what << ": closures go with their action";
    }
}

TEST_F(ActionsTest, ARunningActionHoldsItsNodeUntilItEnds) {
    const size_t before = Ref::livingObjects();
    {
        const RefPtr<Node> loose = make<Node>();
        // The node is in no scene, so it is entered by hand; otherwise its actions would stay
        // paused.
        loose->onEnter();
        loose->runAction(Sequence::create(Delay::create(0.1f), Call::create([this](Node* target) {
                                              heard.push_back("still there");
                                              // Started from the last step of the action that
                                              // holds the node, so the new action must take over
                                              // before the old one lets go.
                                              target->runAction(hear("another"));
                                          })));
    }
    // From here on nothing but the running action keeps the node alive.
    seconds(0.1f);
    EXPECT_THAT(heard, ElementsAre("still there"));
    frames();
    EXPECT_THAT(heard, ElementsAre("still there", "another"));
    EXPECT_EQ(Ref::livingObjects(), before);
}

TEST_F(ActionsTest, APausedActionEndsWithItsNode) {
    const size_t before = Ref::livingObjects();
    {
        const RefPtr<Node> neverShown = make<Node>(), takenAway = make<Node>();
        neverShown->runAction(hear("never"));
        scene()->addChild(takenAway.get());
        takenAway->runAction(Sequence::create(Delay::create(1), hear("never")));
        frames(2);
        // Passing false keeps the action, but paused. A paused action must not hold its node as a
        // running one does, or neither of these two would ever be freed.
        takenAway->removeFromParent(false);
    }
    frames();
    EXPECT_EQ(Ref::livingObjects(), before);
    EXPECT_THAT(heard, ElementsAre());
}

TEST_F(ActionsTest, PauseOffStageAndEndWithCleanUp) {
    node->runAction(MoveTo::create(1, {60, 0}));
    seconds(0.5f);
    node->removeFromParent(false);
    seconds(1);
    EXPECT_NEAR(node->getPositionX(), 30, 0.1f);
    scene()->addChild(node.get());
    // Being invisible does not pause: the quarter second still adds 15 to the 30. Leaving the
    // scene does, as the second without movement before showed.
    node->setVisible(false);
    seconds(0.25f);
    EXPECT_NEAR(node->getPositionX(), 45, 0.1f);
    // Without the false the action is ended for good, so coming back to the scene does not move
    // the node on.
    node->removeFromParent();
    scene()->addChild(node.get());
    frames();
    seconds(1);
    EXPECT_NEAR(node->getPositionX(), 45, 0.1f);
}

TEST_F(ActionsTest, TagsFindAndStop) {
    // The middle tag does not fit a positive int and becomes negative, which must be as good a tag
    // as any other.
    for (const int tag : {5, int(0xCCCB0001), 5}) {
        Action* delay = Speed::create(Delay::create(1), 1);
        delay->setTag(tag);
        node->runAction(delay);
    }
    EXPECT_TRUE(node->getActionByTag(int(0xCCCB0001)));
    node->stopAllActionsByTag(5);
    EXPECT_EQ(node->getNumberOfRunningActions(), 1u);
    // No action has this tag any more; the remaining one must stay untouched.
    node->stopActionByTag(5);
    // At a hundredfold speed the delay of one second is over in 0.01. The cast to a reference
    // throws if another kind of action is left.
    dynamic_cast<Speed&>(*node->getRunningActions()[0]).setSpeed(100);
    frames();
    EXPECT_EQ(node->getNumberOfRunningActions(), 0u);
}

TEST_F(ActionsTest, ASequenceNeedsAllItsSteps) {
    EXPECT_EQ(Sequence::create(Delay::create(1), nullptr), nullptr);
    EXPECT_EQ(takeComplaints().size(), 1u);
    EXPECT_EQ(Sequence::create(std::vector<IntervalAction*>()), nullptr);
    // An empty list also gives null, but without a complaint. Zero is right only because the
    // earlier call took the first complaint away.
    EXPECT_EQ(takeComplaints().size(), 0u);
}

TEST_F(ActionsTest, AnEasedSpawnSwingsBeyondItsEndAndBack) {
    // The curve passes 1 and comes back to it, so the spawn sees its end more than once; the
    // callback must run a single time all the same.
    node->runAction(Ease::create(Spawn::create(MoveTo::create(1, {100, 0}), hear("once")), Curve::BackOut));
    float furthest = 0;
    for (int i = 0; i < 10; ++i) {
        step(0.1f);
        furthest = std::max(furthest, node->getPositionX());
    }
    EXPECT_GT(furthest, 105);
    EXPECT_EQ(node->getPositionX(), 100);
    EXPECT_THAT(heard, ElementsAre("once"));
}

TEST(Ease, EveryCurveLeadsFromStartToEnd) {
    const struct {
        Curve curve;
        float quarter, half;
    } known[] = {
        {Curve::RateIn, 0.0625f, 0.25f},
        {Curve::RateOut, 0.5f, 0.70711f},
        {Curve::RateInOut, 0.125f, 0.5f},
        {Curve::ElasticIn, -0.00552f, -0.01563f},
        {Curve::ElasticOut, 0.91161f, 1.01563f},
        {Curve::BounceOut, 0.47266f, 0.76563f},
        {Curve::BackIn, -0.06414f, -0.0877f},
        {Curve::BackInOut, -0.09968f, 0.5f},
        {Curve::SineIn, 0.07612f, 0.29289f},
        {Curve::SineOut, 0.38268f, 0.70711f},
        {Curve::ExponentialOut, 0.82322f, 0.96875f},
        {Curve::CircleIn, 0.03175f, 0.13397f},
        {Curve::QuadraticIn, 0.0625f, 0.25f},
        {Curve::CubicOut, 0.57813f, 0.875f},
        {Curve::QuinticInOut, 0.01563f, 0.5f},
    };
    for (const auto& row : known) {
        // Relies on the rate curves coming first in the enumeration. They use the parameter as a
        // power: 0.25 squared is 0.0625 for RateIn, and its square root 0.5 for RateOut.
        const float parameter = row.curve <= Curve::RateInOut ? 2 : 0.3f;
        EXPECT_NEAR(eased(row.curve, 0.25f, parameter), row.quarter, 1e-4f) << int(row.curve);
        EXPECT_NEAR(eased(row.curve, 0.5f, parameter), row.half, 1e-4f) << int(row.curve);
    }
    // QuinticInOut must stay the last curve, or those behind it go untested.
    for (int curve = 0; curve <= int(Curve::QuinticInOut); ++curve) {
        // Zero is the hard case: 0 to the power of 0 is 1, yet a curve has to start at 0.
        for (const float parameter : {0.f, 0.3f, 2.f}) {
            EXPECT_EQ(eased(Curve(curve), 0, parameter), 0) << curve;
            EXPECT_EQ(eased(Curve(curve), 1, parameter), 1) << curve;
            // Also fails for a value that is not a number, since such a comparison is false.
            for (float t = 0; t < 1; t += 0.1f) EXPECT_LT(std::abs(eased(Curve(curve), t, parameter)), 3) << curve;
        }
    }
}
