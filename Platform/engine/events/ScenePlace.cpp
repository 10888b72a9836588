/*
 * Turns a node's position in the tree into numbers that compare like drawing order. The
 * constructor climbs to the root; `isInFrontOf` then compares root, global Z and path, in that
 * order. A place is a snapshot and goes stale when the tree changes.
 */
#include "engine/events/ScenePlace.h"

#include <algorithm>

#include "engine/nodes/Scene.h"
#include "engine/stage/Director.h"

namespace engine {

ScenePlace::ScenePlace(Node* node) : _globalZ(node->getGlobalZOrder()) {
    const Node* root = node;
    for (Node* parent = node->getParent(); parent; parent = parent->getParent()) {
        // The index below counts as drawing order, so the children must be sorted first.
        parent->sortAllChildren();
        const auto& siblings = parent->getChildren();
        const int place = int(std::find(siblings.begin(), siblings.end(), root) - siblings.begin());
        // Of 4 siblings, the first with negative Z gets 0 - 4 = -4, the third with Z 0 gets 2 + 1
        // = 3; 0 stays free for the parent.
        _path.push_back(root->getLocalZOrder() < 0 ? place - int(siblings.size()) : place + 1);
        root = parent;
    }
    std::reverse(_path.begin(), _path.end());
    const Director& director = Director::get();
    _root = root == director.getRunningScene() ? Root::RunningScene
            : root == director.getOverlay()    ? Root::Overlay
                                               : Root::Other;
}

bool ScenePlace::isInFrontOf(const ScenePlace& other) const {
    if (_root != other._root) return _root > other._root;
    if (_globalZ != other._globalZ) return _globalZ > other._globalZ;
    const size_t depth = std::max(_path.size(), other._path.size());
    for (size_t i = 0; i < depth; ++i) {
        const int mine = i < _path.size() ? _path[i] : 0;  // a node is drawn between its two kinds of children
        const int theirs = i < other._path.size() ? other._path[i] : 0;
        if (mine != theirs) return mine > theirs;
    }
    return false;
}

}  // namespace engine
