/*
 * Draws rectangles whose four corners each have a colour, with no texture. The shared draw asks
 * the virtual getCornerColor for each corner, turns the answer into vertex bytes and hands one
 * quad to the renderer. A plain layer gives the same colour everywhere, while a gradient overrides
 * that one method and mixes two colours by where the corner lies.
 */
#include "engine/sprites/ColorLayer.h"

#include "engine/drawing/Renderer.h"

namespace engine {

ColorLayer* ColorLayer::create() {
    return engine::create<ColorLayer>();
}

ColorLayer* ColorLayer::create(Color4B color) {
    ColorLayer* layer = create();
    if (!layer) return nullptr;
    layer->setColor({color.r, color.g, color.b});
    layer->setOpacity(color.a);
    return layer;
}

ColorLayer* ColorLayer::create(Color4B color, float width, float height) {
    ColorLayer* layer = create(color);
    if (layer) layer->setContentSize({width, height});
    return layer;
}

// Own and displayed opacity both start at 0, so draw skips the layer until an opacity is set.
ColorLayer::ColorLayer() {
    _color = _displayedColor = Color3B::Black;
    _opacity = _displayedOpacity = 0;
}

Color4F ColorLayer::getCornerColor(Vec2) const {
    return Color4F(Color4B(_displayedColor, _displayedOpacity));
}

void ColorLayer::draw(Renderer& renderer, const Mat4& transform, uint32_t) {
    if (_displayedOpacity == 0 || !renderer.isVisible(transform, _contentSize)) return;
    const auto corner = [this](float x, float y) {
        const Color4F color = getCornerColor({x, y});
        // With a source factor of 1 the blending does not multiply by alpha, so it is done here:
        // full red at alpha 128 becomes the byte 128 instead of 255.
        const float factor = _blend.src == 1 ? color.a * 255 : 255;
        return Vertex{{x * _contentSize.width, y * _contentSize.height, 0},
                      {uint8_t(color.r * factor + 0.5f), uint8_t(color.g * factor + 0.5f),
                       uint8_t(color.b * factor + 0.5f), uint8_t(color.a * 255 + 0.5f)}};
    };
    const Quad quad{corner(0, 1), corner(0, 0), corner(1, 1), corner(1, 0)};
    renderer.addQuads(getGlobalZOrder(), transform, {nullptr, _blend}, {&quad, 1});
}

GradientLayer* GradientLayer::create() {
    return engine::create<GradientLayer>();
}

GradientLayer* GradientLayer::create(Color4B start, Color4B end, Vec2 direction) {
    GradientLayer* layer = create();
    if (!layer) return nullptr;
    layer->setStartColor({start.r, start.g, start.b});
    layer->setStartOpacity(start.a);
    layer->setEndColor({end.r, end.g, end.b});
    layer->setEndOpacity(end.a);
    layer->setVector(direction);
    return layer;
}

// Undoes the 0 of the base class. The start and end opacities carry the transparency here, and the
// node's own opacity scales both.
GradientLayer::GradientLayer() {
    _opacity = _displayedOpacity = 255;
}

Color4F GradientLayer::getCornerColor(Vec2 corner) const {
    // From -1 at the corner where the direction comes from to 1 where it leads.
    const float reach = std::abs(_vector.x) + std::abs(_vector.y);
    // Dividing by the reach cancels the length of the direction. With (1, 1) the reach is 2, so
    // corner (0, 0) gives -1, (1, 0) gives 0 and (1, 1) gives 1. A zero direction gives -1
    // throughout, which is the start colour alone.
    const float way = reach > 0 ? ((corner.x * 2 - 1) * _vector.x + (corner.y * 2 - 1) * _vector.y) / reach : -1;
    const float t = (way + 1) / 2, opacity = _displayedOpacity / 255.f;
    const Color4F start(Color4B(_displayedColor, _startOpacity)), end(Color4B(_endColor, _endOpacity));
    const auto mix = [t](float a, float b) { return a + (b - a) * t; };
    return {mix(start.r, end.r), mix(start.g, end.g), mix(start.b, end.b), mix(start.a, end.a) * opacity};
}

}  // namespace engine
