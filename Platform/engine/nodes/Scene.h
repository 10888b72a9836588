#pragma once

#include "engine/nodes/Node.h"

namespace engine {

/// The root of what is shown. As large as the window, with an anchor in its middle that its position ignores.
class Scene : public Node {
public:
    static Scene* create();
    Scene();
};

}  // namespace engine
