/*
 * Plays baked nodes picture by picture and checks their position, meshes, colours and what their
 * listener hears. Positions count from 1, and at speed 1 four pictures move a node by one baked
 * frame; the expected numbers mostly follow from that. A fade started by `playMixAnimation` blends
 * the present pose into the first one of the next animation and reports its end to the listener.
 * Attached and following nodes, memory use and the shared command pool are covered as well.
 */
#include "BakeStage.h"
#include "Support/Allocations.h"
#include "bake/models/VornMixAnimationBakeModel.h"
#include "engine/pictures/SpriteFrameCache.h"
#include "engine/stage/Director.h"

namespace tests {
namespace {

struct BakeNodeTest : BakeStage {};

// ---- Stepping

TEST_F(BakeNodeTest, AHopRisesComesDownAndCompletesOnce) {
    VornBakeNode* node = addBaked("idle_hop", false);
    const Meshes start = drawn();
    // 24 pictures are six baked frames, the middle of the hop's twelve steps.
    frames(24);
    const Mesh body = drawn().at(Body);
    EXPECT_EQ(body[0].position.y, 84);
    EXPECT_EQ(body[2].position.y, 267);
    EXPECT_NEAR(node->getFatherBoneOffset("leaf").y, 250.2f, 0.05f);
    // The hop lasts 12 * 4 = 48 pictures, so it must not be complete at 47.
    frames(23);
    EXPECT_EQ(heard, Heard());
    frames(1);
    EXPECT_EQ(heard, (Heard{{"idle_hop", VBN_COMPLETE}}));
    frames(30);
    EXPECT_EQ(heard.size(), 1u);
    EXPECT_EQ(distance(start, drawn()), 0);
    EXPECT_FALSE(node->pauseCurrentAnimation());
}

TEST_F(BakeNodeTest, SpeedSetsThePaceAndTheTimeOfEvents) {
    // After 12 pictures, or 0.2 s, speed 1 gives 1 + 0.2 * 15 = 4. Half speed runs at 7 baked
    // frames a second and not 7.5, hence 1 + 0.2 * 7 = 2.4. Speed 0 stays at 1.
    for (const auto& [speed, position, blink] :
         {std::tuple(1.0f, 4.0f, 72), {2, 7, 36}, {0.5f, 2.4f, 155}, {0, 1, 0}}) {
        scene()->removeAllChildren();
        VornBakeNode* node = addBaked("idle");
        int frame = 0, blinked = 0;
        // Sums the pictures at which "blink" is heard, so a second one within the 200 pictures
        // would spoil the expected number.
        node->setEventCallBack([&](std::string name) { blinked += name == "blink" ? frame : 0; });
        node->playAnimation("idle", true, speed);
        for (frame = 1; frame <= 200; ++frame) {
            frames();
            if (frame == 12) {
                EXPECT_NEAR(node->getRealCurrentBakeFrame(), position, 0.001f);
            }
        }
        EXPECT_NEAR(blinked, blink, 1) << speed;
        EXPECT_EQ(node->getAnimDuration("idle") == 0, speed == 0);
    }
}

TEST_F(BakeNodeTest, PauseStopAndSeek) {
    VornBakeNode* node = addBaked("idle_hop");
    frames(4);
    node->pauseCurrentAnimation();
    frames(4);
    node->resumeCurrentAnimation();
    frames(4);
    node->stopCurrentAnimation();
    frames(4);
    // Only the eight pictures before the pause and after the resume count: 1 + 8 / 4 = 3.
    EXPECT_FLOAT_EQ(node->getRealCurrentBakeFrame(), 3);
    EXPECT_EQ(heard, (Heard{{"idle_hop", VBN_PAUSE}, {"idle_hop", VBN_RESUME}, {"idle_hop", VBN_STOP}}));

    // A time below zero is held at position 1, but one past the end is not cut: 1 + 2 * 15 = 31,
    // although the hop has 13 frames.
    for (const auto& [time, position] : {std::pair(0.4f, 7.0f), {-3, 1}, {2, 31}}) {
        node->setBakeFrame({"idle_hop", time, true});
        frames(3);
        EXPECT_FLOAT_EQ(node->getRealCurrentBakeFrame(), position);
    }
    node->startAutoDraw();
    // A single step that is many loops long must still end near the start of the loop.
    node->update(100.1f);
    EXPECT_LT(node->getRealCurrentBakeFrame(), 2);
}

TEST_F(BakeNodeTest, OneFrameLoopsAndAMissingAnimationIsRefused) {
    VornBakeNode* node = addBaked("stand", true, "juggler.vb");
    frames(9);
    EXPECT_EQ(drawn().size(), 3u);
    EXPECT_FALSE(node->playMixAnimation("fly", true, 1));
    EXPECT_THAT(takeComplaints(), testing::ElementsAre(testing::HasSubstr("fly")));
    // After the refusal nothing is drawn, not even the animation that played before.
    EXPECT_EQ(drawn().size(), 0u);
}

TEST_F(BakeNodeTest, ATimelineSwitchesASceneNodeAtTheLivePace) {
    writeScene(dataFolder(), "hop",
               "CCNode\n  gemling: VornBakeNode bakeAnimation=idle,yes texture=gemling.png bakeDataFile=gemling.vb\n"
               "timeline go 2 auto\n  gemling bakeAnimation 0 idle,yes;  0.5 idle_hop,yes\n");
    load("hop");
    auto* node = find<VornBakeNode>("gemling");
    frames(40);
    const float before = node->getRealCurrentBakeFrame();
    // The switch comes at 0.5 s, so ten pictures of the hop have passed, about position 3.5.
    // Without a restart it would be near 11.
    EXPECT_LT(before, 5);
    frames(8);
    EXPECT_FLOAT_EQ(node->getRealCurrentBakeFrame(), before + 2);
    EXPECT_EQ(drawn().size(), 7u);
}

// ---- Looks

TEST_F(BakeNodeTest, TintAndOpacityDoNotPileUp) {
    VornBakeNode* node = addBaked("idle");
    EXPECT_EQ(node->getBakeColor("body"), (Color4F{0, 0, 0, 0}));
    // The components are held between 0 and 1 before they become bytes: 2 gives 255, -1 gives 0
    // and 0.5 gives 127.
    node->setBakeColor("leaf", {2, -1, 0.5f, 0.5f});
    node->setOpacity(128);
    // Many frames are drawn so that a tint or opacity applied to its own result would show as a
    // darker colour.
    seconds(5);
    EXPECT_EQ(drawn()[Body][0].color, Color4B(128, 128, 128, 128));
    node->setOpacity(255);
    EXPECT_EQ(drawn()[Body][0].color, Color4B(255, 255, 255, 255));
    EXPECT_EQ(drawn()[Leaf][5].color, Color4B(255, 0, 127, 127));
}

TEST_F(BakeNodeTest, AFlippedNodeThatIsTurnedKeepsItsShape) {
    VornBakeNode* node = addBaked("idle");
    // Only on a turned node does it show whether the flip comes before or after the rotation.
    node->setRotation(45);
    node->setFlipX(true);
    const Image flipped = picture();
    node->setFlipX(false);
    node->setScaleX(-1);
    EXPECT_LT(difference(flipped, picture()), 0.01);
}

TEST_F(BakeNodeTest, ATextureLeavesTheCacheOnlyWhenTheNodeLetsGoOfIt) {
    VornBakeNode* node = addBaked("idle");
    Texture* texture = TextureCache::get().addImage("gemling.png");
    // Setting the same texture again, or adding it twice under one key, must not count as letting
    // go of it.
    node->setTexture(texture);
    node->addBigTexMap("big", texture);
    node->addBigTexMap("big", texture);
    node->removeBigTexMap("never added");
    EXPECT_EQ(TextureCache::get().getTextureForKey("gemling.png"), texture);
    node->removeBigTexMap("big");
    // Gone from the cache, but the node still holds the texture and draws below.
    EXPECT_FALSE(TextureCache::get().getTextureForKey("gemling.png"));
    EXPECT_EQ(drawn().size(), 7u);
}

TEST_F(BakeNodeTest, TwoVerticesMergeByThePositionsFraction) {
    VornBakeNode* node = addBaked("idle");
    // The fraction 0.5 is the weight of the second vertex. x becomes 10 / 2 plus the offset of
    // 100, which is added in full, and red becomes 127.
    node->updateRealCurrentBakeFrame(2.5f);
    Vertex from{}, to{};
    from.color = {255, 255, 255, 255};
    to.color = {0, 255, 255, 255};
    to.position = {10, -4, 0};
    node->mergeTwoVert(&from, &to, 1, {100, 0});
    EXPECT_EQ(from.position, Vec3(105, -2, 0));
    EXPECT_EQ(from.color, Color4B(127, 255, 255, 255));
}

TEST_F(BakeNodeTest, AFlippedNodeStaysFlippedInAFade) {
    VornBakeNode* node = addBaked("idle_hop");
    frames(12);
    ASSERT_TRUE(node->playMixAnimation("idle", true, 0.4f));
    const Image fading = picture();
    node->setFlipX(true);
    EXPECT_GT(difference(fading, picture()), 0.1);
    node->setScaleX(-1);
    EXPECT_LT(difference(fading, picture()), 0.01);
}

// ---- Fades

TEST_F(BakeNodeTest, AFadeFromTheTopOfTheHopGlidesDownAndKeepsItsLooks) {
    SpriteFrameCache::get().addSheet("gemling.plist");
    const auto skin = VornSkinInfo::of(*SpriteFrameCache::get().getFrame("body_rose.png"));
    VornBakeNode *node = addBaked("idle_hop"), *rider = addBaked("idle");
    node->changeSlotTex("body", skin);
    node->setOpacity(128);
    node->addAttachNodeBeforeSlot("eyes", rider);
    rider->addFatherNodeBindMove("leaf", node);
    frames(22);
    const Meshes before = drawn();
    const float top = node->getFatherBoneOffset("leaf").y;

    // Fades for 0.4 s, which is 24 pictures. While it runs a second fade is refused, and its first
    // picture must equal the last one before it.
    ASSERT_TRUE(node->playMixAnimation("idle", true, 0.4f));
    EXPECT_FALSE(node->playMixAnimation("idle_hop", true, 0.4f));
    EXPECT_LT(distance(before, drawn()), 0.001f);
    frames(12);
    const Meshes half = drawn();
    // Seven meshes each for the node and its rider.
    ASSERT_EQ(half.size(), 14u);
    // Twelve of 24 pictures have passed, so heights lie midway between the hop's and those of
    // "idle", 14 for the body and 174 for the leaf.
    EXPECT_NEAR(half[Body][0].position.y, (before[Body][0].position.y + 14) / 2, 1);
    EXPECT_EQ(half[Body][0].u, skin.regionEnd.u);
    EXPECT_EQ(half[Body][0].color.a, 128);
    EXPECT_NEAR(node->getFatherBoneOffset("leaf").y, (top + 174) / 2, 0.01f);
    frames(11);
    EXPECT_EQ(heard, Heard());
    // Picture 24 ends the fade, and the four after it move "idle" from position 1 to 2.
    frames(5);
    EXPECT_EQ(heard, (Heard{{"", VBN_MIX_COMPLETE}}));
    EXPECT_FLOAT_EQ(node->getRealCurrentBakeFrame(), 2);
    EXPECT_EQ(drawn().size(), 14u);
}

TEST_F(BakeNodeTest, WhatCannotFadeIsPlayedDirectly) {
    VornBakeNode* node = addBaked("juggle", true, "juggler.vb");
    // The names alone allow a fade here; the mesh that is showing after 24 pictures is what rules
    // it out.
    EXPECT_TRUE(VornMixAnimationBakeModel::animationCanbeMix("juggle", "stand", "juggler"));
    frames(24);  // the quad is a mesh now
    // Position 1 straight after the call shows a direct start; a duration of zero or less leads
    // there too, and the call still succeeds.
    for (const auto& [name, duration] : {std::pair("stand", 1.0f), {"juggle", 0}, {"juggle", -1}}) {
        EXPECT_TRUE(node->playMixAnimation(name, true, duration));
        EXPECT_EQ(node->getRealCurrentBakeFrame(), 1);
    }
    EXPECT_TRUE(VornBakeNode::create("juggler")->playMixAnimation("stand", true, 1));
}

TEST_F(BakeNodeTest, WhatAListenerDoesAtTheEndOfAFadeStands) {
    // The fade takes 12 of the 16 pictures. The remaining four move the hop at double speed by
    // two, to 3, while a new fade or a stop stays at 1. The last action frees the node inside its
    // own callback, which empties the weak pointer.
    const std::pair<std::function<void(VornBakeNode&)>, float> cases[] = {
        {[](auto& node) { node.playAnimation("idle_hop", true, 2); }, 3},
        {[](auto& node) { node.playMixAnimation("idle_hop", true, 1); }, 1},
        {[](auto& node) { node.stopCurrentAnimation(); }, 1},
        {[](auto& node) { node.removeFromParent(); }, -1},
    };
    for (const auto& [action, position] : cases) {
        const WeakPtr node(addBaked("idle_hop"));
        node->playMixAnimation("idle", true, 0.2f);
        node->setVBNListener([&](std::string, VBN_STATE state) {
            if (state == VBN_MIX_COMPLETE) action(*node.get());
        });
        frames(16);
        EXPECT_FLOAT_EQ(node ? node->getRealCurrentBakeFrame() : -1, position);
        scene()->removeAllChildren();
    }
}

TEST_F(BakeNodeTest, AThousandFadesLeaveNothingBehindAndASteadyFrameAsksForNoMemory) {
    VornBakeNode* node = addBaked("idle_hop");
    // Without this, `heard` would grow with each fade and ask for memory itself.
    node->setVBNListener(nullptr);
    node->playAnimation("idle", true, 1);
    frames(2);
    const size_t living = Ref::livingObjects();
    for (int i = 0; i < 1000; ++i) {
        ASSERT_TRUE(node->playMixAnimation(i % 2 ? "idle" : "idle_hop", true, 0.2f));
        // 0.3 s finishes the fade of 0.2 s, while 0.1 s leaves it half done for `switchAnimation`
        // to break off. Both ways must free what the fade made and let the next one start.
        node->updateSelfFunc(i % 3 ? 0.3f : 0.1f, false);
        if (i % 3 == 0) node->switchAnimation("idle", true);
    }
    EXPECT_EQ(Ref::livingObjects(), living);

    // The long name would need memory of its own if a frame copied it.
    node->changeSlotTex("eyes", {{0, 0}, {0.5f, 0.5f}, {1, 1}, {1, 1}, "a picture with a long name"});
    // Longer than one loop of "idle", so buffers have reached their size before the counting
    // starts.
    seconds(2);
    const size_t before = countAllocations();
    frames(120);
    EXPECT_EQ(countAllocations(), before);
}

// ---- Other nodes

TEST_F(BakeNodeTest, AttachedNodesComeAndGoWhileItPlays) {
    VornBakeNode *node = addBaked("idle"), *rider = addBaked("stand", true, "juggler.vb"), *other = addBaked("idle");
    node->addAttachNodeBeforeSlot("shine", rider);
    node->addAttachNodeBeforeSlot("eyes", other);
    other->addAttachNodeBeforeSlot("body", node);  // a ring is refused
    frames(4);
    // Four pictures move the attached node by one frame; more would mean that it is updated twice
    // per picture.
    EXPECT_FLOAT_EQ(other->getRealCurrentBakeFrame(), 2);
    // Seven meshes of the node, three of the rider and seven of the other. The rider's three come
    // before the node's body and shift its place by 3.
    ASSERT_EQ(drawn().size(), 17u);
    EXPECT_EQ(drawn()[1][0].v, drawn()[Body + 3][0].v);  // the rider's body comes second

    other->removeFromParent();
    node->removeAttachNode("shine");
    frames();
    // The detached rider is still a child of the scene and draws its three meshes itself.
    EXPECT_EQ(drawn().size(), 10u);
}

TEST_F(BakeNodeTest, AFollowerFindsItsBoneAnewAndOutlivesItsFather) {
    VornBakeNode *father = addBaked("idle"), *follower = addBaked("stand", true, "juggler.vb");
    const auto expectOffset = [&](Vec2 offset) {
        frames();
        EXPECT_EQ(follower->getSpeechPos(), offset);
    };
    follower->addFatherNodeBindMove("hand", father);
    follower->setDisPos({5, 10});
    follower->setBakeScale({2, 3});
    // "idle" adds nothing for "hand", so just the follower's own shift times its scale is left: 5
    // * 2 and 10 * 3.
    expectOffset({10, 30});
    father->setBakeDataFile("juggler.vb");
    father->playAnimation("stand", true, 1);
    // The bone is looked up again in the father's new file and adds 270 in height.
    expectOffset({10, 300});
    father->playMixAnimation("stand", true, 0.4f, {24, 0});
    frames(11);
    // Halfway through the fade the father's shift of 24 already counts in full: 10 + 24.
    expectOffset({34, 300});
    father->removeFromParent();
    expectOffset({0, 0});
}

TEST_F(BakeNodeTest, ThePoolGrowsAndRewindsAlsoAfterAReset) {
    CommandBuff::destroyInstance();
    CommandBuff& pool = *CommandBuff::getInstance();
    // The pool is older than this reset, and frames of the new scene must still rewind it.
    Director::get().reset();
    Director::get().runWithScene(Scene::create());
    frames();
    const auto* first = pool.nextFreeCommand();
    // Takes far more commands than one frame would, without a frame between, so the pool must grow
    // and not start over.
    for (int i = 0; i < 10'000; ++i) ASSERT_NE(pool.nextFreeCommand(), first);
    EXPECT_EQ(pool.getCapacity(), 20'001u);
    frames();
    EXPECT_EQ(pool.nextFreeCommand(), first);
}

}  // namespace
}  // namespace tests
