#include "ActivityLib/StepGames/StepsRuntime.h"

#include "ActivityLib/Base/pages/SceneHandle.h"
#include "ActivityLib/Rewards/CtlRewardItem.h"
#include "base/Log.h"

namespace actlib {

void StepsRuntime::doAfterInit() {
    ALBaseRuntime::doAfterInit();
    const bool isSpent = isRoundTimeout() && tokens() < 1;
    if (!userData->isRoundRunning() || !(isSpent || areAllStepsDone())) return;
    if (!isSpent)
        base::log::debug("events", "[magic step overflow]%d %d", progress().getStepIndex(), steps().getTotalSteps());
    giveSilently(userData->takeRewardData());
    if (owesSettlement()) giveSilently(steps().getBoostFor(tokens()).contents());
    finishRound();
}

void StepsRuntime::endRound(int64_t) {
    ALBaseRuntime::endRound(endOfRound());
}

void StepsRuntime::finishRound() {
    system->removeEntry();
    endRound(0);
}

void StepsRuntime::showSetlePage() {
    const ALRewardItem boost = steps().getBoostFor(tokens());
    _settleRewards = boost.contents();
    const auto settle = guarded(this, [this] {
        claimResGot2Reward(nullptr);
        finishRound();
    });
    const auto bind = [this, boost](const QuiverNotifyData& told) {
        if (told.name == "绑定奖励") CtlRewardItem::showIn(told.manager, this, boost);
    };
    SceneHandle(openClosable(conf->getPageResName("settle2Page"), 0, settle, guarded(this, bind)))
        .set("P-resGot", tokens())
        .play("初始化弹窗");
}

void StepsRuntime::claimResGot2Reward(Continuation done) {
    handOut(conf->getPageResName("collectPage"), std::exchange(_settleRewards, {}), std::move(done));
}

void StepsRuntime::showCooldown4Failure(Continuation done) {
    SceneHandle(openClosable(conf->getPageResName("failurePage"), 0, std::move(done))).play("初始化");
}

}  // namespace actlib
