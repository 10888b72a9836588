#pragma once

#include "drovik/script/QuiverVornManager.h"
#include "drovik/script/VornBehaviacTree.h"

// What the files with the script agent's actions share.
namespace vorn {

/// A node of the tree's own scene, or of a sub-scene.
struct VornBehaviacTree::NodeName {
    NodeName(Text key) : key(key) {}
    NodeName(Text scene, Text key) : scene(&scene), key(key) {}

    const std::string* scene = nullptr;
    Text key;
};

/// What follows an action that lasts.
struct VornBehaviacTree::Ending {
    enum Kind { Forget, Wait, RunTree } kind;
    std::string tree = {};           ///< The one to run.
    const char* cutShort = nullptr;  ///< The log's line when the action is dropped before its end.
};

/// One call of an action: says that its block begins, and at the end what went wrong.
class VornBehaviacTree::Step {
public:
    Step(VornBehaviacTree& tree, Text block) : _tree(tree), _block(block) { tree.onTreeStepStart(block); }
    /// A question, which belongs to no block.
    explicit Step(VornBehaviacTree& tree) : _tree(tree) {}
    ~Step() { _tree.processError(_block, error); }

    /// The tree's own scene. It lives as long as one of its trees runs.
    drovik::QuiverVornManager& scene() const { return *_tree._manager.get(); }
    /// Null when there is no such sub-scene. Without a path, the tree's own.
    drovik::QuiverVornManager* scene(const std::string* path) {
        return path ? scene().getQuiverVornManagerByPath(*path, error) : &scene();
    }

    /// Null when it is missing.
    engine::Node* node(const NodeName& name) {
        return name.scene ? scene().getSubvornNodeByKey(*name.scene, name.key, error)
                          : scene().getNodeByKey(name.key, error);
    }

    QuiverErrorInfo error;

private:
    VornBehaviacTree& _tree;
    const std::string _block;
};

}  // namespace vorn
