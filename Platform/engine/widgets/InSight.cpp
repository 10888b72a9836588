#include "engine/widgets/InSight.h"

#include "engine/widgets/ScrollView.h"

namespace engine {

bool isInSight(const Node& node, Vec2 worldPlace) {
    if (!node.isVisibleWithParents()) return false;
    for (const Node* above = node.getParent(); above; above = above->getParent()) {
        const auto* list = dynamic_cast<const ScrollView*>(above);
        if (!list || !list->isClippingToBounds()) continue;
        if (!list->convertToWorldSpace(Rect({}, list->getViewSize())).contains(worldPlace)) return false;
    }
    return true;
}

}  // namespace engine
