/*
 * Checks skeletons in scenes and in the editor's variant. The first test lets a timeline switch
 * the animation; the others set a moment by hand and load skeletons from files.
 */
#include "Support/Scenes/Scenes.h"
#include "Support/Stage.h"
#include "drovik/nodes/EditorSkeletonAnimation.h"

using namespace drovik;

struct SkeletonTest : tests::Stage {};

TEST_F(SkeletonTest, ATimelineChoosesItsAnimation) {
    tests::writeScene(dataFolder(), "main",
                      "CCNode\n  it: SkeletonAnimation4 dataFile=gemling.skel atlasFile=gemling.plist frame=Null\n"
                      "timeline go 1\n  it frame 0 idle,yes; 0.5 idle_hop,no; 0.9 Null\n");
    engine::Node* root = load("main");
    auto* skeleton = find<skeleton::SkeletonNode>("it");
    ASSERT_TRUE(skeleton->getSkeletonData());
    // Gives an empty name both when nothing is on the track and when the entry has no animation,
    // so "Null" reads the same either way.
    const auto animation = [&]() -> std::string {
        const skeleton::TrackEntry* entry = skeleton->getCurrent();
        return entry && entry->getAnimation() ? entry->getAnimation()->name : "";
    };
    VORNAnimationManager::fromNode(root)->runAnimations("go");
    // The checks come at 0.3, 0.7 and 1 s, one after each of the keyframes at 0, 0.5 and 0.9.
    seconds(0.3f);
    EXPECT_EQ(animation(), "idle");
    seconds(0.4f);
    EXPECT_EQ(animation(), "idle_hop");
    seconds(0.3f);
    EXPECT_EQ(animation(), "");
}

TEST_F(SkeletonTest, TheEditorShowsAnyMoment) {
    auto* skeleton = add(EditorSkeletonAnimation::create());
    skeleton->setDataFile("gemling.skel");
    skeleton->setAtlasFile("gemling.plist");
    skeleton->setAnimationScale(2);
    ASSERT_TRUE(skeleton->getSkeletonData());
    EXPECT_EQ(skeleton->getAnimationNames().size(), skeleton->getSkeletonData()->getAnimations().size());
    const std::string name = skeleton->getAnimationNames().front();
    const float duration = skeleton->getDuration(name);
    EXPECT_GT(duration, 0);
    EXPECT_EQ(skeleton->getDuration("Null"), 0);

    const auto shown = [&] { return skeleton->getCurrent()->getTrackTime(); };
    // A moment behind the end is cut to the duration and one before the start to 0. The frame
    // stays as set until auto play is switched on, even though half a second passes.
    skeleton->setFrame({name, duration * 3, false});
    EXPECT_FLOAT_EQ(shown(), duration);
    skeleton->setFrame({name, -1, false});
    seconds(0.5f);
    EXPECT_EQ(shown(), 0) << "it stands still";
    skeleton->setAutoPlay(true);
    seconds(0.1f);
    EXPECT_GT(shown(), 0);
}

TEST_F(SkeletonTest, TheEditorsSkeletonIsMadeFromFiles) {
    tests::useContent();
    const auto* skeleton = EditorSkeletonAnimation::createWithBinaryFile("gemling.skel", "gemling.plist");
    ASSERT_TRUE(skeleton);
    EXPECT_FALSE(skeleton->getAnimationNames().empty());
    // A file that can't be found gives null, not an empty skeleton.
    EXPECT_EQ(EditorSkeletonAnimation::createWithJsonFile("missing.skel", "gemling.plist"), nullptr);
    takeComplaints();
}
