#include <gmock/gmock.h>

#include "text/packing/Packer.h"

using namespace pkr;
using testing::IsEmpty;
using testing::SizeIs;

namespace {

const PageSettings Limited{.maxWidth = 4096, .maxHeight = 4096, .sizeIsLimit = true};

}  // namespace

TEST(Packer, CropsAPageToItsContent) {
    const std::vector<Result> pages = Packer(Limited, {{100, 50}}).compute_results();
    ASSERT_THAT(pages, SizeIs(1));
    EXPECT_EQ(pages[0].width, 108);
    EXPECT_EQ(pages[0].height, 58);
    EXPECT_EQ(pages[0].sprites[0].x, 4);
    EXPECT_EQ(pages[0].sprites[0].y, 4);
}

TEST(Packer, UsesAsManyPagesAsItTakes) {
    PageSettings small = Limited;
    small.maxWidth = small.maxHeight = 64;
    const std::vector<Result> pages = Packer(small, {{40, 40}, {40, 40}, {500, 2}, {10, 10}}).compute_results();
    ASSERT_THAT(pages, SizeIs(2)) << "what no page can hold makes no further pages";
    std::vector<int32_t> found;
    for (const Result& page : pages) {
        EXPECT_LE(std::max(page.width, page.height), 64);
        for (const Result::Place& place : page.sprites) found.push_back(place.index);
    }
    EXPECT_THAT(found, testing::UnorderedElementsAre(0, 1, 3));

    EXPECT_THAT(Packer(small, {{500, 2}}).compute_results(), IsEmpty());
}

TEST(Packer, KnowsItsHeuristics) {
    EXPECT_EQ(Packer::pack_mode("auto"), 0);
    EXPECT_EQ(Packer::pack_mode("contact-point"), 5);
    EXPECT_EQ(Packer::pack_mode("Auto"), -1);
}
