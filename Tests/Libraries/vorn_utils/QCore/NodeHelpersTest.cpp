#include <gmock/gmock.h>

#include "Support/Stage.h"
#include "engine/nodes/Layer.h"
#include "engine/text/Label.h"
#include "vorn_utils/QCore/scenes/NodeHelpers.h"
#include "vorn_utils/QCore/scenes/ScreenLock.h"
#include "vorn_utils/QCore/time/AddCallBack.h"
#include "vorn_utils/QCore/time/Countdown.h"

using namespace vornutils;
using engine::Node, engine::Vec2;

struct NodeHelpersTest : tests::Stage {
    /// Hears every touch of the screen.
    struct Ear : engine::Layer {
        bool init() override {
            setTouchEnabled(true);
            return Layer::init();
        }
        bool onTouchBegan(engine::Touch*, engine::Event*) override { return ++touches; }
        int touches = 0;
    };
};

TEST_F(NodeHelpersTest, WalksPassLeavingNodes) {
    Node* root = add(Node::create());
    for (const char* name : {"a", "b"}) root->addChild(Node::create(), 0, name);
    root->getChildByName("a")->addChild(Node::create(), 0, "a1");
    std::string names;
    iterateNode(root, [&](Node* node) {
        names += node->getName() + " ";
        node->removeFromParent();
    });
    EXPECT_EQ(names, "a a1 b ");
    iterateNode(nullptr, [](Node*) { FAIL(); });
}

TEST_F(NodeHelpersTest, NodesKeepTheirPlaceUnderAnotherParent) {
    Node* from = add(Node::create(), "from", {100, 100});
    Node* to = add(Node::create(), "to", {50, 50});
    Node* node = Node::create();
    node->setPosition(10, 10);
    from->addChild(node, 3, "node");
    changeNodeParent(node, to);
    EXPECT_EQ(node->getParent(), to);
    EXPECT_EQ(node->getPosition(), Vec2(60, 60));
    EXPECT_EQ(node->getLocalZOrder(), 3);
}

TEST_F(NodeHelpersTest, CurvesAndCovers) {
    const BezierParams shape{-0.35f, 0.1f, 0.8f};
    struct {
        Vec2 to, first, second;
    } cases[] = {{{100, 0}, {-10, 0}, {80, -35}}, {{0, 100}, {0, -10}, {35, 80}}};
    for (const auto& row : cases) {
        const auto curve = calBezierConfig({}, row.to, "Subsidence", shape);
        EXPECT_LT(curve.controlPoints[0].distance(row.first), 0.01f);
        EXPECT_LT(curve.controlPoints[1].distance(row.second), 0.01f);
    }
    EXPECT_EQ(calBezierConfig({}, {9, 9}, "straight", shape).controlPoints[1], Vec2());

    Node* ground = Node::create();  // 1080 x 2080 is the window
    smartScaleHeight(ground, {}, {555, 520});
    EXPECT_FLOAT_EQ(ground->getScaleX(), 4);
    EXPECT_FLOAT_EQ(ground->getScaleY(), 4);
}

TEST_F(NodeHelpersTest, ALockedScreenFeelsNothing) {
    auto* ear = add(engine::create<Ear>());
    LockScreenForSec(2);
    tap(Vec2(500, 500));
    seconds(1.9f);
    tap(Vec2(500, 500));
    EXPECT_EQ(ear->touches, 0);
    seconds(0.2f);
    tap(Vec2(500, 500));
    EXPECT_EQ(ear->touches, 1);

    LockScreenByTag(7);
    LockScreenByTag(7);
    unLockScreenByTag(7);
    tap(Vec2(500, 500));
    EXPECT_EQ(ear->touches, 1);
    unLockScreenByTag(7);
    unLockScreenByTag(7);
    tap(Vec2(500, 500));
    EXPECT_EQ(ear->touches, 2);
}

TEST_F(NodeHelpersTest, CountdownsRun) {
    auto* label = add(engine::Label::create());
    int left = 3726;
    showTimingInLable(
        label, [] { return 5; }, true, false);
    showTimingInLable(
        label, [&] { return --left; }, true, false);
    EXPECT_EQ(label->getString(), "1:02:05");
    seconds(1.01f);
    EXPECT_EQ(label->getString(), "1:02:00") << "five times a second";
    left = -5;
    seconds(1);
    EXPECT_EQ(label->getString(), "1:02:00");
}

TEST_F(NodeHelpersTest, CallsComeWithoutAStage) {
    std::string calls;
    QU_addCallBack([&] { calls += "b"; }, 0.5f);
    QU_addCallBack({}, 0);
    QU_addCallBack([&] { calls += "a"; }, 0);
    frames();
    EXPECT_EQ(calls, "a");
    seconds(0.6f);
    EXPECT_EQ(calls, "ab");
}
