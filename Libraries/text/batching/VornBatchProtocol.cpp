#include "text/batching/VornBatchProtocol.h"

#include "text/batching/TexBatchService.h"

void VornBatchProtocol::setMergeID(const std::string& areaId) {
    if (mtp::__TextureBatchService_Enable) _mergeId = areaId;
}

std::string VornBatchProtocol::getMergeID(const engine::Node* node) {
    for (; node; node = node->getParent()) {
        const auto* batch = node->getAttachment<VornBatchProtocol>();
        if (batch && !batch->_mergeId.empty()) return batch->_mergeId;
    }
    return {};
}
