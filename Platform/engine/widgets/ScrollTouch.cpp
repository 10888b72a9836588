// What fingers do to a scroll view, and what can be seen of it.

#include <algorithm>
#include <cmath>

#include "engine/drawing/GlState.h"
#include "engine/drawing/Renderer.h"
#include "engine/events/Touch.h"
#include "engine/nodes/Stay.h"
#include "engine/stage/Director.h"
#include "engine/stage/View.h"
#include "engine/widgets/InSight.h"
#include "engine/widgets/ScrollView.h"

namespace engine {

namespace {

constexpr float InchesBeforeMoving = 7 / 160.f;
constexpr float Damping = 0.35f;  // of a drag beyond the bounds
constexpr float Slowing = 0.95f;  // from frame to frame after the finger has left
constexpr std::string_view GlideKey = "deaccelerateScrolling";

float inches(float units) {
    const View* view = Director::get().getView();
    return view ? units * (view->getScaleX() + view->getScaleY()) / 2 / float(view->getDpi()) : units / 160;
}

bool isOutside(float value, float low, float high) {
    return value < low || value > high;
}

}  // namespace

bool ScrollView::isNodeVisible(const Node* node) const {
    const Vec2 place = _container->getPosition();
    const float scale = _container->getScale();
    const Rect seen(-place.x / scale, -place.y / scale, _viewSize.width / scale, _viewSize.height / scale);
    return seen.intersects(node->getBoundingBox());
}

Rect ScrollView::getViewRect() const {
    float scaleX = getScaleX(), scaleY = getScaleY();
    for (const Node* above = getParent(); above; above = above->getParent()) {
        scaleX *= above->getScaleX();
        scaleY *= above->getScaleY();
    }
    Rect rect(convertToWorldSpace(Vec2()), {_viewSize.width * scaleX, _viewSize.height * scaleY});
    if (scaleX < 0) {
        rect.origin.x += rect.size.width;
        rect.size.width = -rect.size.width;
    }
    if (scaleY < 0) {
        rect.origin.y += rect.size.height;
        rect.size.height = -rect.size.height;
    }
    return rect;
}

// ---- Touches

void ScrollView::forgetTouches() {
    _dragging = _touchMoved = false;
    _touches.clear();
}

bool ScrollView::onTouchBegan(Touch* touch, Event*) {
    if (!isInSight(*this, touch->getLocation())) return false;
    if (_touches.size() > 2 || _touchMoved || !getViewRect().contains(touch->getLocation())) return false;
    if (std::find(_touches.begin(), _touches.end(), touch) == _touches.end()) _touches.emplace_back(touch);

    if (_touches.size() == 1) {
        _touchPoint = convertTouchToNodeSpace(touch);
        _dragging = true;
        _touchMoved = false;
        _scrollDistance = _moveInFrame = _moveBefore = {};
        _touchLength = 0;
        handlePressLogic(touch);
    } else if (_touches.size() == 2) {
        _touchPoint = (convertTouchToNodeSpace(_touches[0].get()) + convertTouchToNodeSpace(_touches[1].get())) / 2;
        _touchLength = fingerDistance();
        _dragging = false;
    }
    return true;
}

float ScrollView::fingerDistance() const {
    return _container->convertTouchToNodeSpace(_touches[0].get())
        .distance(_container->convertTouchToNodeSpace(_touches[1].get()));
}

void ScrollView::onTouchMoved(Touch* touch, Event*) {
    if (!isVisible() || std::find(_touches.begin(), _touches.end(), touch) == _touches.end()) return;
    if (_touches.size() == 2 && !_dragging) {
        const float distance = fingerDistance();
        if (_touchLength > 0) {
            setZoomScale(getZoomScale() * distance / _touchLength);
        } else {
            _touchLength = distance;  // the fingers began at one place
        }
    } else if (_touches.size() == 1 && _dragging) {
        drag(touch);
    }
}

void ScrollView::drag(Touch* touch) {
    const Vec2 point = convertTouchToNodeSpace(touch);
    Vec2 move = point - _touchPoint;
    const float distance = _direction == Direction::Vertical     ? move.y
                           : _direction == Direction::Horizontal ? move.x
                                                                 : move.length();
    const Vec2 offset = _container->getPosition(), low = minContainerOffset(), high = maxContainerOffset();
    if (_direction != Direction::Horizontal && isOutside(offset.y, low.y, high.y)) move.y *= Damping;
    if (_direction != Direction::Vertical && isOutside(offset.x, low.x, high.x)) move.x *= Damping;

    if (!_touchMoved) {
        if (inches(std::abs(distance)) < InchesBeforeMoving) return;
        move = {};
    }
    _touchPoint = point;
    _touchMoved = true;
    _scrollDistance = flattenVectorByDirection(move);
    gatherMove();
    handleMoveLogic(touch);
}

/// A phone may report several moves in a frame. They count as one.
void ScrollView::gatherMove() {
    const unsigned frame = Director::get().getTotalFrames();
    if (std::exchange(_moveFrame, frame) != frame) _moveBefore = std::exchange(_moveInFrame, {});
    _moveInFrame += _scrollDistance;
}

/// The frame in which the finger leaves brings a part of its moves only.
Vec2 ScrollView::getLastMove() const {
    const bool isPart = _moveFrame == Director::get().getTotalFrames() && _moveBefore != Vec2();
    return isPart ? _moveBefore : _moveInFrame;
}

void ScrollView::onTouchEnded(Touch* touch, Event*) {
    const auto place = std::find(_touches.begin(), _touches.end(), touch);
    if (place != _touches.end()) _touches.erase(place);
    if (_touches.empty()) _dragging = _touchMoved = false;
    if (isVisible()) handleReleaseLogic(touch);
}

void ScrollView::onTouchCancelled(Touch* touch, Event* event) {
    ScrollView::onTouchEnded(touch, event);
}

// ---- Moving with the finger, and on without it

void ScrollView::handlePressLogic(Touch*) {
    unschedule(GlideKey);
}

void ScrollView::handleMoveLogic(Touch*) {
    setContentOffset(_container->getPosition() + _scrollDistance);
}

void ScrollView::handleReleaseLogic(Touch*) {
    if (!_touches.empty()) return;
    if (_scrollDistance == Vec2()) return relocateContainer(true);
    _scrollDistance = getLastMove();
    schedule([this](float dt) { deaccelerateScrolling(dt); }, GlideKey);
}

void ScrollView::deaccelerateScrolling(float) {
    if (_dragging) return unschedule(GlideKey);
    const Vec2 place = _container->getPosition() + _scrollDistance;
    const Vec2 high = _bounceable ? _maxInset : maxContainerOffset();
    const Vec2 low = _bounceable ? _minInset : minContainerOffset();
    _scrollDistance *= Slowing;
    const Stay stay(this);
    setContentOffset(place);
    if (stay.hasEnded()) return;

    const auto reached = [](float value, float low, float high) { return value >= high || value <= low; };
    if ((std::abs(_scrollDistance.x) <= 1 && std::abs(_scrollDistance.y) <= 1) ||
        (_direction != Direction::Horizontal && reached(place.y, low.y, high.y)) ||
        (_direction != Direction::Vertical && reached(place.x, low.x, high.x))) {
        unschedule(GlideKey);
        relocateContainer(true);
    }
}

// ---- Drawing

void ScrollView::visit(Renderer& renderer, const Mat4& parentTransform, uint32_t parentFlags) {
    if (!isVisible()) return;
    const Mat4 transform = parentTransform * getNodeToParentTransform();
    renderer.addCustom(_globalZ, transform, [this](const Mat4& place) { beginClip(place); });
    Layer::visit(renderer, parentTransform, parentFlags);
    renderer.addCustom(_globalZ, transform, [this](const Mat4&) { endClip(); });
}

void ScrollView::beginClip(const Mat4& transform) {
    _clipped = _clippingToBounds;
    if (!_clipped) return;
    _parentScissor = gl::getScissor();
    Rect seen = transformed(Rect({}, _viewSize), transform);
    if (_parentScissor) {
        const float x = std::max(seen.minX(), _parentScissor->minX()),
                    y = std::max(seen.minY(), _parentScissor->minY());
        seen = {x, y, std::max(0.f, std::min(seen.maxX(), _parentScissor->maxX()) - x),
                std::max(0.f, std::min(seen.maxY(), _parentScissor->maxY()) - y)};
    }
    gl::setScissor(seen);
}

void ScrollView::endClip() {
    if (_clipped) gl::setScissor(_parentScissor);
}

}  // namespace engine
