/*
 * Keeps the icon's tab on the stored ratio, and plays the bar of ratios when the runtime's values
 * before and after the last level differ. The scene hands over both handles by notification, and
 * the tab is written as soon as it is bound.
 */
#include "ActivityLib/MocoFortune/MocoCtlEntry.h"

namespace actlib {

bool MocoCtlEntry::playRatioChange(bool) {
    const int now = game().curMagRatio, before = game().lastMagRatio;
    if (now == before) return false;
    showTab("更新页签");
    // The larger ratio is shown both ways, so a drop from 3 to 1 starts from the 3 that is lost.
    return _magRatioBar.set("P-当前倍数", std::max(now, before)).play(now > before ? "增长倍数" : "还原倍数");
}

void MocoCtlEntry::refresh() {
    ALBaseEntry::refresh();
    showTab("刷新页签");
}

void MocoCtlEntry::showTab(const char* function) {
    _entryTab.set("P-当前倍数", "x" + std::to_string(game().data().getCurrentMagRatio())).play(function);
}

void MocoCtlEntry::setQuiverVars() {
    ALBaseEntry::setQuiverVars();
    if (!runtime->detailPage) runtime->giveSilently(runtime->userData->takeRewardData());
}

void MocoCtlEntry::onNotifyDevelopment(const QuiverNotifyData& told) {
    RatioEntry::onNotifyDevelopment(told);
    if (told.name == "绑定入口倍数栏") _magRatioBar = told.manager;
    if (told.name == "绑定入口页签") {
        _entryTab = told.manager;
        showTab("刷新页签");
    }
}

}  // namespace actlib
