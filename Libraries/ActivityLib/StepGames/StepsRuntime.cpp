#include "ActivityLib/StepGames/StepsRuntime.h"

#include "ActivityLib/Rewards/CtlRewardItem.h"
#include "ActivityLib/StepGames/SceneHandle.h"
#include "base/Log.h"

namespace actlib {

namespace {

/// The page hears nothing more, and goes in the next frame.
void closeWith(Page* page, Continuation work) {
    page->registerOnNotify(nullptr);
    after(0, page, [page, work] {
        run(work);
        page->removeFromParent();
    });
}

}  // namespace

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
    ALBaseRuntime::endRound(std::min(getTimeNow(), int64_t(userData->getTSActivated()) + conf->getDurOfRound()));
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
    Page* page = openPage(conf->getPageResName("settle2Page"), nullptr);
    if (!page) return settle();
    page->registerOnNotify(guarded(this, [=, this](const QuiverNotifyData& told) {
        if (told.name == "绑定奖励") CtlRewardItem::showIn(told.manager, this, boost);
        if (told.name == "点击关闭") closeWith(page, settle);
    }));
    SceneHandle(page).set("P-resGot", tokens()).play("初始化弹窗");
}

void StepsRuntime::claimResGot2Reward(Continuation done) {
    handOut(conf->getPageResName("collectPage"), std::exchange(_settleRewards, {}), std::move(done));
}

void StepsRuntime::showCooldown4Failure(Continuation done) {
    Page* page = openPage(conf->getPageResName("failurePage"), nullptr);
    if (!page) return run(done);
    page->registerOnNotify([page, done](const QuiverNotifyData& told) {
        if (told.name == "点击关闭") closeWith(page, done);
    });
    page->runBehaviacWhitFunName("初始化");
}

}  // namespace actlib
