/*
 * Shows the same picture five times on a wide card: plain, flipped, tinted, turning and mirrored,
 * each above a note that says which.
 */
#include <cmath>

#include "Gallery/Page.h"

namespace gallery {

static const Page page({
    .order = 10,
    .title = "Sprites",
    .wide = true,
    .build =
        [](Node& card) {
            const auto add = [&](float x, const char* what, const std::function<void(Sprite&)>& change) {
                Sprite* gem = picture("amber", {x, 14}, 0.6f);
                change(*gem);
                card.addChild(gem);
                card.addChild(note(what, {x, -48}, 14));
                return gem;
            };
            add(-204, "plain", [](Sprite&) {});
            add(-122, "flipped", [](Sprite& gem) { gem.setFlippedX(true), gem.setFlippedY(true); });
            add(-40, "tinted", [](Sprite& gem) { gem.setColor({140, 200, 255}); });
            add(42, "turned", [](Sprite& gem) {
                // Scaled by dt, the turn runs at 60 degrees a second at whatever frame rate, a
                // full round in six seconds. The callback refers to the very sprite that carries
                // it.
                gem.schedule([&gem](float dt) { gem.setRotation(gem.getRotation() + 60 * dt); }, "turn");
            });
            add(162, "mirrored", [](Sprite& gem) { gem.setCopyFlipXDir(1); });
        },
    .probes = {{{-204, 14}, {247, 164, 64}, 60}, {{-40, 14}, {136, 129, 64}, 60}, {{126, 14}, {247, 164, 64}, 60}},
});

}  // namespace gallery
