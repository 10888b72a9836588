#pragma once

#include <string>
#include <unordered_map>
#include <unordered_set>
#include <vector>

#include "drovik/timeline/VORNAnimationManager.h"
#include "engine/sprites/Sprite.h"

namespace drovik {

class VORNBatchNodeListener {
public:
    virtual ~VORNBatchNodeListener() = default;
    virtual void onListener() = 0;
};

/// Tells batch scenes by their files that merged pictures are there.
class VORNBatchNodeManager {
public:
    static VORNBatchNodeManager& getInstance();

    /// Not owned. Several may share a key.
    void addListener(const std::string& key, VORNBatchNodeListener* listener) { _listeners[key].insert(listener); }
    void removeListener(const std::string& key, VORNBatchNodeListener* listener) { _listeners[key].erase(listener); }
    void removeListener(VORNBatchNodeListener* listener);
    void dispatchEvent(const std::string& key);

private:
    std::unordered_map<std::string, std::unordered_set<VORNBatchNodeListener*>> _listeners;
};

/// An attachment of a batch scene's root: lets all nodes below it show merged pictures, down to the roots of batch
/// scenes inside it.
class VORNBatchNode : public engine::Ref, public VORNBatchNodeListener {
public:
    using FrameNames = std::unordered_map<std::string, std::vector<std::string>>;

    static VORNBatchNode* create() { return engine::create<VORNBatchNode>(); }
    bool init() { return true; }
    ~VORNBatchNode() override;

    /// Once. The scene's file is the key under which the scene is told of a merge.
    void setRootNode(engine::Node* root, VORNAnimationManager* manager);
    /// Sheets and single pictures of the scene with the names of their frames.
    void setBatchPlistSpriteNames(FrameNames names) { _frameNames = std::move(names); }

    void onListener() override { mergeFinish(); }
    void mergeFinish();
    void batchEnd(engine::Node* node);
    /// False for a node that shows no picture of a sheet.
    bool resetNode(engine::Node* node);
    /// Shows the frame of the same name on the merged sheets, or on any while the scene names none.
    bool resetSprite(engine::Sprite* sprite) { return resetNode(sprite); }

private:
    engine::WeakPtr<engine::Node> _root;
    engine::WeakPtr<VORNAnimationManager> _manager;
    FrameNames _frameNames;
};

}  // namespace drovik
