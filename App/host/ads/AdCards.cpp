/*
 * Draws the two full-screen ads onto a card and moves them by the card's age. Both start with
 * drawOffer for the picture and texts and add a cross, and the video adds its bar and a second
 * button. runByTheClock then calls an update in each frame, which sets what is visible from the
 * age alone, so no state is kept between frames.
 */
#include "host/ads/AdCards.h"

#include "base/Clock.h"
#include "engine/sprites/ColorLayer.h"
#include "engine/stage/Director.h"
#include "engine/text/Label.h"
#include "host/CardView.h"

using namespace engine;

namespace desktop {

using namespace adlook;

namespace {

constexpr float CrossSeconds = 2, VideoSeconds = 5;
constexpr float Margin = 48, ButtonSide = 104, BarHeight = 20;

/// The height of tag, bar and button.
float topRowOf(const Node& view) {
    return view.getContentSize().height - Margin - ButtonSide / 2;
}

/// Answers the picture.
Node* drawOffer(CardView& view, const Ad& ad) {
    const auto [width, height] = view.getContentSize();
    const Product& product = productOf(ad);
    // The picture stands in the middle, raised by 140 to leave room for the texts. On 1080 x 1920
    // its side is 799.2 and its foot is at 700.4, so the headline comes to 610.4.
    const float side = std::min(width * 0.74f, height * 0.46f), foot = (height - side) / 2 + 140;

    view.addChild(ColorLayer::create(groundOf(ad), width, height));
    place(view, makeTag(), {Margin + 40, topRowOf(view)});
    place(view, makeText(product.headline, 72, Ink), {width / 2, foot - 90});
    place(view, makeText(product.line, 42, Faint), {width / 2, foot - 184});
    place(view, makeSmallPrint(ad), {width / 2, 160});
    Node* picture = place(view, makePicture(product, side), {width / 2, foot + side / 2});
    view.addButton(picture, ad.onClick);
    return picture;
}

Node* addCross(CardView& view) {
    Node* cross = makeBar({ButtonSide, ButtonSide}, White);
    cross->setName("cross");
    for (const float angle : {45.f, -45.f})
        place(*cross, makeBar({54, 8}, Ink), {ButtonSide / 2, ButtonSide / 2})->setRotation(angle);
    view.addButton(cross, Cross);
    return place(view, cross, {view.getContentSize().width - Margin - ButtonSide / 2, topRowOf(view)});
}

/// Tells `update` the card's age in every frame, and takes all time from the game meanwhile.
void runByTheClock(CardView& view, std::function<void(float seconds)> update) {
    // The age comes from the clock and not from the frame's own delta, which the next line keeps
    // at zero.
    const auto step = [update = std::move(update), begun = base::clock::monotonicSeconds()](float) {
        Director::get().setNextDeltaTimeZero();
        update(float(base::clock::monotonicSeconds() - begun));
    };
    // The first update runs before the first frame, so a cross that has to wait isn't seen for a
    // moment.
    step(0);
    view.schedule(step, "ad");
}

}  // namespace

void drawInterstitial(CardView& view, const Ad& ad) {
    drawOffer(view, ad);
    runByTheClock(view, [cross = addCross(view)](float seconds) { cross->setVisible(seconds >= CrossSeconds); });
}

void drawVideo(CardView& view, const Ad& ad) {
    constexpr float CollectWidth = 260, BarLeft = Margin + 80 + 36;
    // The bar takes what the tag on its left and the button on its right leave over, with gaps of
    // 36. A width of 1080 gives 572: from 164 to 736, with "Collect" beginning at 772.
    const float width = view.getContentSize().width, length = width - BarLeft - CollectWidth - Margin - 36;
    Node* picture = drawOffer(view, ad);
    Node* cross = addCross(view);
    Node* collect = place(view, makePill("Collect", {CollectWidth, ButtonSide}, Teal),
                          {width - Margin - CollectWidth / 2, topRowOf(view)});
    view.addButton(collect, Collect);

    place(view, makeBar({length, BarHeight}, White), {BarLeft + length / 2, topRowOf(view)});
    Node* bar = place(view, makeBar({length, BarHeight}, Teal), {BarLeft, topRowOf(view)});
    // Held by its left end, the bar grows only to the right.
    bar->setAnchorPoint({0, 0.5f});

    runByTheClock(view, [=](float seconds) {
        const float share = std::min(seconds / VideoSeconds, 1.f);
        // It begins as wide as it is high, since a narrower bar has no room for its round ends.
        bar->setContentSize({std::lerp(BarHeight, length, share), BarHeight});
        // Three full swings of up to 4 degrees in the five seconds, and upright afterwards.
        picture->setRotation(share < 1 ? 4 * std::sin(share * 6 * float(M_PI)) : 0);
        // Cross and "Collect" overlap at the right edge, so just one of them is visible at a time.
        cross->setVisible(share < 1);
        collect->setVisible(share >= 1);
    });
}

}  // namespace desktop
