#pragma once

#include <string>
#include <vector>

#include "deruvo/views/board/BorderTracing.h"
#include "engine/nodes/Node.h"

namespace Vellora {

/// Draws a line around the playable cells, one piece for each outer side of a cell and one for each corner.
class BoardBorderRenderer : public engine::Node {
public:
    static BoardBorderRenderer* create();

    /// Takes the place of what was drawn before. `step` leads from a cell to the next, `origin` is the middle of the
    /// first. A piece without a picture is left out.
    void renderBorderForCells(const std::vector<int>& cells, int rows, int cols, engine::Vec2 step,
                              engine::Vec2 origin);
    void clearBorder() { removeAllChildren(); }
    void setBorderVisible(bool visible) { setVisible(visible); }

    /// The edge's picture stands upright and is stretched to a cell's side. The corner's belongs to the top left.
    /// Without one the edge serves for both.
    void setBorderTextures(const std::string& edge, const std::string& corner);

private:
    void renderEdge(const BorderTracing::BorderEdge& edge, engine::Vec2 center, engine::Vec2 step);
    void renderCorner(const BorderTracing::BorderCorner& corner, engine::Vec2 center, engine::Vec2 step);

    std::string _edgeTexture = "Lirasto_棋盘模块_边框竖直线.png";
    std::string _cornerTexture = "Lirasto_棋盘模块_边框圆角.png";
};

}  // namespace Vellora
