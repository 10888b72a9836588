/*
 * Builds the gallery's screen: a background, a header with five floating gems, and below it a card
 * for each page. A Grid gives the cards their places for a number of columns, init takes the grid
 * whose cards come out largest, and hang draws a card's paper and title before the page fills a
 * scaled node. Grid and init walk the pages in the same order, so a place and its card share an
 * index.
 */
#include "Gallery/Wall.h"

#include <algorithm>
#include <cmath>

#include "Gallery/Page.h"
#include "engine/sprites/ColorLayer.h"
#include "engine/sprites/NineSliceSprite.h"
#include "engine/text/Label.h"

namespace gallery {

namespace {

// All in design units. A card's inside is 240 x 150; above it stands its title.
constexpr float Margin = 22, Gap = 10, Header = 150;
constexpr float CardWidth = 260, CardHeight = 208;

/// Where cards go when a row holds so many; a wide card counts as two, and the last of a row fills it.
struct Grid {
    struct Place {
        int column, row, width;
    };
    int columns;
    int rows = 0;
    std::vector<Place> places;

    explicit Grid(int columns) : columns(columns) {
        // Starting as if a row were full makes the first card open row 0.
        int column = columns;
        for (const Card& card : Page::all()) {
            const int width = card.wide ? 2 : 1;
            if (column + width > columns) {
                // The card before takes up what is left of its row. With 3 columns and widths 1,
                // 1, 2 the third card does not fit at column 2, so the second grows to 2.
                if (rows > 0) places.back().width += columns - column;
                ++rows;
                column = 0;
            }
            places.push_back({column, rows - 1, width});
            column += width;
        }
        if (rows > 0) places.back().width += columns - column;
    }

    float scaleIn(Size room) const {
        // The tighter of the two directions decides. A room 1036 wide with 3 columns allows (1036
        // - 20) / 3 / 260, about 1.3, unless the rows need less.
        return std::min((room.width - Gap * (columns - 1)) / columns / CardWidth,
                        (room.height - Gap * (rows - 1)) / rows / CardHeight);
    }
};

Grid bestGrid(Size room) {
    Grid best(2);
    for (int columns = 3; columns <= 8; ++columns) {
        const Grid grid(columns);
        // On a tie the grid with fewer columns stays.
        if (grid.scaleIn(room) > best.scaleIn(room)) best = grid;
    }
    return best;
}

}  // namespace

Wall* Wall::create() {
    return engine::create<Wall>();
}

bool Wall::init() {
    const Size size = getContentSize();
    addChild(GradientLayer::create(Color4B(0x4B, 0x51, 0x80), Color4B(0x2A, 0x2F, 0x4F)));

    Label* title = Label::createWithSystemFont("Gallery", "Helvetica:bold", 64);
    title->setColor(Paper);
    title->setAnchorPoint({0, 0.5f});
    title->setPosition(Margin + 8, size.height - Header / 2);
    addChild(title);
    float x = size.width - Margin - 44;
    for (const char* gem : {"violet", "sky", "leaf", "coral", "amber"}) {
        const float phase = x;
        // The gem's own x shifts its wave, so neighbours, 76 apart, bob about 0.84 radians out of
        // step.
        animate(*this, picture(gem, {x, 0}, 0.62f), [=, y = size.height - Header / 2](Node& node, float seconds) {
            node.setPosition(phase, y + 7 * std::sin(seconds * 2 + phase / 90));
        });
        x -= 76;
    }

    const Size room(size.width - 2 * Margin, size.height - Header - Margin);
    const Grid grid = bestGrid(room);
    const float scale = grid.scaleIn(room);
    // A cell is a card with the gap after it; the added gap makes up for the last card, which has
    // none. At 1036 wide and 3 columns a cell is 348.7, a single card 338.7 and a wide one 687.3.
    const Size cell((room.width + Gap) / grid.columns, (room.height + Gap) / grid.rows);
    for (size_t i = 0; i < Page::all().size(); ++i) {
        const Card& card = Page::all()[i];
        const auto [column, row, width] = grid.places[i];
        hang(card,
             {Margin + column * cell.width, size.height - Header - (row + 1) * cell.height + Gap,
              width * cell.width - Gap, cell.height - Gap},
             scale);
    }
    return true;
}

void Wall::hang(const Card& card, Rect place, float scale) {
    NineSliceSprite* paper = NineSliceSprite::create();
    paper->setSpriteFrame(frame("card"));
    constexpr float Shadow = 8;
    paper->setAnchorPoint({0, 0});
    // The paper reaches past the place on all four sides by the same amount, whatever the scale.
    paper->setPosition(place.origin - Vec2(Shadow, Shadow));
    paper->setPreferredSize({place.size.width + 2 * Shadow, place.size.height + 2 * Shadow});
    addChild(paper);

    Label* title = Label::createWithSystemFont(card.title, "Helvetica:bold", 17 * scale);
    title->setColor(Accent);
    title->setAnchorPoint({0, 1});
    title->setPosition(place.minX() + 16 * scale, place.maxY() - 12 * scale);
    addChild(title);

    Node* inside = Node::create();
    inside->setName(card.title);
    inside->setScale(scale);
    // Pages draw about the origin, so it goes to the middle of what the title's strip of 36 scaled
    // units leaves: 86 above the bottom for a height of 208 at scale 1.
    inside->setPosition(place.midX(), place.minY() + (place.size.height - 36 * scale) / 2);
    addChild(inside);
    card.build(*inside);
    _cards.push_back(inside);
}

}  // namespace gallery
