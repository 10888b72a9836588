#include "drovik/nodes/TiledPolygonSprite.h"

#include <limits>

#include "base/Log.h"
#include "engine/drawing/ProgramCache.h"
#include "engine/drawing/Renderer.h"
#include "engine/files/Files.h"
#include "scene_format/TriangleInfo.pb.h"

namespace drovik {
namespace {

constexpr const char* VertexText = R"(
attribute vec4 a_position;
attribute vec2 a_texCoord;
uniform mat4 u_mvpMatrix;
varying highp vec2 v_tile;
void main() {
    gl_Position = u_mvpMatrix * a_position;
    v_tile = a_texCoord;
})";

constexpr const char* FragmentText = R"(
uniform sampler2D u_texture0;
uniform highp vec2 u_texRectOffset;
uniform highp vec2 u_texRectSize;
varying highp vec2 v_tile;
void main() {
    gl_FragColor = vec4(texture2D(u_texture0, fract(v_tile) * u_texRectSize + u_texRectOffset).rgb, 1.0);
})";

/// One for all tiled sprites.
engine::Program* tiledProgram() {
    return engine::ProgramCache::get().getProgramFromTexts("TiledPolygonSprite", VertexText, FragmentText);
}

}  // namespace

void TiledPolygonSprite::setPbvertsFile(const std::string& file) {
    if (file == _file) return;
    _file = file;
    const auto bytes = engine::Files::get().readBytes(file);
    if (!bytes) {
        _points.clear();
        _indices.clear();
    } else if (!readShape(*bytes)) {
        base::log::error("scene", "\"%s\" holds no triangles", file.c_str());
    }
    updateVertices();
}

/// False, and no change, unless every triangle has its points.
bool TiledPolygonSprite::readShape(const std::string& bytes) {
    PrototTriangle::TriangleInfo shape;
    if (bytes.empty() || !shape.ParseFromString(bytes)) return false;
    const int count = shape.vertexcoords_size() / 2;
    const auto isPoint = [count](int index) { return index >= 0 && index < count; };
    if (count > std::numeric_limits<uint16_t>::max() || !std::ranges::all_of(shape.vertexindex(), isPoint))
        return false;

    _points.clear();
    for (int i = 0; i < count; ++i) _points.emplace_back(shape.vertexcoords(i * 2), shape.vertexcoords(i * 2 + 1));
    _indices.assign(shape.vertexindex().begin(), shape.vertexindex().end());
    _indices.resize(_indices.size() / 3 * 3);
    return true;
}

void TiledPolygonSprite::setSpriteFrame(engine::SpriteFrame* frame) {
    if (!frame) return;
    _frame = frame;
    if (getCustomMaterial()) getCustomMaterial()->setParamsTexture(frame);
    engine::Texture* texture = frame->getTexture();
    if (!texture || texture == _texture) return;

    _texture = texture;
    _tileSize = frame->getOriginalSize();
    const engine::Size whole = texture->getContentSize();
    const engine::Rect& part = frame->getRectInPixels();
    _partOffset = {part.minX() / whole.width, part.minY() / whole.height};
    _partSize = {part.size.width / whole.width, part.size.height / whole.height};
    constexpr uint32_t Linear = 0x2601, Repeat = 0x2901;
    texture->setParameters({Linear, Linear, Repeat, Repeat});
    updateVertices();
}

std::array<float, 4> TiledPolygonSprite::_calBoundingBox(const std::vector<engine::Vec2>& points) {
    if (points.empty()) return {};
    const auto [left, right] = std::ranges::minmax(points, {}, &engine::Vec2::x);
    const auto [bottom, top] = std::ranges::minmax(points, {}, &engine::Vec2::y);
    return {left.x, bottom.y, right.x, top.y};
}

void TiledPolygonSprite::updateVertices() {
    _vertices.clear();
    if (_points.empty() || !_texture || _tileSize.width <= 0 || _tileSize.height <= 0) return;
    if (!_program) _program = engine::ProgramState::create(tiledProgram());
    const auto [left, bottom, right, top] = _calBoundingBox(_points);
    for (const engine::Vec2 point : _points) {
        _vertices.push_back({{point.x, point.y, 0},
                             {255, 255, 255, 255},
                             (point.x - left) / _tileSize.width,
                             (top - point.y) / _tileSize.height});
    }
}

void TiledPolygonSprite::draw(engine::Renderer& renderer, const engine::Mat4& transform, uint32_t) {
    if (_vertices.empty() || _indices.empty()) return;
    applyMaterial();
    if (!_program) return;
    _program->setUniform("u_modelview", engine::Mat4(1));  // the renderer has moved the vertices
    _program->setUniform("u_texRectOffset", _partOffset);
    _program->setUniform("u_texRectSize", _partSize);
    renderer.addTriangles(getGlobalZOrder(), transform, {_texture.get(), _blend, _program.get()}, _vertices, _indices);
}

}  // namespace drovik
