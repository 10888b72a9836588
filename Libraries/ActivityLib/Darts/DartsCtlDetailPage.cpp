/*
 * Extends a ranking page with a trail, fed by the darts still to be collected, and with a ratio
 * that changes before the player's eyes. After display the darts go to the trail first, and a rank
 * check that comes meanwhile is put off until the trail is done. On claiming, the trail's rewards
 * are handed out before those of the ranking.
 */
#include "ActivityLib/Darts/DartsCtlDetailPage.h"

namespace actlib {

namespace {

constexpr char FeedJob[] = "SCH_CheckRes";

int ratioBefore(const std::vector<int>& chain, int ratio) {
    const auto found = std::ranges::find(chain, ratio);
    // In the chain 1, 2, 5 the ratio before 5 is 2. The first ratio has none before it and stays,
    // as does any ratio when the chain is empty.
    return found == chain.begin() ? ratio : found[-1];
}

}  // namespace

void DartsCtlDetailPage::initQuiverVars() {
    PPCtlDetailPage::initQuiverVars();
    int ratio = board().darts().getCurrentMagRatio();
    // Starts with the old ratio, so that playRatioChange has a change to show a second later.
    if (board().darts().needUpdateMagRatioDisplayed()) ratio = ratioBefore(board().dartsConf().getMagRatios(), ratio);
    layer->setCoderDataVar("P-倍数", std::to_string(ratio));
}

void DartsCtlDetailPage::doAfterDisplayed() {
    _trail = board().ctSystem.get();
    _trail->addEntryInto(_ctHostNode.get());
    if (_ctHostNode) cascadeBelow(_ctHostNode.get());
    // Set before the base goes on, because checkAndShowRank relies on it.
    _collectingRes = board().darts().getCnt2Collect() > 0;
    if (_collectingRes) later(FeedJob, 0.3f, [this] { feedTrail(); });
    PPCtlDetailPage::doAfterDisplayed();
    if (board().darts().needUpdateMagRatioDisplayed()) later("SCH_CheckMagR", 1.0f, [this] { playRatioChange(); });
}

void DartsCtlDetailPage::feedTrail() {
    const int darts = board().darts().getCnt2Collect();
    board().ctSystem->resCollected(darts, guarded(this, [this] {
                                       _collectingRes = false;
                                       // Makes up for the check that was put off, unless the page
                                       // is already closing.
                                       if (_rankCheckPending && !isClosing()) checkAndShowRank();
                                   }));
    // Takes off just what was handed over, so feeding again does not count the same darts twice.
    board().darts().addCnt2Collect(-darts);
}

void DartsCtlDetailPage::playRatioChange() {
    const std::string ratio = std::to_string(board().darts().getCurrentMagRatio());
    layer->setCoderDataVar("P-需要播放倍数变化", "Yes");
    layer->setCoderDataVar("P-新的倍数", ratio);
    layer->runBehaviacWhitFunName("更新倍数");
    // The shown ratio follows after the animation has been started with the new one, and clearing
    // the flag keeps the change from playing again.
    layer->setCoderDataVar("P-倍数", ratio);
    board().darts().setNeedUpdateMagRatioDisplayed(false);
}

void DartsCtlDetailPage::checkAndShowRank() {
    _rankCheckPending = _collectingRes;
    if (!_collectingRes) PPCtlDetailPage::checkAndShowRank();
}

// ---- Taps

void DartsCtlDetailPage::onNotifyDevelopment(const QuiverNotifyData& told) {
    PPCtlDetailPage::onNotifyDevelopment(told);
    if (told.name == "绑定任务进度条") _ctHostNode = told.node;
    if (told.name == "点击倍数栏") {
        _magRTipShown = true;
        // Names the base's version on purpose: the override here would hide the tip that has just
        // been opened.
        PPCtlDetailPage::pageClicked(false);
    }
}

void DartsCtlDetailPage::pageClicked(bool closing) {
    PPCtlDetailPage::pageClicked(closing);
    hideRatioTip();
}

void DartsCtlDetailPage::tableViewClicked() {
    PPCtlDetailPage::tableViewClicked();
    hideRatioTip();
}

void DartsCtlDetailPage::hideRatioTip() {
    if (std::exchange(_magRTipShown, false)) layer->runBehaviacWhitFunName("隐藏提示");
}

// ---- Closing

void DartsCtlDetailPage::removeBar() {
    // Forgets the trail first, so a second call removes nothing.
    if (const auto trail = std::exchange(_trail, nullptr)) trail->removeEntry();
}

void DartsCtlDetailPage::closed() {
    removeBar();
    layer->unschedule(FeedJob);
    // With no scene there is no show to wait for, so the darts are fed at once. Otherwise, darts
    // not yet fed stay in the count.
    if (!hasScene()) feedTrail();
    PPCtlDetailPage::closed();
}

void DartsCtlDetailPage::claimRewards(Continuation done) {
    giveCTRewards(guarded(this, [this, done] { PPCtlDetailPage::claimRewards(done); }));
}

void DartsCtlDetailPage::giveCTRewards(Continuation next) {
    const RewardList rewards = board().ctSystem->takeRewards();
    // The next step has to run here as well, or the ranking's own rewards would never follow.
    if (rewards.empty()) return run(next);
    runtime->handOut(runtime->conf->getPageResName("rewardPage"), rewards, std::move(next), [&](Page* page) {
        page->setCoderDataVar("P-奖励物个数", std::to_string(rewards.size()));
        page->setCoderDataVar("P-宝箱类型", "0");
        page->setCoderDataVar("P-有无宝箱", "No");
    });
}

}  // namespace actlib
