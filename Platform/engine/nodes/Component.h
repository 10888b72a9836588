#pragma once

#include <string>
#include <string_view>

#include "engine/values/Ref.h"

namespace engine {

class Node;

/// A piece of behaviour that a node carries under a name.
class Component : public Ref {
public:
    virtual bool init() { return true; }

    /// The node that carries this component, or null. Not retained.
    Node* getOwner() const { return _owner; }
    const std::string& getName() const { return _name; }
    void setName(std::string_view name) { _name = name; }

    /// A disabled component gets no `update`.
    bool isEnabled() const { return _enabled; }
    void setEnabled(bool enabled) { _enabled = enabled; }

    /// The owner is set in both.
    virtual void onAdd() {}
    virtual void onRemove() {}

    /// With the owner; also when the component joins one that is on stage or leaves it there.
    virtual void onEnter() {}
    virtual void onExit() {}

    /// Every frame while the owner is on stage. Who has no `update` of their own is asked once, and costs nothing then.
    virtual void update(float dt);

private:
    friend class Node;

    Node* _owner = nullptr;
    std::string _name;
    bool _enabled = true;
};

}  // namespace engine
