#pragma once

#include "engine/drawing/Textured.h"
#include "engine/drawing/Vertex.h"
#include "engine/nodes/Layer.h"

namespace engine {

/// A layer filled with its colour. Black and transparent until told otherwise.
class ColorLayer : public Layer, public Blended {
public:
    static ColorLayer* create();
    static ColorLayer* create(Color4B color);
    static ColorLayer* create(Color4B color, float width, float height);

    ColorLayer();

    BlendFunc getBlendFunc() const override { return _blend; }
    void setBlendFunc(BlendFunc blend) override { _blend = blend; }

    void draw(Renderer& renderer, const Mat4& transform, uint32_t flags) override;

protected:
    /// The colour of a corner, from (0, 0) at the lower left to (1, 1), with alpha not yet multiplied in.
    virtual Color4F getCornerColor(Vec2 corner) const;

private:
    BlendFunc _blend = BlendFunc::Straight;
};

/// A layer whose colour changes from one side to the other.
class GradientLayer : public ColorLayer {
public:
    static GradientLayer* create();
    static GradientLayer* create(Color4B start, Color4B end, Vec2 direction = {0, -1});

    GradientLayer();

    Color3B getStartColor() const { return _color; }
    void setStartColor(Color3B color) { setColor(color); }
    Color3B getEndColor() const { return _endColor; }
    void setEndColor(Color3B color) { _endColor = color; }
    uint8_t getStartOpacity() const { return _startOpacity; }
    void setStartOpacity(uint8_t opacity) { _startOpacity = opacity; }
    uint8_t getEndOpacity() const { return _endOpacity; }
    void setEndOpacity(uint8_t opacity) { _endOpacity = opacity; }

    /// Leads from the start colour to the end colour. Its length plays no part.
    Vec2 getVector() const { return _vector; }
    void setVector(Vec2 direction) { _vector = direction; }

protected:
    Color4F getCornerColor(Vec2 corner) const override;

private:
    Color3B _endColor = Color3B::Black;
    uint8_t _startOpacity = 255, _endOpacity = 255;
    Vec2 _vector{0, -1};
};

}  // namespace engine
