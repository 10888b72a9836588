#include "Gallery/Page.h"
#include "engine/text/Label.h"

namespace gallery {

static Label* add(Node& card, Label* label, Vec2 place) {
    label->setPosition(place);
    card.addChild(label);
    return label;
}

static const Page page({
    .order = 20,
    .title = "Labels",
    .build =
        [](Node& card) {
            add(card, Label::createWithSystemFont("Plain text", "Helvetica", 26), {0, 44})->setColor(Ink);
            Label* outlined = add(card, Label::createWithSystemFont("Outlined", "Helvetica:bold", 36), {0, 2});
            outlined->setTextColor({255, 200, 119, 255});
            outlined->enableOutline({140, 63, 14, 255}, 3);
            Label* count = add(card, Label::createWithSystemFont("0", "Helvetica", 30), {0, -44});
            count->setColor(Accent);
            count->schedule([count, n = 0](float) mutable { count->setString("counts " + std::to_string(++n)); },
                            "count", 0.25f);
        },
});

static const Page scripts({
    .order = 21,
    .title = "Scripts",
    .build =
        [](Node& card) {
            add(card, Label::createWithSystemFont("مرحبا بالعالم", "Helvetica", 28), {0, 46})->setColor(Ink);
            add(card, Label::createWithSystemFont("宝石と夕暮れ", "Helvetica", 28), {0, 6})->setColor(Ink);
            add(card, Label::createWithSystemFont("안녕하세요 Привет", "Helvetica", 22), {0, -34})->setColor(Ink);
        },
});

static const Page alignment({
    .order = 22,
    .title = "Wrapped and aligned",
    .wide = true,
    .build =
        [](Node& card) {
            float x = -164;
            for (const auto alignment :
                 {HorizontalAlignment::Left, HorizontalAlignment::Center, HorizontalAlignment::Right}) {
                Sprite* well = Sprite::create();
                well->setContentSize({150, 120});
                well->setColor({244, 233, 214});
                well->setPosition(x, -4);
                card.addChild(well);
                Label* label = Label::createWithSystemFont("Gems move in groups onto the board.", "Helvetica", 17);
                label->setColor(Ink);
                label->setDimensions(138, 112);
                label->setHorizontalAlignment(alignment);
                label->setVerticalAlignment(VerticalAlignment(int(alignment)));
                add(card, label, {x, -4});
                x += 164;
            }
        },
});

}  // namespace gallery
