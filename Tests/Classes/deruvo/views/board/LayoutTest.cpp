#include "Classes/deruvo/model/Boards.h"
#include "deruvo/views/board/BoardLayoutHelper.h"
#include "deruvo/views/board/BorderTracing.h"

using namespace Vellora;
using engine::Rect, engine::Vec2;

namespace {

std::vector<int> cellsOf(const boards::Grid& rows) {
    std::vector<int> cells;
    for (const auto& row : rows)
        for (const char letter : row) cells.push_back(boards::colorOf(letter));
    return cells;
}

}  // namespace

TEST(Layout, ThePictureLiesAroundTheMiddle) {
    const struct {
        boards::Grid cells;
        Rect bounds;
        Vec2 firstCell;
    } cases[] = {
        {{"111", "111"}, {-120, -80, 240, 160}, {-80, -40}},
        {{"..11", "...."}, {-80, -40, 160, 80}, {-200, 0}},
        {{".", ".", "1", "1"}, {-40, -80, 80, 160}, {0, -200}},
        {{"..", ".."}, {-80, -80, 160, 160}, {-40, -40}},  // no picture at all: the whole grid
    };
    for (const auto& [cells, bounds, firstCell] : cases) {
        const auto layout = BoardLayoutHelper::calculateLayout(cellsOf(cells), int(cells.size()), int(cells[0].size()));
        EXPECT_EQ(layout.getBounds(), bounds) << cells[0];
        EXPECT_EQ(layout.getCellPos(0), firstCell) << cells[0];
        for (int i = 0; i < layout.getCellCount(); ++i) EXPECT_EQ(layout.positionToGridIndex(layout.getCellPos(i)), i);
        EXPECT_EQ(layout.positionToGridIndex(layout.getCellPos(0) - Vec2(41, 0)), -1);
    }
}

TEST(Layout, TheBorderFollowsTheOutline) {
    // Each cell's sides and corners, in order. Lower case corners are inner ones.
    const struct {
        boards::Grid cells;
        std::string edges, corners;
    } cases[] = {
        {{"1"}, "BTLR", "TL TR BL BR "},
        {{"11", "11"}, "BL BR TL TR ", "BL BR TL TR "},
        {{"11", "1."}, "BL BTR TLR ", "tr BL TR BR TL TR "},
        {{"1.", ".1"}, "BTLR BTLR ", "TL TR BL BR TL TR BL BR "},  // each is an island
        {{"..", ".."}, "", ""},
    };
    const std::string edgeNames = "TBLR";
    const std::string cornerNames[] = {"TL ", "TR ", "BL ", "BR ", "tl ", "tr ", "bl ", "br "};
    for (const auto& [cells, edges, corners] : cases) {
        const BorderTracing outline(cellsOf(cells), int(cells.size()), int(cells[0].size()));
        std::string found;
        for (const auto& edge : outline.detectEdges()) found += edgeNames[size_t(edge.dir)];
        std::string expected = edges;
        std::erase(expected, ' ');
        EXPECT_EQ(found, expected) << cells[0];
        found.clear();
        for (const auto& corner : outline.detectCorners()) found += cornerNames[size_t(corner.type)];
        EXPECT_EQ(found, corners) << cells[0];
    }
}
