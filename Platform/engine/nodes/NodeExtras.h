#pragma once

#include <typeindex>
#include <utility>
#include <vector>

#include "engine/nodes/Component.h"
#include "engine/nodes/Node.h"

namespace engine {

/// What few nodes have, and so stands apart from them.
struct Node::Extras {
    RefPtr<Ref> userObject;
    void* userData = nullptr;
    std::vector<std::pair<std::type_index, RefPtr<Ref>>> attachments;
    std::vector<RefPtr<Component>> components;
};

}  // namespace engine
