/*
 * Adds a gallery card on which one skeleton stands twice, each time with its own skin and its own
 * looping animation.
 */
#include "Gallery/Page.h"
#include "skeleton/SkeletonNode.h"

namespace gallery {

static const Page skeletons({
    .order = 65,
    .title = "Skeletons",
    .build =
        [](Node& card) {
            const auto show = [&](float x, const char* skin, const char* animation) {
                auto* gemling = skeleton::SkeletonAnimation::create("gemling.skel", "gemling.plist", 0.5f);
                // Null means the skeleton could not be made; the card then goes without it and the
                // gallery still opens.
                if (!gemling) return;
                gemling->setPosition(x, -66);
                gemling->setSkin(skin);
                gemling->setAnimation(0, animation, true);
                card.addChild(gemling);
            };
            show(-55, "amber", "idle");
            show(55, "rose", "idle_hop");
        },
    .probes = {{{-55, -36}, {253, 214, 150}, 40}},
});

}  // namespace gallery
