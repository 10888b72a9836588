/*
 * Turns the particles into textured quads and hands them to the renderer. Pictures and sheets fill
 * a table of frames that share one texture, and each particle picks its entry by the frame index
 * it carries. The quads are built anew at each draw from the current places, sizes, rotations and
 * colours. Effects made from a JSON file also remember its name, which sends their exit through a
 * callback.
 */
#include "particles/json/KVTParticleSystemQuad.h"

#include "base/Texts.h"
#include "engine/drawing/Renderer.h"
#include "engine/files/Files.h"
#include "engine/particles/ParticlePlacing.h"
#include "engine/pictures/SpriteFrameCache.h"
#include "engine/pictures/TextureCache.h"
#include "engine/values/EngineConfig.h"

namespace vornutils {

using engine::Rect, engine::Size, engine::SpriteFrame, engine::Vec2;
using Self = KVTParticleSystemQuad;

Self* KVTParticleSystemQuad::createWithJsonFile(const std::string& file) {
    Self* system = engine::create<Self>(&Self::initWithJsonFile, file);
    if (!system) return nullptr;
    // A sheet module has already added its frames while the JSON was read. Adding the whole
    // picture as well would put one more frame in the table.
    if (!system->getModule(ParticleSystemModuleFlag::TextureSheetAnimation)) system->autoUpdateTexture();
    // `createWithJsonString` leaves the name empty, and such effects exit without the callback.
    system->_jsonFileName = file;
    return system;
}

Self* KVTParticleSystemQuad::createWithJsonString(const std::string& text) {
    return engine::create<Self>(&Self::initWithJsonString, text);
}

Self* KVTParticleSystemQuad::create() {
    return engine::create<Self>(&ParticleNode::init);
}

Self* KVTParticleSystemQuad::create(const std::string& file) {
    return engine::create<Self>(&Self::initWithFile, file);
}

Self* KVTParticleSystemQuad::create(const engine::Value::Map& dictionary) {
    return engine::create<Self>(&Self::initWithDictionary, engine::Value(dictionary), "");
}

Self* KVTParticleSystemQuad::createWithTotalParticles(int total) {
    return engine::create<Self>(&Self::initWithTotalParticles, total);
}

KVTParticleSystemQuad::~KVTParticleSystemQuad() {
    // The light hangs in a parent of its own, and that parent would keep it on the stage if only
    // the reference here were dropped.
    if (_lightSprite && _lightSprite->isRunning()) _lightSprite->removeFromParent();
}

bool KVTParticleSystemQuad::initWithTotalParticles(int total) {
    if (!KVTParticleSystem::initWithTotalParticles(total)) return false;
    // The base must have made its room first. For a JSON effect the shader type is in the settings
    // by now; otherwise it is still `Plain`.
    UpdateGLProgramState();
    return true;
}

std::string KVTParticleSystemQuad::getDescription() const {
    return base::format("<KVTParticleSystemQuad | Tag = %d, Total Particles = %d>", getTag(), getTotalParticles());
}

// ---- Frames

void KVTParticleSystemQuad::autoUpdateTexture() {
    // A file wins over a frame of the same name, in the same order as `findPicture`.
    if (engine::Files::get().isFile(_settings.mainTexture))
        setTexture(engine::TextureCache::get().addImage(_settings.mainTexture));
    else
        addSpriteFrame(_settings.mainTexture);
}

void KVTParticleSystemQuad::addSpriteFrame(const std::string& name) {
    if (name.empty()) return;
    engine::SpriteFrameCache& cache = engine::SpriteFrameCache::get();
    SpriteFrame* frame = cache.getFrame(name);
    // If the engine is set to do so, a single picture is made into a frame and cached under its
    // name, so the next lookup finds it.
    if (!frame && EngineConfig::getAutoAddSingleImage2Cache()) {
        frame = SpriteFrame::create(name);
        if (frame) cache.addFrame(frame, name);
    }
    // This is the overload that takes a pointer, so it doesn't call itself.
    addSpriteFrame(frame);
}

void KVTParticleSystemQuad::setTextureWithRect(engine::Texture* texture, const Rect& rect, bool rotated, Vec2 offset,
                                               const Size& originalSize) {
    if (!texture) return;
    // Only the first texture is taken. The rect of a later one would be cut from the first, so all
    // frames must lie in the same texture.
    if (!getTexture()) takeTexture(texture);
    initTexCoordsWithRect(rect, rotated, offset, originalSize);
}

void KVTParticleSystemQuad::initTexCoordsWithRect(const Rect& rect, bool rotated, Vec2 offset,
                                                  const Size& originalSize) {
    // With 100 frames in the table, the next one is dropped without a word.
    if (getSpriteFrameCount() < MostFrames)
        _frameTable.push_back(engine::ParticleFrame::create(getTexture(), rect, rotated, offset, originalSize));
}

// ---- Node

void KVTParticleSystemQuad::onExit() {
    // The callback may let go of the last reference to this node, so one is held until the method
    // ends.
    const engine::RefPtr<Self> alive(this);
    if (!_jsonFileName.empty()) {
        // Particles are dropped only when a callback is set, and before it runs, so it gets the
        // system empty.
        if (_exitCall) getEmitter().clear();
        // When the call returns false, the base's exit is not run.
        if (!_exitCall(_jsonFileName, this)) return;
    }
    KVTParticleSystem::onExit();
}

void KVTParticleSystemQuad::updateParticleQuads() {
    const engine::ParticlePlacing placing(*this);
    const engine::ParticleStore::Column& rotation = getEmitter().store.rotation;
    // No quads are asked for while the table is empty, so the lookup below has at least one frame.
    // A particle born before the first frame carries index 0, which becomes valid as soon as one
    // is added.
    const std::span<engine::Quad> quads = allocMemory(_frameTable.empty() ? 0 : getParticleCount());
    for (size_t i = 0; i < quads.size(); ++i) {
        const Vec2 center = placing.center(i);
        _frameTable[size_t(_expansion.frameIndex[i])].place(quads[i], {center.x, center.y, _expansion.posZ[i]},
                                                            {_expansion.width[i], _expansion.height[i]}, rotation[i],
                                                            placing.color(i));
    }
}

void KVTParticleSystemQuad::draw(engine::Renderer& renderer, const engine::Mat4& transform, uint32_t) {
    // A system in a batch node is not drawn here, and one without particles costs nothing.
    if (getBatchNode() || !getParticleCount()) return;
    // The quads must be filled before `getQuads` passes them on.
    updateParticleQuads();
    // The light is told to the shader at each draw, so changes to it show at once.
    if (_lightSprite && _programState) onPassUnifoAndBindTex();
    renderer.addQuads(getGlobalZOrder(), transform, {getTexture(), getBlendFunc(), _programState.get()}, getQuads());
}

}  // namespace vornutils
