/*
 * Creates sprites, nine-slice sprites and progress timers and fills them from scene values. Each
 * loader makes a bare node, and its table, laid over NodeLoader's, then brings the picture,
 * blending, flipping, sizes or progress. The sprite table can also load a custom material and set
 * its float parameters.
 */
#include "drovik/loaders/kinds/SpriteLoaders.h"

#include "drovik/materials/CustomMaterial.h"
#include "engine/sprites/NineSliceSprite.h"
#include "engine/sprites/Sprite.h"
#include "engine/widgets/ProgressTimer.h"

namespace drovik {

using namespace VORNNodeProperty;
using engine::NineSliceSprite, engine::ProgressTimer, engine::Sprite;

namespace {

// The path must be set before the material is fetched, as the parameters go to the material the
// sprite holds afterwards. If that is missing or not a CustomMaterial, the cast gives null and the
// parameters are dropped.
void setMaterial(Sprite& sprite, const drovik::MaterialBall& ball) {
    sprite.setCustomMaterial(ball.path);
    auto* material = dynamic_cast<CustomMaterial*>(sprite.getCustomMaterial());
    if (!material) return;
    for (const auto& [name, value] : ball.params) material->setParamFloat(name, value);
}

}  // namespace

engine::Node* SpriteLoader::createNode(engine::Node*, VORNReader*) {
    return Sprite::create();
}

const PropertyTable& SpriteLoader::getProperties() const {
    static const PropertyTable table(
        &NodeLoader::getProperties(),
        {
            {SpriteFrame, "displayFrame",
             [](Sprite& sprite, engine::SpriteFrame* frame) {
                 // A missing frame leaves the sprite as it was.
                 if (frame) sprite.setSpriteFrame(frame);
             }},
            {Flip, "flip",
             [](Sprite& sprite, FlipXY flip) {
                 // The first flag is for X, the second for Y: {true, false} flips along X alone.
                 sprite.setFlippedX(flip[0]);
                 sprite.setFlippedY(flip[1]);
             }},
            {BlendFunc, "blendFunc", &Sprite::setBlendFunc},
            {Check, "useMaterial", &Sprite::setMaterialEnable},
            {VORNNodeProperty::MaterialBall, "materialBall",
             [](Sprite& sprite, const drovik::MaterialBall& ball) { setMaterial(sprite, ball); }},
            {ToggleGroup, "copyFlipXDir", &Sprite::setCopyFlipXDir},
            {ToggleGroup, "copyFlipYDir", &Sprite::setCopyFlipYDir},
        });
    return table;
}

engine::Node* Scale9SpriteLoader::createNode(engine::Node*, VORNReader*) {
    NineSliceSprite* sprite = NineSliceSprite::create();
    // The node starts with its anchor in the lower left corner.
    sprite->setAnchorPoint({0, 0});
    return sprite;
}

const PropertyTable& Scale9SpriteLoader::getProperties() const {
    // The row for "contentSize" is there to swallow the value, so that the size of the node comes
    // from "preferedSize". That spelling is the name in the scene file and has to stay.
    static const PropertyTable table(
        &NodeLoader::getProperties(),
        {
            {SpriteFrame, "spriteFrame", &NineSliceSprite::setSpriteFrame},
            {BlendFunc, "blendFunc", &NineSliceSprite::setBlendFunc},
            {Size, "contentSize", [](NineSliceSprite&, engine::Size) {}},  // the preferred size counts
            {Size, "preferedSize", [](NineSliceSprite& sprite, engine::Size size) { sprite.setPreferredSize(size); }},
            {Float, "insetLeft", &NineSliceSprite::setInsetLeft},
            {Float, "insetTop", &NineSliceSprite::setInsetTop},
            {Float, "insetRight", &NineSliceSprite::setInsetRight},
            {Float, "insetBottom", &NineSliceSprite::setInsetBottom},
            {ToggleGroup, "copyFlipXDir", &NineSliceSprite::setCopyFlipXDir},
            {ToggleGroup, "copyFlipYDir", &NineSliceSprite::setCopyFlipYDir},
        });
    return table;
}

engine::Node* ProgressTimerLoader::createNode(engine::Node*, VORNReader*) {
    // The timer starts with an empty sprite, which the "displayFrame" row replaces later.
    return ProgressTimer::create(Sprite::create());
}

const PropertyTable& ProgressTimerLoader::getProperties() const {
    static const PropertyTable table(&NodeLoader::getProperties(),
                                     {
                                         {IntegerLabeled, "type",
                                          [](ProgressTimer& timer, int type) {
                                              // The number is cast to the enum, so values other
                                              // than 0 and 1 are left out and the timer keeps its
                                              // type.
                                              if (type == 0 || type == 1) timer.setType(ProgressTimer::Type(type));
                                          }},
                                         {Point, "midpoint", &ProgressTimer::setMidpoint},
                                         {Point, "barChangeRate", &ProgressTimer::setBarChangeRate},
                                         {Float, "percentage", &ProgressTimer::setPercentage},
                                         {SpriteFrame, "displayFrame",
                                          [](ProgressTimer& timer, engine::SpriteFrame* frame) {
                                              // The timer takes a sprite and not a frame, so a new
                                              // one is made around the frame. Without a frame the
                                              // old sprite stays.
                                              if (frame) timer.setSprite(Sprite::createWithSpriteFrame(frame));
                                          }},
                                         {Byte, "opacity", &ProgressTimer::setOpacity},
                                     });
    return table;
}

}  // namespace drovik
