/*
 * Drives the pot, the sign, the progress bar and the reward widgets from what the scene reports
 * and from the page's calls. Reports bind the handles and nodes and set them to the current step.
 * When a step is done, leave sends the old pot off and moves the bar, and enter dresses the next
 * one; openChest ends the series.
 */
#include "ActivityLib/MagicCauldron/MagicPot.h"

#include "base/Log.h"
#include "base/Numbers.h"
#include "engine/actions/Changes.h"
#include "engine/widgets/ProgressTimer.h"
#include "skeleton/SkeletonNode.h"

namespace actlib {

namespace {

/// The bar is made for twelve steps; its last fifth leads to the chest.
float percentAfter(int steps) {
    // Three steps give 20 percent and twelve give 80. The conversion to float comes first, so no
    // fraction is lost to integer division.
    return float(steps) * 80 / 12;
}

}  // namespace

void MagicPot::onNotifyDevelopment(const QuiverNotifyData& told) {
    const int step = _runtime->data().getStepIndex();
    if (told.name == "绑定奖励") bindReward(told, step);
    if (told.name == "绑定奖励物产出") _rewardOutManager = told.manager;
    if (told.name == "奖励物产出完成") _stepSignManager.play("获得反馈");
    if (told.name == "绑定总宝箱") _chestManager = told.manager;
    if (told.name == "绑定总宝箱奖励") bindChestReward(told);
    if (told.name == "绑定魔法锅药剂位置") _potPotionNodes.emplace_back(told.node);
    if (told.name == "绑定进度牌") {
        _stepSignManager = told.manager;
        _stepSignManager.set("P-curStep", step).play("更新");
    }
    if (told.name == "绑定魔法锅") {
        _potSkeleton = told.node;
        _potManager = told.manager;
        // Dressing needs both the skeleton and the handle, so it comes after they are stored.
        dress(step);
    }
    if (auto* bar = dynamic_cast<engine::ProgressTimer*>(told.node); bar && told.name == "绑定进度条") {
        _progressBar = bar;
        // The step being played doesn't count yet: at step 4 the bar shows three steps, 20
        // percent.
        bar->setPercentage(percentAfter(step - 1));
    }
}

void MagicPot::bindReward(const QuiverNotifyData& told, int step) {
    const auto role = base::leadingInteger(told.param);
    if (role < 2 || role > 4) return;
    // Roles 2 and 4 share the reward of the step being played, and role 3 previews the following
    // one. Other roles were turned away above.
    const ALRewardItem reward = _runtime->file().paraseRewardItemAt(stepAfter(role == 3 ? step : step - 1));
    Widget& widget = role == 2 ? _curRewardItem : role == 3 ? _nextRewardItem : _claimRewardItem;
    widget = CtlRewardItem::showIn(told.manager, _runtime, reward);
}

void MagicPot::bindChestReward(const QuiverNotifyData& told) const {
    const RewardList chestRewards = _runtime->file().paraseRewardItemAt(0).content;
    const int slot = int(base::leadingInteger(told.param));
    // Slots count from 1. With two rewards in the chest, slots 1 and 2 are filled and slot 3 is
    // hidden.
    const bool isFilled = slot >= 1 && slot <= int(chestRewards.size());
    if (isFilled)
        CtlRewardItem::showIn(told.manager, _runtime, asRewardItem(chestRewards[size_t(slot - 1)]));
    else
        base::log::debug("events", "隐藏奖励%d", slot);
    SceneHandle(told.manager).set("P-是否可见", isFilled);
}

void MagicPot::show(const Widget& widget, int step) const {
    if (widget) widget->doOwnInit(_runtime, _runtime->file().paraseRewardItemAt(step));
}

void MagicPot::dress(int step) const {
    // A node of another kind gets no skin, but the scene still hears of the step and its bottle
    // count.
    if (auto* pot = dynamic_cast<skeleton::SkeletonNode*>(_potSkeleton.get()))
        pot->setSkin("等级" + std::to_string(step));
    _potManager.set("P-curStep", step).set("P-bottleCnt", _runtime->file().getStepBottleCnt(step)).play("刷新");
}

void MagicPot::moveProgress(int steps) const {
    if (_progressBar) _progressBar->runAction(engine::ProgressTo::create(0.5f, percentAfter(steps)));
}

void MagicPot::showReward(int step) const {
    show(_claimRewardItem, step);
    _rewardOutManager.play("播放动画");
}

void MagicPot::leave(int step) {
    // Potion places are appended as they are reported, so those of the old pot would otherwise
    // stand before the new pot's.
    _potPotionNodes.clear();
    _potManager.play("锅退出");
    _stepSignManager.set("P-curStep", step);
    show(_nextRewardItem, stepAfter(step));
    // Where no further step follows, stepAfter gives the same step, and the sign doesn't turn.
    if (stepAfter(step) != step) _stepSignManager.play("翻页");
    moveProgress(step);
}

void MagicPot::enter(int step) {
    dress(step);
    _potManager.play("锅进入");
}

void MagicPot::openChest(int step) const {
    moveProgress(step);
    _chestManager.play("宝箱打开");
}

}  // namespace actlib
