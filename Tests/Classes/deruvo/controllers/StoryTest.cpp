#include <gmock/gmock.h>

#include "Play.h"

using namespace Vellora;
using testing::ElementsAre;
using testing::IsEmpty;

TEST(Moves, GemsFlyOneAfterAnother) {
    Play play({"1111", "2222"}, {"....", "1112"});
    play.view.tap({4});
    EXPECT_EQ(play.hud.lastSelected, 4);
    play.view.tap({0});
    EXPECT_TRUE(play.controller.hasInFlightGems());
    EXPECT_THAT(boards::gems(play.board()), ElementsAre("111.", "...2"));
    EXPECT_EQ(play.view.flights.size(), 1u);
    play.seconds(0.1f);
    EXPECT_EQ(play.view.flights.size(), 2u);
    play.seconds(0.08f);
    EXPECT_EQ(play.view.flights.size(), 3u);
    play.view.land();
    EXPECT_FALSE(play.controller.hasInFlightGems());
    EXPECT_THAT(play.world.sounds, ElementsAre("Gem_othregion_place"));
}

TEST(Moves, TheLastOneWinsBeforeItLands) {
    Play play({"12"}, {"21"});
    play.view.tap({0});
    play.view.tap({play.slot(0)});
    EXPECT_EQ(play.hud.lastParked, 0);
    play.seconds(1);
    play.view.land();
    play.view.tap({1});
    play.view.tap({0});
    play.view.land();
    play.view.tap({play.slot(0)});
    EXPECT_EQ(play.hud.wonLevel, 0);
    play.view.tap({1});
    EXPECT_EQ(play.hud.wonLevel, 12);
    EXPECT_EQ(play.hud.actions, 6);
}

TEST(Moves, AFullStripRefuses) {
    Play play({"12"}, {"21"});
    boards::fillSlots(play.board(), "333333333333");
    play.view.tap({0});
    play.view.tap({play.slot(4)});
    EXPECT_THAT(boards::gems(play.board()), ElementsAre("21"));
    EXPECT_EQ(boards::slots(play.board()), "333333333333");
}

TEST(Moves, NothingOfTheOldLevelReachesTheNewOne) {
    Play play({"1111", "2222", "3333"}, {"....", "1113", "..2."});
    boards::fillSlots(play.board(), "2");
    play.view.tap({4});
    play.view.tap({0});
    play.seconds(0.1f);
    play.enter({"12", "12"}, {"21", "21"});
    play.view.tap({0});
    const auto flights = play.view.flights;
    play.seconds(2);
    play.view.land();
    EXPECT_EQ(play.view.flights, flights);
    EXPECT_THAT(boards::gems(play.board()), ElementsAre("21", "21"));
    EXPECT_THAT(play.view.selected, ElementsAre(0, 2));
    EXPECT_EQ(play.view.calls, "");

    // The broom's steps end with their level too.
    play.view.tap({play.slot(0)});
    play.seconds(1);
    play.view.land();
    play.controller.enterPropMode(2);
    EXPECT_TRUE(play.controller.isSkillExecuting());
    play.enter({"12", "12"}, {"21", "21"});
    play.seconds(2);
    EXPECT_FALSE(play.controller.isSkillExecuting());
    EXPECT_THAT(boards::gems(play.board()), ElementsAre("21", "21"));
}

TEST(Props, TheBroomSweepsOneGemAfterAnother) {
    Play play({"1111"}, {"1..."});
    play.controller.enterPropMode(2);
    EXPECT_EQ(play.view.calls, "nothing to sweep");
    EXPECT_EQ(play.props("broom"), 3);

    boards::fillSlots(play.board(), "1.1..1");
    play.controller.enterPropMode(2);
    play.controller.enterPropMode(2);
    EXPECT_EQ(play.props("broom"), 2);
    play.view.tap({0});
    play.seconds(0.28f);
    EXPECT_EQ(boards::slots(play.board()), "..1..1");
    play.controller.compactBufferZone();  // Not while it sweeps.
    play.seconds(0.06f);
    EXPECT_EQ(boards::slots(play.board()), ".....1");
    EXPECT_TRUE(play.controller.isSkillExecuting());
    play.seconds(0.06f);
    EXPECT_TRUE(play.board().isAllGemsCorrectlyPlaced());
    EXPECT_FALSE(play.controller.isSkillExecuting());
}

TEST(Props, TheMagnetShowsItsGemsFirst) {
    Play play({"123"}, {"231"});
    play.controller.enterPropMode(3);
    EXPECT_THAT(play.view.selected, ElementsAre(0, 1, 2));
    play.seconds(0.25f);
    EXPECT_THAT(boards::gems(play.board()), ElementsAre("231"));
    play.seconds(0.1f);
    EXPECT_THAT(boards::gems(play.board()), ElementsAre("123"));
    EXPECT_THAT(play.view.selected, IsEmpty());
    EXPECT_EQ(play.view.calls, "magnet teleport3");
    EXPECT_EQ(play.props("magnet"), 2);
    play.controller.enterPropMode(3);
    EXPECT_EQ(play.props("magnet"), 2);
}

TEST(Props, TheWandWaitsForItsTarget) {
    Play play({"112."}, {
                            "1...",
                        });
    boards::fillSlots(play.board(), "321");
    play.controller.enterPropMode(1);
    play.view.dropWand(-1);
    EXPECT_EQ(play.hud.aimsEnded, 1);
    EXPECT_EQ(play.props("wand"), 3);

    play.controller.enterPropMode(1);
    play.view.dropWand(1);
    EXPECT_EQ(play.props("wand"), 2);
    play.seconds(0.35f);
    EXPECT_THAT(boards::gems(play.board()), ElementsAre("112."));
    EXPECT_TRUE(play.controller.isSkillExecuting());
    play.seconds(0.5f);
    EXPECT_EQ(boards::slots(play.board()), "3");
    EXPECT_FALSE(play.controller.isSkillExecuting());

    play.controller.enterPropMode(1);
    play.view.dropWand(1);
    EXPECT_EQ(play.props("wand"), 2);
    EXPECT_EQ(play.hud.aimsEnded, 2);

    play.controller.enterPropMode(1);
    play.controller.enterPropMode(2);
    EXPECT_EQ(play.hud.aimsEnded, 3) << "The broom puts the wand back.";
}

TEST(Props, WaitForGemsInFlight) {
    Play play({"12"}, {".1"});
    boards::fillSlots(play.board(), "2");
    play.view.tap({1});
    play.view.tap({0});
    play.controller.enterPropMode(2);
    EXPECT_EQ(play.props("broom"), 3);
    play.view.land();
    play.controller.enterPropMode(2);
    EXPECT_EQ(play.props("broom"), 2);
}

TEST(Strip, AFinishedColourFlashesAndOpensCells) {
    Play play({"1122"}, {"1..2"});
    GlobalConfig::slotUnlockMode = "ColorMatch";
    GlobalConfig::colorMatchUnlockCells = 3;
    boards::fillSlots(play.board(), "1");
    play.view.tap({play.slot(0)});
    play.view.tap({1});
    play.seconds(1.2f);
    EXPECT_EQ(play.view.calls, "") << "its last gem is still on the way";
    play.view.land();
    play.seconds(0.05f);
    EXPECT_EQ(play.view.calls, "complete2 open3,3,1");
    play.view.requestSlots();
    EXPECT_THAT(play.hud.videos, IsEmpty());
}

TEST(Strip, TheLastColourFlashesToo) {
    Play play({"11"}, {"1."});
    boards::fillSlots(play.board(), "1");
    play.view.tap({play.slot(0)});
    play.view.tap({1});
    play.seconds(1.2f);
    play.view.land();
    play.seconds(0.05f);
    EXPECT_EQ(play.view.calls, "complete2");
}

TEST(Strip, AVideoOpensARow) {
    Play play({"12"}, {"21"});
    play.view.requestSlots();
    play.view.requestSlots();
    ASSERT_EQ(play.hud.videos.size(), 1u);
    play.hud.videos[0](false);
    play.view.requestSlots();
    play.hud.videos[1](true);
    EXPECT_EQ(play.board().getSlotCapacity(), 24);
    EXPECT_EQ(play.view.calls, "row1");
    play.view.land();
    play.view.requestSlots();
    EXPECT_EQ(play.view.calls, "row1 row2");  // No more rows: shown, but no video.
    EXPECT_EQ(play.hud.videos.size(), 2u);

    // A video that ends in the next level opens nothing there.
    play.enter({"12"}, {"21"});
    play.view.requestSlots();
    play.enter({"12"}, {"21"});
    play.hud.videos.back()(true);
    EXPECT_EQ(play.board().getSlotCapacity(), 12);
}
