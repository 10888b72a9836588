#include "vorn_utils/QCore/tables/UpperFade.h"

#include <algorithm>

#include "engine/widgets/ScrollView.h"

namespace vornutils {

void fadeUpperEdge(engine::ScrollView& list) {
    constexpr float fullAfter = 30;
    engine::Node* area = list.getParent();
    const engine::RefPtr<engine::Node> fade = area ? area->getChildByName("upperFade") : nullptr;
    if (!fade) return;
    area->reorderChild(fade.get(), list.getLocalZOrder());
    fade->setPosition(fade->getPosition().x, list.getViewSize().height - fade->getContentSize().height);
    const auto follow = [&list, fade](float) {
        const float way = list.getContentOffset().y - list.minContainerOffset().y;
        fade->setOpacity(uint8_t(255 * std::clamp(way / fullAfter, 0.f, 1.f)));
    };
    follow(0);
    list.schedule(follow, "upper_fade");
}

}  // namespace vornutils
