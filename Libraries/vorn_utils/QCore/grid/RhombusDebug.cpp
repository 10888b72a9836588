/*
 * Draws cells as outlines or filled shapes below a parent node that the caller provides. One draw
 * node is shared by the full grid and `drawGridWith`, while `drawGridNode` makes a new one for
 * each call. The switch and the parent may be set in either order: the grid appears once both
 * `refreshDebugGrid(true)` and `debugGridAt` have been called.
 */
#include "vorn_utils/QCore/grid/MapRhombusGrid.h"

namespace vornutils {

using engine::Color4F;
using engine::DrawNode;
using engine::Vec2;

namespace {

constexpr float LineWidth = 2;

void drawOutline(DrawNode& node, const std::vector<Vec2>& corners, const Color4F& color) {
    node.drawPolygon(corners, true, color);
}

}  // namespace

// Uses the parent unchecked, so callers must have tested it first.
DrawNode* MapRhombusGrid::addDrawNode(int zOrder) const {
    DrawNode* node = DrawNode::create();
    node->setLineWidth(LineWidth);
    _debugParent->addChild(node, zOrder);
    return node;
}

void MapRhombusGrid::drawAllCells(const Color4F& color) {
    for (int i = 0; i < 2 * _columns; ++i) {
        for (int j = 0; j < 2 * _rows; ++j) {
            const Vec2 position{float(i), float(j)};
            if (isCell(position)) drawOutline(*_debugDrawNode.get(), getGridPointsAt(position), color);
        }
    }
}

void MapRhombusGrid::debugGridAt(engine::Node* parent) {
    _debugParent = parent;
    if (!parent || !_debugOn || _debugDrawNode) return;
    _debugDrawNode = addDrawNode(100000000);
    drawAllCells(Color4F(0.65f, 0.65f, 0.65f));
}

void MapRhombusGrid::refreshDebugGrid(bool on) {
    _debugOn = on;
    // Also wipes the cells that `drawGridWith` has drawn, as they share this node.
    if (_debugDrawNode) _debugDrawNode->clear();
    if (!on || !_debugParent) return;
    if (!_debugDrawNode) _debugDrawNode = addDrawNode(100000);
    drawAllCells(Color4F(127, 127, 127, 100));
}

void MapRhombusGrid::drawGridWith(Vec2 position, const Color4F& color, bool filled) {
    if (!_debugOn || !_debugDrawNode) return;
    const std::vector<Vec2> corners = getGridPointsAt(position);
    if (filled) {
        _debugDrawNode->drawSolidPolygon(corners, color);
    } else {
        drawOutline(*_debugDrawNode.get(), corners, color);
    }
}

void MapRhombusGrid::drawGridNode(Vec2 position, const Color4F& color, bool removeLater, float delay) {
    if (!_debugParent) return;
    // The grid keeps no pointer to this node, so without `removeLater` it is left to the parent.
    DrawNode* node = addDrawNode(100001);
    drawOutline(*node, getGridPointsAt(position), color);
    if (removeLater) node->scheduleOnce([node](float) { node->removeFromParent(); }, "SCH_DRAWNODE_RM", delay);
}

}  // namespace vornutils
