#include <gmock/gmock.h>

#include "Play.h"

using namespace Vellora;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

/// Row 0 wants 1, row 1 wants 2; the strip holds a 3 in its first slot.
///   index  0 1 2 3     gems  2 2 1 .
///          4 5 6 7           . 2 1 3
const boards::Grid cells = {"1111", "2222"};
const boards::Grid gems = {"221.", ".213"};

}  // namespace

TEST(Taps, AGroupOfTheStripIsTakenFromWhereItLiesNow) {
    Play play({"5555..11"}, {"......22"});
    boards::fillSlots(play.board(), "555522221111");
    for (const int tap : {play.slot(0), 0, play.slot(7)}) play.view.tap({tap});
    play.seconds(1);
    play.view.land();
    ASSERT_EQ(boards::slots(play.board()), "22221111");
    play.view.tap({play.slot(7)});
    EXPECT_THAT(play.view.selected, ElementsAre(play.slot(4), play.slot(5), play.slot(6), play.slot(7)));
}

TEST(Taps, MeanWhatThePlayerMeans) {
    constexpr int strip = 8;  // Index of the first slot.
    struct {
        const char* what;
        std::vector<std::vector<int>> taps;
        std::vector<int> selected;
        boards::Grid gems;
        const char* slots;
        int level = 12;
        const char* priority = "槽位";
    } cases[] = {
        {"a group, corners included", {{0}}, {0, 1}, gems, "3"},
        {"the same group again", {{0}, {1}}, {}, gems, "3"},
        {"another group", {{0}, {7}}, {7}, gems, "3"},
        {"a gem at home means its neighbour", {{5}}, {0, 1}, gems, "3"},
        {"but not in the first level", {{5}}, {}, gems, "3", 1},
        {"the first candidate that can be picked up", {{5, 7}}, {7}, gems, "3"},
        {"an empty cell of the colour", {{0}, {4}}, {1}, {".21.", "2213"}, "3"},
        {"an empty cell of another colour", {{7}, {3}}, {}, gems, "3"},
        {"a free slot", {{0}, {strip + 5}}, {}, {"..1.", ".213"}, "322"},
        {"a taken slot", {{0}, {strip}}, {}, {"..1.", ".213"}, "322"},
        {"a taken slot that means its gem", {{0}, {strip}}, {strip}, gems, "3", 12, "宝石"},
        {"a slot for a gem of the strip", {{strip}, {strip + 3}}, {}, gems, "3"},
        {"a cell that doesn't want a gem of the strip", {{strip}, {4}}, {0, 1}, gems, "3"},
        {"a gem at home, with a group in hand", {{0}, {5}}, {}, gems, "3"},
    };
    for (const auto& row : cases) {
        Play play(::cells, ::gems, row.level);
        GlobalConfig::slotClickPriority = row.priority;
        boards::fillSlots(play.board(), "3");
        for (const auto& tap : row.taps) play.view.tap(tap);
        play.seconds(1);
        play.view.land();
        std::vector<int> selected;
        for (int i = 0; i < play.board().getCellCount(); ++i)
            if (play.board().getCell(i).state == PieceState::Selected) selected.push_back(i);
        EXPECT_EQ(selected, row.selected) << row.what;
        EXPECT_EQ(std::vector(play.view.selected.begin(), play.view.selected.end()), row.selected) << row.what;
        EXPECT_EQ(boards::gems(play.board()), row.gems) << row.what;
        EXPECT_EQ(boards::slots(play.board()), row.slots) << row.what;
    }
}
