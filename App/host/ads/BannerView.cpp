/*
 * Keeps at most one banner in the overlay and turns touches on it into clicks. show replaces the
 * last banner, and setShown only changes whether the present one is visible. The touch listener
 * lives from onEnter to onExit, and asks isAt both when a finger comes down and when it lifts.
 */
#include "host/ads/BannerView.h"

#include "engine/events/EventDispatcher.h"
#include "engine/sprites/ColorLayer.h"
#include "engine/stage/Director.h"
#include "engine/text/Label.h"
#include "host/CardView.h"

using namespace engine;

namespace desktop {

using namespace adlook;

namespace {

constexpr float Height = 120, BannerMargin = 28, PictureSide = 104;

// Weak, so the overlay decides how long the banner lives, and this becomes empty when it is gone.
WeakPtr<BannerView> current;

}  // namespace

void BannerView::show(Ad ad) {
    if (current) current->removeFromParent();
    // Holds the new banner until the overlay has it, which the weak pointer can't do.
    const RefPtr<BannerView> banner = make<BannerView>(std::move(ad));
    current = banner;
    Director::get().addToOverlay(banner.get(), CardView::OverlayZ - 1);
}

void BannerView::setShown(const std::string& unit, bool shown) {
    // A late call for a unit that has been replaced leaves the new banner as it is.
    if (current && current->_ad.unit == unit) current->setVisible(shown);
}

BannerView::BannerView(Ad ad) : _ad(std::move(ad)) {
    const float width = Director::get().getVisibleSize().width, textLeft = 2 * BannerMargin + PictureSide;
    const Product& product = productOf(_ad);
    setName("host_banner");
    setContentSize({width, Height});
    addChild(ColorLayer::create(groundOf(_ad), width, Height));
    place(*this, makePicture(product, PictureSide), {BannerMargin + PictureSide / 2, Height / 2});
    place(*this, makeTag(), {width - BannerMargin - 40, Height / 2});
    // The anchor makes textLeft, which is 160, the left edge of the text and not its middle.
    place(*this, makeText(product.headline, 42, Ink), {textLeft, 78})->setAnchorPoint({0, 0.5f});
    place(*this, makeSmallPrint(_ad), {textLeft, 32})->setAnchorPoint({0, 0.5f});
}

void BannerView::onEnter() {
    Node::onEnter();
    _fingers = TouchListener::create();
    _fingers->setSwallowTouches(true);
    _fingers->onTouchBegan = [this](Touch* touch, Event*) { return isAt(touch->getLocation()); };
    _fingers->onTouchEnded = [this](Touch* touch, Event*) {
        // A finger that slides off before it lifts doesn't click, nor does one whose banner was
        // hidden meanwhile.
        if (isAt(touch->getLocation())) _ad.onClick();
    };
    EventDispatcher::get().addListener(_fingers.get(), CardView::TouchPriority + 1);
}

void BannerView::onExit() {
    // The listener's functions hold a bare pointer to this banner, so it has to go when the banner
    // leaves.
    EventDispatcher::get().removeListener(_fingers.get());
    Node::onExit();
}

bool BannerView::isAt(Vec2 place) const {
    return isVisible() && Rect({}, getContentSize()).contains(convertToNodeSpace(place));
}

}  // namespace desktop
