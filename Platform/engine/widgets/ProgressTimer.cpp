#include "engine/widgets/ProgressTimer.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <limits>
#include <numbers>

#include "engine/drawing/Renderer.h"
#include "engine/sprites/Sprite.h"

namespace engine {

namespace {

constexpr float Turn = 2 * std::numbers::pi_v<float>;

/// What is shown, as parts of the picture: a fan around the first corner.
struct Corners {
    std::array<Vec2, 7> places;
    size_t count = 0;

    Corners(std::initializer_list<Vec2> first) {
        for (const Vec2 place : first) add(place);
    }
    void add(Vec2 place) { places[count++] = place; }
};

/// Where a hand that turns at `middle` and shows in a direction meets the edge of the unit square.
Vec2 edgeOfSquare(Vec2 middle, Vec2 direction) {
    const auto reach = [](float start, float step) {
        if (std::abs(step) < 1e-6f) return std::numeric_limits<float>::max();
        return ((step > 0 ? 1 : 0) - start) / step;
    };
    return middle + direction * std::min(reach(middle.x, direction.x), reach(middle.y, direction.y));
}

/// The middle, then what the hand has passed of the square's edge, from the top. `side` is 1 clockwise, else -1.
Corners slice(Vec2 middle, float part, float side) {
    Corners corners{middle, {middle.x, 1}};
    const float right = side > 0 ? 1 : 0;
    for (const Vec2 corner : {Vec2(right, 1), Vec2(right, 0), Vec2(1 - right, 0), Vec2(1 - right, 1)}) {
        const Vec2 way = corner - middle;
        float angle = std::atan2(way.x * side, way.y);
        if (angle < 0) angle += Turn;
        if (angle < part * Turn) corners.add(corner);
    }
    const float angle = part * Turn;
    corners.add(part < 1 ? edgeOfSquare(middle, {std::sin(angle) * side, std::cos(angle)}) : Vec2(middle.x, 1));
    return corners;
}

Corners strip(Vec2 middle, float part, Vec2 rate) {
    const Vec2 size(1 - rate.x + part * rate.x, 1 - rate.y + part * rate.y);
    const float x = std::clamp(middle.x - size.x / 2, 0.f, std::max(0.f, 1 - size.x));
    const float y = std::clamp(middle.y - size.y / 2, 0.f, std::max(0.f, 1 - size.y));
    return {{x, y}, {x + size.x, y}, {x + size.x, y + size.y}, {x, y + size.y}};
}

/// The corner of the picture at `place`, from (0, 0) at its lower left to (1, 1).
Vertex cornerAt(const Quad& quad, Vec2 place) {
    const auto blend = [&](auto part) {
        const auto start = part(quad.bottomLeft);
        return start + (part(quad.bottomRight) - start) * place.x + (part(quad.topLeft) - start) * place.y;
    };
    Vertex corner = quad.bottomLeft;
    corner.position = blend([](const Vertex& v) { return v.position; });
    corner.u = blend([](const Vertex& v) { return v.u; });
    corner.v = blend([](const Vertex& v) { return v.v; });
    return corner;
}

}  // namespace

ProgressTimer* ProgressTimer::create(Sprite* sprite) {
    ProgressTimer* timer = engine::create<ProgressTimer>();
    timer->setSprite(sprite);
    return timer;
}

ProgressTimer::ProgressTimer() {
    _anchorPoint = {0.5f, 0.5f};
}

ProgressTimer::~ProgressTimer() = default;

void ProgressTimer::setPercentage(float percentage) {
    _percentage = std::isfinite(percentage) ? std::clamp(percentage, 0.f, 100.f) : 0;
}

void ProgressTimer::setMidpoint(Vec2 midpoint) {
    _midpoint = {std::clamp(midpoint.x, 0.f, 1.f), std::clamp(midpoint.y, 0.f, 1.f)};
}

void ProgressTimer::setSprite(Sprite* sprite) {
    _sprite = sprite;
    resetBySpriteFrame();
}

void ProgressTimer::resetBySpriteFrame() {
    if (!_sprite) return;
    setContentSize(_sprite->getContentSize());
    _sprite->updateDisplayedOpacity(_displayedOpacity);
    _sprite->updateDisplayedColor(_displayedColor);
}

void ProgressTimer::updateDisplayedOpacity(uint8_t parentOpacity) {
    Node::updateDisplayedOpacity(parentOpacity);
    if (_sprite) _sprite->updateDisplayedOpacity(_displayedOpacity);
}

void ProgressTimer::updateDisplayedColor(Color3B parentColor) {
    Node::updateDisplayedColor(parentColor);
    if (_sprite) _sprite->updateDisplayedColor(_displayedColor);
}

void ProgressTimer::draw(Renderer& renderer, const Mat4& transform, uint32_t) {
    if (!_sprite || !_sprite->getTexture() || _percentage <= 0) return;
    const float part = _percentage / 100;
    const auto corners =
        _type == Type::Bar ? strip(_midpoint, part, _barChangeRate) : slice(_midpoint, part, _reversed ? -1 : 1);
    std::array<Vertex, 7> vertices;
    std::array<uint16_t, 15> fan;
    size_t indices = 0;
    for (size_t i = 0; i < corners.count; ++i) {
        vertices[i] = cornerAt(_sprite->getQuad(), corners.places[i]);
        if (i < 2) continue;
        for (const size_t corner : {size_t(0), i - 1, i}) fan[indices++] = uint16_t(corner);
    }
    const Paint paint{_sprite->getTexture(), _sprite->getBlendFunc(), _sprite->getProgramState()};
    renderer.addTriangles(_globalZ, transform, paint, std::span(vertices.data(), corners.count),
                          std::span(fan.data(), indices));
}

}  // namespace engine
