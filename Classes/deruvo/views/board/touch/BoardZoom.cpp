#include "deruvo/views/board/touch/BoardZoom.h"

#include <algorithm>
#include <cmath>

#include "engine/stage/Director.h"

namespace Vellora {

using engine::Node, engine::Rect, engine::Size, engine::Vec2;

namespace {

constexpr float Tiny = 0.001f;

/// On one axis. Content that is larger than the area always covers its middle; smaller content may travel half the
/// area beyond its edges.
float clampAxis(float position, float contentMin, float contentMax, float visibleMin, float visibleMax) {
    const float visible = visibleMax - visibleMin, middle = (visibleMin + visibleMax) / 2;
    const bool covers = contentMax - contentMin >= visible;
    const float low = covers ? middle - contentMax : visibleMin - visible / 2 - contentMin;
    const float high = covers ? middle - contentMin : visibleMax + visible / 2 - contentMax;
    return std::max(std::min(position, high), low);
}

}  // namespace

void BoardZoom::setNodes(Node* board, Node* gridRoot) {
    _board = board;
    _gridRoot = gridRoot;
}

void BoardZoom::setScaleLimits(float min, float max) {
    _minScale = min;
    _maxScale = max;
}

float BoardZoom::limitScale(float scale) const {
    return std::max(std::min(scale, _maxScale), _minScale);
}

bool BoardZoom::isZoomedIn() const {
    return _gridRoot && _gridRoot->getScale() > _minScale + Tiny;
}

Rect BoardZoom::getVisibleArea() const {
    const Node* parent = _board ? _board->getParent() : nullptr;
    if (!parent) return {};
    Size size = parent->getContentSize();
    if (size.width <= 10 || size.height <= 10) size = engine::Director::get().getVisibleSize();
    const Vec2 a = _board->convertToNodeSpace(parent->convertToWorldSpace(Vec2()));
    const Vec2 b = _board->convertToNodeSpace(parent->convertToWorldSpace(size.asPoint()));
    return {std::min(a.x, b.x), std::min(a.y, b.y), std::abs(b.x - a.x), std::abs(b.y - a.y)};
}

Vec2 BoardZoom::clampGridPosition(Vec2 position, float scale) const {
    if (!_contentBounds || !_board || !_board->getParent()) return position;
    const Rect area = getVisibleArea();
    const Rect& content = *_contentBounds;
    position = {clampAxis(position.x, content.minX() * scale, content.maxX() * scale, area.minX(), area.maxX()),
                clampAxis(position.y, content.minY() * scale, content.maxY() * scale, area.minY(), area.maxY())};
    return keepCellInSight(position, scale);
}

Vec2 BoardZoom::keepCellInSight(Vec2 position, float scale) const {
    const Rect area = getVisibleArea();
    std::optional<Vec2> shortest;
    for (const Vec2 cell : _cells) {
        const Vec2 place = position + cell * scale;
        const Vec2 back =
            Vec2(std::clamp(place.x, area.minX(), area.maxX()), std::clamp(place.y, area.minY(), area.maxY())) - place;
        if (!shortest || back.length() < shortest->length()) shortest = back;
    }
    return position + shortest.value_or(Vec2());
}

Vec2 BoardZoom::getRestingPosition() const {
    return _topAlignedPosition ? *_topAlignedPosition : getVisibleCenter();
}

float BoardZoom::getProgress(float scale) const {
    return (scale - _minScale) / (_maxScale - _minScale);
}

void BoardZoom::dragTo(Vec2 position) {
    if (!_gridRoot || _locked) return;
    _gridRoot->setPosition(clampGridPosition(position, _gridRoot->getScale()));
    if (onChanged) onChanged(_gridRoot->getScale(), _gridRoot->getPosition());
}

bool BoardZoom::applyPinchScale(float scale, Vec2 focalPoint) {
    if (!_gridRoot || _locked || std::abs(scale - _gridRoot->getScale()) < Tiny) return false;
    const float before = _gridRoot->getScale();
    _gridRoot->setScale(scale);
    if (before > Tiny && _gridRoot->getParent()) {
        const Vec2 focal = _gridRoot->getParent()->convertToNodeSpace(focalPoint);
        Vec2 position = focal - (focal - _gridRoot->getPosition()) * (scale / before);
        if (!hasOneScale() && getProgress(scale) < Tiny) position = getRestingPosition();
        _gridRoot->setPosition(clampGridPosition(position, scale));
    }
    if (onChanged) onChanged(scale, _gridRoot->getPosition());
    return true;
}

void BoardZoom::ensurePositionWithinBounds(float previousScale) {
    if (!_gridRoot || _locked) return;
    const float scale = _gridRoot->getScale();
    Vec2 position = _gridRoot->getPosition();
    if (!hasOneScale()) {
        const float progress = std::clamp(getProgress(scale), 0.0f, 1.0f);
        const float previous = previousScale < 0 ? progress : std::clamp(getProgress(previousScale), Tiny, 1.0f);
        if (progress < Tiny)
            position = getRestingPosition();
        else if (progress < 1)
            position *= progress / previous;
    }
    _gridRoot->setPosition(clampGridPosition(position, scale));
}

}  // namespace Vellora
