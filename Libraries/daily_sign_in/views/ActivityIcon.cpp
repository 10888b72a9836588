/*
 * Fills the icon's scene by setting its variables first and then running the scene function that
 * shows them. The last state event is kept, so `draw` and later events share one path, while the
 * remaining time goes straight to the scene.
 */
#include "daily_sign_in/views/ActivityIcon.h"

#include "base/Texts.h"
#include "daily_sign_in/data/DateUtils.h"

namespace dsi_activity {

void ActivityIcon::draw() {
    _scene.open(ActivityConfig::iconDrovikFile, _parentNode.get(), 0, [this](const vornutils::QuiverNotifyData& told) {
        // The flag is read at the click, so `enableIconButton` also works on an open icon.
        if (told.name == "图标被点击" && _isButtonEnabled) call(_click);
    });
    showState();
}

void ActivityIcon::handleIconButtonClickEvent(const IconButtonClickEvent& event) {
    _state = event;
    showState();
}

void ActivityIcon::handleUpdateTimeEvent(const UpdateTimeEvent& event) {
    _scene.set({{"P-剩余时间", DateUtils::formatTimeFromSeconds(event.remainTime)}});
    _scene.run("更新倒计时");
}

// Blanks the remaining time as well, until the next time event fills it.
void ActivityIcon::showState() {
    _scene.set({{"P-当前日期", base::format("%02d", DateUtils::getCurrentDay())},
                {"P-剩余时间", ""},
                {"P-图标是否点击", yesOrNo(_state.isSignInToday)},
                {"P-每日挑战是否解锁", yesOrNo(_state.canStartActivity)},
                {"P-解锁等级", std::to_string(_state.openLevel)}});
    _scene.run("更新图标状态");
}

}  // namespace dsi_activity
