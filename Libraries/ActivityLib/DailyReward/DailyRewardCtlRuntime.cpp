/*
 * Connects the calendar's system with its pages: requests to show the page pass through the
 * system, which checks the date before it calls openCalendar.
 */
#include "ActivityLib/DailyReward/DailyRewardCtlRuntime.h"

#include "ActivityLib/DailyReward/DailyRewardDetailPage.h"
#include "ActivityLib/DailyReward/DailyRewardSystem.h"

namespace actlib {

DailyRewardSystem& DailyRewardCtlRuntime::calendar() const {
    return static_cast<DailyRewardSystem&>(*system);
}

void DailyRewardCtlRuntime::showDetailPage(Continuation done) {
    calendar().showPage(std::move(done));
}

void DailyRewardCtlRuntime::openCalendar(Continuation done) {
    open(new DailyRewardDetailPage, std::move(done));
}

void DailyRewardCtlRuntime::showClaimPopup(int tier, Continuation done) {
    const RewardList rewards = days().paraseRewardItemAt("returnReward", tier).content;
    handOut(conf->getPageResName("rewardPage"), rewards, std::move(done),
            [&](Page* page) { page->setCoderDataVar("P-奖励物数量", std::to_string(rewards.size())); });
    // Stores the time of the day check, which is later than the last daily claim, so this absence
    // earns no second box.
    calendar().saveReturnPopupTime();
}

}  // namespace actlib
