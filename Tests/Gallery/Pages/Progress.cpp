#include "Gallery/Page.h"
#include "engine/widgets/ProgressTimer.h"

namespace gallery {

static const Page page({
    .order = 30,
    .title = "Progress",
    .build =
        [](Node& card) {
            const auto add = [&](const char* gem, Vec2 place, ProgressTimer::Type type) {
                Sprite* shadow = picture(gem, place, 0.85f);
                shadow->setOpacity(50);
                card.addChild(shadow);
                ProgressTimer* timer = ProgressTimer::create(picture(gem));
                timer->setPosition(place);
                timer->setScale(0.85f);
                timer->setType(type);
                timer->setMidpoint({0.5f, type == ProgressTimer::Type::Bar ? 0 : 0.5f});
                timer->setBarChangeRate({0, 1});
                animate(card, timer, [](Node& node, float seconds) {
                    static_cast<ProgressTimer&>(node).setPercentage(float(int(seconds * 25 + 50) % 101));
                });
            };
            add("sky", {-58, -2}, ProgressTimer::Type::Radial);
            add("leaf", {58, -2}, ProgressTimer::Type::Bar);
        },
    .probes = {{{-40, -12}, {88, 166, 238}, 70}, {{58, -30}, {124, 195, 90}, 70}},
});

}  // namespace gallery
