/*
 * Plays the jigsaw within the whole game: a won level adds a piece, the map is held while the
 * piece flies, and it is free again when the flight or the change of picture is over. Some tests
 * win real levels, others call the two controller methods that a win leads to. Progress is looked
 * at through the stored settings and the place of the mark, and a second start shows what was
 * saved.
 */
#include <unistd.h>

#include "JigsawGame/JigsawGameController.h"
#include "Support/Game/Game.h"
#include "base/Clock.h"
#include "engine/files/Settings.h"
#include "engine/nodes/Node.h"
#include "engine/stage/Director.h"
#include "features/DailySignInActivityDelegateImpl.h"
#include "system/WareloomSystem.h"

namespace {

using engine::Vec2;

JigsawGameController& jigsaw() {
    return *JigsawGameController::getInstance();
}

std::string stored() {
    const auto& settings = engine::Settings::get();
    return std::to_string(settings.getInt("JIGSAW_CURRENT_INDEX")) + " " +
           std::to_string(settings.getInt("JIGSAW_PROGRESS")) + " " + settings.getText("JIGSAW_REWARD_TIMES");
}

// Rounded to whole units, as the tests compare places with ==. Without a mark the result is an
// empty Vec2, which matches none of the expected places.
Vec2 placeOfMark() {
    const engine::Node* mark = engine::Steps::find("jigsaw/mark");
    if (!mark) return {};
    const Vec2 place = mark->getParent()->convertToWorldSpace(mark->getPosition());
    return {std::round(place.x), std::round(place.y)};
}

struct JigsawOnTheMapTest : Game {
    void enterLevel() {
        tapOnceThere("play");
        wait(1);
    }
    void winUntilThePieceFlies() {
        playOn();
        tapOnceThere("next");
        ASSERT_TRUE(waitFor("trail"));
    }
    /// As the shell does for a won level, without the level.
    void winAtOnce() {
        // The order matters: the first call counts the piece, the second shows the flight of what
        // was counted.
        jigsaw().onNewJigsawPieceCollected();
        jigsaw().onNewJigsawPieceCollectedAnimation();
    }
};

TEST_F(JigsawOnTheMapTest, ANewPlayersFirstWinBringsAPieceAlsoAfterALongFirstFrame) {
    start([this] {
        // Makes the first frame 0.1 s long, about six usual ones.
        base::clock::advance(0.1);
        engine::Director::get().runFrame();
        wait(1);
        winUntilThePieceFlies();
        wait(0.7f);
        // The tap falls into the flight. As the map is held, no level may open, so there is no
        // pause button.
        tap("play");
        EXPECT_TRUE(jigsaw().holdsMap());
        EXPECT_FALSE(sees("pause"));
        waitForJigsaw();
        EXPECT_EQ(placeOfMark(), Vec2(444, 1330));
        EXPECT_EQ(text("sill"), "Level 1 - 5");

        enterLevel();
        tap("pause");
        tapOnceThere("again");
        wait(1);
        tap("pause");
        tapOnceThere("home");
        ASSERT_TRUE(waitFor("play"));
        EXPECT_FALSE(jigsaw().holdsMap());

        // A won daily challenge isn't a level of the map: the progress stays at the 1 from the
        // first win and nothing is held.
        dsi_activity::DailySignInActivityDelegateImpl::getInstance()->onChallengeStarted({2026, 3, 7, [](bool) {}});
        wait(1);
        playOn();
        tapOnceThere("next");
        ASSERT_TRUE(waitFor("play"));
        EXPECT_FALSE(jigsaw().holdsMap());
        EXPECT_EQ(stored(), "0 1 ");

        enterLevel();
        playOn();
        ASSERT_TRUE(waitFor("next"));
        // _exit ends the process at once and doesn't write out buffered output, so that is done
        // here. The exit code carries a failure to the parent process.
        std::fflush(nullptr);
        _exit(HasFailure());
    });
    start([this] {
        ASSERT_TRUE(waitFor("sill"));
        // The second piece was counted with the win, although its flight was never seen. The mark
        // is already at the third place.
        EXPECT_EQ(placeOfMark(), Vec2(540, 1330));
        EXPECT_FALSE(jigsaw().holdsMap() || sees("trail"));
        EXPECT_EQ(countLines("errorDes"), 0) << "a script made a mistake";
    });
}

TEST_F(JigsawOnTheMapTest, TheMapIsFreedOnceWhenTheNextPictureStands) {
    beginAt(5);
    start([this] {
        ASSERT_TRUE(waitFor("sill"));
        std::string whenFreed;
        for (int level = 1; level <= 4; ++level) {
            winAtOnce();
            waitForJigsaw();
        }
        // Adds the text on the sill each time the map is freed. Being freed twice would double the
        // text, and too early would give the old range.
        jigsaw().setCB_MapFreed([&] { whenFreed += text("sill"); });
        winAtOnce();
        wait(4.9f);
        EXPECT_EQ(whenFreed, "Level 6 - 12");
        EXPECT_TRUE(stored().starts_with("1 0 20")) << stored();
        // The callback refers to whenFreed, which ends with this story, so it has to be taken away
        // first.
        jigsaw().setCB_MapFreed(nullptr);
    });
    start([this] {
        tapOnceThere("pictures");
        EXPECT_EQ(text("sill"), "Level 6 - 12");
        wait(0.5f);
        tap(Vec2(540, 210));
        wait(0.5f);
        EXPECT_TRUE(sees("wall")) << "The album hides the level button.";
        tap(Vec2(540, 1500));
        ASSERT_TRUE(waitFor("host_card"));
        EXPECT_EQ(text("host_card/text"), "该拼图未完成");
    });
}

TEST_F(JigsawOnTheMapTest, ASkippedFlightLocksNothingAndARebuiltMapIsFree) {
    beginAt(2);
    start([this] {
        ASSERT_TRUE(waitFor("sill"));
        jigsaw().markSkippedHomeAnimationForNextLevel();
        // Two marks still skip only one flight: the next win but one holds the map again.
        jigsaw().markSkippedHomeAnimationForNextLevel();
        winAtOnce();
        EXPECT_FALSE(jigsaw().holdsMap());
        wait(1);
        EXPECT_EQ(placeOfMark(), Vec2(444, 1330));

        winAtOnce();
        jigsaw().showJigsawAlbum();
        wait(0.3f);
        EXPECT_TRUE(jigsaw().holdsMap());
        // The flight is cut off with the old view. The new one must not stay held, and it shows
        // the piece as already laid.
        WL::WareloomSystem::getInstance()->getViews()->recreateMainViewShellAfterABChange();
        EXPECT_FALSE(jigsaw().holdsMap());
        wait(1);
        EXPECT_EQ(placeOfMark(), Vec2(540, 1330));
        enterLevel();
        EXPECT_TRUE(sees("pause"));
    });
}

TEST_F(JigsawOnTheMapTest, TheOtherAlbumIsLockedAndFreedWithTheMap) {
    setGroup(17);
    beginAt(11);
    start([this] {
        ASSERT_TRUE(waitFor("albumIcon"));
        wait(1);
        winAtOnce();
        tap("albumIcon");
        waitForJigsaw();
        EXPECT_FALSE(sees("albumPage"));
        tap("albumIcon");
        EXPECT_TRUE(waitFor("albumPage", 2));
    });
}

}  // namespace
