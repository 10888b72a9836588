#include "deruvo/views/board/BoardBorderRenderer.h"

#include "deruvo/views/Sprites.h"

namespace Vellora {

using engine::Sprite, engine::Vec2;

namespace {

constexpr float Thickness = 0.6f;  // of the pictures' width

/// In the order of the types: an inner corner is drawn as the outer one of the missing cell.
struct CornerShape {
    Vec2 place;  ///< From the middle of its cell, in steps.
    float rotation;
};
constexpr CornerShape CornerShapes[] = {{{-0.5f, 0.5f}, 0},   {{0.5f, 0.5f}, 90},   {{-0.5f, -0.5f}, 270},
                                        {{0.5f, -0.5f}, 180}, {{-0.5f, 0.5f}, 180}, {{0.5f, 0.5f}, 270},
                                        {{-0.5f, -0.5f}, 90}, {{0.5f, -0.5f}, 0}};

}  // namespace

BoardBorderRenderer* BoardBorderRenderer::create() {
    return engine::create<BoardBorderRenderer>();
}

void BoardBorderRenderer::renderBorderForCells(const std::vector<int>& cells, int rows, int cols, Vec2 step,
                                               Vec2 origin) {
    clearBorder();
    _outline = {cells, rows, cols};
    _step = step;
    _origin = origin;
    detectEdges();
    detectCorners();
    renderEdges();
    renderCorners();
}

void BoardBorderRenderer::clearBorder() {
    removeAllChildren();
    _edges.clear();
    _corners.clear();
}

void BoardBorderRenderer::setBorderTextures(const std::string& edge, const std::string& corner) {
    _edgeTexture = edge;
    _cornerTexture = corner.empty() ? edge : corner;
}

void BoardBorderRenderer::detectCorners() {
    _corners.clear();
    for (const auto& [row, col, type] : _outline.detectCorners()) {
        const Vec2 center = getCellCenter(row, col), way = CornerShapes[size_t(type)].place;
        _corners.push_back({center.x + way.x * _step.x, center.y + way.y * _step.y, type});
    }
}

void BoardBorderRenderer::renderEdges() {
    for (const auto& [row, col, dir] : _edges) {
        Sprite* line = createSpriteByName(_edgeTexture);
        if (!line || line->getContentSize().height <= 0) return;
        const bool lies = dir == EdgeDir::Top || dir == EdgeDir::Bottom;
        const float side = dir == EdgeDir::Top || dir == EdgeDir::Right ? 0.5f : -0.5f;
        line->setRotation(lies ? 90 : 0);
        line->setScale(Thickness, (lies ? _step.x : _step.y) / line->getContentSize().height);
        line->setPosition(getCellCenter(row, col) + (lies ? Vec2(0, side * _step.y) : Vec2(side * _step.x, 0)));
        addChild(line, 0);
    }
}

void BoardBorderRenderer::renderCorners() {
    for (const auto& [x, y, type] : _corners) {
        Sprite* stud = createSpriteByName(_cornerTexture);
        if (!stud) return;
        stud->setRotation(CornerShapes[size_t(type)].rotation);
        stud->setScale(Thickness);
        stud->setPosition(x, y);
        addChild(stud, 1);
    }
}

}  // namespace Vellora
