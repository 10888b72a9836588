/*
 * Carries the news of a finished merge to the nodes of a scene. A root listens for the event that
 * `ModArea` sends, compares the id in it with its own, and walks down its nodes, handing each to
 * `processNode`, which refreshes a label or swaps in merged frames. `isRoot` has to be set before
 * `setMergeID`, since only that call starts the listening.
 */
#include "text/batching/VornBatchProtocol.h"

#include "engine/events/EventDispatcher.h"
#include "engine/stage/Director.h"
#include "text/LocalizedLabel.h"
#include "text/batching/MergedFrames.h"
#include "text/batching/TexBatchService.h"
#include "text/batching/areas/ModArea.h"

VornBatchProtocol& VornBatchProtocol::of(engine::Node& node) {
    auto& batch = node.needAttachment<VornBatchProtocol>();
    batch._node = &node;
    return batch;
}

VornBatchProtocol::~VornBatchProtocol() {
    // The listener's closure holds `this`, so it must not outlive the attachment.
    stopListening();
}

void VornBatchProtocol::stopListening() {
    if (_listener) engine::Director::get().getEventDispatcher().removeListener(_listener.get());
    _listener.reset();
}

void VornBatchProtocol::setMergeID(const std::string& areaId) {
    if (!mtp::__TextureBatchService_Enable || areaId == _mergeId) return;
    _mergeId = areaId;
    if (!isRoot) return;
    stopListening();
    _listener = engine::Director::get().getEventDispatcher().addCustomListener(
        mtp::ModArea::MergeFinished, [this](engine::CustomEvent* event) {
            if (*static_cast<const std::string*>(event->getUserData()) == _mergeId) recursiveProcessNode(*_node);
        });
}

std::string VornBatchProtocol::getMergeID(const engine::Node* node) {
    for (; node; node = node->getParent()) {
        const auto* batch = node->getAttachment<VornBatchProtocol>();
        // An attachment with an empty id doesn't end the climb; an area further up still counts.
        if (batch && !batch->_mergeId.empty()) return batch->_mergeId;
    }
    return {};
}

void VornBatchProtocol::recursiveProcessNode(engine::Node& node) const {
    processNode(&node, _mergeId);
    node.forEachChild([this](engine::Node& child) {
        const auto* batch = child.getAttachment<VornBatchProtocol>();
        if (!batch || !batch->isRoot) recursiveProcessNode(child);
    });
}

void VornBatchProtocol::processNode(engine::Node* node, const std::string& areaId) {
    if (auto* label = dynamic_cast<LocalizedLabel*>(node)) return label->updateLabelWithBatchEnd();
    const auto sheets = mtp::TexBatchService::getInstance().getMergeResult(areaId).plists;
    // An area without merged sheets leaves the node as it is.
    if (!sheets.empty()) mtp::showMergedFrame(node, {sheets.begin(), sheets.end()});
}
