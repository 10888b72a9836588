/*
 * Shows one figure as a live skeleton and from baked data: side by side in the same animation on
 * the first card, and on the second with a changed skin, a fade between animations and a small
 * rider. Both cards get their baked figures from addBaked, which starts the animation in a loop.
 */
#include "Gallery/Page.h"
#include "bake/node/VornBakeNode.h"
#include "engine/pictures/SpriteFrameCache.h"
#include "engine/pictures/TextureCache.h"
#include "skeleton/SkeletonNode.h"

namespace gallery {

namespace {

VornBakeNode* addBaked(Node& card, Vec2 place, const std::string& animation) {
    VornBakeNode* gemling = VornBakeNode::create();
    gemling->setTexture(TextureCache::get().addImage("gemling.png"));
    gemling->setBakeDataFile("gemling.vb");
    gemling->playAnimation(animation, true, 1);
    gemling->setPosition(place);
    gemling->setScale(0.42f);
    card.addChild(gemling);
    return gemling;
}

void showBoth(Node& card) {
    // If the skeleton cannot be loaded, the card is built without it and its probe at the left
    // finds the gap.
    if (auto* live = skeleton::SkeletonAnimation::create("gemling.skel", "gemling.plist", 0.42f)) {
        live->setPosition(-55, -56);
        live->setAnimation(0, "idle_hop", true);
        card.addChild(live);
    }
    addBaked(card, {55, -56}, "idle_hop");
    card.addChild(note("live", {-55, -72}));
    card.addChild(note("baked", {55, -72}));
}

void showDressed(Node& card) {
    VornBakeNode* gemling = addBaked(card, {0, -70}, "idle_hop");
    SpriteFrameCache::get().addSheet("gemling.plist");
    if (const SpriteFrame* rose = SpriteFrameCache::get().getFrame("body_rose.png"))
        gemling->changeSlotTex("body", VornSkinInfo::of(*rose));
    gemling->setBakeColor("leaf", {1, 0.75f, 0.3f, 1});

    constexpr float Small = 0.3f;
    VornBakeNode* rider = addBaked(card, gemling->getPosition(), "idle");
    // 0.42 * 0.3 = 0.126, so the rider must be scaled after the gemling has its own size.
    rider->setScale(gemling->getScale() * Small);
    rider->setFlipX(true);
    rider->addFatherNodeBindMove("leaf", gemling);
    // The offset counts in the space of the gemling, whose slot "leaf" carries the rider.
    rider->setDisPos({-42, -2});
    rider->setBakeScale({-1 / Small, 1 / Small});  // from the father's space into its own, which is small and flipped

    // The lambda keeps its own flag. It starts as true, like the running animation, so the first
    // call after 2 seconds fades to "idle" and the next one back.
    const auto fade = [gemling, hops = true](float) mutable {
        hops = !hops;
        gemling->playMixAnimation(hops ? "idle_hop" : "idle", true, 0.4f);
    };
    gemling->schedule(fade, "fade", 2);
}

}  // namespace

static const Page both({
    .order = 70,
    .title = "Live and baked",
    .build = showBoth,
    .probes = {{{-55, -26}, {253, 214, 150}, 40}, {{55, -26}, {253, 214, 150}, 40}},
});

static const Page dressed({
    .order = 71,
    .title = "Baked: fade, skin, rider",
    .build = showDressed,
    .probes = {{{0, -40}, {250, 180, 190}, 40}},
});

}  // namespace gallery
