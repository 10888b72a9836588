#include "deruvo/views/board/BoardView.h"
#include "deruvo/views/board/effects/BoardEffectHandler.h"
#include "deruvo/views/board/touch/WandDragHandler.h"

// What the boosters show on the board.

namespace Vellora {

using engine::Node, engine::Vec2;

void BoardView::playMagnetEffect(Done done) {
    _effectHandler->playMagnetEffect(*this, std::move(done));
}

void BoardView::playBroomEffect(Done done) {
    // From end to end of the strip, at the height of its middle.
    Vec2 start, end;
    float sum = 0, count = 0;
    for (const auto& [slot, anchor] : _parts.slotAnchors) {
        if (!anchor) continue;
        const float x = anchor->getPositionX();
        start.x = count > 0 ? std::min(start.x, x - BoardLayout::CellSize) : x - BoardLayout::CellSize;
        end.x = count > 0 ? std::max(end.x, x + BoardLayout::CellSize) : x + BoardLayout::CellSize;
        sum += anchor->getPositionY();
        ++count;
    }
    if (count > 0) start.y = end.y = sum / count;
    drovik::QuiverVornManager* scene = _broomScene ? _broomScene.get() : _stripScene.get();
    _effectHandler->playBroomEffect(*this, scene, !_broomScene, start, end, std::move(done));
}

void BoardView::playBroomEmptyInputEffect(Done done) {
    _effectHandler->playBroomEmptyInputEffect(*this, std::move(done));
}

// ---- Magic wand

void BoardView::setWandNode(Node* wand) {
    _wandHandler->setWandNode(wand);
}

void BoardView::setWandMode(bool on) {
    if (on) {
        _wandHandler->ensureWandNode();
        _wandHandler->updateWandScale(getScale() * BoardLayout::CellSize * getZoom());
    }
    _wandHandler->setWandMode(on);
}

void BoardView::resetWandPosition() {
    _wandHandler->resetWandPosition();
}

void BoardView::setOnWandAction(std::function<void(int index)> callback) {
    _wandHandler->onWandAction = std::move(callback);
}

void BoardView::playWandEffect(Done done) {
    _wandHandler->playWandUsageAnim(std::move(done));
}

}  // namespace Vellora
