#include "vorn_utils/QCore/scenes/QCoreWrapper.h"

#include "drovik/nodes/KVTCCParticleSystemQuad.h"
#include "engine/events/EventDispatcher.h"
#include "engine/particles/ParticleSystemQuad.h"
#include "engine/pictures/SpriteFrameCache.h"
#include "engine/sprites/Sprite.h"
#include "engine/stage/Director.h"
#include "engine/text/Label.h"
#include "particles/system/RParticleSystem.h"
#include "vorn_utils/QCore/Draws.h"
#include "vorn_utils/QCore/scenes/LoaderLibraries.h"
#include "vorn_utils/QCore/scenes/QCoreBtn.h"
#include "vorn_utils/QCore/scenes/QCoreNode.h"

namespace vornutils {

void QCoreLayerDelegate::completedAnimationSequenceNamed(const std::string& name, int, int) {
    if (const CompletedCallback callback = _callback) callback(name);
}

void QCoreLayer::registerWrappers(drovik::NodeLoaderLibrary& library) {
    registerLoader<QCoreLayerLoader>(library, "QCoreLayer");
    registerLoader<QCoreBtnLoader>(library, "QCoreBtn");
}

QCoreBtn* QCoreLayer::getCoreBtn(const std::string& name) const {
    return getMember<QCoreBtn>(name);
}

void QCoreNode::registerWrappers(drovik::NodeLoaderLibrary& library) {
    registerLoader<QCoreNodeLoader>(library, "QCoreNode");
}

template <class Self, class Base>
QCoreWrapper<Self, Base>::QCoreWrapper() = default;

template <class Self, class Base>
QCoreWrapper<Self, Base>::~QCoreWrapper() {
    if (_animManager) _animManager->setDelegate(nullptr);
}

// ---- Opening a scene

template <class Self, class Base>
Self* QCoreWrapper<Self, Base>::open(drovik::VORNReader& reader, const std::string& path, engine::Ref* owner) {
    auto* wrapper = dynamic_cast<Self*>(reader.readNodeGraphFromFile(path, owner));
    if (!wrapper) return nullptr;
    wrapper->setAnimManager(*reader.getAnimationManagers());
    wrapper->setCcbiName(path);
    return wrapper;
}

template <class Self, class Base>
Self* QCoreWrapper<Self, Base>::Layer(const std::string& path, bool batch) {
    const auto reader = engine::make<drovik::VORNReader>(sharedLibrary());
    reader->setBatch(batch);
    return open(*reader, path);
}

template <class Self, class Base>
Self* QCoreWrapper<Self, Base>::LayerBatchReader(const std::string& path, const std::set<std::string>& sheets,
                                                 const std::set<std::string>& merged) {
    const auto reader = engine::make<drovik::VORNReader>(sharedLibrary());
    reader->setPlist(sheets, merged);
    reader->setBatch(true);
    return open(*reader, path);
}

template <class Self, class Base>
Self* QCoreWrapper<Self, Base>::loadFromVORN(const std::string& path, engine::Ref* owner) {
    return open(*engine::make<drovik::VORNReader>(&keptLibrary<Self>()), path, owner);
}

template <class Self, class Base>
drovik::NodeLoaderLibrary* QCoreWrapper<Self, Base>::sharedLibrary() {
    drovik::NodeLoaderLibrary* library = drovik::NodeLoaderLibrary::newDefaultNodeLoaderLibrary();
    Self::registerWrappers(*library);
    return library;
}

template <class Self, class Base>
void QCoreWrapper<Self, Base>::registerNodeLoaderLibrary(const std::pair<std::string, drovik::NodeLoader*>& loader) {
    keptLibrary<Self>().registerNodeLoader(loader.first, loader.second);
}

// ---- Named nodes

template <class Self, class Base>
engine::Node* QCoreWrapper<Self, Base>::getByName(const std::string& name) const {
    const auto found = _members.find(name);
    return found == _members.end() ? nullptr : found->second.get();
}

template <class Self, class Base>
engine::Sprite* QCoreWrapper<Self, Base>::getSprite(const std::string& name) const {
    return getMember<engine::Sprite>(name);
}

template <class Self, class Base>
engine::Label* QCoreWrapper<Self, Base>::getLabel(const std::string& name) const {
    return getMember<engine::Label>(name);
}

template <class Self, class Base>
engine::ParticleSystemQuad* QCoreWrapper<Self, Base>::getParticle(const std::string& name) const {
    return getMember<engine::ParticleSystemQuad>(name);
}

template <class Self, class Base>
drovik::KVTCCParticleSystemQuad* QCoreWrapper<Self, Base>::getKVTCCParticle(const std::string& name) const {
    return getMember<drovik::KVTCCParticleSystemQuad>(name);
}

template <class Self, class Base>
PXS::RParticleSystem* QCoreWrapper<Self, Base>::getRParticle(const std::string& name) const {
    return getMember<PXS::RParticleSystem>(name);
}

template <class Self, class Base>
bool QCoreWrapper<Self, Base>::setCBSpriteName(const std::string& member, const std::string& name) {
    engine::Sprite* sprite = getSprite(member);
    if (!sprite) return false;
    engine::SpriteFrame* frame = engine::SpriteFrameCache::get().getFrame(name);
    if (!frame) frame = engine::SpriteFrame::create(name);
    if (frame) sprite->setSpriteFrame(frame);
    return frame != nullptr;
}

template <class Self, class Base>
engine::Value QCoreWrapper<Self, Base>::getCustomeProperty(const std::string& name) const {
    const auto found = _customProperties.find(name);
    return found == _customProperties.end() ? engine::Value() : found->second;
}

template <class Self, class Base>
void QCoreWrapper<Self, Base>::SmartScaleHeightNode(engine::Node* node, const engine::Size& design) {
    const engine::Size seen = engine::Director::get().getVisibleSize();
    engine::Size size = node->getContentSize();
    const double wanted = 1136.0 / design.width, there = seen.height / seen.width;
    if (wanted > there) {
        node->setScale(seen.width / design.width, 1);
        size.width = seen.width;
    } else if (wanted < there) {
        node->setScale(1, seen.height / design.height);
        size.height = seen.height;
    } else {
        return;
    }
    node->setContentSize(size);
}

// ---- Timelines

template <class Self, class Base>
bool QCoreWrapper<Self, Base>::isValidAnim(const std::string& timeline) const {
    return _animManager && _animManager->getSequenceId(timeline) != -1;
}

template <class Self, class Base>
float QCoreWrapper<Self, Base>::getAnimTime(const std::string& timeline) const {
    return _animManager ? _animManager->getSequenceDuration(timeline) : 0;
}

template <class Self, class Base>
void QCoreWrapper<Self, Base>::playAnim(const std::string& timeline, std::function<void(float)> callback,
                                        std::string key) {
    if (_animManager) _animManager->runAnimationsForSequenceNamed(timeline);
    if (!callback) return;
    if (key.empty()) key = "playAnim_" + std::to_string(randomInt(1, 1000000));
    this->scheduleOnce(std::move(callback), key, getAnimTime(timeline));
}

template <class Self, class Base>
void QCoreWrapper<Self, Base>::playAnimAndRemoveSelf(const std::string& timeline) {
    playAnim(timeline);
    registerCompletedAniCallBack([self = engine::WeakPtr<engine::Node>(this), timeline](const std::string& completed) {
        if (self && completed == timeline) self->removeFromParent();
    });
}

template <class Self, class Base>
void QCoreWrapper<Self, Base>::registerCompletedAniCallBack(QCoreLayerDelegate::CompletedCallback callback) {
    _delegate->registerCompletedAniCallBack(std::move(callback));
}

template <class Self, class Base>
void QCoreWrapper<Self, Base>::setAnimationSpeed(float speed) {
    if (_animManager) _animManager->setAnimationSpeed(speed);
}

template <class Self, class Base>
void QCoreWrapper<Self, Base>::updateAnimSpeed(float speed) {
    if (_animManager && speed > 0) _animManager->updateSpeed(speed);
}

template <class Self, class Base>
engine::IntervalAction* QCoreWrapper<Self, Base>::getNodeAniByName(const std::string& timeline,
                                                                   const std::string& member,
                                                                   engine::Vec2 offset) const {
    return _animManager ? _animManager->getNodeAniByName(timeline, getByName(member), offset) : nullptr;
}

// ---- For whoever reads the scene

template <class Self, class Base>
void QCoreWrapper<Self, Base>::setAnimManager(const AnimationManagers& managers) {
    const auto found = managers.find(this);
    if (_animManager) _animManager->setDelegate(nullptr);
    _animManager = found == managers.end() ? nullptr : found->second;
    if (!_animManager) return;
    _animManager->setDelegate(_delegate.get());
    for (const auto& [name, member] : _members)
        if (Self* inner = getCoreLayer(name)) inner->setAnimManager(managers);
}

/// The timeline sends an event for each call; the listener finds out whether a subclass wants it.
template <class Self, class Base>
drovik::VORNSelectorResolver::CallFuncHandler QCoreWrapper<Self, Base>::onResolveVORNCCCallFuncSelector(
    engine::Ref* target, const std::string& name) {
    if (target != this || !_heardCallbacks.insert(name).second) return onTimeLineCallback;
    const auto call = [this, name](engine::CustomEvent*) {
        const auto found = _timelineCallbacks.find(name);
        if (found == _timelineCallbacks.end()) return;
        if (const auto callback = found->second) callback();
    };
    engine::EventDispatcher::get().addListener(engine::CustomListener::create("__CCCallFuncSelector__" + name, call),
                                               this);
    return onTimeLineCallback;
}

template <class Self, class Base>
bool QCoreWrapper<Self, Base>::onAssignVORNMemberVariable(engine::Ref* target, const std::string& name,
                                                          engine::Node* node) {
    if (target != this || node == this || name.empty()) return false;
    _members.try_emplace(name, node);
    return true;
}

template <class Self, class Base>
bool QCoreWrapper<Self, Base>::onAssignVORNCustomProperty(engine::Ref*, const std::string& name,
                                                          const engine::Value& value) {
    _customProperties.try_emplace(name, value);
    return true;
}

template class QCoreWrapper<QCoreLayer, engine::Layer>;
template class QCoreWrapper<QCoreNode, engine::Node>;

}  // namespace vornutils
