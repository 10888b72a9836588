/*
 * Keeps what few nodes need, namely a user object, user data, attachments and components, in a
 * block that is allocated on first use. Writers reach it through extras(), which creates it, while
 * readers look at `_extras` directly and answer null when it is missing, so that asking costs no
 * memory. A component also has an update job in the scheduler, with the component itself as
 * target; adding and removing keep the list, the owner pointer and that job in step.
 */
#include "engine/nodes/NodeExtras.h"

#include <algorithm>

namespace engine {

Node::Extras& Node::extras() {
    if (!_extras) _extras = std::make_unique<Extras>();
    return *_extras;
}

void Node::setUserObject(Ref* object) {
    // Null for a node without extras is already the answer of the getter, so nothing is allocated
    // to store it.
    if (object || _extras) extras().userObject = object;
}

Ref* Node::getUserObject() const {
    return _extras ? _extras->userObject.get() : nullptr;
}

void Node::setUserData(void* data) {
    if (data || _extras) extras().userData = data;
}

void* Node::getUserData() const {
    return _extras ? _extras->userData : nullptr;
}

Ref* Node::findAttachment(std::type_index type) const {
    if (!_extras) return nullptr;
    for (const auto& [itsType, object] : _extras->attachments) {
        if (itsType == type) return object.get();
    }
    return nullptr;
}

void Node::storeAttachment(std::type_index type, Ref* object) {
    const RefPtr<Ref> held = object;
    auto& all = extras().attachments;
    const auto place = std::find_if(all.begin(), all.end(), [&](const auto& entry) { return entry.first == type; });
    const auto old = place == all.end() ? nullptr : std::move(place->second);  // gone when nothing here is half changed
    if (place == all.end()) {
        if (object) all.emplace_back(type, held);
    } else if (object) {
        place->second = held;
    } else {
        all.erase(place);
    }
}

// ---- Components

bool Node::addComponent(Component* component) {
    // A component belongs to one node at a time, and its name is its key there, so a second one of
    // the same name is refused.
    if (!component || component->_owner || getComponent(component->getName())) return false;
    extras().components.emplace_back(component);
    component->_owner = this;
    component->onAdd();
    Scheduler::get().scheduleUpdate(
        [component](float dt) {
            // Asked on each call, so that switching a component on or off needs no change to its
            // job.
            if (component->isEnabled()) component->update(dt);
        },
        component, 0, !_running || _paused);
    if (_running) component->onEnter();
    return true;
}

Component* Node::getComponent(std::string_view name) const {
    if (!_extras) return nullptr;
    for (const RefPtr<Component>& component : _extras->components) {
        if (component->getName() == name) return component.get();
    }
    return nullptr;
}

bool Node::removeComponent(std::string_view name) {
    // Holds the component past its erasure from the list, since its owner is still reset
    // afterwards.
    const RefPtr<Component> component = getComponent(name);
    if (!component) return false;
    if (_running) component->onExit();
    component->onRemove();
    Scheduler::get().unscheduleUpdate(component.get());
    auto& all = _extras->components;
    all.erase(std::remove(all.begin(), all.end(), component), all.end());
    component->_owner = nullptr;
    return true;
}

// Looks at the list afresh for each removal, because onExit and onRemove may change it.
void Node::removeAllComponents() {
    while (_extras && !_extras->components.empty()) removeComponent(std::string(_extras->components.back()->getName()));
}

void Node::forEachComponent(void (*visitor)(Component&)) const {
    if (!_extras || _extras->components.empty()) return;
    // The copy lets a visitor add or remove components without upsetting the loop. It also keeps
    // them alive, and the owner check passes over those removed meanwhile.
    const auto components = _extras->components;
    for (const RefPtr<Component>& component : components) {
        if (component->_owner == this) visitor(*component);
    }
}

}  // namespace engine
