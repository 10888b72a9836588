#include "ActivityLib/Daily/UI/LyGetAward.h"

#include "ActivityLib/Daily/DailyHandler.h"

namespace actlib {

void LyGetAward::onNodeLoaded(engine::Node*, drovik::NodeLoader*) {
    _awardNode = need("jiangLi");
    need("maoTou");
    needButton("btn", &LyGetAward::onContinue);
}

void LyGetAward::onEnter() {
    DailyLayer::onEnter();
    scheduleOnce([this](float) { _canContinue = true; }, "SCH_SET_CAN_CLICK", 1.2f);
    const bool isFinal = dailyConfig().bNeedFinish(dailyData().getTotalFinish());
    playAnim(isFinal ? "in_maoMi" : "in");
    if (isFinal) addHappyCat(getByName("maoTou"), configured("LyGetAward", "maoTou"));
}

void LyGetAward::onContinue(QCoreBtn* button, int) {
    constexpr int DayOfCatsExit = 24;
    if (!_canContinue) return button->ResetButton();
    const auto end = [this](float) {
        removeFromParent();
        DailyHandler::getInstance()->rewardGot();
    };
    playAnim(dailyData().getTotalFinish() == DayOfCatsExit ? "out_maoMi" : "out", end, "SCH_PLAY_BUILD_PLOT");
    if (_awardLayer) _awardLayer->playAnimAndRemoveSelf("out");
}

}  // namespace actlib
