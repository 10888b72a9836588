#include "engine/widgets/ScrollView.h"

#include <algorithm>
#include <cmath>

#include "engine/actions/Composites.h"
#include "engine/actions/Ease.h"
#include "engine/actions/Instants.h"
#include "engine/events/Touch.h"
#include "engine/nodes/Stay.h"
#include "engine/stage/Director.h"
#include "engine/stage/View.h"

namespace engine {

namespace {

constexpr float Instantly = 0.15f;  // how long a short animation takes
constexpr std::string_view ScrollKey = "performedAnimatedScroll";

}  // namespace

ScrollView* ScrollView::create() {
    return engine::create<ScrollView>();
}

ScrollView* ScrollView::create(const Size& viewSize, Node* container) {
    return engine::create<ScrollView>(&ScrollView::initWithViewSize, viewSize, container);
}

ScrollView::ScrollView() = default;

ScrollView::~ScrollView() {
    if (_animatedScrollAction) _container->stopAction(_animatedScrollAction.get());
}

bool ScrollView::init() {
    return initWithViewSize({200, 200}, nullptr);
}

bool ScrollView::initWithViewSize(const Size& size, Node* container) {
    if (!Layer::init()) return false;
    if (container)
        takeContainer(container);
    else
        setContainer(Layer::create());
    setViewSize(size);
    setTouchEnabled(true);
    _touches.reserve(15);
    _container->setPosition({});
    return true;
}

// ---- Container and children

void ScrollView::setContainer(Node* container) {
    if (!container) return;
    container->setIgnoreAnchorPointForPosition(false);
    container->setAnchorPoint({0, 0});
    takeContainer(container);
}

void ScrollView::takeContainer(Node* container) {
    const RefPtr<Node> self = this, held = container;
    if (_container) {
        if (_animatedScrollAction) stopAnimatedContentOffset();
        removeAllChildrenWithCleanup(true);
    }
    _container = held;
    Layer::addChild(container, container->getLocalZOrder(), container->getTag());
    setViewSize(_viewSize);
}

/// The container comes back after all children were removed.
void ScrollView::needContainer() {
    if (!_container->getParent()) Layer::addChild(_container.get(), 0, _container->getTag());
}

void ScrollView::addChild(Node* child, int localZ, int tag) {
    needContainer();
    if (_container != child) _container->addChild(child, localZ, tag);
}

void ScrollView::addChild(Node* child, int localZ, std::string_view name) {
    needContainer();
    if (_container != child) _container->addChild(child, localZ, name);
}

void ScrollView::removeChild(Node* child, bool cleanup) {
    if (_container == child) {
        Layer::removeChild(child, cleanup);
    } else {
        _container->removeChild(child, cleanup);
    }
}

void ScrollView::removeAllChildren() {
    removeAllChildrenWithCleanup(true);
}

void ScrollView::removeAllChildrenWithCleanup(bool cleanup) {
    _container->removeAllChildrenWithCleanup(cleanup);
    Layer::removeAllChildrenWithCleanup(cleanup);
}

void ScrollView::pause(Ref*) {
    _container->pause();
    _container->forEachChild([](Node& child) { child.pause(); });
}

void ScrollView::resume(Ref*) {
    _container->forEachChild([](Node& child) { child.resume(); });
    _container->resume();
}

// ---- Sizes

void ScrollView::setViewSize(const Size& size) {
    _viewSize = size;
    Layer::setContentSize(size);
}

const Size& ScrollView::getContentSize() const {
    return _container ? _container->getContentSize() : _contentSize;
}

void ScrollView::setContentSize(const Size& size) {
    if (!_container) return;
    _container->setContentSize(size);
    updateInset();
}

Vec2 ScrollView::minContainerOffset() const {
    const Vec2 anchor = _container->isIgnoreAnchorPointForPosition() ? Vec2() : _container->getAnchorPoint();
    const Size& size = _container->getContentSize();
    return {_viewSize.width - (1 - anchor.x) * size.width * _container->getScaleX(),
            _viewSize.height - (1 - anchor.y) * size.height * _container->getScaleY()};
}

Vec2 ScrollView::maxContainerOffset() const {
    const Vec2 anchor = _container->isIgnoreAnchorPointForPosition() ? Vec2() : _container->getAnchorPoint();
    const Size& size = _container->getContentSize();
    return {anchor.x * size.width * _container->getScaleX(), anchor.y * size.height * _container->getScaleY()};
}

void ScrollView::updateInset() {
    const Vec2 beyond = _viewSize.asPoint() * 0.2f;
    _maxInset = maxContainerOffset() + beyond;
    _minInset = minContainerOffset() - beyond;
}

// ---- Offset

Vec2 ScrollView::getContentOffset() const {
    return _container->getPosition();
}

void ScrollView::tellOfScroll() {
    if (_delegate) _delegate->scrollViewDidScroll(this);
}

void ScrollView::setContentOffset(Vec2 offset, bool animated) {
    if (animated) return setContentOffsetInDuration(offset, Instantly);
    if (!_bounceable) offset = clampOffset(offset);
    _container->setPosition(offset);
    tellOfScroll();
}

Vec2 ScrollView::clampOffset(Vec2 offset) const {
    const Vec2 low = minContainerOffset(), high = maxContainerOffset();
    return {std::max(std::min(offset.x, high.x), low.x), std::max(std::min(offset.y, high.y), low.y)};
}

void ScrollView::setContentOffsetInDuration(Vec2 offset, float seconds) {
    runAnimatedScroll(Ease::create(MoveTo::create(seconds, offset), Curve::RateInOut, 1.6f));
}

void ScrollView::runAnimatedScroll(IntervalAction* move) {
    const Stay stay(this);
    if (_animatedScrollAction) stopAnimatedContentOffset();
    if (stay.hasEnded()) return;
    _animatedScrollAction = Sequence::create(move, Call::create([this] { stoppedAnimatedScroll(); }));
    _container->runAction(_animatedScrollAction.get());
    schedule([this](float dt) { performedAnimatedScroll(dt); }, ScrollKey);
}

void ScrollView::stopAnimatedContentOffset() {
    if (const RefPtr<Action> action = std::exchange(_animatedScrollAction, nullptr)) {
        _container->stopAction(action.get());
    }
    unschedule(ScrollKey);
    tellOfScroll();
}

void ScrollView::performedAnimatedScroll(float) {
    if (_dragging) return unschedule(ScrollKey);
    tellOfScroll();
}

void ScrollView::stoppedAnimatedScroll() {
    unschedule(ScrollKey);
    tellOfScroll();
}

void ScrollView::relocateContainer(bool animated) {
    const Vec2 now = _container->getPosition();
    const Vec2 there = now + flattenVectorByDirection(clampOffset(now) - now);
    if (!(there == now)) setContentOffset(there, animated);
}

Vec2 ScrollView::flattenVectorByDirection(Vec2 vector) const {
    if (_direction == Direction::Vertical) vector.x = 0;
    if (_direction == Direction::Horizontal) vector.y = 0;
    return vector;
}

bool ScrollView::checkIsCanMove(Vec2 position) const {
    if (_direction == Direction::Both) return false;
    const bool vertical = _direction == Direction::Vertical;
    const float place = vertical ? position.y : position.x;
    const Size& content = _container->getContentSize();
    const float room = vertical ? _viewSize.height - content.height : _viewSize.width - content.width;
    if (_mapMinOffset != -1 && place > _mapMinOffset) return true;
    return _mapMaxOffset != -1 && place < room - _mapMaxOffset;
}

// ---- Zoom

float ScrollView::getZoomScale() const {
    return _container->getScale();
}

void ScrollView::setZoomScale(float scale) {
    if (_container->getScale() == scale) return;
    const Stay stay(this);
    const Vec2 centre = convertToWorldSpace(_touchLength == 0 ? _viewSize.asPoint() / 2 : _touchPoint);
    const Vec2 held = _container->convertToNodeSpace(centre);
    _container->setScale(std::max(_minScale, std::min(_maxScale, scale)));
    const Vec2 moved = _container->convertToWorldSpace(held);
    if (_delegate) _delegate->scrollViewDidZoom(this);
    if (!stay.hasEnded()) setContentOffset(_container->getPosition() + centre - moved);
}

void ScrollView::setZoomScale(float scale, bool animated) {
    if (animated) {
        setZoomScaleInDuration(scale, Instantly);
    } else {
        setZoomScale(scale);
    }
}

void ScrollView::setZoomScaleInDuration(float scale, float seconds) {
    if (seconds <= 0) return setZoomScale(scale);
    if (_container->getScale() != scale) runAction(Tween::create(seconds, "zoomScale", _container->getScale(), scale));
}

void ScrollView::updateTweenAction(float value, const std::string&) {
    setZoomScale(value);
}

}  // namespace engine
