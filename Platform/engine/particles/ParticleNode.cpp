#include "engine/particles/ParticleNode.h"

#include "engine/drawing/Renderer.h"
#include "engine/pictures/SpriteFrameCache.h"
#include "engine/values/Switches.h"

namespace engine {

namespace {

/// Far more than any effect needs; a damaged file may ask for any number.
constexpr int MostParticles = 1'000'000;

uint8_t toByte(float value) {
    return uint8_t(std::clamp(value, 0.f, 255.f));
}

Color4F scaled(const Color4F& color, float factor) {
    return {color.r * factor, color.g * factor, color.b * factor, color.a};
}

}  // namespace

bool ParticleNode::init() {
    return initWithTotalParticles(UsualTotal);
}

bool ParticleNode::initWithTotalParticles(int total) {
    if (!Node::init() || total < 0 || total > MostParticles) return false;
    _emitter = {};
    _emitter.parameters.total = total;
    _emitter.setCapacity(size_t(total));
    _blend = BlendFunc::Premultiplied;
    _autoRemove = false;
    return true;
}

void ParticleNode::setTotalParticles(int total) {
    if (total < 0 || total > MostParticles) return;
    ParticleParameters& parameters = getParameters();
    if (size_t(total) > _emitter.store.getCapacity()) _emitter.setCapacity(size_t(total));
    parameters.total = total;
    if (!switches.keepParticleEmissionRate)
        parameters.emissionRate = parameters.life.x > 0 ? float(total) / parameters.life.x : 0;
    start();
}

void ParticleNode::setEmitFirstFrameEnabled(bool enabled) {
    if (enabled) _emitter.burst();
}

// ---- Picture

void ParticleNode::setTexture(Texture* texture) {
    const Size size = texture ? texture->getContentSize() : Size();
    setTextureWithRect(texture, Rect({}, size), false, {}, size);
}

void ParticleNode::setTextureWithRect(Texture* texture, const Rect& rect, bool rotated, Vec2 offset,
                                      const Size& originalSize) {
    const bool changed = texture != getTexture();
    _picture.set(texture, rect, rotated, offset, originalSize);
    if (changed) updateBlendFunc();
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
    const bool premultiplied = !getTexture() || getTexture()->hasPremultipliedAlpha();
    setBlendFunc(additive ? BlendFunc::Additive : premultiplied ? BlendFunc::Premultiplied : BlendFunc::Straight);
}

// ---- Node

bool ParticleNode::isRestartedWhenShown() const {
    return switches.restartParticlesWhenShown;
}

void ParticleNode::setVisible(bool visible) {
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
    if (switches.skipHiddenParticles && !isVisible()) return;
    if (const int due = _emitter.takeDue(dt, getCountFactor())) _emitter.add(due, getOrigin());
    if (_emitter.age(dt) && _autoRemove) {
        unscheduleUpdate();
        removeFromParent();
        return;
    }
    _emitter.move(dt);
}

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

void ParticleNode::updateQuads() {
    const ParticleStore& store = _emitter.store;
    const ParticleParameters::PositionType type = _emitter.parameters.positionType;
    const Vec2 origin = getOrigin();
    // Particles that stay in the world must be told where that is from here.
    const Mat4 fromWorld = type == ParticleParameters::Free ? getWorldToNodeTransform() : Mat4(1);
    const Vec2 here = transformed(origin, fromWorld);

    const float opacity = getDisplayedOpacity() / 255.f;
    const Color3B tint = getDisplayedColor();
    if (_quads.size() < _emitter.getCount()) _quads.resize(store.getCapacity());
    for (size_t i = 0; i < _emitter.getCount(); ++i) {
        const Vec2 start = transformed({store.startX[i], store.startY[i]}, fromWorld);
        const float alpha = store.color[3][i] * opacity;
        const float factor = _opacityModifiesColor ? alpha : opacity;
        const Color4B color(toByte(store.color[0][i] * factor * tint.r), toByte(store.color[1][i] * factor * tint.g),
                            toByte(store.color[2][i] * factor * tint.b), toByte(alpha * 255));
        _picture.place(_quads[i], Vec2(store.x[i], store.y[i]) - (here - start), store.size[i], store.rotation[i],
                       color);
    }
}

void ParticleNode::draw(Renderer& renderer, const Mat4& transform, uint32_t) {
    if (!_emitter.getCount()) return;
    updateQuads();
    renderer.addQuads(getGlobalZOrder(), transform, {getTexture(), _blend}, {_quads.data(), _emitter.getCount()});
}

}  // namespace engine
