/*
 * Writes a small scene with one curved move, loads it as a way and runs the action made from it on
 * a fresh node. The tests compare where the node is halfway and at the end, how it is turned, and
 * which scenes are refused.
 */
#include <gmock/gmock.h>

#include "Support/Scenes/Scenes.h"
#include "Support/Stage.h"
#include "drovik/timeline/DrovikAnim.h"

using namespace drovik;
using engine::Node, engine::Vec2;

struct DrovikAnimTest : tests::Stage {
    /// A curve from (0, 0) to (100, 0) that is at (50, 75) after half a second.
    DrovikAnim* open(const char* more = "") {
        // Halfway, both inner control points weigh 3/8 and the end 1/8, so x = 37.5 + 12.5 = 50
        // and y = 37.5 + 37.5 = 75.
        tests::writeScene(dataFolder(), "way",
                          "file vornanim\nCCNode\n  thing: CCNode position=0,0\n  other: CCNode\n"
                          "timeline fly 1\n  thing position 0 0,0 linear via 0,100 100,100; 1 100,0\n" +
                              std::string(more));
        return DrovikAnim::createFromAnimFile("way.anything");
    }
    /// Where a node is after half a second, and at the end.
    std::pair<Vec2, Vec2> fly(const DrovikAnim& way, bool rotate = false) {
        node = add(Node::create());
        node->runAction(way.getAction(rotate));
        seconds(0.5f);
        const Vec2 half = node->getPosition();
        seconds(0.6f);
        return {half, node->getPosition()};
    }
    static void expectNear(Vec2 place, Vec2 expected) {
        EXPECT_NEAR(place.x, expected.x, 3);
        EXPECT_NEAR(place.y, expected.y, 3);
    }

    Node* node = nullptr;
};

TEST_F(DrovikAnimTest, LeadsFromAnyPointToAnyOther) {
    const engine::RefPtr<DrovikAnim> way = open();
    ASSERT_TRUE(way);
    EXPECT_EQ(way->duration, 1);
    // The curve is turned and scaled to fit its ends. In the third row it is twice as long and
    // turned by 90 degrees: (50, 75) becomes (-150, 100), and from (10, 20) that leads to (-140,
    // 120).
    const struct {
        Vec2 from, to, half;
    } Rows[] = {
        {{0, 0}, {100, 0}, {50, 75}},
        {{100, 0}, {0, 0}, {50, -75}},
        {{10, 20}, {10, 220}, {-140, 120}},
        {{5, 5}, {5, 5}, {5, 5}},
    };
    for (const auto& [from, to, expected] : Rows) {
        way->startPoint = from;
        way->endPoint = to;
        const auto [half, end] = fly(*way);
        expectNear(half, expected);
        expectNear(end, to);
    }
    // Both points are still (5, 5) here, so this turns a node along a way without length.
    fly(*way, true);
}

TEST_F(DrovikAnimTest, TurnsToWhereItGoes) {
    fly(*open(), true);
    EXPECT_NEAR(node->getRotation(), 80, 12) << "it comes down to its end";
}

TEST_F(DrovikAnimTest, RefusesOtherShapes) {
    EXPECT_FALSE(DrovikAnim::createFromAnimFile("gone"));
    EXPECT_FALSE(open("  other opacity 0 0; 1 255\n")) << "two nodes";
    EXPECT_FALSE(open("timeline more 1\n  thing opacity 0 0; 1 255\n")) << "two timelines";
    EXPECT_EQ(takeComplaints().size(), 3u);
}
