#include "Gallery/Page.h"
#include "engine/sprites/ColorLayer.h"

static const gallery::Page page({
    .order = 16,
    .title = "Blending",
    .build =
        [](Node& card) {
            GradientLayer* ground = GradientLayer::create({42, 47, 79, 255}, {75, 81, 128, 255}, {1, 0});
            ground->setContentSize({220, 132});
            ground->setPosition(-110, -66);
            card.addChild(ground);
            const std::pair<const char*, BlendFunc> kinds[] = {
                {"normal", BlendFunc::Premultiplied}, {"add", BlendFunc::Additive}, {"multiply", {0x306, 0x303}}};
            float x = -72;
            for (const auto& [name, blend] : kinds) {
                for (const auto& [color, offset] :
                     {std::pair(Color3B{239, 111, 114}, Vec2(-9, 6)), {{124, 195, 90}, {9, 6}}, {{88, 166, 238}, {0, -9}}}) {
                    Sprite* light = gallery::picture("spark", Vec2(x, 12) + offset, 1.3f);
                    light->setColor(color);
                    light->setBlendFunc(blend);
                    card.addChild(light);
                }
                Node* note = gallery::note(name, {x, -46}, 14);
                note->setColor(gallery::Paper);
                card.addChild(note);
                x += 72;
            }
        },
    .probes = {{{0, 15}, {255, 255, 255}, 60}},
});
