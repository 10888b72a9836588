/*
 * Makes a sprite from the picture name that the resolver gives for a colour, and falls back to a
 * plain square when no sprite comes of it. createPicture looks up and scales for both cells and
 * gems; these differ in width, in their fallback and in what an empty name means.
 */
#include "deruvo/views/board/GemFactory.h"

#include "deruvo/views/Complaints.h"
#include "deruvo/views/Sprites.h"
#include "deruvo/views/board/BoardParts.h"
#include "engine/pictures/Mipmaps.h"

namespace Vellora {

using engine::Color3B, engine::Sprite, engine::Texture;

namespace {

Sprite* createPicture(const std::string& name, float width) {
    Sprite* sprite = createSpriteByName(name);
    if (!sprite) {
        if (!name.empty()) complainOnce("The board shows squares: there is no picture \"" + name + "\".");
        return nullptr;
    }
    if (Texture* texture = sprite->getTexture()) smoothenWhenSmaller(*texture);
    const float naturalWidth = sprite->getContentSize().width;
    // One factor for both axes keeps the proportions: a picture 200 wide gets 0.5 for a width of
    // 100. A width of 0 would divide by zero.
    if (naturalWidth > 0) sprite->setScale(width / naturalWidth);
    return sprite;
}

Sprite* createSquare(float side, Color3B color) {
    Sprite* square = Sprite::create();
    square->setContentSize({side, side});
    square->setColor(color);
    return square;
}

}  // namespace

Sprite* GemFactory::createBase(int color, const PictureOf& resolver) {
    const std::string name = resolver ? resolver(color) : "";
    if (Sprite* base = createPicture(name.empty() ? "empty_beige.png" : name, BoardLayout::CellSize)) return base;
    Sprite* square = createSquare(76, {80, 80, 80});
    square->setOpacity(150);
    return square;
}

Sprite* GemFactory::createGem(int color, const PictureOf& resolver) {
    if (color < 0) return nullptr;
    if (Sprite* gem = createPicture(resolver ? resolver(color) : "", BoardParts::GemSize)) return gem;
    static constexpr Color3B colors[] = {{255, 0, 0},   {0, 255, 0},   {0, 0, 255},
                                         {255, 255, 0}, {255, 0, 255}, {255, 127, 0}};
    // Colours from 1 on repeat after six: 1 and 7 are both red, 6 is orange. 0 is white.
    return createSquare(60, color > 0 ? colors[(color - 1) % 6] : Color3B::White);
}

}  // namespace Vellora
