// Baked nodes that are drawn among another's slots, or follow one of its bones.
#include "bake/node/VornBakeNode.h"

using engine::Vec2;

// ---- Attached nodes

void VornBakeNode::addAttachNodeBeforeSlot(const std::string& slot, VornBakeNode* node) {
    if (!node || node->carries(this)) return;
    node->_stopSelfDraw();
    if (auto& attached = _attachNodes[slot]; !attached) attached = node;
    _attachChanged = true;
    attachNodeBeUpdated();
}

/// A ring of attached nodes would never be drawn to its end.
bool VornBakeNode::carries(const VornBakeNode* node) const {
    // A node counts as carrying itself, so it can't be attached to itself either. The search goes
    // down through all levels and ends because rings are refused.
    return node == this || std::ranges::any_of(_attachNodes, [node](const auto& entry) {
               return entry.second && entry.second->carries(node);
           });
}

void VornBakeNode::removeAttachNode(const std::string& slot) {
    const auto found = _attachNodes.find(slot);
    if (found == _attachNodes.end()) return;
    if (found->second) found->second->_startSelfDraw();
    // Called from removeAllAttachNode, slot is the key of this very entry, so it must not be read
    // after the erase.
    _attachNodes.erase(found);
    _attachChanged = true;
    attachNodeBeUpdated();
}

void VornBakeNode::removeAllAttachNode() {
    while (!_attachNodes.empty()) removeAttachNode(_attachNodes.begin()->first);
}

void VornBakeNode::attachNodeBeUpdated() {
    // drawSlots relies on this flag and looks the slot up with at(), which throws for a missing
    // key, so the flags must follow each change of the map.
    for (BKAE_FRAME_PLAY& play : _framePlayBySlot) play.hasAttachNode = _attachNodes.contains(play.playSlotName);
}

void VornBakeNode::stepAttachNodes(float seconds, bool seek) {
    _attachChanged = false;
    for (const auto& [slot, node] : _attachNodes) {
        if (node) node->updateSelfFunc(seconds, seek);
        // Attaching or removing can invalidate the loop's iterator, so the nodes that are left
        // wait for the next step.
        if (_attachChanged) break;  // by a listener
    }
}

// ---- As a follower

void VornBakeNode::addFatherNodeBindMove(const std::string& bone, VornBakeNode* father) {
    if (!father || bone.empty()) return;
    _fatherNode = father;
    _fatherBoneName = bone;
    // Makes followFather look the bone up again, even if the father still plays the same
    // animation.
    _fatherAnimation = nullptr;
    _fatherBoneIndex = -1;
}

void VornBakeNode::removeFatherNode() {
    _fatherNode = nullptr;
    _fatherBoneName.clear();
}

Vec2 VornBakeNode::followFather() {
    const VornBakeNode* father = _fatherNode.get();
    if (!father) return {};
    // The index belongs to one animation of the father, so it's looked up again when that changes.
    // A negative one falls back to the search by name.
    if (_fatherAnimation.get() != father->_currentAnimation.get() || !father->_currentAnimation) {
        _fatherAnimation = father->_currentAnimation;
        _fatherBoneIndex = father->getFatherBoneOffsetIndex(_fatherBoneName);
    }
    const Vec2 place = _disPos + (_fatherBoneIndex < 0 ? father->getFatherBoneOffset(_fatherBoneName)
                                                       : father->getFatherBoneOffsetByIndex(_fatherBoneIndex));
    // With _disPos (10, 0), a bone at (20, 5) and a scale of 0.5, the offset is (15, 2.5).
    return {place.x * _bakeScale.x, place.y * _bakeScale.y};
}

// ---- As a father

Vec2 VornBakeNode::getFatherBoneOffset(const std::string& bone) const {
    if (!_currentAnimation) return {};
    const int shift = getFade() ? 1 : 0;  // a fade's first point belongs to position 0
    return _currentAnimation->getPointAt(bone, {_shown.frame + shift, _shown.fraction});
}

int32_t VornBakeNode::getFatherBoneOffsetIndex(const std::string& bone) const {
    return _currentAnimation ? _currentAnimation->getBoneAttachsSearchIndex(bone) : -1;
}

Vec2 VornBakeNode::getFatherBoneOffsetByIndex(int32_t index) const {
    return _currentAnimation ? _currentAnimation->getPointAt(index, _shown) : Vec2();
}
