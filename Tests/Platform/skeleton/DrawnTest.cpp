#include "Support/Stage.h"
#include "engine/files/Files.h"
#include "skeleton/SkeletonNode.h"

using skeleton::SkeletonAnimation;

struct DrawnSkeleton : tests::DrawnStage {};

/// The sample shows pictures, a mesh, a look and an animation.
TEST_F(DrawnSkeleton, ShowsItsLookAndItsPose) {
    engine::Files::get().addSearchPath("bin");
    auto* amber = add(SkeletonAnimation::create("gemling.skel", "gemling.plist"), "amber", {120, 100});
    auto* rose = add(SkeletonAnimation::create("gemling.skel", "gemling.plist"), "rose", {290, 100});
    ASSERT_TRUE(amber && rose);
    rose->setSkin("rose");
    expectColors({{{120, 160}, {253, 214, 150}}, {{290, 160}, {251, 191, 202}}, {{10, 390}, {0, 0, 0}}});

    rose->setAnimation(0, "idle_hop", false);
    seconds(0.4f);
    expectColor({290, 130}, {0, 0, 0}, 30);  // between body and feet
    if (getenv("PICTURE")) picture().savePng(getenv("PICTURE"));
    seconds(1);
    expectColor({290, 160}, {251, 191, 202});
}
