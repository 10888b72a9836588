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
    bool _onStage;  ///< In the running scene; everything there comes before what is not.
    float _globalZ;
    std::vector<int> _path;  ///< From the root: which child, below 0 for those drawn before their parent.
};

}  // namespace engine
