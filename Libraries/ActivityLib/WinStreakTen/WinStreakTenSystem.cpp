/*
 * Counts won levels towards a prize and leads the player through claiming it. levelFinished()
 * updates the stored count and marks the prize as owed; a later update() opens the popup, and
 * closing that pays the prize and flies it to the goal node. The owed mark lives in the user data,
 * so init() can ask again for a prize that wasn't collected. The popup and the reward node are
 * held weakly and shared by the steps of the claim.
 */
#include "ActivityLib/WinStreakTen/WinStreakTenSystem.h"

#include "ActivityLib/Rewards/Flights.h"
#include "ActivityLib/WinStreakTen/WinStreakCtlRuntime.h"
#include "ActivityLib/WinStreakTen/WinStreakTenDelegate.h"
#include "ActivityLib/WinStreakTen/WinStreakTenUserData.h"
#include "engine/actions/Composites.h"
#include "engine/actions/Ease.h"
#include "engine/actions/Instants.h"
#include "engine/nodes/Scene.h"
#include "vorn_utils/QCore/scenes/NodeHelpers.h"

namespace actlib {

using namespace engine;

namespace {

constexpr float Pace = 0.15f;

}  // namespace

WinStreakTenSystem* WinStreakTenSystem::create(const std::string& configFile) {
    return assemble<WinStreakTenSystem, WinStreakCtlRuntime, ALBaseConf, WinStreakTenUserData>(configFile);
}

WinStreakTenUserData& WinStreakTenSystem::streak() const {
    return static_cast<WinStreakTenUserData&>(*runtime->userData);
}

void WinStreakTenSystem::init(bool entryOnLeft) {
    ALBaseSystem::init(entryOnLeft);
    if (runtime->delegate && streak().isPrizeOwed()) needClaimPage(true);
}

// ---- The count

int WinStreakTenSystem::effective(int count) const {
    // With the highest level at 25 and activation at 20, a stored 8 counts as 5; without a
    // delegate it counts as 0.
    const int passed = runtime->delegate ? runtime->delegate->getMaxLvId() - runtime->conf->getLvid2Activate() : 0;
    return std::min(std::max(passed, 0), count);
}

int WinStreakTenSystem::getWinStreakTenCnt() const {
    return std::min(effective(streak().getAccuralCount()), Goal);
}

void WinStreakTenSystem::resetUI() {
    streak().setAccuralCount(0);
    if (runtime->entry) runtime->entry->refresh();
}

void WinStreakTenSystem::levelFinished(int level, bool won, bool, const Collected& collected) {
    if (!runtime->delegate) return;
    if (!runtime->entry) {
        streak().setAccuralCount(0);
        return ALBaseSystem::levelFinished(level, won, false, collected);
    }
    runtime->entry->refresh();
    // Has to precede the sum below, which reads the stored count: a loss at 10 gives 0, while a
    // loss at 4 keeps the 4.
    if (!won && getIsWinStreakTenOn()) resetUI();
    const int count = effective(streak().getAccuralCount() + (won ? 1 : 0));
    // Only exactly ten earns the prize. With enough levels passed, a stored 9 and a win reach it,
    // while a stored 10 grows to 11, which also empties the collected items handed on below.
    if (count == Goal) streak().setPrizeOwed(true);
    needClaimPage(streak().isPrizeOwed());
    ALBaseSystem::levelFinished(level, won, false, count > Goal ? Collected() : collected);
    streak().setAccuralCount(count);
}

// ---- The prize

void WinStreakTenSystem::needClaimPage(bool need) {
    if (auto* delegate = dynamic_cast<WinStreakTenDelegate*>(runtime->delegate)) delegate->setNeedPopupClaimPage(need);
    if (need) runtime->delegate->needUpdate(false);
}

void WinStreakTenSystem::update(Continuation done) {
    const auto showPrize = [this, done] {
        needClaimPage(false);
        streak().isPrizeOwed() ? showClaimPopup(done) : run(done);
    };
    ALBaseSystem::update(guarded(this, showPrize));
}

void WinStreakTenSystem::showClaimPopup(Continuation done) {
    if (_claimLayer) return run(done);
    const auto hear = [this, done](const QuiverNotifyData& told) {
        if (told.name == "绑定奖励") _rewardNode = told.node;
        // The second test ignores another click once the layer has been let go, so the flight
        // starts once.
        if (told.name != "点击关闭" || !_claimLayer) return;
        std::exchange(_claimLayer, nullptr)->runAction(RemoveSelf::create());
        flyReward2Playbtn(done);
    };
    // Cleared before opening, since the page may bind its reward while openPage() still runs, and
    // flyRewardIn() needs that node right after.
    _rewardNode = nullptr;
    _claimLayer = openPage(runtime->conf->getPageResName("claimPage"), guarded(this, hear));
    if (!_claimLayer) return flyReward2Playbtn(done);
    _claimLayer->runBehaviacWhitFunName("初始化弹窗");
    flyRewardIn();
}

void WinStreakTenSystem::flyRewardIn() {
    const Continuation enter = [layer = _claimLayer] {
        if (layer) layer->runBehaviacWhitFunName("进入");
    };
    Node* reward = _rewardNode.get();
    if (!reward || !runtime->entry || !runtime->entry->layer) return enter();
    // Both ends are in the coordinates of the reward's parent, the ones setPosition() takes.
    const Vec2 place = reward->getPosition(), icon = runtime->entry->layer->getPositionIn(reward->getParent());
    reward->setPosition(icon);
    reward->setScale(0.5f);
    auto* grow = Ease::create(ScaleTo::create(flightSeconds(icon, place, Pace), 1.5f), Curve::RateIn, 1.8f);
    reward->runAction(Sequence::create(Spawn::create(pullBackFlight(icon, place, Pace), grow), Call::create(enter)));
}

void WinStreakTenSystem::flyReward2Playbtn(Continuation done) {
    // Pays ahead of the flight, so a missing node costs only the animation; clearing the mark
    // keeps a second call from paying again.
    if (streak().isPrizeOwed()) runtime->delegate->giveReward("win_streak_10", "1");
    streak().setPrizeOwed(false);

    Node* reward = std::exchange(_rewardNode, nullptr).get();
    const Node* goal = runtime->delegate->getNd4Reward("十连胜");
    Scene* scene = reward ? reward->getScene() : nullptr;
    if (!scene || !goal) return run(done);
    reward->stopAllActions();
    // The popup is being removed, so the reward must leave it to stay visible. Its position is
    // read afterwards, in the scene's coordinates like the goal's.
    vornutils::changeNodeParent(reward, scene);
    reward->runAction(Sequence::create(pullBackFlight(reward->getPosition(), goal->getPositionIn(scene), Pace),
                                       Call::create([done] { run(done); }), RemoveSelf::create()));
}

}  // namespace actlib
