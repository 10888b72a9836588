/*
 * Loads the icon's scene under the parent node and turns its notifications into the two callbacks.
 */
#include "JigsawGame/views/ActivityIcon.h"

#include "JigsawGame/model/GlobalConfig.h"

namespace ns_JigsawPlay {

void ActivityIcon::_initUI() {
    // Without a parent the flag stays down, so a later show can still build.
    if (!parentNode || std::exchange(_wasBuilt, true)) return;
    const auto hear = [this](const vornutils::QuiverNotifyData& told) {
        if (told.name == "收集反馈动画播放完毕")
            tell(_cbCollectFeedbackAnimationCompleted);
        else if (told.name == "活动按钮点击" && _showAreaBtnEnabled)
            tell(_cbClick);
    };
    if (_layer.load(GlobalConfig::jigsawPlayShowEntryDrovikFile, hear)) parentNode->addChild(_layer.getLayer());
}

}  // namespace ns_JigsawPlay
