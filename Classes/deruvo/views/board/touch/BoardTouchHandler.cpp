#include "deruvo/views/board/touch/BoardTouchHandler.h"

#include <algorithm>
#include <cmath>

#include "engine/events/EventDispatcher.h"

namespace Vellora {

using engine::Event, engine::Node, engine::Rect, engine::Size, engine::Touch, engine::TouchListener, engine::Vec2;

namespace {

constexpr float TapDistance = 15;  // a finger that strays farther drags
constexpr float SlotReach = 46;
constexpr int BlankTapPriority = -1;

bool isInside(const Node& node, Vec2 location) {
    return Rect({}, node.getContentSize()).contains(node.convertToNodeSpace(location));
}

/// Calls a copy: who is told may show another board.
template <class Callback, class... Arguments>
void tell(Callback callback, const Arguments&... arguments) {
    if (callback) callback(arguments...);
}

}  // namespace

// ---- Listening

void BoardTouchHandler::setupTouchListener() {
    removeTouchListener();
    _boardListener = TouchListener::create();
    _boardListener->setSwallowTouches(true);
    _boardListener->onTouchBegan = [this](Touch* touch, Event*) { return onTouchBegan(touch); };
    _boardListener->onTouchMoved = [this](Touch* touch, Event*) { onTouchMoved(touch); };
    _boardListener->onTouchEnded = [this](Touch* touch, Event*) { onTouchEnded(touch); };
    _boardListener->onTouchCancelled = _boardListener->onTouchEnded;
    engine::EventDispatcher::get().addListener(_boardListener.get(), _parts.board);

    // Sees each touch first. What nobody has marked as handled by its end was a tap on something above the board.
    _blankTapListener = TouchListener::create();
    _blankTapListener->onTouchBegan = [this](Touch* touch, Event*) {
        if (!_parts.board->isRunning()) return false;
        _blankTapTouch = touch;
        _touchHandled = false;
        return true;
    };
    _blankTapListener->onTouchEnded = [this](Touch* touch, Event*) {
        const bool isBlank = touch == _blankTapTouch && !_touchHandled;
        _blankTapTouch = nullptr;
        _touchHandled = false;
        if (isBlank) tell(onBlankClick);
    };
    _blankTapListener->onTouchCancelled = [this](Touch*, Event*) {
        _blankTapTouch = nullptr;
        _touchHandled = false;
    };
    engine::EventDispatcher::get().addListener(_blankTapListener.get(), BlankTapPriority);
}

void BoardTouchHandler::removeTouchListener() {
    for (auto* listener : {&_boardListener, &_blankTapListener}) {
        if (*listener) engine::EventDispatcher::get().removeListener(listener->get());
        listener->reset();
    }
    _activeTouches.clear();
    _pinching = _dragging = false;
}

// ---- Fingers

bool BoardTouchHandler::onTouchBegan(Touch* touch) {
    _beganOnBlank = !isOnBoard(touch->getLocation());
    _touchHandled = true;
    _activeTouches.emplace_back(touch);
    if (_activeTouches.size() == 1) {
        _dragging = false;
        anchorDrag(*touch);
    } else if (!zoom.isTransformLocked()) {
        _dragging = false;
        anchorPinch();
    }
    return true;
}

void BoardTouchHandler::onTouchMoved(Touch* touch) {
    if (dragLocked || zoom.isTransformLocked() || isInBufferZone(touch->getLocation())) return;
    if (_pinching && _activeTouches.size() >= 2)
        pinch();
    else
        handleSingleFingerDrag(*touch);
}

void BoardTouchHandler::onTouchEnded(Touch* ended) {
    const engine::RefPtr<Touch> touch = ended;
    const bool isShort = touch->getStartLocation().distance(touch->getLocation()) <= TapDistance;
    const bool isTap = isShort && !_dragging && !_pinching && _activeTouches.size() == 1;
    std::erase(_activeTouches, touch);

    if (_pinching && _activeTouches.size() >= 2) anchorPinch();
    const bool wasPinching = _pinching, wasDragging = std::exchange(_dragging, false);
    const bool beganOnBlank = std::exchange(_beganOnBlank, false);
    if (_activeTouches.empty()) {
        _pinching = false;
        if (wasPinching && !wasDragging && isShort) ensurePositionWithinBounds(-1);
    }
    if (!isTap) return;
    if (beganOnBlank)
        tell(onBlankClick);
    else
        handleClickDetection(*touch);
}

void BoardTouchHandler::anchorDrag(const Touch& touch) {
    _dragStartLocation = touch.getLocation();
    Node* grid = zoom.getGridRoot();
    if (!grid || zoom.isTransformLocked()) return;
    _dragStartPosition = clampGridPosition(grid->getPosition(), grid->getScale());
    grid->setPosition(_dragStartPosition);
}

void BoardTouchHandler::handleSingleFingerDrag(const Touch& touch) {
    const Node* grid = zoom.getGridRoot();
    if (!grid || _activeTouches.size() != 1 || !zoom.isZoomedIn()) return;
    if (std::exchange(_pinching, false)) {  // One of two fingers has left. The other goes on from here and never taps.
        _dragging = true;
        anchorDrag(touch);
    }
    const Vec2 location = touch.getLocation();
    if (!_dragging) _dragging = location.distance(_dragStartLocation) > TapDistance;
    if (!_dragging) return;
    const Node* space = grid->getParent();
    zoom.dragTo(_dragStartPosition + space->convertToNodeSpace(location) -
                space->convertToNodeSpace(_dragStartLocation));
}

void BoardTouchHandler::anchorPinch() {
    _pinching = true;
    if (const Node* grid = zoom.getGridRoot()) _pinchStartScale = grid->getScale();
    _pinchStartDistance = _activeTouches[0]->getLocation().distance(_activeTouches[1]->getLocation());
}

void BoardTouchHandler::pinch() {
    if (_pinchStartDistance <= 1) return;
    const Vec2 a = _activeTouches[0]->getLocation(), b = _activeTouches[1]->getLocation();
    applyPinchScale(zoom.limitScale(a.distance(b) * _pinchStartScale / _pinchStartDistance), (a + b) / 2);
}

// ---- Taps

void BoardTouchHandler::handleClickDetection(const Touch& touch) {
    // A guide, which locks the board, has judged the touch where it came down; it must not slip onto another cell.
    const Vec2 location = dragLocked ? touch.getStartLocation() : touch.getLocation();
    std::vector<int> hit;
    if (const int slot = detectSlotHit(location); slot >= 0)
        hit = {slot};
    else if (isInGridZone(location))
        hit = getCellCandidates(toGrid(location));

    if (hit.empty())
        tell(onBlankClick);
    else
        tell(onCellClick, hit);
}

int BoardTouchHandler::detectSlotHit(Vec2 location) const {
    int best = -1;
    bool bestIsOccupied = false;
    float bestDistance = 0;
    for (const auto& [slot, anchor] : _parts.slotAnchors) {
        if (!anchor) continue;
        const Vec2 way = anchor->convertToNodeSpace(location) - anchor->getContentSize().asPoint() / 2;
        if (std::abs(way.x) > SlotReach || std::abs(way.y) > SlotReach) continue;
        const int index = _parts.layout.getCellCount() + slot;
        const bool isOccupied = _parts.getGemNode(index);
        const bool isBetter = best < 0 || (isOccupied != bestIsOccupied ? isOccupied : way.length() < bestDistance);
        if (!isBetter) continue;
        best = index;
        bestIsOccupied = isOccupied;
        bestDistance = way.length();
    }
    return best;
}

std::vector<int> BoardTouchHandler::getCellCandidates(Vec2 place) const {
    const BoardLayout& layout = _parts.layout;
    const int touched = layout.positionToGridIndex(place);
    if (clickTolerance <= 1) return touched < 0 ? std::vector<int>() : std::vector<int>{touched};
    std::vector<int> cells;
    const float reach = clickTolerance / 2 * BoardLayout::CellSize;
    for (int cell = 0; cell < layout.getCellCount(); ++cell) {
        const Vec2 way = layout.getCellPos(cell) - place;
        const bool isNear = std::abs(way.x) <= reach && std::abs(way.y) <= reach;
        if (isNear && (cell == touched || _parts.isCellInSight(cell))) cells.push_back(cell);
    }
    const auto distance = [&](int cell) { return layout.getCellPos(cell).distance(place); };
    std::stable_sort(cells.begin(), cells.end(), [&](int a, int b) { return distance(a) < distance(b); });
    return cells;
}

Vec2 BoardTouchHandler::toGrid(Vec2 location) const {
    const Node* grid = zoom.getGridRoot();
    return (grid ? grid : _parts.board)->convertToNodeSpace(location);
}

bool BoardTouchHandler::isInGridZone(Vec2 location) const {
    const BoardLayout& layout = _parts.layout;
    const Rect field = _parts.getFieldInSight();
    if (layout.getCellCount() < 1 || location.y < field.minY() || location.y > field.maxY()) return false;
    const Vec2 place = toGrid(location);
    constexpr float half = BoardLayout::CellSize / 2, margin = 30, marginBelow = 10;  // the strip begins below
    const Vec2 first = layout.getCellPos(0), last = layout.getCellPos(layout.getCellCount() - 1);
    return place.x >= first.x - half - margin && place.x <= last.x + half + margin &&
           place.y >= first.y - half - marginBelow && place.y <= last.y + half + margin;
}

bool BoardTouchHandler::isOnBoard(Vec2 location) const {
    return detectSlotHit(location) >= 0 || isInGridZone(location);
}

bool BoardTouchHandler::isInBufferZone(Vec2 location) const {
    return _bufferZoneTouchNode && isInside(*_bufferZoneTouchNode.get(), location);
}

}  // namespace Vellora
