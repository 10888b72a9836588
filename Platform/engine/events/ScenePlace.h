#pragma once

#include <vector>

namespace engine {

class Node;

/// Where a node comes in the drawing of its scene. What is drawn later lies in front.
class ScenePlace {
public:
    explicit ScenePlace(Node* node);

    bool isInFrontOf(const ScenePlace& other) const;

private:
    enum class Root { Other, RunningScene, Overlay };  ///< From back to front.

    Root _root;
    float _globalZ;
    std::vector<int> _path;  ///< From the root: which child, below 0 for those drawn before their parent.
};

}  // namespace engine
