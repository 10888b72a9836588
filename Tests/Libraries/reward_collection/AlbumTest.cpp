/*
 * Checks the album of completed levels, from its model and picture choice to taps on the real
 * scenes. The fixture is both the stage and the album's delegate: it supplies the popup node and
 * the difficulty of level 1. Most tests call beginAt, open the album by its icon and then look for
 * nodes by name. As the levels below the player's are held, beginAt(12) means 11 cards, with the
 * newest first.
 */
#include <climits>

#include <gmock/gmock.h>

#include "Libraries/vorn_utils/QCore/ScriptScenes.h"
#include "base/SafeFile.h"
#include "drovik/script/QuiverTreeDebugObserver.h"
#include "engine/pictures/TextureCache.h"
#include "engine/sprites/Sprite.h"
#include "engine/widgets/Button.h"
#include "reward_collection/BoardPictures.h"
#include "reward_collection/RCModuleDirector.h"
#include "reward_collection/model/ConfigService.h"
#include "reward_collection/model/RCCollectionModel.h"
#include "reward_collection/view/LevelPopup.h"

namespace rc {
namespace {

using engine::Node, engine::Size, engine::Sprite, engine::Steps;
using testing::ElementsAre;
using enum RCLevelDifficulty;

// Missing levels are filled in with the difficulty passed, known ones keep theirs, and the rest is
// cut off. With a level listed twice the later entry holds, as level 1 in the gap case shows.
// Growth counts as new and is not saved at once, while a cut is saved and is not new.
TEST(AlbumModel, HoldsExactlyTheLevelsBelowThePlayers) {
    const struct {
        const char* what;
        RCStorageData stored;
        std::vector<RCLevelInfo> before;
        int level;
        std::vector<RCLevelInfo> after;
        std::vector<RCStorageData> saves;
        bool isNew;
    } cases[] = {
        {"grows", {true, 1}, {{1, SuperHard}}, 3, {{1, SuperHard}, {2, Hard}}, {}, true},
        {"is cut", {true, 3}, {{1}, {2}, {3}}, 2, {{1}}, {{true, 1}}, false},
        {"is emptied", {false, 1}, {{1}}, -4, {}, {{false, 0}}, false},
        {"has a gap", {}, {{3}, {1}, {1, SuperHard}}, 4, {{1, SuperHard}, {2, Hard}, {3}}, {}, true},
        {"was stored without a count", {true, 0}, {}, 2, {{1, Hard}}, {{true, 1}}, false},
    };
    for (const auto& row : cases) {
        SCOPED_TRACE(row.what);
        RCCollectionModel model;
        std::vector<RCStorageData> saves;
        model.init(nullptr, row.stored, [&](const RCStorageData& data) { saves.push_back(data); });
        model.setCompletedLevels(row.before);
        model.setCollectionCountByLevel(row.level, Hard);
        EXPECT_EQ(model.getCompletedLevels(), row.after);
        EXPECT_EQ(saves, row.saves);
        EXPECT_EQ(model.hasNewCollection(), row.isNew);
    }
    RCCollectionModel model;
    model.setCollectionCountByLevel(INT_MAX, Hard);
    // Without the limit the model would try to fill in about two billion levels.
    EXPECT_LE(model.getCompletedLevels().size(), size_t(RCCollectionModel::MostLevels)) << "a damaged save";
}

/// The album with the sample's scenes.
struct AlbumTest : ScriptStage, RCModuleDelegate {
    AlbumTest() {
        logScriptErrors();
        add(Node::create(), "entry place", {110, 404});
        add(Node::create(), "popup place");
    }

    // The count is set before the entry exists, so it is a starting state. A failed init ends only
    // this helper and not the test that called it.
    void beginAt(int level) {
        album.reset(RCModuleDirector::create());
        ASSERT_TRUE(album->init(this, "GlobalConfig.json"));
        album->preloadRes();
        album->setCollectionCountByLevel(level, Normal);
        album->addEntry(find("entry place"));
    }
    template <class Target>
    void press(Target target) {
        tap(target);
        // Gives a page time to open or close before the next tap.
        seconds(0.5f);
    }
    static bool sees(std::string_view name) { return Steps::isShown(Steps::find(name)); }
    static void saveBoard(int level, int width, int height) {
        // Four bytes a pixel, opaque white; only the size of a board matters to the tests.
        const std::string pixels(size_t(width * height * 4), '\xff');
        const auto image = engine::Image::fromPixels(width, height, engine::Image::Format::RGBA8888, pixels, true);
        ASSERT_TRUE(image.savePng(rc_collectionLevelBoardSnapshotFullPath(level)));
    }
    // Content size alone would be the size of the picture and not what the player sees.
    static Size shownSize(const Node* node) { return node->getContentSize() * node->getScale(); }

    Node* getPopupLayerNode() override { return Steps::find("popup place"); }
    std::vector<RCLevelInfo> getCompletedLevelInfos() const override { return {{1, SuperHard}}; }
    void onStorageDataChanged(const RCStorageData&) override {}

    std::unique_ptr<RCModuleDirector> album;
    // The left card of the top row while the list is not scrolled.
    static constexpr engine::Vec2 FirstCard{300, 1560};
};

// Three skins are left, as the bare 7 is skipped: a, b and one without a picture. Levels take them
// in turn, so 1 to 3 give a, b and nothing. Level 4 has the skin without a picture and falls back
// to its turn, (4 - 1) % 3 = 0, which is a. A saved board goes before either, as level 7 shows.
TEST_F(AlbumTest, ACardTakesItsBoardItsOwnSkinOrTheSkinsInTurn) {
    ConfigService config;
    ASSERT_TRUE(config._parseSkinConfig(R"({"levelSkinList":[{"thumbImageName":"a","level":2.5}, 7,
        {"thumbImageName":"b","level":5,"popupImageName":"large b"}, {"level":4}]})"));
    EXPECT_FALSE(config._parseSkinConfig("[]"));
    saveBoard(7, 4, 4);
    const auto card = [&](int level) { return RCCollectionRowItemBuilder::makeRowItem({level}, config.getSkinData()); };
    const std::pair<int, std::string> cases[] = {
        {-3, "a"}, {1, "a"}, {2, "b"}, {3, ""}, {4, "a"}, {5, "b"}, {7, rc_collectionLevelBoardSnapshotFullPath(7)}};
    for (const auto& [level, picture] : cases) EXPECT_EQ(card(level).imageName, picture) << level;
    EXPECT_EQ(RCCollectionPopupMediaController::resolvePopupImageAndPlist(card(5)).imageName, "large b");
    EXPECT_FALSE(RCCollectionPopupMediaController::resolvePopupImageAndPlist(card(7)).usedFallback);
}

TEST_F(AlbumTest, BoardsFitTheirZonesUndistorted) {
    saveBoard(2, 616, 100);
    beginAt(3);
    press("albumIcon");
    // The board of 616 by 100 is halved in both directions, which keeps its shape.
    EXPECT_EQ(shownSize(find("leftCard/关卡图标")), Size(308, 50));
    // The right card is level 1, whose difficulty comes from the delegate and not from the Normal
    // that beginAt passes.
    text("rightCard/kind", "Very hard");
    press(FirstCard);
    EXPECT_NEAR(shownSize(find("展示图标")).width, 490, 0.01);
    EXPECT_THAT(takeComplaints(), ElementsAre());
}

// The placeholder is shown at 200 by 160. A board of 400 by 200 fits into that with the smaller of
// 0.5 and 0.8. When the callback reports that a zone did the fitting, the scale of 2 must stay
// untouched.
TEST_F(AlbumTest, WithoutAZoneABoardTakesThePlaceholdersSize) {
    saveBoard(1, 400, 200);
    const std::string board = rc_collectionLevelBoardSnapshotFullPath(1);
    for (const auto& [isFittedByZone, scale] : {std::pair(false, 0.5f), std::pair(true, 2.f)}) {
        Sprite* sprite = add(Sprite::create(), "second name");
        sprite->setTextureRect({0, 0, 100, 80});
        sprite->setScale(2);
        RCCollectionViewAdaptationHelper().showPicture(sprite, {"first name", "second name", ""}, board, "", [&] {
            sprite->setTexture(board);
            return isFittedByZone;
        });
        EXPECT_EQ(sprite->getScale(), scale);
    }
}

TEST_F(AlbumTest, OnlyAPlainTapOnACardInSightOpensIt) {
    beginAt(12);
    press("albumIcon");
    drag(FirstCard, FirstCard + engine::Vec2(0, 300));
    tap({300, 1300});
    EXPECT_FALSE(sees("mount")) << "Neither the drag nor the tap that stops it.";
    // The list has to come to rest, or the next tap would only stop it and prove nothing about
    // head and foot.
    seconds(1.5f);
    press(engine::Vec2(300, 1830));
    press(engine::Vec2(300, 200));
    EXPECT_FALSE(sees("mount")) << "Head and foot cover cards.";

    // Three long drags reach the end of the list. Its 11 cards lie two in a row, so the last row
    // holds only the left one.
    for (int i = 0; i < 3; ++i) drag({540, 400}, {540, 1600});
    seconds(1.5f);
    press(engine::Vec2(780, 450));
    EXPECT_FALSE(sees("mount")) << "Level 1 is alone in its row.";
    press(engine::Vec2(300, 450));
    see("mount");
}

TEST_F(AlbumTest, TheEntryLeavesOtherButtonsAloneAndCanBeSwitchedOff) {
    int clicks = 0;
    auto* behind = engine::Button::create();
    behind->setPreferredSize({200, 200});
    behind->addTarget(
        this, [&](auto*, int) { ++clicks; }, engine::TouchUpInside);
    // Lies behind the album's entry, so the tap arrives only if the entry lets touches outside its
    // icon pass.
    add(behind, "behind", {540, 1000})->setLocalZOrder(-1);
    beginAt(12);
    tap("behind");
    EXPECT_EQ(clicks, 1);
    album->setEntryInteractionEnabled(false);
    press("albumIcon");
    EXPECT_FALSE(sees("albumPage"));
}

TEST_F(AlbumTest, ANewMapGetsFlightsAlthoughOneStayedOnTheOld) {
    beginAt(12);
    press("albumIcon");
    album->setCollectionCountByLevel(13, Normal);
    // Removes the old map with its entry while a flight for level 12 may still be under way. The
    // album must get over this and serve the new map.
    scene()->removeAllChildren();
    frames();
    album->hide();
    album->addEntry(add(Node::create(), "entry place", {110, 404}));
    album->setCollectionCountByLevel(14, Normal);
    seconds(1.5f);
    see("flyingCard");
    // Destroying the album has to take its entry off a node that lives on.
    album.reset();
    EXPECT_EQ(find("entry place")->getChildrenCount(), 0u);
    // Time for any action still pending to run after the album is gone, where it would do harm.
    seconds(5);
}

TEST_F(AlbumTest, BadFilesCostALineInTheLog) {
    album.reset(RCModuleDirector::create());
    EXPECT_FALSE(album->init(this, "missing.json"));
    // After a failed init these calls must do nothing, not even log: the single complaint comes
    // from init.
    album->addEntry(find("entry place"));
    album->show(nullptr);
    EXPECT_FALSE(sees("albumIcon") || sees("albumPage"));
    EXPECT_EQ(takeComplaints().size(), 1u);

    base::replaceFile(rc_collectionLevelBoardSnapshotFullPath(1), "\x89PNG and nonsense");
    beginAt(2);
    // Opened twice, because the broken picture must be reported once and not at each try.
    for (int opening = 0; opening < 2; ++opening) {
        press("albumIcon");
        press(FirstCard);
        press("confirm");
        press("close");
    }
    EXPECT_EQ(getPopupLayerNode()->getChildrenCount(), 0u);
    EXPECT_THAT(takeComplaints(), ElementsAre(testing::HasSubstr("rc_collection_level_1")));
}

TEST_F(AlbumTest, AMissingSceneLeavesAWayOut) {
    for (const char* name :
         {"收藏展示页入口", "完成收藏飞行动画", "收藏展示页", "收藏展示页_收藏展示栏", "收藏展示浮层"}) {
        const std::string folder = dataFolder() + "/" + name;
        // Puts an unreadable scene in place of one of the five, before beginAt loads them.
        tests::writeSceneFile(folder, std::string("收集展示模块_") + name + ".drovik", "no scene");
        beginAt(3);
        album->setCollectionCountByLevel(4, Normal);
        // Walks through whatever can still be reached. Buttons that the broken scene took away are
        // passed over, and the popup node must be empty in the end.
        for (const char* button : {"albumIcon", "leftCard/photo", "confirm", "close"})
            if (sees(button)) press(button);
        EXPECT_EQ(getPopupLayerNode()->getChildrenCount(), 0u) << name;
        EXPECT_THAT(takeComplaints(), testing::Contains(testing::HasSubstr(name)));
        // Otherwise the broken scene would also be found in the following turns.
        engine::Files::get().removeSearchPath(folder + "/scenes/");
    }
}

TEST_F(AlbumTest, ClosingLeavesNothingBehind) {
    for (int level = 1; level < 12; ++level) saveBoard(level, 48, 48);
    beginAt(12);
    const auto lookAround = [this] {
        press("albumIcon");
        press(FirstCard);
        press("confirm");
        drag({540, 400}, {540, 1600});
        const std::string first = rc_collectionLevelBoardSnapshotFullPath(11);
        // Level 11 is the first card. Scrolling it away must release its picture, so that memory
        // does not grow with the length of the album.
        EXPECT_FALSE(engine::TextureCache::get().getTextureForKey(first)) << "It is out of sight.";
        press("close");
        return std::pair(base::Ref::livingObjects(), engine::TextureCache::get().getCachedTextureInfo());
    };
    // Its result is dropped, since the first visit may load what stays for good. The second one is
    // the measure, and the twentieth must equal it in objects and textures.
    lookAround();
    const auto second = lookAround();
    EXPECT_THAT(second.second, testing::Not(testing::HasSubstr("rc_collection")));
    for (int i = 0; i < 17; ++i) lookAround();
    EXPECT_EQ(lookAround(), second);
}

}  // namespace
}  // namespace rc
