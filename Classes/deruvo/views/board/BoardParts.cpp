#include "deruvo/views/board/BoardParts.h"

#include <algorithm>

#include "engine/stage/Director.h"

namespace Vellora {

using engine::Node, engine::Rect, engine::Size, engine::Vec2;

Rect BoardParts::getFieldInSight() const {
    constexpr float edge = 10;  // between a mark and what covers the board
    const Size window = engine::Director::get().getVisibleSize();
    const float top = topEdge ? topEdge->convertToWorldSpace(Vec2()).y + edge : window.height;
    const float bottom = bottomEdge ? bottomEdge->convertToWorldSpace(Vec2()).y - edge : 0;
    return {0, bottom, window.width, std::max(0.0f, top - bottom)};
}

bool BoardParts::isCellInSight(int cell) const {
    return gridRoot && getFieldInSight().contains(gridRoot->convertToWorldSpace(layout.getCellPos(cell)));
}

Node* BoardParts::getGemNode(int index) const {
    const auto gem = gems.find(index);
    return gem == gems.end() ? nullptr : gem->second.node.get();
}

Node* BoardParts::getAnchor(int index) const {
    const auto anchor = slotAnchors.find(index - layout.getCellCount());
    return anchor == slotAnchors.end() ? nullptr : anchor->second.get();
}

Node* BoardParts::getHome(int index) const {
    if (!isSlot(index)) return gridRoot.get();
    return bufferContainer && getAnchor(index) ? bufferContainer.get() : board;
}

Vec2 BoardParts::getCalculatedPosition(int index) const {
    if (!isSlot(index)) return layout.getCellPos(index);
    if (const Node* anchor = getAnchor(index))
        return getHome(index)->convertToNodeSpace(anchor->convertToWorldSpace(anchor->getContentSize().asPoint() / 2));
    const int slot = index - layout.getCellCount();
    return layout.gridOffset +
           Vec2(float(slot % 6) * BoardLayout::CellSize, -float(slot / 6 + 1) * BoardLayout::CellSize - 20);
}

float BoardParts::getSlotSide(int index) const {
    const Node* anchor = getAnchor(index);
    const Size size = anchor ? anchor->getContentSize() : Size();
    if (size.width > 0 && size.height > 0) return std::min(size.width, size.height);
    return slotSize > 0 ? slotSize : UsualSlotSize;
}

float BoardParts::calculateTargetScale(const Node& node, int index) const {
    const Size size = node.getContentSize();
    if (isSlot(index)) {
        const bool hasSize = size.width > 0 && size.height > 0;
        return getSlotSide(index) / (hasSize ? std::max(size.width, size.height) : GemSize);
    }
    if (size.width > 0) return GemSize / size.width;
    return node.getScale() < 0.2f || node.getScale() > 2 ? 1 : node.getScale();
}

void BoardParts::handleReparenting(Node& node, int index) const {
    Node* home = getHome(index);
    if (home && node.getParent() != home) changeParent(node, *home, home == bufferContainer ? 100 : 0);
}

void BoardParts::putToRest(Node& node, int index) const {
    handleReparenting(node, index);
    node.setPosition(getCalculatedPosition(index));
    node.setScale(calculateTargetScale(node, index));
}

void BoardParts::rekey(int from, int to) {
    if (from == to || !gems.contains(from)) return;
    remove(to);
    auto gem = gems.extract(from);
    gem.key() = to;
    gems.insert(std::move(gem));
}

void BoardParts::remove(int index) {
    const auto gem = gems.extract(index);
    if (gem) gem.mapped().node->removeFromParent();
}

void changeParent(Node& node, Node& parent, int localZ) {
    const engine::RefPtr<Node> held = &node;
    const Vec2 place = node.getParent() ? node.getPositionIn(&parent) : node.getPosition();
    node.removeFromParent(false);
    parent.addChild(&node, localZ);
    node.setPosition(place);
}

}  // namespace Vellora
