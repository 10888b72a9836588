/*
 * Makes the pieces that ad cards and banners are put together from, and picks a product and a
 * ground for each unit. Pills are bars with a word on them, and the tag is a small pill. The
 * pieces come back without a parent, and place sets their position and hands them to one.
 */
#include "host/ads/AdLook.h"

#include <numeric>

#include "base/Texts.h"
#include "engine/sprites/Sprite.h"
#include "engine/text/Label.h"
#include "host/CardPanel.h"

using namespace engine;

namespace desktop::adlook {

namespace {

constexpr Product Products[] = {
    {"ads/teapot.png", "The teapot that hums", "Knows twelve tunes. Gets two right."},
    {"ads/boot.png", "The boot that blooms", "Just add puddles."},
};
constexpr Color4B Grounds[] = {
    {232, 244, 240, 255}, {222, 240, 244, 255}, {232, 240, 251, 255}, {250, 236, 238, 255}, {240, 245, 226, 255}};

}  // namespace

const Product& productOf(const Ad& ad) {
    // The length of the name decides: "video-mid" has 9 letters, and 9 % 2 picks the second
    // product.
    return Products[ad.unit.size() % std::size(Products)];
}

Color4B groundOf(const Ad& ad) {
    // The sum of the characters decides, so names of equal length can still differ. Starting from
    // a size_t keeps the sum unsigned and the index in range.
    return Grounds[std::accumulate(ad.unit.begin(), ad.unit.end(), size_t(0)) % std::size(Grounds)];
}

Label* makeText(const std::string& text, float size, Color4B color) {
    return makeLabel(text, {size, color});
}

Node* makeBar(Size size, Color4B color) {
    // Half the height less one: a height of 20 gives 9. The colour's alpha isn't used.
    Node* bar = makeRoundedBox(size, int(size.height / 2) - 1);
    bar->setColor({color.r, color.g, color.b});
    return bar;
}

Node* makePill(const std::string& word, Size size, Color4B color) {
    Node* pill = makeBar(size, color);
    pill->setName(word);
    // The word takes 44% of the height but at least 28, so the tag, 48 high, gets 28 and not 21.
    place(*pill, makeText(word, std::max(28.f, size.height * 0.44f), White), size.asPoint() / 2);
    return pill;
}

Node* makeTag() {
    return makePill("Ad", {80, 48}, Faint);
}

Node* makePicture(const Product& product, float side) {
    Node* frame = Node::create();
    frame->setName("picture");
    frame->setContentSize({side, side});
    frame->setAnchorPoint({0.5f, 0.5f});
    // Without its image the frame still has its size and name, and can still serve as a button.
    // The scale follows the image's width alone.
    if (Sprite* picture = Sprite::create(product.picture))
        place(*frame, picture, {side / 2, side / 2})->setScale(side / picture->getContentSize().width);
    return frame;
}

Label* makeSmallPrint(const Ad& ad) {
    Label* print = makeText(ad.unit + (ad.price ? base::format(" · %.2f", *ad.price) : ""), 28, Faint);
    print->setName("unit");
    return print;
}

Node* place(Node& parent, Node* piece, Vec2 position) {
    piece->setPosition(position);
    parent.addChild(piece);
    return piece;
}

}  // namespace desktop::adlook
