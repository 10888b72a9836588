#include <gmock/gmock.h>

#include "sheets/Sheet.h"

using namespace sheets;

namespace {

constexpr uint32_t Red = 0xFF0000FF, Green = 0xFF00FF00;

/// A picture with a transparent edge around a red block whose lower left pixel is green.
Picture blockIn(int width, int height, int left, int top, int right, int bottom) {
    Picture picture(width, height);
    for (int y = top; y < bottom; ++y)
        for (int x = left; x < right; ++x) picture.at(x, y) = Red;
    picture.at(left, bottom - 1) = Green;
    return picture;
}

}  // namespace

TEST(Sheet, TrimsAndKeepsTheMiddle) {
    const Sheet sheet = pack({{"a.png", blockIn(20, 10, 4, 1, 10, 5)}}, {});
    ASSERT_EQ(sheet.frames.size(), 1u);
    const Frame& frame = sheet.frames[0];
    EXPECT_EQ(frame.width * frame.height, 6 * 4);
    EXPECT_EQ(frame.offsetX, 7 - 10);
    EXPECT_EQ(frame.offsetY, 5 - 3);
    EXPECT_EQ(frame.fullWidth, 20);
    EXPECT_EQ(sheet.picture.at(frame.x - 1, frame.y), sheet.picture.at(frame.x, frame.y)) << "the edge is copied";

    EXPECT_EQ(pack({{"a.png", blockIn(20, 10, 4, 1, 10, 5)}}, {.trim = false}).frames[0].width, 20);
}

TEST(Sheet, TurnsClockwise) {
    // Two long pictures, one of them upright: they only share a small sheet when one is turned.
    const std::vector<NamedPicture> pictures{{"wide.png", blockIn(90, 40, 0, 0, 90, 40)},
                                             {"high.png", blockIn(40, 90, 0, 0, 40, 90)}};
    const Sheet sheet = pack(pictures, {});
    const Frame& frame = sheet.frames[0].turned ? sheet.frames[0] : sheet.frames[1];
    ASSERT_TRUE(frame.turned);
    EXPECT_EQ(sheet.picture.at(frame.x, frame.y), Green) << "the lower left corner lies at the top left";
    for (const Frame& upright : pack(pictures, {.turn = false}).frames) EXPECT_FALSE(upright.turned);
}

TEST(Sheet, DescribesItself) {
    const Sheet sheet = pack({{"a&b.png", blockIn(8, 8, 0, 0, 8, 8)}}, {});
    const std::string list =
        pkr::toPropertyList(sheet.frames, sheet.picture.width, sheet.picture.height, "demo/ui.png");
    for (const char* part : {"<key>a&amp;b.png</key>", "<string>{{1,1},{8,8}}</string>",
                             "<key>textureRotated</key><false/>", "<key>textureFileName</key><string>ui.png</string>",
                             "<string>demo/ui.png</string>", "<key>size</key><string>{10,10}</string>"})
        EXPECT_THAT(list, testing::HasSubstr(part));
}
