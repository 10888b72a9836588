#include "deruvo/views/board/effects/QuadBatchNode.h"

#include <algorithm>

#include "deruvo/views/Complaints.h"
#include "engine/drawing/GlState.h"
#include "engine/drawing/ProgramCache.h"
#include "engine/drawing/Renderer.h"
#include "engine/stage/Director.h"

namespace Vellora {

using engine::Color4B, engine::Mat4, engine::Mesh, engine::Program, engine::Vec2, engine::Vec3;

namespace {

/// As "DiagonalSweep.vert" and "SharkAllBatch.vert" read it.
struct LightVertex {
    Vec3 position;
    Color4B color;
    Vec2 texCoord;
    Vec3 sweep;  ///< The diagonal, and the place in the cell from the lower left.
};
static_assert(sizeof(LightVertex) == 36);

constexpr uint32_t Sweep = 3;
constexpr size_t MostQuads = 65536 / 4;

}  // namespace

Program* QuadBatchNode::findProgram(const std::string& name) {
    engine::ProgramCache& cache = engine::ProgramCache::get();
    Program* program = cache.getProgram(name);
    if (program) return program;
    program = Program::createFromFiles(name + ".vert", name + ".frag", {}, {{"a_sweep", Sweep}});
    if (program)
        cache.addProgram(program, name);
    else
        complainOnce("There is no light: the shaders \"" + name + "\" are missing or broken.");
    return program;
}

QuadBatchNode::QuadBatchNode()
    : _mesh({{Program::Position, 3, Mesh::Attribute::Floats, offsetof(LightVertex, position)},
             {Program::Color, 4, Mesh::Attribute::Bytes, offsetof(LightVertex, color)},
             {Program::TexCoord, 2, Mesh::Attribute::Floats, offsetof(LightVertex, texCoord)},
             {Sweep, 3, Mesh::Attribute::Floats, offsetof(LightVertex, sweep)}},
            sizeof(LightVertex)) {}

bool QuadBatchNode::initWithQuads(const std::vector<CellQuad>& quads, const std::string& program,
                                  std::vector<engine::Texture*> textures, engine::BlendFunc blend, float totalTime) {
    const bool isWhole = std::none_of(textures.begin(), textures.end(), [](auto* texture) { return !texture; });
    if (!isWhole || !Node::init()) return false;
    _program = findProgram(program);
    if (!_program) return false;
    _textures.assign(textures.begin(), textures.end());
    _blend = blend;
    _totalTime = totalTime;
    buildMesh(quads);
    scheduleUpdate();
    return true;
}

void QuadBatchNode::buildMesh(const std::vector<CellQuad>& quads) {
    const size_t count = std::min(quads.size(), MostQuads);
    std::vector<LightVertex> vertices;
    std::vector<uint16_t> indices;
    vertices.reserve(count * 4);
    indices.reserve(count * 6);
    for (size_t i = 0; i < count; ++i) {
        const CellQuad& quad = quads[i];
        for (const Vec2 corner : {Vec2(0, 1), Vec2(0, 0), Vec2(1, 1), Vec2(1, 0)}) {
            const Vec2 place =
                quad.center + Vec2((corner.x * 2 - 1) * quad.halfSize.x, (corner.y * 2 - 1) * quad.halfSize.y);
            const Vec2 uv =
                quad.uvRect.origin + Vec2(corner.x * quad.uvRect.size.width, (1 - corner.y) * quad.uvRect.size.height);
            vertices.push_back({{place.x, place.y, 0}, {}, uv, {quad.diagonal, corner.x, corner.y}});
        }
        for (const int corner : {0, 1, 2, 2, 1, 3}) indices.push_back(uint16_t(i * 4 + size_t(corner)));
    }
    _mesh.setVertices(vertices.data(), vertices.size());
    _mesh.setIndices(indices);
}

void QuadBatchNode::update(float dt) {
    _elapsed = std::min(_elapsed + dt, _totalTime);
}

void QuadBatchNode::draw(engine::Renderer& renderer, const Mat4& transform, uint32_t) {
    renderer.addCustom(getGlobalZOrder(), transform, [this](const Mat4& place) { onDraw(place); });
}

void QuadBatchNode::onDraw(const Mat4& transform) const {
    _program->use(transform);
    setUniforms(_elapsed);
    for (size_t unit = _textures.size(); unit-- > 0;) engine::gl::bindTexture(_textures[unit]->getName(), int(unit));
    engine::gl::setBlend(_blend);
    _mesh.draw();
    engine::Director::get().getRenderer().count(1, _mesh.getVertexCount());
}

void QuadBatchNode::setUniform(std::string_view name, float value) const {
    Program::setUniform(_program->getUniformLocation(name), value);
}

}  // namespace Vellora
