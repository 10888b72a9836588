/*
 * Wins levels on a board that stands alone and follows the piece: it flies to its socket and
 * lands, or, as the last of its picture, lights the picture up and brings the next board. The
 * map's reports tell which steps were reached, and awaitReports runs frames until the map is free
 * and then empties them. Nodes are counted by the beginning of their names. Other tests cut in at
 * odd moments or leave content out, and the map must still become free with the piece counted.
 */
#include "JigsawStage.h"
#include "base/Clock.h"
#include "base/SafeFile.h"
#include "engine/files/Settings.h"

namespace {

using engine::Vec2;
using testing::IsEmpty;

// What is reported for a piece in the middle of a picture and for one that finishes it. The first
// half of Last comes at once with the win, the second when the next board stands.
constexpr char Plain[] = "landed, ", Last[] = "last piece, next picture, ";

struct BoardTest : JigsawStage {
    size_t countPieces() const { return shown("glass_").size(); }
    // Hidden sprites stay in the batch, so the visible ones are counted and not the children.
    size_t countGround() const {
        const auto& sprites = find("bk_batch")->getChildren();
        return std::ranges::count_if(sprites, [](const auto& sprite) { return sprite->isVisible(); });
    }
};

TEST_F(BoardTest, APieceFliesToItsSocketAndTheMarkMovesOn) {
    begin();
    EXPECT_EQ(placeOf(find("mark")), Vec2(540, 1234));
    text("sill", "Level 1 - 5");
    map.win();
    seconds(0.9f);
    EXPECT_LT(placeOf(find("flight")).distance({540, 1234}), 1);
    EXPECT_EQ(countPieces(), 0u);
    seconds(0.28f);
    EXPECT_EQ(map.reports, Plain);
    EXPECT_EQ(placeOf(find("glass_pink.png")), Vec2(540, 1234));
    EXPECT_EQ(placeOf(find("mark")), Vec2(444, 1330));
    EXPECT_THAT(shown("flight"), IsEmpty());
    EXPECT_THAT(takeComplaints(), IsEmpty());
}

TEST_F(BoardTest, APieceDuringAFlightPutsTheOneBeforeInItsPlace) {
    begin();
    map.win();
    seconds(0.3f);
    // The second win ends the first flight early. So the first wait reports the piece put in
    // place, and the second the one that was still on its way.
    map.win();
    EXPECT_EQ(awaitReports(), Plain);
    EXPECT_EQ(countPieces(), 1u);
    EXPECT_THAT(shown("mark"), IsEmpty());
    EXPECT_EQ(awaitReports(), Plain);
    EXPECT_EQ(countPieces(), 2u);
    EXPECT_EQ(placeOf(find("mark")), Vec2(540, 1330));
}

TEST_F(BoardTest, TheLastPieceLightsThePictureUpAndBringsTheNext) {
    begin(0, 4);
    // A day passes, so that the date on the overlay must be that of the last piece, 2024/05/02,
    // and not the day the test began.
    base::clock::advance(24 * 60 * 60);
    map.win();
    EXPECT_EQ(map.reports, "last piece, ");

    // A piece's scene is seen only while it lights up.
    const auto lit = [&] { return std::ranges::count(shown("glass"), "glass", &engine::Node::getName); };
    while (!shown("flight").empty()) frames();
    std::map<long, int> waves;
    // emplace keeps the first frame at which a count was seen. The lit pieces go from 2 to 3 to 5,
    // and the last step comes about three frames after the one before.
    for (int frame = 0; frame < 12; ++frame, frames()) waves.emplace(lit(), frame);
    ASSERT_THAT(waves, testing::IsSupersetOf({testing::Key(2), testing::Key(3), testing::Key(5)}));
    EXPECT_NEAR(waves[5] - waves[3], 3, 1);

    seconds(1);
    text("title", "Picture 1");
    text("day", "2024/05/02");
    EXPECT_EQ(countGround(), 0u);

    std::set<size_t> steps;
    for (int i = 0; i < 3 * 60 && !map.isFreed(); ++i, frames()) steps.insert(countGround());
    // The loop ends right after the frame that frees the map, so the count of that frame is added
    // here. An empty board and nine steps of growth make ten different counts.
    steps.insert(countGround());
    EXPECT_EQ(steps.size(), 1 + 9u);
    EXPECT_EQ(map.reports, Last);
    seconds(0.3f);
    text("sill", "Level 6 - 12");
    EXPECT_EQ(countPieces(), 0u);
    EXPECT_THAT(takeComplaints(), IsEmpty());
}

TEST_F(BoardTest, TheIconTakesNoTapBetweenTwoPictures) {
    begin(0, 4);
    map.win();
    tap("pictures");
    EXPECT_THAT(shown("wall"), IsEmpty());
    awaitReports();
    tap("pictures");
    EXPECT_EQ(shown("wall").size(), 1u);
}

TEST_F(BoardTest, APieceForAFullPictureIsOnTheNextOne) {
    begin(0, 4);
    map.win();
    seconds(2.5f);
    // The first picture is full and its end still runs, so this piece belongs to the next one. It
    // is laid there without a flight or a report of its own.
    map.win();
    EXPECT_EQ(awaitReports(), Last);
    EXPECT_EQ(countPieces(), 1u);
}

TEST_F(BoardTest, DrawingAnewEndsAFlightAndAGrowingBoardTakesAPiece) {
    begin(0, 1);
    map.win();
    seconds(0.2f);
    // Drawing ends the flight without a landing and lets the board grow. The win 0.1 s later falls
    // into that growth, yet no tile may be missing and no piece half faded at the end.
    map.director->draw();
    EXPECT_THAT(shown("flight"), IsEmpty());
    seconds(0.1f);
    map.win();
    EXPECT_EQ(awaitReports(), "next picture, ");
    EXPECT_EQ(awaitReports(), Plain);
    EXPECT_EQ(countPieces(), 3u);
    EXPECT_EQ(countGround(), 25 + 5u);
    for (const engine::Node* piece : shown("glass_")) EXPECT_EQ(piece->getOpacity(), 255);
}

TEST_F(BoardTest, WithoutABoardAPieceEndsAtOnce) {
    map.launch();
    map.win();
    // Nothing was drawn that a piece could fly over, so the report is there without a single
    // frame.
    EXPECT_EQ(std::exchange(map.reports, ""), Plain) << "never drawn";
    map.board = map.icon = nullptr;
    begin(0, 4);
    map.win();
    EXPECT_TRUE(map.reports.starts_with(Plain)) << "no nodes";
}

TEST_F(BoardTest, WithoutAnIconAPictureIsStillFinished) {
    map.icon = nullptr;
    begin(0, 4);
    map.win();
    EXPECT_EQ(awaitReports(), Last);
}

TEST_F(BoardTest, WhateverIsMissingTheMapIsFreedAndThePieceSaved) {
    std::vector<std::string> files = {"JigsawConfig_默认.json", "flower.json",          "jigsaw_window.tsx",
                                      "jigsaw_glass.tsx",       "jigsaw_window.png",    "拼图式闯关_图集.plist",
                                      "rise.vornanim",          "rise_slowly.vornanim", "home.vornanim"};
    for (const char* scene : {"棋盘_格子标记", "棋盘_关卡范围文本", "棋盘_拼图色块", "棋盘_动画_色块收集动画",
                              "浮层_奖励物浮层", "活动入口", "音效"})
        files.push_back("拼图收集模块_" + std::string(scene) + ".drovik");

    for (const std::string& file : files) {
        SCOPED_TRACE(file);
        leaveOut(file);
        begin(0, 3);
        for (int level = 4; level <= 5; ++level) {
            map.win();
            // Which report comes depends on what is left out: without the means to light the
            // picture up, the last piece may land like a plain one.
            EXPECT_THAT(awaitReports(), testing::AnyOf(Plain, Last, "landed, next picture, "));
        }
        const auto& settings = engine::Settings::get();
        // The first picture has five levels, so index 1 with progress 0 and index 0 with progress
        // 5 both give 5: no piece is lost, whether or not the next picture came.
        EXPECT_EQ(5 * settings.getInt("JIGSAW_CURRENT_INDEX") + settings.getInt("JIGSAW_PROGRESS"), 5);
        EXPECT_THAT(takeComplaints(), testing::Not(IsEmpty()));
    }
}

TEST_F(BoardTest, WithoutItsGroundAPictureShowsItsPieces) {
    leaveOut("jigsaw_window.png");
    begin(0, 3);
    EXPECT_EQ(countPieces(), 3u);
}

TEST_F(BoardTest, AMissingSheetCostsNoLineForEachPiece) {
    leaveOut("拼图式闯关_图集.plist");
    // Eleven pieces are drawn, and a line for each would make at least eleven.
    begin(6, 11);
    EXPECT_THAT(takeComplaints(), testing::SizeIs(testing::Le(2)));
}

TEST_F(BoardTest, OddPicturesAreDrawnAsFarAsTheyGo) {
    const std::string flower = engine::Files::get().readText("jigsaw/flower.json");
    engine::Files::get().addSearchPath(dataFolder() + "/", true);
    // What is replaced, what by, and how many pieces are already laid. The last row replaces
    // nothing and asks for more pieces than the picture has.
    const std::tuple<std::string, std::string, int> changes[] = {
        {R"("bk2")", R"("notes")", 4},
        {R"("bk2")", R"("color")", 9},
        {R"("color")", R"("bk3")", 4},
        {R"("bk", "width": 5, "height": 5)", R"("bk", "width": 50, "height": 50)", 4},
        {"", "", 99},
    };
    for (const auto& [from, to, pieces] : changes) {
        SCOPED_TRACE(to);
        // Starts from the unchanged text in each round. If the sample no longer has the words,
        // find gives npos and replace throws, so the test can't pass with an unchanged file.
        base::replaceFile(dataFolder() + "/jigsaw/flower.json",
                          std::string(flower).replace(flower.find(from), from.size(), to));
        begin(0, pieces);
        EXPECT_GE(countGround(), 25u);
        map.win();
        // With its piece layer renamed the picture has no sockets, so even the fifth win is
        // reported as a plain one.
        EXPECT_EQ(awaitReports(), from == R"("color")" ? Plain : Last);
    }
}

TEST_F(BoardTest, AReleasedJigsawLeavesNothingBehind) {
    const size_t bare = countNodes();
    // In the flight, the light-up, the overlay, and so on until the next board stands.
    for (const float moment : {0.5f, 1.4f, 1.6f, 2.5f, 4.1f, 4.35f, 4.45f, 5.f}) {
        begin(0, 4);
        map.director->preInitAlbumPools(10, 1);
        map.win();
        seconds(moment);
        // Emptied just before the release, so that a report found a second later can only come
        // from an action that outlived it.
        map.reports = "";
        map.director->release();
        map.director->release();
        EXPECT_EQ(countNodes(), bare) << moment;
        seconds(1);
        EXPECT_EQ(map.reports, "") << moment;
    }
}

TEST_F(BoardTest, RoundsOfPicturesLeaveNoNodesBehind) {
    begin();
    std::set<size_t> counts;
    for (int round = 0; round < 3; ++round) {
        for (int level = 0; level < 64; ++level) {
            map.win();
            // A win during a flight puts the piece before in its place, so waiting is needed only
            // where a picture ends.
            if (std::exchange(map.reports, "").ends_with("last piece, ")) awaitReports();
        }
        for (int opening = 0; opening < 7; ++opening) {
            map.director->showJigsawAlbum();
            seconds(0.4f);
            tap("close");
            seconds(0.4f);
        }
        // The seven pictures have 64 levels together and then begin again, so after the first
        // round the first picture stands for 65 - 69.
        text("sill", "Level " + std::to_string(64 * round + 65) + " - " + std::to_string(64 * round + 69));
        counts.insert(countNodes());
    }
    EXPECT_EQ(counts.size(), 1u);
}

}  // namespace
