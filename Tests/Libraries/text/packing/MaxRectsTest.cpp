#include <gmock/gmock.h>

#include "text/packing/MaxRects.h"

using namespace rbp;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

struct Packing {
    std::vector<int32_t> remaining, indices;
    std::vector<Rect> placed;
    size_t count = 0;
};

Packing pack(MaxRects bin, int32_t heuristic, const std::vector<RectSize>& sizes) {
    Packing result;
    for (size_t i = 0; i < sizes.size(); ++i) result.remaining.push_back(i);
    result.count = bin.insert(heuristic, sizes, result.remaining, result.placed, result.indices);
    return result;
}

}  // namespace

TEST(MaxRects, TurnsWhatFitsOnlyTurned) {
    const std::vector<RectSize> sizes{{104, 54}, {54, 104}};
    const Packing turned = pack({124, 124, true}, BottomLeft, sizes);
    EXPECT_THAT(turned.placed, ElementsAre(Rect{0, 0, 104, 54}, Rect{0, 54, 104, 54}));
    EXPECT_THAT(pack({124, 124, false}, BottomLeft, sizes).indices, ElementsAre(0));
}

TEST(MaxRects, LeavesWhatIsTooLarge) {
    const Packing result = pack({100, 100, true}, ShortSide, {{20, 20}, {101, 5}, {30, 30}});
    EXPECT_EQ(result.count, 2u);
    EXPECT_THAT(result.remaining, ElementsAre(1));
    EXPECT_THAT(pack({100, 100, true}, 6, {{1, 1}}).placed, IsEmpty());
}

TEST(MaxRects, PlacesNothingOnTopOfAnother) {
    std::vector<RectSize> sizes;
    for (int i = 0; i < 60; ++i) sizes.push_back({5 + i * 7 % 23, 4 + i * 5 % 31});
    for (const int heuristic : {ShortSide, LongSide, BestArea, BottomLeft, ContactPoint}) {
        const Packing result = pack({170, 170, true}, heuristic, sizes);
        EXPECT_EQ(result.count, sizes.size()) << heuristic;
        for (size_t a = 0; a < result.placed.size(); ++a) {
            const Rect& one = result.placed[a];
            EXPECT_TRUE(one.x >= 0 && one.y >= 0 && one.x + one.width <= 170 && one.y + one.height <= 170);
            for (size_t b = 0; b < a; ++b) {
                const Rect& other = result.placed[b];
                EXPECT_TRUE(one.x + one.width <= other.x || other.x + other.width <= one.x ||
                            one.y + one.height <= other.y || other.y + other.height <= one.y)
                    << heuristic << ": " << a << " and " << b;
            }
        }
    }
}
