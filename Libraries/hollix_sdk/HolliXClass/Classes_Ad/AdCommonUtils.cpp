/*
 * Gives ad code the wall clock's time and tells whether a touch lies on a node.
 */
#include "hollix_sdk/HolliXClass/Classes_Ad/AdCommonUtils.h"

#include "base/Clock.h"
#include "engine/events/Touch.h"
#include "engine/nodes/Node.h"

namespace ad {

int64_t AdCommonUtils::millisecondNow() {
    return base::clock::wallMilliseconds();
}

bool AdCommonUtils::isTouchInNode(const engine::Touch* touch, const engine::Node* node) {
    if (!touch || !node) return false;
    // Compared in the node's own space, where its box begins at 0, 0 wherever the node stands.
    return engine::Rect({0, 0}, node->getContentSize()).contains(node->convertToNodeSpace(touch->getLocation()));
}

}  // namespace ad
