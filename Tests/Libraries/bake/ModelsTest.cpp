/*
 * Feeds frames by hand into the slot and animation models and reads back what they stored: change
 * bits, positions, pictures, draw orders and events. The models store differences between frames,
 * so the order of the calls decides the result. The last test covers how texture coordinates are
 * moved into a skin's region.
 */
#include <gmock/gmock.h>

#include "bake/models/VornAnimationBakeModel.h"

namespace {

using bake::UVList;
using testing::ElementsAre;
using Slot = VornSlotBakeModel;

struct RecordingTest : testing::Test {
    Slot slot{"hand", 0};
    std::string image = "first";
    engine::BlendFunc blend;
    std::vector<engine::Vertex> vertices = std::vector<engine::Vertex>(5);
    std::vector<uint16_t> indices{0, 1, 2, 2, 3, 4};

    // Records the fixture's present state as one frame and returns its change mask. The state
    // stays as it is afterwards, so the next call is compared with this one.
    uint8_t record() {
        slot.startBakeOneFrame();
        slot.bakeFrameInfo(image, "sheet.png", nullptr, blend, {vertices.data(), indices.data(), 5, 6});
        return slot.getFrameChangeArr().back();
    }
};

TEST_F(RecordingTest, EachKindOfChangeSetsItsBit) {
    // The changes build on each other and must stay in order. A texture coordinate that moves
    // under the same image is not noted; a new image is. When image and indices change together,
    // the mask is `NextIndices` as it stands.
    const std::pair<std::function<void()>, int> changes[] = {
        {[] {}, 0},
        {[&] {
             vertices[1].position = {12.9f, -3.7f, 0};
         },
         Slot::NextPos},
        {[&] { vertices[0].color.g = 9; }, Slot::NextColor},
        {[&] { vertices[0].color.a = 9; }, Slot::NextAlpha},
        {[&] { blend.dst = 1; }, Slot::NextBlend},
        {[&] { vertices[1].u = 0.5f; }, 0},
        {[&] { image = "second"; }, Slot::NextUV},
        {[&] { image = "third", indices[1] = 3; }, Slot::NextIndices},
    };
    for (const auto& [change, mask] : changes) {
        change();
        EXPECT_EQ(record(), mask);
    }
    // Positions lose their fraction towards zero: 12.9 becomes 12 and -3.7 becomes -3.
    EXPECT_EQ(slot.getPosArray().back()[1], (BAKE_POS_INT{12, -3}));
    EXPECT_EQ(slot.getMinYPos(), -3);
}

TEST_F(RecordingTest, TheThreeHundredthPictureIsItsOwn) {
    // Goes past 255, where a picture number kept in one byte would turn 300 into 44.
    for (int i = 1; i <= 300; ++i) {
        image = std::to_string(i);
        vertices[1].u = float(i);
        record();
    }
    slot.finishBake();
    BKAE_FRAME_PLAY play;
    slot.getTriangles(300, play);
    EXPECT_EQ(play.triangles.verts[1].u, 300);
    EXPECT_TRUE(slot.isUVChange(300));
}

TEST_F(RecordingTest, OrdersThatReturnAreStoredOnce) {
    VornAnimationBakeModel model;
    // Gives the orders {0,1}, {1,0}, {1,0}, {0,1}. Frame 3 changes nothing and gets no entry, and
    // frame 4 points back to order 0. Both events join frame 4, the last one drawn.
    for (const int first : {0, 1, 1, 0}) {
        model.drawOneFrame();
        model.updateDrawOrder({first, 1 - first});
    }
    model.addEventData("a");
    model.addEventData("b");
    EXPECT_EQ(model.getDrawOrderArr().size(), 2u);
    EXPECT_THAT(model.getDrawOrderArrIndex(), ElementsAre(DrawOrderMD{1, 0}, DrawOrderMD{2, 1}, DrawOrderMD{4, 0}));
    EXPECT_THAT(model.getEventArr(), ElementsAre(EventMD{4, {"a", "b"}}));
}

TEST(SkinTest, CoordinatesMoveIntoTheRegionInTheWayThatFits) {
    const VornSkinInfo skin{{0.5f, 0.5f}, {0.75f, 0.75f}, {64, 64}, {256, 256}};
    // Four zeros become the region's corners, coordinates from 0 to 1 are scaled into it, those
    // already inside stay, and pixels are divided by the size first: 32 / 64 gives 0.5 + 0.5 *
    // 0.25 = 0.625.
    const std::pair<UVList, UVList> cases[] = {
        {UVList(4), {{0.75f, 0.75f}, {0.5f, 0.75f}, {0.5f, 0.5f}, {0.75f, 0.5f}}},
        {{{0, 0}, {1, 1}}, {{0.5f, 0.5f}, {0.75f, 0.75f}}},
        {{{0.5f, 0.6f}, {0.7f, 0.7f}}, {{0.5f, 0.6f}, {0.7f, 0.7f}}},
        {{{32, 16}, {64, 64}}, {{0.625f, 0.5625f}, {0.75f, 0.75f}}},
    };
    // The second list, nine zeros, fits none of these ways and leaves nothing in the result.
    for (const auto& [list, moved] : cases) EXPECT_THAT(calUV({list, UVList(9)}, skin), ElementsAre(moved));
}

}  // namespace
