/*
 * Writes small picture, tile set and configuration files and checks what the parsers make of them.
 * A picture file refers to tile sets by their first numbers; loading turns its numbers into cells
 * with a place, an image and a colour, and derives from the colour layer the order in which pieces
 * are laid. Broken input is told by the result of the load and by lines in the log, which
 * takeComplaints hands out and empties. The last test holds the sample content to the same rules.
 */
#include <gmock/gmock.h>

#include "JigsawGame/model/GlobalConfig.h"
#include "JigsawGame/model/JigsawConfigParseService.h"
#include "JigsawGame/model/JigsawModel.h"
#include "Support/Stage.h"
#include "base/SafeFile.h"
#include "engine/files/Files.h"

namespace {

using namespace ns_JigsawPlay;
using engine::Rect, engine::Vec2;

struct PictureFileTest : tests::Stage {
    PictureFileTest() {
        engine::Files::get().addSearchPath(dataFolder() + "/", true);
        // An atlas with four tiles of 10 x 20 in a row. The glass set below has an image for a
        // tile instead.
        write("ground.tsx", R"(<tileset name="grass" tilewidth="10" tileheight="20" columns="4">
            <image source="art\atlas.png" width="40" height="40"/></tileset>)");
        write("glass.tsx", R"(<tileset name="color">
            <tile id="0"><image source="a/red.png"/><properties><property name="color" value="red"/></properties></tile>
            <tile id="1"><properties><property name="x"/><property name="color" value="blue"/></properties></tile>
            </tileset>)");
    }

    void write(const std::string& file, const std::string& text) { base::replaceFile(dataFolder() + "/" + file, text); }

    /// A board of 3 x 2 tiles with these layers.
    bool load(const std::string& layers, const std::string& size = R"("width": 3, "height": 2)") {
        // The 7 among the tile sets is no object and has to be passed over without a complaint.
        // The folder ../x/ doesn't exist here: only the file name at the end of a source counts.
        write("picture.json", "{" + size + R"(, "tilewidth": 50, "tileheight": 100, "layers": [)" + layers + R"(],
            "tilesets": [7, {"firstgid": 1, "source": "../x/ground.tsx"}, {"firstgid": 20, "source": "glass.tsx"}]})");
        return model.loadJigsaw("picture.json");
    }

    // The size stays 3 x 2 whatever the data, so a test can give too few or too many numbers.
    static std::string layer(const std::string& name, const std::string& data) {
        return R"({"name": ")" + name + R"(", "width": 3, "height": 2, "data": [)" + data + "]}";
    }

    /// As "row column, ".
    std::string fillOrder() const {
        std::string text;
        for (const GridData& cell : board.getFillOrder())
            text += std::to_string(cell.row()) + " " + std::to_string(cell.column()) + ", ";
        return text;
    }

    JigsawModel model;
    // Refers to the model's own data, so it shows what the latest load left. It has to stand after
    // model, from which it is set.
    const BoardData& board = model.getBoardData();
};

TEST_F(PictureFileTest, CellsKnowTheirPlacesAndWhatTheyShow) {
    ASSERT_TRUE(load(layer("bk2", "0, 1, 0, 0, 7") + "," + layer("color", "20, 21")));
    EXPECT_EQ(board.tileSets.at("grass").image, "atlas.png");

    const auto& ground = board.layers[0].grid;
    EXPECT_EQ(ground[0][0].gid, 0);
    EXPECT_EQ(ground[0][1].position, Vec2(50, 100));
    // Row 0 is the top one while y grows upwards: row 1 of 2 lies at (2 - 1 - 1) * 100 = 0.
    EXPECT_EQ(ground[1][1].position, Vec2(50, 0));
    EXPECT_EQ(ground[1][1].localId, 6);
    // Number 7 less the first number 1 is tile 6. With four columns that is row 1, column 2, so x
    // = 2 * 10 and y = 1 * 20.
    EXPECT_EQ(ground[1][1].textureRect, Rect(20, 20, 10, 20));

    const auto& pieces = board.layers[1].grid[0];
    EXPECT_EQ(pieces[0].color, "red");
    EXPECT_EQ(pieces[0].image, "red.png");
    EXPECT_EQ(pieces[1].color, "") << "Only the first property counts.";
    EXPECT_THAT(takeComplaints(), testing::IsEmpty());
}

TEST_F(PictureFileTest, PiecesComeFromTheBottomAndFromTheLeft) {
    // In the first row the numbers at 0, 2, 3 and 5 are set, and those of the lower row, 3 and 5,
    // come first. Data may end early, as in the third, and what goes beyond the six cells is
    // dropped, as in the last.
    const std::pair<const char*, const char*> cases[] = {
        {"20, 0, 20, 20, 0, 20", "1 0, 1 2, 0 0, 0 2, "},
        {"0, 20, 20, 0, 0, 0", "0 1, 0 2, "},
        {"0, 0, 0, 20", "1 0, "},
        {"0, 0, 0, 0, 0, 20, 20, 20, 20", "1 2, "},
    };
    for (const auto& [data, order] : cases) {
        load(layer("color", data));
        EXPECT_EQ(fillOrder(), order);
    }
}

TEST_F(PictureFileTest, WhatIsBrokenCostsALineInTheLog) {
    const std::string one = layer("color", "20"), usual = R"("width": 3, "height": 2)";
    // The first three are refused as a whole. The others are read as far as they go: a board
    // without a piece layer, one with two of them, whose pieces add up, and one with a layer of
    // unknown name.
    const struct {
        std::string layers, size;
        bool isRead;
        size_t pieces;
    } cases[] = {
        {"{", usual, false, 0},
        {one, R"("width": -1, "height": 2)", false, 0},
        {one, R"("width": 3, "height": 257)", false, 0},
        {layer("bk", "1"), usual, true, 0},
        {one + "," + one, usual, true, 2},
        {layer("notes", "1") + "," + one, usual, true, 1},
    };
    for (const auto& row : cases) {
        SCOPED_TRACE(row.size + row.layers);
        EXPECT_EQ(load(row.layers, row.size), row.isRead);
        EXPECT_EQ(board.getFillOrder().size(), row.pieces);
        EXPECT_EQ(takeComplaints().size(), 1u);
    }
    EXPECT_FALSE(model.loadJigsaw("nothing.json"));
    // A failed load also clears the board, so nothing of the picture before is left.
    EXPECT_TRUE(board.layers.empty());
}

TEST_F(PictureFileTest, TheConfigurationChangesOnlyWhatItNames) {
    JigsawCellConfig cells;
    JigsawConfig pictures;
    // Kept before parsing, as these names are shared by the whole program and a file changes just
    // those it mentions.
    const std::string mark = GlobalConfig::jigsawPlayBoardMarkDrovikFile;
    write("first.json",
          R"({"拼图配置": [{"编号": 3, "关卡数量": 7.9, "资源": "a"}, {}], "拼图式闯关资源文件": {"活动图标": 5}})");
    write("second.json", R"({"拼图格子资源配置": [{"颜色": "red", "已通过": "a"}, {"颜色": "red", "已通过": "b"}]})");
    write("third.json", R"({"拼图配置": [)");
    for (const char* file : {"first.json", "second.json", "third.json"})
        JigsawConfigParseService::parse(file, &cells, &pictures);

    ASSERT_EQ(pictures.getData().size(), 2u);
    // The file counts from 1 and the id from 0, so 3 becomes 2. An entry without a number gets 0.
    EXPECT_EQ(pictures.getData()[0].id, 2);
    EXPECT_EQ(pictures.getData()[0].levelCount, 7);
    EXPECT_EQ(pictures.getData()[1].id, 0);
    // Of two entries for a colour the later one wins. A colour that isn't listed gets a default
    // image.
    EXPECT_EQ(cells.getCellRes("red").passedImage, "b");
    EXPECT_EQ(cells.getCellRes("plaid").passedImage, "立体箭头_拼图活动_色块1.png");
    EXPECT_EQ(GlobalConfig::jigsawPlayShowEntryDrovikFile, "");
    EXPECT_EQ(GlobalConfig::jigsawPlayBoardMarkDrovikFile, mark);
    // The one complaint is for the third file, which breaks off. What the first two brought in is
    // still there.
    EXPECT_EQ(takeComplaints().size(), 1u);
}

TEST_F(PictureFileTest, EverySamplePictureHasAPieceForEachOfItsLevelsAndNoneOnTheSill) {
    JigsawCellConfig cells;
    JigsawConfig pictures;
    JigsawConfigParseService::parse("JigsawConfig_默认.json", &cells, &pictures);
    ASSERT_EQ(pictures.getData().size(), 7u);
    for (const JigsawData& picture : pictures.getData()) {
        SCOPED_TRACE(picture.resource);
        ASSERT_TRUE(model.loadJigsaw(picture.resource));
        EXPECT_EQ(int(board.getFillOrder().size()), picture.levelCount);
        for (const GridData& piece : board.getFillOrder()) {
            // The last row is the sill and has to stay free of pieces.
            EXPECT_LT(piece.row(), board.height - 1);
            // The picture file and the configuration both name an image for a colour, and the two
            // must agree.
            EXPECT_EQ(cells.getCellRes(piece.color).passedImage, piece.image);
        }
    }
    EXPECT_THAT(takeComplaints(), testing::IsEmpty());
}

}  // namespace
