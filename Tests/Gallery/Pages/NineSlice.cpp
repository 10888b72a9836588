#include <cmath>

#include "Gallery/Page.h"
#include "engine/sprites/NineSliceSprite.h"

namespace gallery {

static const Page page({
    .order = 12,
    .title = "Nine-slice",
    .build =
        [](Node& card) {
            animate(card, NineSliceSprite::createWithSpriteFrame(frame("button")), [](Node& node, float seconds) {
                auto& sprite = static_cast<NineSliceSprite&>(node);
                sprite.setPreferredSize({150 + 60 * std::sin(seconds), 84});
                sprite.setPosition(0, 22);
            });
            NineSliceSprite* flat = NineSliceSprite::createWithSpriteFrame(frame("well"));
            flat->setPreferredSize({210, 34});
            flat->setPosition(0, -48);
            card.addChild(flat);
        },
    .probes = {{{0, 5}, {248, 172, 80}}, {{90, -48}, {244, 233, 214}}},
});

}  // namespace gallery
