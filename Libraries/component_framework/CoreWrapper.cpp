/*
 * Plays timelines, switches touch, turns raw control events into clicks, and takes in what the
 * scene reader hands over. While a scene is read, the assign and resolve methods fill the member
 * and property maps and bind controls to handlers. The animation manager arrives through
 * setUserObject; onEnter makes this wrapper its delegate and onExit ends that. playAnimation
 * leaves an entry in _completions, on which the manager's reports of completion and stopping then
 * act. A click travels outwards, from a wrapper to the one that holds it as a member.
 */
#include "component_framework/CoreWrapper.h"

#include "component_framework/CallBackNode.h"
#include "component_framework/CoreLayer.h"
#include "component_framework/TouchComponent.h"
#include "engine/widgets/Control.h"
#include "vorn_utils/QCore/scenes/LoaderLibraries.h"

namespace ririr {

namespace {

constexpr float ClickDelay = 0.02f;

}  // namespace

void registerCoreLoaders(drovik::NodeLoaderLibrary& library) {
    vornutils::registerLoader<CoreLayerLoader>(library, "CoreLayer");
    vornutils::registerLoader<CoreNodeLoader>(library, "CoreNode");
}

drovik::NodeLoaderLibrary* NodeLoaderLibrary() {
    drovik::NodeLoaderLibrary* library = drovik::NodeLoaderLibrary::newDefaultNodeLoaderLibrary();
    registerCoreLoaders(*library);
    vornutils::registerLoader<CoreLayerLoader>(*library, "DrovikLoader");
    return library;
}

CoreLayer* loadCoreLayer(const std::string& file) {
    return CoreLayer::loadByDrovikFile(file, NodeLoaderLibrary());
}

CoreNode* loadCoreNode(const std::string& file) {
    return CoreNode::loadByDrovikFile(file, NodeLoaderLibrary());
}

template <class Self, class Base>
Self* CoreWrapper<Self, Base>::loadByDrovikFile(const std::string& path, drovik::NodeLoaderLibrary* library,
                                                engine::Ref* owner) {
    if (!library) {
        library = drovik::NodeLoaderLibrary::newDefaultNodeLoaderLibrary();
        registerCoreLoaders(*library);
    }
    return dynamic_cast<Self*>(engine::make<drovik::VORNReader>(library)->readNodeGraphFromFile(path, owner));
}

// ---- Timelines

template <class Self, class Base>
void CoreWrapper<Self, Base>::playAnimation(const std::string& timeline, std::function<void()> callback, bool lock) {
    // Puts touch back to the recorded wish. A lock bypasses that record, so a lock still held by
    // an earlier timeline ends here, even when the new name turns out not to exist.
    setNodeUserEnable(_userEnable);
    _completions.erase(timeline);
    const engine::RefPtr<engine::Node> alive(this);
    const engine::RefPtr<drovik::VORNAnimationManager> manager(_animationManager.get());
    if (!manager || manager->getSequenceId(timeline) == -1) return;
    _completions[timeline] = {std::move(callback)};
    _userEnable = true;
    manager->runAnimationsForSequenceNamed(timeline);
    // Who heard that the timeline before was stopped may have started another one.
    if (!lock || manager->getRunningSequenceName() != timeline) return;
    // Set only after the run: if this restarts the same timeline, a stop report during the run
    // finds no lock to lift, and the new lock survives.
    _completions[timeline].unlocks = true;
    // The free function switches touch without changing _userEnable. That stays true, so leaving
    // and entering the scene during a lock gives touch back, which matters because no completion
    // is reported here in between.
    ririr::setNodeUserEnable(this, false, 0);
}

// Leaves _completions alone, so a callback that playAnimation stored for this timeline still comes
// when this run ends.
template <class Self, class Base>
float CoreWrapper<Self, Base>::fplayAnimation(const std::string& timeline) {
    setNodeUserEnable(_userEnable);
    const engine::RefPtr<drovik::VORNAnimationManager> manager(_animationManager.get());
    if (!manager || manager->getSequenceId(timeline) == -1) return 0;
    manager->runAnimationsForSequenceNamed(timeline);
    return manager->getSequenceDuration(timeline);
}

template <class Self, class Base>
float CoreWrapper<Self, Base>::getAnimationTime(const std::string& timeline) const {
    return _animationManager ? _animationManager->getSequenceDuration(timeline) : 0;
}

/// The entry is taken out first: its callback may play the same timeline again.
template <class Self, class Base>
void CoreWrapper<Self, Base>::completedAnimationSequenceNamed(const std::string& name, int, int) {
    const engine::RefPtr<engine::Node> alive(this);
    const auto entry = _completions.extract(name);
    if (entry.empty()) return;
    // Unlocking comes before the callback, so a callback that plays the next timeline with a lock
    // keeps that lock.
    if (entry.mapped().unlocks) setNodeUserEnable(true);
    if (entry.mapped().callback) entry.mapped().callback();
}

/// A script may stop it; nothing else would unlock then. The callback waits until the timeline has come to its end.
template <class Self, class Base>
void CoreWrapper<Self, Base>::stopAnimationSequenceNamed(const std::string& name, int, int) {
    const auto entry = _completions.find(name);
    // Clearing the flag hands the unlocking out once: if the same timeline completes later, it no
    // longer overrides what setNodeUserEnable was told in between.
    if (entry != _completions.end() && std::exchange(entry->second.unlocks, false)) setNodeUserEnable(true);
}

// ---- Touch and removal

template <class Self, class Base>
void CoreWrapper<Self, Base>::setNodeUserEnable(bool enable) {
    _userEnable = enable;
    ririr::setNodeUserEnable(this, enable, 0);
}

template <class Self, class Base>
void CoreWrapper<Self, Base>::delayRemoveSelf(float seconds) {
    const auto remove = [self = engine::WeakPtr<engine::Node>(this)] {
        if (self) self->removeFromParent();
    };
    addCallBack(remove, seconds)->setDebugLog(_animationManager ? _animationManager->getVORNFileName() : "");
}

// ---- Controls

template <class Self, class Base>
void CoreWrapper<Self, Base>::OnClickCCBButton(engine::Ref*, int event) {
    const engine::RefPtr<engine::Node> alive(this);
    switch (event) {
        case engine::TouchDown:
            // A second down without a lift between them counts as letting go: down, down plays
            // "down", then "up", and clears the press, so a lift after that is no click.
            return _lastEvent == engine::TouchDown ? letGo() : press();
        case engine::TouchUpInside:
            return _lastEvent == engine::TouchUpInside ? letGo() : liftInside();
        case engine::DragInside:
        case engine::DragEnter:
        case engine::DragExit:
            return;
        default:
            if (_lastEvent != engine::TouchCancel) letGo();
    }
}

template <class Self, class Base>
void CoreWrapper<Self, Base>::press() {
    fplayAnimation("down");
    _lastEvent = engine::TouchDown;
    _isPressed = true;
}

template <class Self, class Base>
void CoreWrapper<Self, Base>::letGo() {
    fplayAnimation("up");
    _lastEvent = engine::TouchCancel;
    _isPressed = false;
}

template <class Self, class Base>
void CoreWrapper<Self, Base>::liftInside() {
    // A lift counts only after a press. After down and cancel, _isPressed is false again and a
    // lift inside does nothing.
    if (!std::exchange(_isPressed, false)) return;
    fplayAnimation("up");
    _lastEvent = engine::TouchUpInside;
    // One click for each wrapper: the first full press clears the flag, and later ones play their
    // timelines without scheduling a report.
    if (!std::exchange(_isClickArmed, false)) return;
    this->scheduleOnce([this](float seconds) { clickBtnSechel(seconds); }, "clickBtnSechel", ClickDelay);
}

// Passes the original wrapper and tag on unchanged. With a button of tag 7 inside a panel inside a
// page, all of the same kind and each a named member of the next, the page's callback gets the
// button and 7, not the panel.
template <class Self, class Base>
void CoreWrapper<Self, Base>::tellClick(Self* wrapper, int value) {
    const engine::RefPtr<engine::Node> alive(this);
    if (const auto callback = onCoreButtonCallBack) callback(wrapper, value);
}

template <class Self, class Base>
void CoreWrapper<Self, Base>::OnClickButton(engine::Ref* sender, int event) {
    const engine::RefPtr<engine::Node> alive(this);
    Self* self = static_cast<Self*>(this);
    const auto* node = dynamic_cast<engine::Node*>(sender);
    // Each callback is fetched when its turn comes, so one that an earlier callback sets or clears
    // counts for this same event.
    if (const auto callback = onClickEventCallBack) callback(self, sender, event);
    if (const auto callback = onClickSenderCallBack) callback(sender, event);
    if (const auto callback = onClickTagCallBack; callback && node) callback(node->getTag());
    if (const auto callback = onClickSelfCallBack) callback(self);
    if (const auto callback = onClickSelfSenderCallBack) callback(self, sender);
}

// ---- For the scene

template <class Self, class Base>
drovik::VORNSelectorResolver::ControlHandler CoreWrapper<Self, Base>::onResolveVORNCCControlSelector(
    engine::Ref* target, const std::string& name) {
    if (target != this) return {};
    if (name == "OnClickCCBButton") return [this](engine::Ref* sender, int event) { OnClickCCBButton(sender, event); };
    if (name == "OnClickButton") return [this](engine::Ref* sender, int event) { OnClickButton(sender, event); };
    return {};
}

template <class Self, class Base>
bool CoreWrapper<Self, Base>::onAssignVORNMemberVariable(engine::Ref* target, const std::string& name,
                                                         engine::Node* node) {
    // Refusing itself matters: a wrapper that became its own member would send its click back to
    // itself without end.
    if (target != this || node == this || name.empty()) return false;
    _members[name] = node;
    if (auto* inner = dynamic_cast<Self*>(node)) {
        // Takes the place of any callback the member had. The link runs only between wrappers of
        // the same Self, so a CoreNode inside a CoreLayer is stored as a member but reports no
        // click to it.
        inner->onCoreButtonCallBack = [self = engine::WeakPtr<CoreWrapper>(this)](Self* wrapper, int value) {
            if (self) self->OnClickCoreButton(wrapper, value);
        };
    }
    return true;
}

/// Never taken for good, so the reader's own assigner hears of it too.
template <class Self, class Base>
bool CoreWrapper<Self, Base>::onAssignVORNCustomProperty(engine::Ref* target, const std::string& name,
                                                         const engine::Value& value) {
    if (target == this) _properties[name] = value;
    return false;
}

template <class Self, class Base>
engine::Value CoreWrapper<Self, Base>::getCustomProperty(const std::string& name) const {
    const auto found = _properties.find(name);
    return found == _properties.end() ? engine::Value() : found->second;
}

template <class Self, class Base>
void CoreWrapper<Self, Base>::setUserObject(engine::Ref* object) {
    Base::setUserObject(object);
    if (auto* manager = dynamic_cast<drovik::VORNAnimationManager*>(object)) _animationManager = manager;
}

template <class Self, class Base>
void CoreWrapper<Self, Base>::setUserData(void* data) {
    Base::setUserData(data);
    // The pointer must have been an engine::Ref* when it became void*; a pointer to another base
    // of the same object could give a wrong address.
    if (data) _scriptManager = static_cast<engine::Ref*>(data);
}

template <class Self, class Base>
void CoreWrapper<Self, Base>::onEnter() {
    Base::onEnter();
    if (_animationManager) _animationManager->setDelegate(this);
    setNodeUserEnable(_userEnable);
}

template <class Self, class Base>
void CoreWrapper<Self, Base>::onExit() {
    if (_animationManager) _animationManager->setDelegate(nullptr);
    Base::onExit();
}

// The template bodies are visible only in this source file, so each kind needs its instantiation
// here, matching the extern declarations in CoreLayer.h.
template class CoreWrapper<CoreLayer, engine::Layer>;
template class CoreWrapper<CoreNode, engine::Node>;

}  // namespace ririr
