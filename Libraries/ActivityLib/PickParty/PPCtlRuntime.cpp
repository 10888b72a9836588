#include "ActivityLib/PickParty/PPCtlRuntime.h"

#include "ActivityLib/Base/ALBaseEntry.h"
#include "ActivityLib/Bots/ALCtlBots.h"
#include "ActivityLib/PickParty/PPCtlDetailPage.h"

namespace actlib {

void PPCtlRuntime::doAfterInit() {
    ALBaseRuntime::doAfterInit();
    if (!roundIsValid() && userData->isRankConfirmed()) giveSilently(takeRankReward());
    engine::Scheduler::get().schedule([this](float) { followOpponents(); }, this, "SCH_FollowOpponents", 1.0f);
}

/// An open list stays as it is, and the icon with it.
void PPCtlRuntime::followOpponents() {
    if (!bots || !entry || !entry->layer || !entry->layer->isRunning() || detailPage || !roundIsValid()) return;
    if (userData->isRankConfirmed() || secondsOfBots() < 1 || !isNetworkAvailable()) return;
    const int score = userData->getCntResourcesGot(), shown = bots->rankOf(score);
    bots->moveTo(secondsOfBots());
    if (bots->rankOf(score) != shown) entry->refresh();
}

RewardList PPCtlRuntime::takeRankReward() {
    if (userData->isRewardClaimed()) return {};
    RewardList rewards = conf->getRewardItemForRank(userData->getRank()).contents();
    if (!rewards.empty()) userData->setRewardClaimed();
    return rewards;
}

void PPCtlRuntime::roundTimeout() {
    if (detailPage) syncBotsWithNetworkTime();
}

void PPCtlRuntime::showDetailPage(Continuation done) {
    open(PPCtlDetailPage::create(), std::move(done));
}

void PPCtlRuntime::showInfoPage() {
    Page* page = openPage(conf->getInfoPageResName(), nullptr);
    if (!page) return;
    page->registerOnNotify(guarded(this, [this, page](const QuiverNotifyData& told) {
        if (told.name == "点击play" || told.name == "点击start")
            after(0.05f, page, guarded(this, [this, page] { leaveForLevel(page); }));
        else if (told.name == "点击关闭")
            after(0.01f, page, [page] { page->removeFromParent(); });
        else if (told.name == "绑定倒计时")
            showCountdown(told.node, this, [this] { return std::max(0, getSecondsLeftInRound()); });
    }));
    page->setCoderDataVar("P-是开始提示", "No");
    page->runBehaviacWhitFunName("初始化");
}

void PPCtlRuntime::leaveForLevel(Page* infoPage) {
    infoPage->removeFromParent();
    if (detailPage) detailPage->discard();
    if (delegate) delegate->playMetaGame();
}

}  // namespace actlib
