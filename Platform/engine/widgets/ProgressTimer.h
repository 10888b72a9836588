#pragma once

#include "engine/nodes/Node.h"

namespace engine {

class Sprite;

/// Shows a part of a sprite's picture: a slice of a clock, or a strip.
class ProgressTimer : public Node {
public:
    enum class Type { Radial = 0, Bar = 1 };

    /// The sprite may be without a picture, or null.
    static ProgressTimer* create(Sprite* sprite = nullptr);
    ProgressTimer();
    ~ProgressTimer() override;

    Type getType() const { return _type; }
    void setType(Type type) { _type = type; }

    /// From 0 to 100.
    float getPercentage() const { return _percentage; }
    void setPercentage(float percentage);

    Sprite* getSprite() const { return _sprite.get(); }
    void setSprite(Sprite* sprite);
    /// Follows a new frame that the sprite was given.
    void resetBySpriteFrame();

    /// Where the clock's hand turns, or from where the bar grows, as parts of the picture.
    Vec2 getMidpoint() const { return _midpoint; }
    void setMidpoint(Vec2 midpoint);
    /// (1, 0) grows a bar sideways, (0, 1) upwards.
    Vec2 getBarChangeRate() const { return _barChangeRate; }
    void setBarChangeRate(Vec2 rate) { _barChangeRate = rate; }
    /// The clock runs the other way round.
    bool isReverseDirection() const { return _reversed; }
    void setReverseDirection(bool reversed) { _reversed = reversed; }

    void updateDisplayedOpacity(uint8_t parentOpacity) override;
    void updateDisplayedColor(Color3B parentColor) override;
    void draw(Renderer& renderer, const Mat4& transform, uint32_t flags) override;

private:
    RefPtr<Sprite> _sprite;
    Type _type = Type::Radial;
    float _percentage = 0;
    Vec2 _midpoint{0.5f, 0.5f}, _barChangeRate{1, 1};
    bool _reversed = false;
};

}  // namespace engine
