#include "deruvo/views/board/BoardView.h"
#include "deruvo/views/board/GemAnimHelper.h"
#include "deruvo/views/board/touch/BoardTouchHandler.h"

// The gems in the buffer strip, which follow the anchors of its scene.

namespace Vellora {

using engine::Node, engine::Size, engine::Vec2;

void BoardView::setBufferZoneTouchNode(Node* node) {
    _touchHandler->setBufferZoneTouchNode(node);
}

void BoardView::setSlotAnchors(const std::map<int, Node*>& anchors) {
    _parts.slotAnchors.clear();
    _parts.slotSize = 0;
    for (const auto& [slot, anchor] : anchors) {
        if (!anchor) continue;
        _parts.slotAnchors[slot] = anchor;
        if (!_parts.bufferContainer) _parts.bufferContainer = anchor->getParent();
        const Size size = anchor->getContentSize();
        if (_parts.slotSize <= 0 && size.width > 0 && size.height > 0)
            _parts.slotSize = std::min(size.width, size.height);
    }
    if (_parts.slotSize <= 0) _parts.slotSize = BoardParts::UsualSlotSize;
    if (!_parts.gridRoot) return;
    for (const auto& [index, gem] : _parts.gems)
        if (_parts.isSlot(index)) _repositionSlotGem(index);
}

void BoardView::_repositionSlotGem(int index) {
    BoardGem& gem = _parts.gems[index];
    if (!_parts.getAnchor(index) || (!gem.node->isVisible() && !gem.lifted)) return;
    if (gem.node->getParent() == _parts.gridRoot.get()) return;  // it has yet to take off for the strip
    const bool wasLifted = gem.lifted.has_value();
    gem.lifted.reset();
    _gemAnimator->stopAll(gem.node.get());
    gem.node->stopAllActions();
    _parts.putToRest(*gem.node, index);
    gem.node->setLocalZOrder(100);
    if (wasLifted) updateSelection(index, true);
}

void BoardView::syncGemsToSlotAnchors() {
    if (!_parts.gridRoot) return;
    for (auto& [index, gem] : _parts.gems) {
        if (!_parts.isSlot(index) || !_parts.getAnchor(index) || gem.node->getParent() != _parts.getHome(index))
            continue;
        const Vec2 place = _parts.getCalculatedPosition(index);
        if (gem.lifted) {
            gem.lifted->position = place;
            gem.node->setPosition(place + Vec2(0, _gemAnimator->getLiftHeight()));
        } else if (gem.node->isVisible()) {
            gem.node->setPosition(place);
            gem.node->setScale(_parts.calculateTargetScale(*gem.node, index));
        }
    }
}

}  // namespace Vellora
