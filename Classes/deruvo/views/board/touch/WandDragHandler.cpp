#include "deruvo/views/board/touch/WandDragHandler.h"

#include <algorithm>
#include <cmath>

#include "engine/actions/Composites.h"
#include "engine/actions/Instants.h"
#include "engine/events/EventDispatcher.h"
#include "particles/system/RParticleSystem.h"

namespace Vellora {

using engine::Event, engine::Node, engine::Rect, engine::Touch, engine::Vec2;

namespace {

constexpr float Reach = 240;      // of a finger, in the grid root's units
constexpr float GemReach = 2.5f;  // in cells
constexpr float LongestUsage = 3;
constexpr int UsageTag = 999;
constexpr int TouchPriority = -128;
constexpr int WandZ = 1000;

void _playParticlesRecursive(Node& node) {
    if (auto* particles = dynamic_cast<PXS::RParticleSystem*>(&node)) particles->ClearAndPlayGroup();
    for (const auto& child : node.getChildren()) _playParticlesRecursive(*child);
}

void _clearParticlesRecursive(Node& node) {
    if (auto* particles = dynamic_cast<PXS::RParticleSystem*>(&node)) particles->StopAndClearGroup();
    for (const auto& child : node.getChildren()) _clearParticlesRecursive(*child);
}

}  // namespace

// ---- The wand

void WandDragHandler::ensureWandNode() {
    if (_wandNode || !_parts.gridRoot) return;
    auto* layer = vornutils::QUQuiverLayer::createQuiverLayer("Lirasto_道具模块_使用魔法棒.drovik");
    if (!layer || layer->getChildrenCount() == 0) return;
    Node* wand = Node::create();
    _parts.gridRoot->addChild(wand, WandZ, "WandNode");
    wand->addChild(layer);
    layer->setPosition(10, 0);
    layer->registerOnNotify([this](const vornutils::QuiverNotifyData& told) {
        if (told.name == "使用魔法棒道具动画播放完毕") finishUsage();
    });
    _wandLayer = layer;
    layer->runBehaviacWhitFunName("初始化");
    layer->runBehaviacWhitFunName("更新");
    setWandNode(wand);
}

void WandDragHandler::setWandNode(Node* wand) {
    if (!wand) return;
    _wandNode = wand;
    wand->setVisible(false);
    _createWandTouchListener();
}

void WandDragHandler::setWandMode(bool on) {
    _wandMode = on;
    _dragging = false;
    if (!_wandNode) return;
    if (on) {
        _wandNode->stopActionByTag(UsageTag);
        _pendingCompletion = nullptr;
        if (_wandLayer) _wandLayer->runBehaviacWhitFunName("更新");
        _wandNode->setPosition(snapToGrid(getMiddleInSight()));
        _playParticlesRecursive(*_wandNode);
    }
    _wandNode->setVisible(on);
}

void WandDragHandler::resetWandPosition() {
    if (!_wandNode) return;
    _clearParticlesRecursive(*_wandNode);
    _wandNode->setPosition(snapToGrid(getMiddleInSight()));
}

void WandDragHandler::updateWandScale(float cellSide) {
    _wandScale = cellSide > 0 ? cellSide : BoardLayout::CellSize;
    if (_wandNode) _wandNode->setScale(1);
}

void WandDragHandler::playWandUsageAnim(IBoardView::Done done) {
    if (!_wandLayer) {
        if (done) done();
        return;
    }
    _wandNode->stopActionByTag(UsageTag);
    _pendingCompletion = std::move(done);
    _wandNode->setVisible(true);
    _wandNode
        ->runAction(engine::Sequence::create(engine::Delay::create(LongestUsage),
                                             engine::Call::create([this] { finishUsage(); })))
        ->setTag(UsageTag);
    _wandLayer->runBehaviacWhitFunName("使用魔法棒");
}

void WandDragHandler::finishUsage() {
    if (const IBoardView::Done done = std::exchange(_pendingCompletion, nullptr)) done();
}

void WandDragHandler::resetWandState() {
    _wandMode = _dragging = false;
    _pendingCompletion = nullptr;
    cleanup();
    if (_wandNode) _wandNode->stopActionByTag(UsageTag);
    if (_wandLayer) _wandLayer->registerOnNotify(nullptr);
    _wandNode.reset();
    _wandLayer.reset();
}

// ---- Dragging

void WandDragHandler::_createWandTouchListener() {
    cleanup();
    _listener = engine::TouchListener::create();
    _listener->setSwallowTouches(true);
    _listener->onTouchBegan = [this](Touch* touch, Event*) {
        if (_dragging || !isWithinReach(*touch)) return false;
        return _dragging = true;
    };
    _listener->onTouchCancelled = [this](Touch*, Event*) { _dragging = false; };
    _listener->onTouchMoved = [this](Touch* touch, Event*) {
        if (_dragging && _wandNode->getParent())
            _wandNode->setPosition(snapToGrid(getPlaceInSight(touch->getLocation())));
    };
    _listener->onTouchEnded = [this](Touch* touch, Event*) {
        if (!std::exchange(_dragging, false)) return;
        const int index = detectWandCollision(touch->getLocation());
        const auto tell = onWandAction;  // who is told may take the wand away
        if (index >= 0 && tell) tell(index);
    };
    engine::EventDispatcher::get().addListener(_listener.get(), TouchPriority);
}

void WandDragHandler::cleanup() {
    if (_listener) engine::EventDispatcher::get().removeListener(_listener.get());
    _listener.reset();
}

const Node* WandDragHandler::getGameArea() const {
    const Node* area = _parts.board->getParent();
    return area && area->getContentSize().width > 10 && area->getContentSize().height > 10 ? area : nullptr;
}

Vec2 WandDragHandler::getMiddleInSight() const {
    const Node *area = getGameArea(), *grid = _wandNode->getParent();
    return area && grid ? grid->convertToNodeSpace(area->convertToWorldSpace(area->getContentSize().asPoint() / 2))
                        : Vec2();
}

Vec2 WandDragHandler::getPlaceInSight(Vec2 finger) const {
    constexpr float cell = BoardLayout::CellSize;
    const Node& grid = *_wandNode->getParent();
    const Rect seen = engine::transformed(_parts.getFieldInSight(), grid.getWorldToNodeTransform());
    const Vec2 place = grid.convertToNodeSpace(finger);
    return {std::max(std::min(place.x, seen.maxX() - cell), seen.minX() + cell / 2),
            std::max(std::min(place.y, seen.maxY() - cell), seen.minY() + cell / 2)};
}

bool WandDragHandler::isWithinReach(const Touch& touch) const {
    const Node* grid = _wandNode->getParent();
    if (!_wandMode || !grid || !_wandNode->isRunning()) return false;
    // Around the board lie the buttons, one of which puts the wand back.
    const Node* area = getGameArea();
    if (area && !Rect({}, area->getContentSize()).contains(area->convertToNodeSpace(touch.getLocation()))) return false;
    return grid->convertToNodeSpace(touch.getLocation()).distance(_wandNode->getPosition()) <= Reach;
}

Vec2 WandDragHandler::snapToGrid(Vec2 place) const {
    const BoardLayout& layout = _parts.layout;
    if (layout.getCellCount() < 1) return place;
    const auto snap = [](float way, int count) {
        const float corner = std::round(way / BoardLayout::CellSize - 0.5f);
        return (std::max(std::min(corner, float(count - 2)), 0.0f) + 0.5f) * BoardLayout::CellSize;
    };
    const Vec2 way = place - layout.gridOffset;
    return layout.gridOffset + Vec2(snap(way.x, layout.cols), snap(way.y, layout.rows));
}

int WandDragHandler::detectWandCollision(Vec2 finger) const {
    if (!_wandNode) return -1;
    const int cell = positionToGridIndex(_wandNode->getPosition());
    if (cell >= 0) return cell;
    int nearest = -1;
    float distance = GemReach * _wandScale;
    for (const auto& [index, gem] : _parts.gems) {
        const float way = gem.node->getPositionIn(nullptr).distance(finger);
        if (way >= distance) continue;
        nearest = index;
        distance = way;
    }
    return nearest;
}

}  // namespace Vellora
