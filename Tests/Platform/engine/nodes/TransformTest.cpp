/*
 * Checks how position, anchor, scale, rotation and skew place a node's points, with expected
 * values worked out by hand. Conversions are tried in both directions, through nested parents, on
 * and off the stage, and for a scale that has no inverse.
 */
#include <cmath>

#include "Support/Stage.h"
#include "engine/stage/Director.h"

namespace {

using namespace engine;

struct TransformTest : tests::Stage {};

void expectNear(Vec2 is, Vec2 expected) {
    EXPECT_NEAR(is.x, expected.x, 1e-3f);
    EXPECT_NEAR(is.y, expected.y, 1e-3f);
}

TEST_F(TransformTest, PointsOfANodeLieWhereItsPropertiesPutThem) {
    struct Case {
        const char* what;
        std::function<void(Node&)> change;
        Vec2 inNode, inParent;
    };
    const Case cases[] = {
        {"a plain node", [](Node&) {}, {0, 0}, {100, 50}},
        {"rotation is clockwise", [](Node& n) { n.setRotation(90); }, {10, 0}, {100, 40}},
        {"the anchor stays at the position",
         [](Node& n) {
             // The node is 40 by 30, so this anchor is the point (20, 30), which must land on the
             // position.
             n.setAnchorPoint({0.5f, 1});
         },
         {20, 30},
         {100, 50}},
        {"scale goes out from the anchor",
         [](Node& n) {
             // The anchor is at (40, 0). The point (0, 10) lies (-40, 10) from it, scaled (-80,
             // 30), which added to (100, 50) gives (20, 80).
             n.setAnchorPoint({1, 0}), n.setScale(2, 3);
         },
         {0, 10},
         {20, 80}},
        {"an ignored anchor still turns the node",
         [](Node& n) {
             n.setAnchorPoint({0.5f, 0.5f});
             // The corner, not the anchor, now sits at the position, but the turn is still about
             // (20, 15). So (0, 0) goes to (40, 30), and to (140, 80) in the parent.
             n.setIgnoreAnchorPointForPosition(true);
             n.setRotation(180);
         },
         {0, 0},
         {140, 80}},
        {"skew x leans to the right", [](Node& n) { n.setSkewX(45); }, {0, 10}, {110, 60}},
        {"skew before rotation", [](Node& n) { n.setSkewX(45), n.setRotation(90); }, {0, 10}, {110, 40}},
    };
    for (const Case& each : cases) {
        SCOPED_TRACE(each.what);
        Node* node = Node::create();
        node->setContentSize({40, 30});
        node->setPosition(100, 50);
        each.change(*node);
        // The node has no parent, so world space and its parent's space are the same.
        expectNear(node->convertToWorldSpace(each.inNode), each.inParent);
        expectNear(node->convertToNodeSpace(each.inParent), each.inNode);
    }
}

TEST_F(TransformTest, SpacesAreRightThroughParentsWithAndWithoutAScene) {
    Node* outer = Node::create();
    outer->setPosition(100, 0);
    outer->setScale(2);
    Node* inner = Node::create();
    inner->setPosition(10, 20);
    outer->addChild(inner);
    Node* other = Node::create();
    other->setPosition(0, 40);

    // (1, 1) is (11, 21) in the outer node; doubled and moved by 100 it becomes (122, 42).
    expectNear(inner->convertToWorldSpace(Vec2(1, 1)), {122, 42});
    expectNear(inner->getPositionIn(other), {120, 0});
    // The conversions above already used the old scale, so a transform kept from then would give a
    // wrong result here.
    outer->setScale(1);  // after it was asked for
    add(outer);
    expectNear(inner->convertToWorldSpace(Vec2(1, 1)), {111, 21});
}

TEST_F(TransformTest, AScaleOfNothingGivesFiniteValues) {
    Node* flat = Node::create();
    flat->setScale(0);
    // A scale of zero cannot be undone, and a plain division would give infinity or NaN; the test
    // asks for finite numbers, not for particular ones.
    const Vec2 point = flat->convertToNodeSpace({30, 40});
    EXPECT_TRUE(std::isfinite(point.x) && std::isfinite(point.y));
}

TEST_F(TransformTest, BoundingBoxLiesInTheParentsSpace) {
    Node* node = Node::create();
    node->setContentSize({40, 20});
    node->setAnchorPoint({0.5f, 0.5f});
    node->setPosition(100, 100);
    node->setRotation(90);
    const Rect box = node->getBoundingBox();
    // The quarter turn about the centre (100, 100) makes the 40 by 20 box 20 wide and 40 high, so
    // its corner is at (90, 80).
    expectNear(box.origin, {90, 80});
    expectNear(box.size.asPoint(), {20, 40});
}

}  // namespace
