/*
 * Shows titles in bitmap fonts, in three sizes and colours, the last with letters beyond ASCII.
 */
#include "Gallery/Page.h"
#include "engine/text/Label.h"

namespace gallery {

/// Two labels in fonts that fit over each other: letters and their outline.
static void addTitle(Node& card, const std::string& text, Vec2 place, float size, Color3B color) {
    // The outline is added first and so lies under the letters. Both labels need the same size and
    // place to fit, but the colour goes to the letters alone.
    for (const bool outline : {true, false}) {
        Label* label = Label::createWithBMFont(outline ? "title-outline.fnt" : "title.fnt", text);
        label->setBMFontSize(size);
        label->setPosition(place);
        if (!outline) label->setColor(color);
        card.addChild(label);
    }
}

static const Page page({
    .order = 23,
    .title = "Bitmap fonts",
    .build =
        [](Node& card) {
            addTitle(card, "Level 24", {0, 34}, 46, {255, 214, 110});
            addTitle(card, "+50 coins", {0, -10}, 32, {150, 220, 140});
            addTitle(card, "naïve café", {0, -46}, 22, {255, 255, 255});
        },
});

}  // namespace gallery
