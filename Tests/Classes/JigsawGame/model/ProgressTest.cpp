#include <gmock/gmock.h>

#include "JigsawGame/model/GameModel.h"
#include "JigsawGame/model/JigsawConfigParseService.h"
#include "Support/Stage.h"
#include "engine/files/Settings.h"

namespace {

using namespace ns_JigsawPlay;
using testing::ElementsAre;

/// With the first three sample pictures, of 5, 7 and 8 pieces.
struct ProgressTest : tests::Stage {
    ProgressTest() {
        JigsawConfigParseService::parse("JigsawConfig_默认.json", &cells, &pictures);
        pictures.setData({pictures.getData().begin(), pictures.getData().begin() + 3});
    }

    void launch(int index, int progress, const char* dates = "") {
        store.reset();
        settings.set("JIGSAW_CURRENT_INDEX", index);
        settings.set("JIGSAW_PROGRESS", progress);
        settings.set("JIGSAW_REWARD_TIMES", dates);
        store = std::make_unique<JigsawStore>();
        model.init(&cells, &pictures, store.get(), &files);
        model.setCurrentDate("2026/03/04");
    }

    void win(int levels = 1) {
        while (levels-- > 0) model.addJigsawCell();
    }

    /// For each picture its status and its place in the configuration.
    std::string album() const {
        std::string text;
        for (const JigsawItem& item : model.getJigsawAlbum())
            text += "LCF"[int(item.status)] + std::to_string(item.index) + " ";
        return text;
    }

    std::string stored() const {
        return std::to_string(settings.getInt("JIGSAW_CURRENT_INDEX")) + " " +
               std::to_string(settings.getInt("JIGSAW_PROGRESS")) + " " + settings.getText("JIGSAW_REWARD_TIMES");
    }

    engine::Settings& settings = engine::Settings::get();
    JigsawCellConfig cells;
    JigsawConfig pictures;
    JigsawModel files;
    std::unique_ptr<JigsawStore> store;
    GameModel model;
};

TEST_F(ProgressTest, ANewPlayerBeginsWithTheFirstPicture) {
    launch(0, 0);
    EXPECT_EQ(album(), "C0 L1 L2 ");
    EXPECT_THAT(model.getStartLevels(), ElementsAre(1, 6, 13));
    EXPECT_THAT(model.getEndLevels(), ElementsAre(5, 12, 20));
    win();
    EXPECT_EQ(stored(), "0 1 ");
}

TEST_F(ProgressTest, TheAlbumDoublesUntilItReachesThePlayer) {
    launch(4, 2, "2024/03/05||2024/03/07|");
    EXPECT_EQ(album(), "F0 F1 F2 F0 C1 L2 ");
    EXPECT_EQ(model.getStartLevel(), 26);
    EXPECT_EQ(model.getEndLevel(), 32);
    win();
    EXPECT_EQ(stored(), "4 3 2024/03/05|2024/03/07|2024/05/01|2024/05/01");
}

TEST_F(ProgressTest, APictureThatNobodyCanHaveReachedIsTheFirst) {
    launch(2'000'000'000, 3);
    EXPECT_EQ(album(), "C0 L1 L2 ");
    EXPECT_THAT(takeComplaints(), testing::SizeIs(1));
}

TEST_F(ProgressTest, AfterTheLastPictureTheyComeAgain) {
    launch(2, 7, "a|b");
    win();
    EXPECT_EQ(album(), "F0 F1 F2 C0 L1 L2 ");
    EXPECT_THAT(model.getEndLevels(), ElementsAre(5, 12, 20, 25, 32, 40));
    EXPECT_EQ(stored(), "3 0 a|b|2026/03/04");
}

TEST_F(ProgressTest, EachPictureIsFinishedAtItsOwnCountAlsoWithoutBeingDrawn) {
    launch(0, 0);
    win(5 + 6);
    EXPECT_EQ(stored(), "1 6 2026/03/04");
    model.setCurrentDate("2026/03/05");
    win();
    EXPECT_EQ(stored(), "2 0 2026/03/04|2026/03/05");
}

TEST_F(ProgressTest, TheAnimationTellsOfTheNewestPieceOnce) {
    std::string told;
    model.setCB_addJigsawCell([&](bool isLast, JigsawCellConfig*) { told += isLast ? "last " : "piece "; });
    model.setCB_jigsawFull([&](const std::string& image) { told += image + " "; });
    launch(0, 4);
    win();
    model.addJigsawCellAnimation();
    model.addJigsawCellAnimation();
    win(8);
    model.addJigsawCellAnimation();
    EXPECT_EQ(told, "last jigsaw_flower.png piece piece ");
}

TEST_F(ProgressTest, NonsenseInTheStoreCostsALineInTheLog) {
    const std::tuple<int, int, const char*> cases[] = {{0, -3, "0 1 "}, {-1, 4, "0 1 "}, {0, 99, "1 0 2026/03/04"}};
    for (const auto& [index, progress, afterAWin] : cases) {
        launch(index, progress);
        win();
        EXPECT_EQ(stored(), afterAWin);
        EXPECT_EQ(takeComplaints().size(), 1u);
    }
}

TEST_F(ProgressTest, APictureThatCannotBeReadIsNeverFinished) {
    pictures.setData({JigsawData{"", "", "nothing.json", 0, 5}});
    launch(0, 0);
    win(9);
    EXPECT_EQ(stored(), "0 9 ");
}

TEST_F(ProgressTest, AStoreWritesAtItsEndOnlyWhenItWasRead) {
    settings.set("JIGSAW_PROGRESS", 3);
    { JigsawStore unread; }
    EXPECT_EQ(stored(), "0 3 ");
    {
        JigsawStore read;
        read.getJigsawProgress();
        settings.set("JIGSAW_PROGRESS", 0);
    }
    EXPECT_EQ(stored(), "0 3 ");
}

}  // namespace
