/*
 * Follows the pictures of won boards into the album: when they are taken, when the album shows
 * itself on the map, and which players have none. winNextLevel leads from the map through a win
 * and back, and showsBoard then compares a card in the open album with the stored picture of that
 * level. The tests set group 17 where an album is expected and choose the first level through
 * beginAt. Two of them also break things off, by damaged files or by leaving right after a win.
 */
#include <filesystem>

#include "Support/Game/Game.h"
#include "base/SafeFile.h"
#include "engine/nodes/ShowsText.h"
#include "engine/pictures/TextureCache.h"
#include "engine/sprites/Sprite.h"
#include "engine/stage/Application.h"
#include "features/RewardCollectionController.h"
#include "reward_collection/BoardPictures.h"

namespace {

struct AlbumTest : Game {
    // Begins and ends on the map, so wins can follow one another.
    void winNextLevel() {
        tapOnceThere("play");
        wait(1);
        playOn();
        tapOnceThere("next");
        ASSERT_TRUE(waitFor("play"));
    }
    void press(const char* button) {
        tap(button);
        wait(0.6f);
    }

    /// The picture on the card of a level that is in sight.
    static const engine::Sprite* pictureOf(int level, const engine::Node& below) {
        const auto* name = dynamic_cast<const engine::ShowsText*>(below.getChildByName("levelName"));
        if (name && name->getString() == "Level " + std::to_string(level) && below.isVisibleWithParents())
            return dynamic_cast<const engine::Sprite*>(below.getChildByName("关卡图标"));
        for (const auto& child : below.getChildren())
            if (const auto* found = pictureOf(level, *child)) return found;
        return nullptr;
    }
    // The album must be open, for the cards are looked up without a check. The card has to carry
    // the very texture that the cache keeps under the path of the level's picture, so some other
    // picture there doesn't pass.
    static bool showsBoard(int level) {
        const engine::Sprite* picture = pictureOf(level, *engine::Steps::find("cards"));
        const std::string board = rc::rc_collectionLevelBoardSnapshotFullPath(level);
        return picture && picture->getTexture() == engine::TextureCache::get().getTextureForKey(board);
    }
};

TEST_F(AlbumTest, CollectsBoardsFromTheTenthLevelOn) {
    setGroup(17);
    beginAt(9);
    start([this] {
        // The win of level 9 brings no icon yet; the win of level 10 brings it with a red dot, but
        // without a flying card.
        winNextLevel();
        waitForJigsaw();
        EXPECT_FALSE(sees("albumIcon"));
        winNextLevel();
        EXPECT_FALSE(engine::Steps::find("flyingCard"));
        EXPECT_TRUE(sees("albumIcon/redDot"));
        waitForJigsaw();
        press("albumIcon");
        // The board of level 9 is there too, although it was won before the icon appeared. Level 8
        // was never played here.
        EXPECT_TRUE(showsBoard(10) && showsBoard(9));
        EXPECT_FALSE(showsBoard(8));
        tap({300, 1560});
        wait(0.6f);
        press("mount/confirm");
        press("albumPage/close");
        EXPECT_FALSE(sees("albumPage") || sees("redDot"));
        // The two other pages of the map must still open and close after the album has been used.
        for (const auto& [icon, page] : {std::pair("pictures", "wall"), {"calendarIcon", "calendarPage"}}) {
            press(icon);
            EXPECT_TRUE(sees(page));
            press("close");
        }
        EXPECT_EQ(countLines("errorDes"), 0) << "A script made a mistake.";
    });
    start([this] {
        ASSERT_TRUE(waitFor("albumIcon"));
        // That the album has been looked at is remembered over the restart.
        EXPECT_FALSE(sees("redDot"));
        winNextLevel();
        ASSERT_TRUE(waitFor("flyingCard"));
        // 0.85 s after the card has started, the dot must still be missing; it comes when the card
        // arrives.
        wait(0.4f);
        wait(0.45f);
        EXPECT_FALSE(sees("redDot"));
        EXPECT_TRUE(waitFor("redDot", 2));
        EXPECT_FALSE(sees("flyingCard"));
        waitForJigsaw();
        press("albumIcon");
        EXPECT_TRUE(showsBoard(11) && showsBoard(10));
    });
}

TEST_F(AlbumTest, NoDamagedFileCostsTheMapItsButtons) {
    setGroup(17);
    beginAt(11);
    // The story is run again for each damaged file that fits the pattern.
    withEachDamaged("^(收集展示|album/).*drovik|^(Global|Skin)Config", "收集展示模块_收藏展示页_收藏展示栏.drovik",
                    [this](const std::string&) {
                        start([this] {
                            ASSERT_TRUE(waitFor("play"));
                            RewardCollectionController::getInstance()->setCollectionCountByLevel(12);
                            wait(3);
                            // A damaged file may cost the album's icon, so it is pressed only if
                            // it is there. What must hold each time is that play still leads into
                            // a level.
                            if (sees("albumIcon")) press("albumIcon");
                            tap({300, 1560});
                            tapWhatComes({"confirm", "close"});
                            tap("play");
                            EXPECT_TRUE(waitFor("pause"));
                        });
                    });
}

TEST_F(AlbumTest, OtherGroupsHaveNoneAndKeepNoPictures) {
    beginAt(11);
    start([this] {
        winNextLevel();
        EXPECT_FALSE(sees("albumIcon"));
        // It isn't enough to hide the icon: no picture may be stored for a player without an
        // album.
        EXPECT_FALSE(std::filesystem::exists(rc::rc_collectionLevelBoardSnapshotFullPath(11)));
    });
}

TEST_F(AlbumTest, TakesTheSamePictureOfABoardThatIsLeftRightAfterTheWin) {
    setGroup(17);
    const std::string picture = folder() + "/picture";
    // Wins level 12, sends the game into the background after the given time and returns the bytes
    // of the picture stored by then.
    const auto winAndEndAfter = [&](float moment) {
        beginAt(12);
        start([&] {
            tapOnceThere("play");
            wait(1);
            playOn();
            wait(moment);
            // Going into the background is the last moment at which the picture can still be
            // written, so it is read right after it.
            engine::Application::get()->enterBackground();
            const std::string board = rc::rc_collectionLevelBoardSnapshotFullPath(12);
            EXPECT_TRUE(base::replaceFile(picture, base::readFile(board).value_or("none")));
            // Otherwise the next run would find this picture and pass without having taken one.
            std::filesystem::remove(board);
        });
        return *base::readFile(picture);
    };
    // Nine seconds after the win serve as the measure; pictures after 0.1, 0.6 and 2.3 s must be
    // equal to it byte for byte.
    const std::string whole = winAndEndAfter(9);
    for (const float moment : {0.1f, 0.6f, 2.3f}) EXPECT_TRUE(winAndEndAfter(moment) == whole) << moment;
}

}  // namespace
