#include <filesystem>

#include "BoardStage.h"
#include "deruvo/views/board/BoardSnapshot.h"
#include "deruvo/views/board/effects/EffectPlayer.h"
#include "deruvo/views/board/effects/SpriteFeedbackNew.h"
#include "engine/files/Files.h"
#include "engine/pictures/TextureCache.h"
#include "engine/sprites/Sprite.h"
#include "engine/stage/Director.h"

using namespace Vellora;
using engine::Image, engine::Node, engine::RefPtr, engine::Vec2;
using testing::ElementsAre;

namespace {

using EffectsTest = BoardStage;
using SnapshotTest = DrawnBoardStage;

}  // namespace

TEST_F(EffectsTest, PicturesFlyAndArriveOnce) {
    const RefPtr<EffectPlayer> player = EffectPlayer::create();
    int arrivals = 0;
    const auto fly = [&] {
        player->playFlyAnim(
            1, {100, 100}, {500, 300}, "xlz_all.png", 1, 0.5f, [&] { ++arrivals; }, true);
    };
    fly();
    EXPECT_EQ(arrivals, 1) << "without a layer it is there at once";

    Node* sky = add(Node::create(), "sky", {50, 50});
    sky->setScale(0.5f);
    player->setFlyElementNode(sky);
    fly();
    ASSERT_EQ(sky->getChildrenCount(), 1u);
    const RefPtr<Node> picture = sky->getChildren()[0];
    EXPECT_EQ(picture->getScale(), 2);
    EXPECT_EQ(picture->getPositionIn(nullptr), Vec2(100, 100));
    seconds(0.28f);
    EXPECT_NEAR(picture->getPositionIn(nullptr).distance({500, 300}), 0, 10);
    EXPECT_NEAR(picture->getScale(), 1, 0.1f);
    seconds(1);
    EXPECT_EQ(arrivals, 2);
    EXPECT_EQ(sky->getChildrenCount(), 0u);
    EXPECT_THAT(sounds, ElementsAre("Gem_othregion_place_single", "Gem_store_place"));

    fly();
    player->cancelAllFlyAnimations();
    seconds(1);
    EXPECT_EQ(arrivals, 2);
}

TEST_F(EffectsTest, SweepsAreMadeAheadAndUsedAgain) {
    const RefPtr<SpriteFeedbackNew> pool = SpriteFeedbackNew::create(25, 2, 10);
    pool->startAsyncPreload(scene());
    frames(2);
    pool->stopAsyncPreload();
    frames(5);
    EXPECT_FALSE(pool->isPreloadComplete());
    pool->startAsyncPreload(scene());
    frames(1);
    EXPECT_TRUE(pool->isPreloadComplete());

    const auto sweep = pool->obtainSweep();
    scene()->addChild(sweep.get());
    pool->recycleSweep(sweep);
    EXPECT_FALSE(sweep->getParent());
    EXPECT_EQ(pool->obtainSweep(), sweep);

    const auto highlight = pool->obtainHighlight("xlz_all.png", "0.5");
    const auto showsPicture = [](const auto& one) {
        return one->getSprite("宝石高光换图")->getTexture() == engine::TextureCache::get().addImage("xlz_all.png");
    };
    EXPECT_TRUE(showsPicture(highlight));
    EXPECT_TRUE(showsPicture(pool->obtainHighlight("xlz_all.png", "")));
    EXPECT_EQ(highlight->getSprite("宝石高光换图")->getScale(), 0.5f);
    pool->recycleHighlight(highlight);
    EXPECT_EQ(pool->obtainHighlight("xlz_all.png", ""), highlight);
}

TEST_F(SnapshotTest, TheAlbumGetsTheBoardWithoutItsSurroundings) {
    show({"11.", "1.."}, {"11.", "1.."});
    const auto save = [&](int level) {
        return saveBoardSnapshotToWritablePath(view, view->getGridRoot(), 2, 3, level);
    };
    EXPECT_EQ(save(-20260101), "");
    const std::string path = save(7);
    EXPECT_EQ(path, engine::Files::get().getWritablePath() + "rc_collection_level_7.png");
    frames(1);
    EXPECT_EQ(engine::Director::get().getDeltaTime(), 0) << "nothing jumps by the time that it took";
    const Image image = Image::fromFile(path);
    // Two cells each way with their border, whatever the camera does.
    EXPECT_NEAR(image.getWidth(), 160 * 0.3f, 6);
    EXPECT_NEAR(image.getHeight(), 160 * 0.3f, 6);
    EXPECT_GT(image.getPixel(12, image.getHeight() - 12)[3], 200) << "the gem of the lower left cell";
    EXPECT_EQ(image.getPixel(image.getWidth() - 2, 2)[3], 0) << "no cell there";
    view->setZoom(3);
    EXPECT_EQ(Image::fromFile(save(8)).getWidth(), image.getWidth());
}
