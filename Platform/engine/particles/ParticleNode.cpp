/*
 * Runs an emitter as a scene node. Each update adds the particles that are due, ages them all and
 * then moves them; drawing turns those alive into quads and hands these to the renderer. Texture,
 * frame and blend are kept here too, and `updateBlendFunc` fits the blend to the texture when
 * either is changed through its setter. A system whose parent is its batch still steps, but does
 * not draw itself.
 */
#include "engine/particles/ParticleNode.h"

#include "engine/drawing/Renderer.h"
#include "engine/particles/ParticlePlacing.h"
#include "engine/pictures/SpriteFrameCache.h"
#include "engine/values/Switches.h"

namespace engine {

namespace {

/// Far more than any effect needs; a damaged file may ask for any number.
constexpr int MostParticles = 1'000'000;

Color4F scaled(const Color4F& color, float factor) {
    return {color.r * factor, color.g * factor, color.b * factor, color.a};
}

}  // namespace

bool ParticleNode::init() {
    return initWithTotalParticles(UsualTotal);
}

bool ParticleNode::initWithTotalParticles(int total) {
    // The range is checked before the cast to size_t, where a negative total would wrap to a huge
    // capacity.
    if (!Node::init() || total < 0 || total > MostParticles) return false;
    _emitter.reset(size_t(total));
    ParticleParameters& parameters = getParameters();
    parameters.total = total;
    parameters.positionType = ParticleParameters::Free;
    parameters.mode = ParticleParameters::Gravity;
    _blend = BlendFunc::Premultiplied;
    _autoRemove = false;
    return true;
}

void ParticleNode::setTotalParticles(int total) {
    if (total < 0 || total > MostParticles) return;
    ParticleParameters& parameters = getParameters();
    // The store only grows here. A smaller total keeps the room there is, so raising it again
    // within that room needs no new memory.
    if (size_t(total) > _emitter.store.getCapacity()) _emitter.setCapacity(size_t(total));
    parameters.total = total;
    // Needs the new total: 300 particles that live 3 seconds give 100 a second.
    if (!switches.keepParticleEmissionRate) parameters.emissionRate = parameters.getFullRate();
    start();
}

void ParticleNode::setEmitFirstFrameEnabled(bool enabled) {
    // The burst copies the emission rate of this moment, so set the rate first. Passing false does
    // not take back a burst.
    if (enabled) _emitter.burst();
}

// ---- Picture

void ParticleNode::setTexture(Texture* texture) {
    const Size size = texture ? texture->getContentSize() : Size();
    setTextureWithRect(texture, Rect({}, size), false, {}, size);
}

void ParticleNode::setTextureWithRect(Texture* texture, const Rect& rect, bool rotated, Vec2 offset,
                                      const Size& originalSize) {
    // The texture comes first, because the frame is worked out from the size of the one now held.
    takeTexture(texture);
    initTexCoordsWithRect(rect, rotated, offset, originalSize);
}

void ParticleNode::takeTexture(Texture* texture) {
    if (texture == getTexture()) return;
    _texture = texture;
    updateBlendFunc();
}

void ParticleNode::initTexCoordsWithRect(const Rect& rect, bool rotated, Vec2 offset, const Size& originalSize) {
    _frame = ParticleFrame::create(getTexture(), rect, rotated, offset, originalSize);
}

void ParticleNode::updateTexCoords() {
    // The texture is the same, so `takeTexture` returns at once and only the frame is reset.
    if (_texture) setTexture(getTexture());
}

void ParticleNode::setDisplayFrame(SpriteFrame* frame) {
    if (!frame) return;
    setTextureWithRect(frame->getTexture(), frame->getRect(), frame->isRotated(), frame->getOffset(),
                       frame->getOriginalSize());
}

void ParticleNode::setParticlyKeyInfo(bool fromFrame, std::string_view name, const std::set<std::string>& sheets) {
    _keyFromFrame = fromFrame;
    _keyName = name;
    _keySheets = sheets;
}

void ParticleNode::resetTextureByKeyInfo(const std::set<std::string>& sheets) {
    if (_keyFromFrame) setDisplayFrame(SpriteFrameCache::get().getFrame(_keyName, sheets));
}

// Only a premultiplied blend is fitted to the texture: it stays, with opacity modifying the
// colour, if the texture has premultiplied alpha, and becomes straight otherwise. Any other blend
// is kept as chosen.
void ParticleNode::updateBlendFunc() {
    if (!getTexture()) return;
    _opacityModifiesColor = false;
    if (_blend != BlendFunc::Premultiplied) return;
    if (getTexture()->hasPremultipliedAlpha())
        _opacityModifiesColor = true;
    else
        _blend = BlendFunc::Straight;
}

void ParticleNode::setBlendFunc(BlendFunc blend) {
    if (blend == _blend) return;
    _blend = blend;
    updateBlendFunc();
}

void ParticleNode::setBlendAdditive(bool additive) {
    // Without a texture, premultiplied is assumed; `updateBlendFunc` corrects that once a texture
    // arrives.
    const bool premultiplied = !getTexture() || getTexture()->hasPremultipliedAlpha();
    setBlendFunc(additive ? BlendFunc::Additive : premultiplied ? BlendFunc::Premultiplied : BlendFunc::Straight);
}

// ---- Node

bool ParticleNode::isRestartedWhenShown() const {
    return switches.restartParticlesWhenShown;
}

void ParticleNode::setVisible(bool visible) {
    // Only a real change counts, so showing a visible system again does not restart it.
    if (visible != isVisible() && isRestartedWhenShown()) {
        if (visible)
            start();
        else
            stop();
    }
    Node::setVisible(visible);
}

void ParticleNode::updateDisplayedOpacity(uint8_t parentOpacity) {
    Node::updateDisplayedOpacity(parentOpacity);
    if (!switches.particlesFollowOpacity) return;
    ParticleParameters& p = getParameters();
    // Saved once, on the first call with the switch on. Each later call scales these saved colours
    // and not the last result, so fading in steps doesn't add up: at opacity 51 the factor is 0.2,
    // and a red of 0.5 becomes 0.1 however often this runs.
    if (!_saved)
        _saved =
            std::make_unique<Saved>(Saved{p.startColor, p.startColorVariance, p.endColor, p.endColorVariance, _blend});
    setBlendFunc(getDisplayedOpacity() < 100 ? BlendFunc::Additive : _saved->blend);
    const float factor = getDisplayedOpacity() / 255.f;
    p.startColor = scaled(_saved->startColor, factor);
    p.startColorVariance = scaled(_saved->startColorVariance, factor);
    p.endColor = scaled(_saved->endColor, factor);
    p.endColorVariance = scaled(_saved->endColorVariance, factor);
}

void ParticleNode::onEnter() {
    Node::onEnter();
    scheduleUpdate(1);
}

void ParticleNode::onExit() {
    unscheduleUpdate();
    Node::onExit();
}

void ParticleNode::update(float dt) {
    // The whole step is skipped, so hidden particles neither age nor move and go on from there
    // when shown.
    if (switches.skipHiddenParticles && !isVisible()) return;
    // A count below 0 passes this test too, and `addParticles` then drops the surplus.
    if (const int due = _emitter.takeDue(dt, getCountFactor())) addParticles(due);
    // The node may be gone after this, so no member may be touched once it returns false.
    if (!ageParticles(dt)) return;
    _emitter.move(dt);
    endStep();
}

bool ParticleNode::ageParticles(float dt) {
    // The emitter reports true only in the step in which its last particle went, so a system that
    // has never had a particle is not removed.
    if (!_emitter.age(dt) || !_autoRemove) return true;
    unscheduleUpdate();
    removeFromParent();
    return false;
}

void ParticleNode::endStep() {
    if (isVisible() && !getBatchNode()) postStep();
}

// For an unrotated, unscaled node at (10, 5) whose parent stands at (100, 0) in the world, Free
// gives (110, 5), Relative (10, 5) and Grouped (0, 0).
Vec2 ParticleNode::getOrigin() const {
    switch (_emitter.parameters.positionType) {
        case ParticleParameters::Free:
            return convertToWorldSpace({0, 0});
        case ParticleParameters::Relative:
            return getPosition();
        default:
            return {};
    }
}

// ---- Quads

std::span<Quad> ParticleNode::allocMemory(size_t count) {
    // Reserves for the whole store at once, so that a rising count doesn't move the quads to new
    // memory again and again.
    if (count > _quads.capacity()) _quads.reserve(_emitter.store.getCapacity());
    _quads.resize(count);
    return _quads;
}

void ParticleNode::updateParticleQuads() {
    const ParticleStore& store = _emitter.store;
    const ParticlePlacing placing(*this);
    const std::span<Quad> quads = allocMemory(getParticleCount());
    // Quad i belongs to the particle in slot i; the live ones come first in the store, so there
    // are no gaps to skip.
    for (size_t i = 0; i < quads.size(); ++i) {
        const Vec2 center = placing.center(i);
        _frame.place(quads[i], {center.x, center.y, 0}, {store.size[i], store.size[i]}, store.rotation[i],
                     placing.color(i));
    }
}

void ParticleNode::setBatchNode(ParticleBatchNode* batch) {
    // Must run before `_batch` is overwritten, as the texture is taken from the batch being left.
    if (!batch && _batch && !_texture) setTexture(_batch->getTexture());
    _batch = batch;
}

void ParticleNode::draw(Renderer& renderer, const Mat4& transform, uint32_t) {
    // Returns before quads are built, so `getQuads` goes on giving those of the last build.
    if (getBatchNode() || !getParticleCount()) return;
    updateParticleQuads();
    renderer.addQuads(getGlobalZOrder(), transform, {getTexture(), _blend}, _quads);
}

}  // namespace engine
