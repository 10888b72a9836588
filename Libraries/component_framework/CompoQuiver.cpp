#include "component_framework/CompoQuiver.h"

#include "component_framework/CallBackNode.h"
#include "drovik/script/BTManger.h"
#include "skeleton/SkeletonNode.h"
#include "text/batching/areas/ReaderTool.h"
#include "vorn_utils/QCore/scenes/LoaderLibraries.h"
#include "vorn_utils/QCore/scripts/ScriptedScene.h"

namespace {

/// Tells those who measure of one call.
template <class Self>
class Measured {
public:
    explicit Measured(Self* component) : _component(component) {
        if (const auto begin = Self::onTimeBegin) begin();
    }
    ~Measured() {
        if (const auto end = Self::onTimeEnd) end(_component.get());
    }

private:
    engine::RefPtr<Self> _component;
};

}  // namespace

// ---- On a node

template <class Self>
Self* CompoQuiverOf<Self>::create(engine::Node* owner) {
    auto* component = new Self;
    component->autorelease();
    component->init(owner);
    return component;
}

template <class Self>
bool CompoQuiverOf<Self>::init(engine::Node* owner) {
    setName(Name);
    if (owner) owner->addComponent(this);
    return owner != nullptr;
}

template <class Self>
Self* CompoQuiverOf<Self>::GetFrom(engine::Node* owner) {
    return owner ? dynamic_cast<Self*>(owner->getComponent(Name)) : nullptr;
}

template <class Self>
Self* CompoQuiverOf<Self>::GetOrCreateFrom(engine::Node* owner) {
    Self* there = GetFrom(owner);
    return there ? there : create(owner);
}

// ---- Opening a scene

template <class Self>
drovik::NodeLoaderLibrary* CompoQuiverOf<Self>::registerNodeLoaderLibrary(const Loaders& loaders) {
    drovik::NodeLoaderLibrary& library = vornutils::keptLibrary<Self>();
    for (const auto& [className, loader] : loaders) library.registerNodeLoader(className, loader);
    return &library;
}

template <class Self>
engine::Node* CompoQuiverOf<Self>::load(const std::string& file, drovik::NodeLoaderLibrary* library, bool oneReceiver) {
    const auto reader = engine::make<drovik::VORNReader>(library ? library : registerNodeLoaderLibrary());
    if constexpr (std::is_same_v<Self, ririr::CompoQuiver>)
        reader->setBatchAreaId(mtp::ReaderTool::getInstance().getAreaIdByDrovikName(file));
    const auto scene = vornutils::readScriptedScene(*reader, file);
    if (!scene.root) return nullptr;
    Self* root = GetOrCreateFrom(scene.root.get());
    root->setManager(scene.manager.get());
    if (oneReceiver && scene.manager) root->setFile(file);
    scene.setReceiver(root);
    for (const auto& [node, manager] : scene.managers) {
        Self* component = GetOrCreateFrom(node);
        component->setManager(manager.get());
        if (!oneReceiver) manager->setNotifyDevelopmentDelegate(component);
    }
    return scene.root.get();
}

template <class Self>
engine::Node* CompoQuiverOf<Self>::loadMeasured(const std::string& file, drovik::NodeLoaderLibrary* library,
                                                bool oneReceiver) {
    if (const auto begin = onTimeBegin) begin();
    engine::Node* root = load(file, library, oneReceiver);
    if (const auto end = onTimeEnd) end(GetOrCreateFrom(root));
    return root;
}

// ---- Scripts

template <class Self>
std::string CompoQuiverOf<Self>::runFunc(const std::string& function, const Bools& bools, const Texts& texts) {
    const engine::RefPtr<drovik::QuiverVornManager> manager = _manager;
    if (!manager) return "";
    const Measured measured(static_cast<Self*>(this));
    return manager->runBehaviacWhitFunName(function, bools, texts);
}

template <class Self>
std::string CompoQuiverOf<Self>::runFunc(engine::Node* node, const std::string& function, const Bools& bools,
                                         const Texts& texts) {
    GetOrCreateFrom(node)->runFunc(function, bools, texts);
    return "";
}

template <class Self>
void CompoQuiverOf<Self>::setCoderVar(const std::string& name, const std::string& value) {
    if (!_manager) return;
    const Measured measured(static_cast<Self*>(this));
    _manager->setCoderDataVar(name, value);
}

template <class Self>
void CompoQuiverOf<Self>::setGlobalVar(const std::string& name, const std::string& value) {
    if (_manager) BTManger::getInstance()->setGlobalDataVar(name, value);
}

template class CompoQuiverOf<CompoQuiver>;
template class CompoQuiverOf<ririr::CompoQuiver>;

// ---- The two kinds

void CompoQuiver::onNotifyDevelopment(drovik::QuiverVornManager* manager, drovik::NotifyDevelopmentWaiter* waiter,
                                      const std::string& name, const std::string& param, bool isWait,
                                      engine::Node* node) {
    const auto callbacks = _callbacks;
    for (const NotifyCallback& callback : callbacks)
        if (callback) callback(manager, waiter, name, param, isWait, node);
}

namespace ririr {

void CompoQuiver::onNotifyDevelopment(drovik::QuiverVornManager* manager, drovik::NotifyDevelopmentWaiter* waiter,
                                      const std::string& name, const std::string& param, bool isWait,
                                      engine::Node* node) {
    if (const auto callback = _callback) callback(manager, waiter, name, param, isWait, node);
}

void CompoQuiver::onNotifyUpdateSubQuiverVariables(const drovik::UpdateSubQuiverVarsNotifyData& data) {
    if (const auto callback = _varCallback) callback(data);
}

void CompoQuiver::runTimeline(const std::string& name, int track, bool loop) {
    if (auto* skeleton = dynamic_cast<skeleton::SkeletonNode*>(getOwner())) {
        skeleton->setAnimation(size_t(track), name, loop);
    } else if (auto* timelines = drovik::VORNAnimationManager::fromNode(getOwner())) {
        timelines->runAnimationsForSequenceNamed(name);
    }
}

float CompoQuiver::getTimelineDuration(const std::string& name) {
    if (auto* skeleton = dynamic_cast<skeleton::SkeletonNode*>(getOwner())) {
        const skeleton::TrackEntry* entry = skeleton->setAnimation(0, name, false);
        return entry ? entry->getAnimationEnd() - entry->getAnimationStart() : 0;
    }
    const auto* timelines = drovik::VORNAnimationManager::fromNode(getOwner());
    return timelines ? timelines->getSequenceDuration(name) : 0;
}

void CompoQuiver::removeOwnerFromParent(const std::string& name, engine::Node* parent) {
    const engine::RefPtr<engine::Node> child(parent->getChildByName(name));
    if (!child) return;
    child->removeFromParent();
    addCallBack([child] {}, 0.02f);  // a job of the child itself would wait until it is back on stage
}

}  // namespace ririr
