#pragma once

#include <string>
#include <vector>

#include "deruvo/views/board/BorderTracing.h"
#include "engine/nodes/Node.h"

namespace Vellora {

/// Draws a line around the playable cells, one piece for each outer side of a cell and one for each corner.
class BoardBorderRenderer : public engine::Node {
public:
    using EdgeDir = BorderTracing::EdgeDir;
    using CornerType = BorderTracing::CornerType;
    using BorderEdge = BorderTracing::BorderEdge;
    struct BorderCorner {
        float x, y;
        CornerType type;
    };

    static BoardBorderRenderer* create();

    /// Takes the place of what was drawn before. `step` leads from a cell to the next, `origin` is the middle of the
    /// first. A piece without a picture is left out.
    void renderBorderForCells(const std::vector<int>& cells, int rows, int cols, engine::Vec2 step,
                              engine::Vec2 origin);
    void clearBorder();
    void setBorderVisible(bool visible) { setVisible(visible); }

    /// The edge's picture stands upright and is stretched to a cell's side. The corner's belongs to the top left.
    /// Without one the edge serves for both.
    void setBorderTextures(const std::string& edge, const std::string& corner);

    /// Kept, and not drawn with: the pictures decide how the line looks.
    void setBorderParams(float width, float cornerRadius) { _borderParams = {width, cornerRadius}; }

    // ---- The stages of drawing, for the cells that were given last

    bool isCellValid(int row, int col) const { return _outline.isCellValid(row, col); }
    engine::Vec2 getCellCenter(int row, int col) const {
        return _origin + engine::Vec2(float(col) * _step.x, float(row) * _step.y);
    }
    void detectEdges() { _edges = _outline.detectEdges(); }
    void detectCorners();
    void renderEdges();
    void renderCorners();

private:
    BorderTracing _outline{{}, 0, 0};
    engine::Vec2 _step, _origin;
    std::vector<BorderEdge> _edges;
    std::vector<BorderCorner> _corners;
    std::pair<float, float> _borderParams{8, 16};
    std::string _edgeTexture = "Lirasto_棋盘模块_边框竖直线.png";
    std::string _cornerTexture = "Lirasto_棋盘模块_边框圆角.png";
};

}  // namespace Vellora
