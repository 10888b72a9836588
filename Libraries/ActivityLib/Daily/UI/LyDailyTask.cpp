#include "ActivityLib/Daily/UI/LyDailyTask.h"

#include "ActivityLib/Daily/DailyHandler.h"

namespace actlib {

void LyDailyTask::onNodeLoaded(engine::Node*, drovik::NodeLoader*) {
    _bar = need<IG_CatProgress>("IG_maoMi_jinDuTiao");
    if (_bar && !_bar->isWhole()) miss("IG_maoMi_jinDuTiao");
    const bool canPlay = bindButton("btn_maoMi_play", &LyDailyTask::onPlay);
    if (!bindButton("btn_maoMi_guanBi", &LyDailyTask::onClose) && !canPlay) miss("btn_maoMi_guanBi");
    setKeyboardEnabled(true);
}

void LyDailyTask::setDayAndState(int day, bool finished, bool blink) {
    _bar->setDayAndState(day, finished, blink);
    _bar->show(true);
}

void LyDailyTask::onEnter() {
    DailyLayer::onEnter();
    if (const std::string timeline = configured("LyDailyTask", "progress"); !timeline.empty()) _bar->playAnim(timeline);
    playAnim("in");
}

void LyDailyTask::onPlay(QCoreBtn*, int) {
    if (leave()) DailyHandler::getInstance()->popupPlayClicked();
}

void LyDailyTask::onClose(QCoreBtn*, int) {
    if (leave()) DailyHandler::getInstance()->popupClosed();
}

bool LyDailyTask::leave() {
    if (std::exchange(_isLeaving, true)) return false;
    playAnim("out", [this](float) { removeFromParent(); });
    return true;
}

}  // namespace actlib
