/*
 * Keeps the list of cards that Page objects fill while the program starts, and makes the small
 * nodes that the cards are built from.
 */
#include "Gallery/Page.h"

#include <algorithm>

#include "engine/pictures/SpriteFrameCache.h"
#include "engine/text/Label.h"

namespace gallery {

namespace {

std::vector<Card>& cards() {
    // Pages are static objects in several files, whose order of construction is open. A list
    // inside a function exists as soon as the first of them asks.
    static std::vector<Card> all;
    return all;
}

}  // namespace

Page::Page(Card card) {
    auto& all = cards();
    const auto later =
        std::upper_bound(all.begin(), all.end(), card, [](const Card& a, const Card& b) { return a.order < b.order; });
    // Keeps the list sorted: 16 goes before 23 and 40, and a card of equal order goes behind those
    // already there.
    all.insert(later, std::move(card));
}

const std::vector<Card>& Page::all() {
    return cards();
}

SpriteFrame* frame(const std::string& name) {
    SpriteFrameCache::get().addSheet("gallery.plist");
    return SpriteFrameCache::get().getFrame(name + ".png", {"gallery.plist"});
}

Sprite* picture(const std::string& name, Vec2 place, float scale) {
    Sprite* sprite = Sprite::create();
    sprite->setSpriteFrame(frame(name));
    sprite->setPosition(place);
    sprite->setScale(scale);
    return sprite;
}

Node* note(const std::string& text, Vec2 place, float size) {
    Label* label = Label::createWithSystemFont(text, "Helvetica", size);
    label->setColor(Ink);
    label->setPosition(place);
    return label;
}

void animate(Node& card, Node* node, std::function<void(Node&, float)> pose) {
    card.addChild(node);
    // Sets the first pose at once, so the node is in place before the first tick.
    pose(*node, 0);
    float seconds = 0;
    node->schedule([=](float dt) mutable { pose(*node, seconds += dt); }, "pose");
}

}  // namespace gallery
