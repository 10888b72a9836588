/*
 * Holds baked animations against the live skeleton they were made from, by vertices and by
 * pictures. `start` puts both on the same spot; the baked node then plays by updates, while the
 * live one is posed at the matching time by `poseLive`. Baked frames lie 1/15 s apart and updates
 * 1/60 s, so each fourth step meets a baked frame and the steps between show the blending.
 */
#include "BakeStage.h"
#include "engine/pictures/SpriteFrameCache.h"
#include "skeleton/SkeletonNode.h"

namespace tests {
namespace {

struct LikenessTest : BakeStage {
    skeleton::SkeletonNode* live = nullptr;
    VornBakeNode* baked = nullptr;

    void start(const std::string& name, const std::string& animation, bool loop) {
        scene()->removeAllChildren();
        live = add(skeleton::SkeletonAnimation::create(name + ".skel", "gemling.plist"), "", Ground);
        live->setAnimation(0, animation, false);
        baked = addBaked(animation, loop, name + ".vb");
    }

    // Sets the track time by hand and updates by 0, which applies the pose without moving time on.
    Meshes poseLive(float time) {
        live->getCurrent()->setTrackTime(time);
        live->update(0);
        Meshes meshes;
        live->forEachShownSlot([&](const auto& shown) {
            const auto v = shown.vertices;
            // The corners of a quad are put into the order of the baked mesh, because `distance`
            // compares vertices by their place in the list.
            meshes.push_back(shown.attachment.isMesh ? Mesh(v.begin(), v.end()) : Mesh{v[3], v[1], v[0], v[2]});
        });
        return meshes;
    }

    double pictureDifference() {
        baked->setVisible(false);
        live->setVisible(true);
        const Image ofLive = picture();
        baked->setVisible(true);
        live->setVisible(false);
        return difference(ofLive, picture());
    }

    void expectSamePose(float time) {
        const Meshes expected = poseLive(time), shown = drawn();
        // `distance` is infinite when slot or vertex counts differ, so passing this also makes the
        // indexing below valid. Positions may be off by half a unit, colours and texture
        // coordinates not at all.
        ASSERT_LE(distance(expected, shown), 0.5f) << time;
        const auto look = [](const Vertex& vertex) { return std::tuple(vertex.color, vertex.u, vertex.v); };
        for (size_t i = 0; i < shown.size(); ++i)
            EXPECT_TRUE(std::ranges::equal(expected[i], shown[i], {}, look, look)) << time << " s, slot " << i;
    }
};

TEST_F(LikenessTest, TheBakedGemlingIsTheLiveOnePictureByPicture) {
    for (const auto& [animation, count, between] : {std::tuple("idle", 28, 1.0f), {"idle_hop", 13, 10.0f}}) {
        start("gemling", animation, false);
        ASSERT_EQ(manager().getAnimateByName("gemling", animation)->getTotalBakeFrame(), count);
        for (int step = 0; step <= 4 * (count - 1); ++step, baked->update(1.0f / 60)) {
            // Step 6, for example, is baked frame 1 plus two updates: 1/15 + 2/60 = 0.1 s.
            const float time = float(step / 4) / 15 + float(step % 4) / 60;
            if (step % 4) {
                EXPECT_LE(distance(poseLive(time), drawn()), between) << animation << " " << time;
            } else {
                expectSamePose(time);
                EXPECT_LT(pictureDifference(), 1) << animation << " " << time;
            }
        }
    }
}

TEST_F(LikenessTest, TheTenthLoopIsAsTheFirst) {
    // The length of a loop in pictures: 28 frames have 27 gaps of four pictures, which makes 108,
    // and 13 frames make 48. Nine whole loops must lead back to the same pose.
    for (const auto& [animation, pictures] : {std::pair("idle", 108), {"idle_hop", 48}}) {
        start("gemling", animation, true);
        frames(19);
        const Meshes first = drawn();
        frames(9 * pictures);
        EXPECT_LT(distance(first, drawn()), 0.01f) << animation;
    }
}

TEST_F(LikenessTest, OrdersHiddenSlotsAndMeshesHoldOverThreeLoopsAndAJump) {
    start("juggler", "juggle", true);
    EXPECT_EQ(manager().getAnimateByName("juggler", "juggle")->getSlotCount(), 3);
    for (int step = 0; step < 3 * 60; ++step, baked->update(1.0f / 60)) {
        // The juggle repeats after 15 baked frames, so step 64 is frame 16 and has the pose of
        // frame 1.
        if (step % 4 == 0) expectSamePose(float(step / 4 % 15) / 15);
        if (step % 4 == 2) drawn();
    }
    // Jumps backwards, so orders, hidden slots and meshes must be found for earlier frames too.
    // Positions count from 1, hence the added one.
    for (const int frame : {15, 14, 6, 3}) {
        baked->updateRealCurrentBakeFrame(float(frame) + 1);
        expectSamePose(float(frame) / 15);
    }
}

TEST_F(LikenessTest, ASkinThatIsSetWhileItPlaysLooksLikeTheLiveSkin) {
    start("gemling", "idle_hop", true);
    frames(24);
    live->setSkin("rose");
    poseLive(0.4f);
    // Proves that the two skins differ visibly; without it the small difference below would say
    // little.
    EXPECT_GT(pictureDifference(), 2);
    baked->changeSlotTex("body", VornSkinInfo::of(*SpriteFrameCache::get().getFrame("body_rose.png")));
    EXPECT_LT(pictureDifference(), 1);
}

TEST_F(LikenessTest, AnAtlasPublishesItsRegionsWithOneEnding) {
    const auto atlas = skeleton::Atlas::read("gemling.plist");
    SpriteFrame* region = atlas->findRegion("leaf");
    SpriteFrame* hand = SpriteFrame::create(region->getTexture(), region->getRect());
    hand->setSheet(region->getSheet());
    // Cached without an ending, on the leaf's sheet. The atlas must publish it as "hand.png" but
    // give the leaf no second ending.
    SpriteFrameCache::get().addFrame(hand, "hand");
    atlas->createSpriteFrame();
    ASSERT_TRUE(SpriteFrameCache::get().getFrame("hand.png"));
    EXPECT_EQ(SpriteFrameCache::get().getFrame("hand.png")->getRect(), region->getRect());
    EXPECT_FALSE(SpriteFrameCache::get().getFrame("leaf.png.png"));
}

}  // namespace
}  // namespace tests
