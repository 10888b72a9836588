// What a system's particles are drawn with.

#include <glm/ext/matrix_relational.hpp>

#include "base/Log.h"
#include "engine/drawing/Renderer.h"
#include "engine/stage/Director.h"
#include "particles/system/RParticleSystem.h"

namespace PXS {

using engine::BlendFunc, engine::Rect, engine::Size;

namespace {

/// Where the world lies for a node that is drawn with this transform: elsewhere on the way into a texture, and in its
/// place on the screen, also when a scale of 0 leaves the node no inverse.
Mat4 placeOfWorld(const engine::Node& node, const Mat4& transform) {
    // A drawn transform of P * usual gives P * usual * inverse(usual) = P, the part that particles
    // already in world space still need. When both matrices agree within 0.001 the answer is the
    // identity, and no inverse is taken.
    const Mat4 usual = node.getNodeToWorldTransform();
    const bool isUsual = glm::all(glm::equal(transform, usual, 0.001f));
    return isUsual ? Mat4(1) : transform * engine::inverse(usual);
}

}  // namespace

void RParticleSystem::setTexture(engine::Texture* texture) {
    // Without a texture the size is zero, so the rect is empty as well.
    const Size size = texture ? texture->getContentSize() : Size();
    setTextureWithRect(texture, Rect({}, size), false, {}, size);
}

void RParticleSystem::setDisplayFrame(engine::SpriteFrame* frame) {
    if (!frame) return setTexture(nullptr);
    setTextureWithRect(frame->getTexture(), frame->getRect(), frame->isRotated(), frame->getOffset(),
                       frame->getOriginalSize());
}

void RParticleSystem::setTextureWithRect(engine::Texture* texture, const Rect& rect, bool rotated, Vec2 offset,
                                         const Size& originalSize) {
    // The texture goes first, because initTexCoordsWithRect reads it back through getTexture().
    if (texture != getTexture()) setTextureInternal(texture);
    // Leaves the vertex info as setMaterialFile reset it, whatever rect was given.
    if (_useMaterialFile) return;
    const Size square(originalSize.width, originalSize.width);
    // Compares with a square of the original width: a whole 64 x 64 picture is not custom, while a
    // 64 x 32 one, or a 64 x 64 frame that starts at x = 64 in an atlas, is.
    _customVertexInfo = rotated || offset != Vec2() || originalSize != square || rect != Rect({}, square);
    initTexCoordsWithRect(rect, rotated, offset, originalSize);
}

void RParticleSystem::initTexCoordsWithRect(const Rect& rect, bool rotated, Vec2 offset, const Size& originalSize) {
    _vertexInfo = PXS_PARTICLEQUAD_VERTEX_INFO::Create(getTexture(), rect, rotated, offset, originalSize);
}

void RParticleSystem::setTextureInternal(engine::Texture* texture) {
    // May be null. Then the two calls below change nothing, and the blend function and the
    // material's texture stay as they were.
    _texture = texture;
    _modules.uv.framesDirty = true;
    updateBlendFunc();
    showTextureToMaterial();
}

void RParticleSystem::GetNumTiles(int& columns, int& rows) const {
    // One tile stands for the whole picture, so callers can divide by these numbers when the
    // module is off.
    columns = rows = 1;
    if (_modules.uv.enabled) _modules.uv.GetNumTiles(columns, rows);
}

void RParticleSystem::setBlendFunc(BlendFunc blend) {
    // The new value is stored before the comparison, as updateBlendFunc works on _blend itself.
    if (std::exchange(_blend, blend) != blend) updateBlendFunc();
}

void RParticleSystem::updateBlendFunc() {
    // The choice depends on the texture's alpha, so it waits until setTextureInternal calls again
    // with a texture.
    if (!_texture) return;
    // Premultiplied blending adds the source colour without weighing it by alpha, so with plain
    // colours transparent texels would glow.
    if (_blend == BlendFunc::Premultiplied && !_texture->hasPremultipliedAlpha()) _blend = BlendFunc::Straight;
    _premultiplied = _blend == BlendFunc::Premultiplied;
}

// ---- Material

void RParticleSystem::setMaterialFile(const std::string& file) {
    // An empty name drops the material without a warning; a name that can't be loaded drops it
    // too, but is logged.
    _material = file.empty() ? nullptr : engine::Material::make(file);
    if (!_material && !file.empty()) base::log::warning("particles", "There is no material \"%s\".", file.c_str());
    // The flag must be set by now, or the vertex info of the sprite stays in use.
    if (!_material || !_useMaterialFile) return;
    _customVertexInfo = false;
    _vertexInfo = {};
    showTextureToMaterial();
}

void RParticleSystem::showTextureToMaterial() {
    if (_material && _texture) _material->setParamsTexture(engine::SpriteFrame::create(getTexture()));
}

// ---- Drawing

void RParticleSystem::setEmissionModuleBurstData(const EmissionData& bursts) {
    ParticleSystemEmissionData& emission = _modules.emission.data;
    // Comes before the estimate, which reads the rate and the bursts from the module.
    TransferEmissionFromData(emission, bursts);
    // Longest life times highest rate: 2 s at 50 a second keep 100 particles alive. The bounds
    // apply while the number is still a float, since casting a negative or too large one to size_t
    // is undefined.
    auto peak =
        size_t(Within(CurveGetMaxValue(_modules.initial.startLifetime) * CurveGetMaxValue(emission.rate), 0, 1e9f));
    // Each burst counts in full, as if all were alive together: bursts of 20 and 10 raise 100 to
    // 130.
    for (size_t i = 0; i < emission.m_BurstCount; ++i) peak += emission.burstCounts[i];
    allocMemory(LimitParticleCount(peak));
}

std::span<engine::Quad> RParticleSystem::allocMemory(size_t count) {
    // The span points into _quads, so it holds only until the next call, which may move them.
    _quads.resize(count);
    return _quads;
}

void RParticleSystem::UpdateModulesNonIncremental(const Particles& particles, ParticleSystemParticlesTempData& look,
                                                  size_t from, size_t to) {
    ParticleModules& m = _modules;
    // The arrays cover all particles because they are indexed like them, but this call fills only
    // from up to, not including, to.
    look.particleCount = particles.array_size();
    look.color.resize(look.particleCount);
    look.size.resize(look.particleCount);
    look.sheetIndex.resize(m.uv.enabled ? look.particleCount : 0);
    // The modules change these copies and not the particles, so each call starts from the
    // particle's own colour and size and nothing adds up over the frames.
    std::copy_n(particles.color.begin() + from, to - from, look.color.begin() + from);
    std::copy_n(particles.size.begin() + from, to - from, look.size.begin() + from);

    if (m.color.enabled) m.color.Update(particles, look.color.begin(), from, to);
    // Works on what the module over lifetime has left in the same array, so the order of the two
    // matters.
    if (m.colorBySpeed.enabled) m.colorBySpeed.Update(_ro, particles, look.color.begin(), from, to);
    if (m.size.enabled) m.size.Update(particles, look.size.begin(), from, to);
    if (m.sizeBySpeed.enabled) m.sizeBySpeed.Update(_ro, particles, look.size.begin(), from, to);
    if (!m.uv.enabled) return;
    m.uv.Update(particles, look.sheetIndex.begin(), from, to);
    m.uv.RefreshFrames(_renderer.frames);
}

void RParticleSystem::draw(engine::Renderer& renderer, const Mat4& transform, uint32_t) {
    // Comes first, so that an empty system costs neither a matrix inverse nor a material update.
    if (!GetParticleCount()) return;
    const Mat4 world = placeOfWorld(*this, transform);
    if (_useMaterialFile)
        onDraw(renderer, world);
    else if (_texture)
        renderer.addQuads(getGlobalZOrder(), world, {getTexture(), _blend}, _renderer.Render(*this));
}

void RParticleSystem::onDraw(engine::Renderer& renderer, const Mat4& world) {
    engine::ProgramState* state = _material ? _material->getFirstState() : nullptr;
    if (!state) return;
    _material->updateUniformTime(engine::Director::get().getDeltaTime());
    // The material's own blend function wins if it asks for one; otherwise the system's applies.
    const BlendFunc blend = _material->useBlendFunc() ? _material->getBlendFunc() : _blend;
    renderer.addQuads(getGlobalZOrder(), world, {getTexture(), blend, state}, _renderer.Render(*this));
}

}  // namespace PXS
