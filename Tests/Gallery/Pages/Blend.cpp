/*
 * Shows three ways of blending side by side, each with three coloured lights that overlap on a
 * ground running from dark to light.
 */
#include "Gallery/Page.h"
#include "engine/sprites/ColorLayer.h"

namespace gallery {

static const Page page({
    .order = 16,
    .title = "Blending",
    .build =
        [](Node& card) {
            // The ground runs from x = -110 to 110. The probe at -105 is 5 / 220 = 2.3 % on the
            // way from 42, 47, 79 to 251, 236, 210, which gives 47, 51, 82.
            GradientLayer* ground = GradientLayer::create({42, 47, 79, 255}, {251, 236, 210, 255}, {1, 0});
            ground->setContentSize({220, 100});
            ground->setPosition(-110, -34);
            card.addChild(ground);
            const std::pair<const char*, BlendFunc> kinds[] = {
                {"normal", BlendFunc::Premultiplied}, {"add", BlendFunc::Additive}, {"multiply", {0x306, 0x303}}};
            // The groups stand at -72, 0 and 72.
            float x = -72;
            for (const auto& [name, blend] : kinds) {
                // The offsets form a triangle around the group's middle, small enough for the
                // lights to cover one another. The first pair is spelled out because the list
                // takes its type from it.
                for (const auto& [color, offset] : {std::pair(Color3B{239, 111, 114}, Vec2(-9, 6)),
                                                    {{124, 195, 90}, {9, 6}},
                                                    {{88, 166, 238}, {0, -9}}}) {
                    Sprite* light = picture("spark", Vec2(x, 16) + offset, 1.3f);
                    light->setColor(color);
                    light->setBlendFunc(blend);
                    card.addChild(light);
                }
                card.addChild(note(name, {x, -52}, 14));
                x += 72;
            }
        },
    .probes = {{{-105, 60}, {47, 51, 82}, 12}},
});

}  // namespace gallery
