#include "Gallery/Page.h"
#include "engine/sprites/ColorLayer.h"

namespace gallery {

static const Page page({
    .order = 14,
    .title = "Colour layers",
    .build =
        [](Node& card) {
            const auto add = [&](ColorLayer* layer, Vec2 place) {
                layer->setContentSize({104, 62});
                layer->setPosition(place);
                card.addChild(layer);
            };
            add(ColorLayer::create({247, 164, 64, 255}), {-110, 6});
            add(ColorLayer::create({75, 81, 128, 128}), {6, 6});
            add(GradientLayer::create({239, 111, 114, 255}, {158, 123, 230, 255}, {1, 0}), {-110, -66});
            add(GradientLayer::create({88, 166, 238, 255}, {124, 195, 90, 255}, {1, -1}), {6, -66});
        },
    .probes = {{{-60, 40}, {247, 164, 64}, 8}, {{60, 40}, {163, 162, 178}, 12}, {{-108, -40}, {239, 111, 114}, 12}},
});

}  // namespace gallery
