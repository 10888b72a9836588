#include "deruvo/views/board/BoardBorderRenderer.h"

#include "deruvo/views/Sprites.h"

namespace Vellora {

using engine::Sprite, engine::Vec2;

namespace {

constexpr float Thickness = 0.6f;  // of the pictures' width

}  // namespace

BoardBorderRenderer* BoardBorderRenderer::create() {
    return engine::create<BoardBorderRenderer>();
}

void BoardBorderRenderer::renderBorderForCells(const std::vector<int>& cells, int rows, int cols, Vec2 step,
                                               Vec2 origin) {
    clearBorder();
    const BorderTracing outline(cells, rows, cols);
    const auto centerOf = [&](int row, int col) { return origin + Vec2(float(col) * step.x, float(row) * step.y); };
    for (const auto& edge : outline.detectEdges()) renderEdge(edge, centerOf(edge.row, edge.col), step);
    for (const auto& corner : outline.detectCorners()) renderCorner(corner, centerOf(corner.row, corner.col), step);
}

void BoardBorderRenderer::setBorderTextures(const std::string& edge, const std::string& corner) {
    _edgeTexture = edge;
    _cornerTexture = corner.empty() ? edge : corner;
}

void BoardBorderRenderer::renderEdge(const BorderTracing::BorderEdge& edge, Vec2 center, Vec2 step) {
    using Dir = BorderTracing::EdgeDir;
    Sprite* line = createSpriteByName(_edgeTexture);
    if (!line || line->getContentSize().height <= 0) return;
    const bool lies = edge.dir == Dir::Top || edge.dir == Dir::Bottom;
    const float side = edge.dir == Dir::Top || edge.dir == Dir::Right ? 0.5f : -0.5f;
    line->setRotation(lies ? 90 : 0);
    line->setScale(Thickness, (lies ? step.x : step.y) / line->getContentSize().height);
    line->setPosition(center + (lies ? Vec2(0, side * step.y) : Vec2(side * step.x, 0)));
    addChild(line, 0);
}

void BoardBorderRenderer::renderCorner(const BorderTracing::BorderCorner& corner, Vec2 center, Vec2 step) {
    // In the order of the types: an inner corner is drawn as the outer one of the missing cell.
    struct Shape {
        Vec2 place;
        float rotation;
    };
    static constexpr Shape shapes[] = {{{-0.5f, 0.5f}, 0},   {{0.5f, 0.5f}, 90},   {{-0.5f, -0.5f}, 270},
                                       {{0.5f, -0.5f}, 180}, {{-0.5f, 0.5f}, 180}, {{0.5f, 0.5f}, 270},
                                       {{-0.5f, -0.5f}, 90}, {{0.5f, -0.5f}, 0}};
    Sprite* stud = createSpriteByName(_cornerTexture);
    if (!stud) return;
    const Shape& shape = shapes[size_t(corner.type)];
    stud->setRotation(shape.rotation);
    stud->setScale(Thickness);
    stud->setPosition(center + Vec2(shape.place.x * step.x, shape.place.y * step.y));
    addChild(stud, 1);
}

}  // namespace Vellora
