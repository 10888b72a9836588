#pragma once

#include <string>

#include "engine/nodes/Node.h"
#include "engine/values/Value.h"

namespace drovik {

/// Receives the named nodes of a scene. The scene's owner or root implements it, or whoever the reader was given.
class VORNMemberVariableAssigner {
public:
    virtual ~VORNMemberVariableAssigner() = default;

    /// True when the object took the node; nobody else is asked then.
    virtual bool onAssignVORNMemberVariable(engine::Ref* target, const std::string& name, engine::Node* node) = 0;

    /// Comes after the first call in any case.
    virtual void onAssignVORNMemberVariableWithClass(engine::Ref* target, const std::string& name, engine::Node* node,
                                                     const std::string& className) {}

    /// A property that the node's class doesn't know. `target` is the node. True when it was taken.
    virtual bool onAssignVORNCustomProperty(engine::Ref* target, const std::string& name, const engine::Value& value) {
        return false;
    }
};

}  // namespace drovik
