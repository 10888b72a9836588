/*
 * Keeps the icon's label and bar as they are bound, in either order, and writes the current count
 * to both once a refresh arrives with the two in place.
 */
#include "ActivityLib/WinStreakTen/WinStreakEntry.h"

#include "ActivityLib/WinStreakTen/WinStreakTenSystem.h"
#include "engine/actions/Changes.h"
#include "engine/actions/Ease.h"
#include "engine/text/Label.h"

namespace actlib {

using namespace engine;

void WinStreakEntry::onNotifyDevelopment(const QuiverNotifyData& told) {
    ALBaseEntry::onNotifyDevelopment(told);
    if (told.name == "绑定ProgressBar") _progressBar = told.node;
    if (told.name == "绑定进度数字") _countLabel = dynamic_cast<Label*>(told.node);
    if (told.name == "刷新UI" && _countLabel && _progressBar) showCount();
}

void WinStreakEntry::showCount() {
    const int count = static_cast<WinStreakTenSystem*>(runtime->system)->getWinStreakTenCnt();
    _countLabel->setString(std::to_string(count));
    // Ends a run still under way before the next one starts; 7 wins then take the bar to 70.
    _progressBar->stopAllActions();
    _progressBar->runAction(Ease::create(ProgressTo::create(0.5f, float(count) * 10), Curve::RateOut, 2));
}

}  // namespace actlib
