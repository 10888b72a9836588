/*
 * Shows the bones gathered for the current step as numbers, as sliding pictures and with the
 * step's reward. `_shown` is the count on display and may lag behind the stored one, as the page
 * feeds it win by win. Both grow and fill use countTo, which sets `_shown` to its target at once
 * while the picture catches up. init must run before the scene binds its nodes, because binding
 * already reads the step and the count.
 */
#include "ActivityLib/MocoFortune/MocoStepBar.h"

#include "base/Log.h"
#include "engine/actions/Changes.h"

namespace actlib {

void MocoStepBar::init(MocoCtlRuntime* runtime, engine::Node* page) {
    _runtime = runtime;
    _page = page;
    // Bones beyond the need are cut off: 25 of 20 show as 20/20. After the last step the bar stays
    // full.
    _shown = runtime->areAllStepsDone() ? need() : std::clamp(runtime->data().getCurBoneCnt(), 0, need());
}

void MocoStepBar::onNotifyDevelopment(const QuiverNotifyData& told) {
    if (told.name == "绑定奖励") bindReward(told);
    if (told.name == "绑定progressNd4Action") _progressActionNode = told.node;
    if (told.name == "绑定进度条获得节点") _progressGainNode = told.node;
    if ((told.name == "绑定progressPngDown" || told.name == "绑定progressPngUp") && told.node) {
        _pictures.emplace_back(told.node);
        // A picture bound late starts at the present fill, without sliding there.
        told.node->setPositionX(barX());
    }
    if (told.name == "绑定奖励进度条组") {
        _progressGroup = told.manager;
        showNumbers("更新");
    }
}

// ---- The reward

void MocoStepBar::bindReward(const QuiverNotifyData& told) {
    if (told.param == "processReward") {
        _singleRewardItem = CtlRewardItem::showIn(told.manager, _runtime, rewardFor({}));
        _rewardItemNode = told.node;
    } else if (told.param == "processReward_1" || told.param == "processReward_2") {
        // The comparison gives 0 for the first picture and 1 for the second.
        const size_t half = told.param.back() == '2';
        _doubleRewardItems[half] = CtlRewardItem::showIn(told.manager, _runtime, rewardFor(half));
        // The first of a pair stands for both when the page asks where the reward is.
        if (half == 0) _rewardItemNode = told.node;
    }
}

ALRewardItem MocoStepBar::rewardFor(std::optional<size_t> half) const {
    const ALRewardItem reward = _runtime->file().paraseRewardItemAt(step());
    // A half is cut out only if there are exactly two rewards; otherwise both pictures get the
    // whole.
    return half && reward.content.size() == 2 ? asRewardItem(reward.content[*half]) : reward;
}

void MocoStepBar::showNextStep() {
    // Only numbers and rewards start over here. The pictures keep their place until empty moves
    // them.
    _shown = 0;
    if (_singleRewardItem) _singleRewardItem->doOwnInit(_runtime, rewardFor({}));
    for (const size_t half : {0u, 1u})
        if (_doubleRewardItems[half]) _doubleRewardItems[half]->doOwnInit(_runtime, rewardFor(half));
    showNumbers("更新");
}

// ---- The bones

void MocoStepBar::showNumbers(const char* function) const {
    _progressGroup.set("P-curStep", step()).set("P-totalStep", _runtime->file().getTotalSteps());
    _progressGroup.set("P-双奖励组", rewardFor({}).content.size() == 2);
    _progressGroup.set("P-curBoneStr", std::to_string(_shown) + "/" + std::to_string(need())).play(function);
}

void MocoStepBar::empty() {
    // Set first, since barX works from it.
    _shown = 0;
    for (const BoundNode& picture : _pictures)
        if (picture) picture->setPositionX(barX());
    showNumbers("更新数字");
}

void MocoStepBar::grow(int bones, float seconds, Continuation done) {
    countTo(_shown + bones, seconds, "updateNumbers2", [group = _progressGroup, done] {
        group.play("进度条变暗");
        done();
    });
    // `_shown` has already jumped, so this is the place the pictures are heading for.
    base::log::debug("events", "[moco] percentage %g", barX());
}

void MocoStepBar::fill(Continuation done) {
    countTo(need(), 0.5f, "updateNumbers1", std::move(done));
}

void MocoStepBar::countTo(int bones, float seconds, const char* job, Continuation done) {
    play("进度条增长");
    constexpr int Ticks = 30;
    // From here on barX gives the target, which the moves below rely on.
    const int from = std::exchange(_shown, bones);
    const auto show = [group = _progressGroup, of = "/" + std::to_string(need())](int count) {
        group.set("P-curBoneStr", std::to_string(count) + of).play("更新数字");
    };
    // The counter is shared because the lambda may be copied, and 64 bits wide so the product
    // can't overflow. From 4 to 10, tick 15 shows 4 + 6 * 15 / 30 = 7.
    const auto tick = [=, ticks = std::make_shared<int64_t>(0)](float) {
        show(from + int((bones - from) * (*ticks)++ / Ticks));
    };
    _page->schedule(tick, job, {0.016f, Ticks - 1, 0.016f});
    for (const BoundNode& picture : _pictures)
        if (picture) picture->runAction(engine::MoveTo::create(seconds, engine::Vec2(barX(), picture->getPositionY())));
    // Waits slightly longer than the slide. The last tick has the factor 29/30 and shows 9 on the
    // way to 10, so the exact number is set here before `done`.
    after(seconds + 0.05f, _progressActionNode ? _progressActionNode.get() : _page, [=, page = _page] {
        page->unschedule(job);
        show(bones);
        done();
    });
}

}  // namespace actlib
