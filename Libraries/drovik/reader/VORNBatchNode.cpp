#include "drovik/reader/VORNBatchNode.h"

#include "text/batching/MergedFrames.h"

namespace drovik {

VORNBatchNodeManager& VORNBatchNodeManager::getInstance() {
    static auto* manager = new VORNBatchNodeManager;
    return *manager;
}

void VORNBatchNodeManager::removeListener(VORNBatchNodeListener* listener) {
    for (auto& [key, listeners] : _listeners) listeners.erase(listener);
}

void VORNBatchNodeManager::dispatchEvent(const std::string& key) {
    const auto found = _listeners.find(key);
    if (found == _listeners.end()) return;
    for (VORNBatchNodeListener* listener : found->second) listener->onListener();
}

VORNBatchNode::~VORNBatchNode() {
    VORNBatchNodeManager::getInstance().removeListener(this);
}

void VORNBatchNode::setRootNode(engine::Node* root, VORNAnimationManager* manager) {
    if (_root) return;
    _root = root;
    _manager = manager;
    VORNBatchNodeManager::getInstance().addListener(manager->getVORNFileName(), this);
}

void VORNBatchNode::mergeFinish() {
    batchEnd(_root.get());
    if (_manager) _manager->resetSpriteFrameOfAllChildrenAnimtion();
}

void VORNBatchNode::batchEnd(engine::Node* node) {
    if (!node) return;
    resetNode(node);
    node->forEachChild([this](engine::Node& child) {
        if (!child.getAttachment<VORNBatchNode>()) batchEnd(&child);
    });
}

bool VORNBatchNode::resetNode(engine::Node* node) {
    return _manager && mtp::showMergedFrame(node, _manager->getMergedSheets());
}

}  // namespace drovik
