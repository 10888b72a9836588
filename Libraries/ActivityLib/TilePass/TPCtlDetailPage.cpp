#include "ActivityLib/TilePass/TPCtlDetailPage.h"

#include "ActivityLib/Base/ALBaseSystem.h"
#include "ActivityLib/Base/pages/Pages.h"
#include "ActivityLib/Rewards/Amounts.h"
#include "ActivityLib/TilePass/TPCtlEntry.h"
#include "engine/stage/Director.h"
#include "vorn_utils/QCore/scenes/QCoreLayer.h"

namespace actlib {

using namespace engine;

TPCtlDetailPage* TPCtlDetailPage::create(ALBaseRuntime* runtime) {
    auto* page = new TPCtlDetailPage;
    page->init(runtime);
    return page;
}

void TPCtlDetailPage::init(ALBaseRuntime* owner) {
    if (runtime == owner) return;
    ALBaseDetailPage::init(owner);
    tilePass().tableTip = make<CtlTableViewTip>();
}

// ---- Opening

void TPCtlDetailPage::showAt(Node* parent) {
    ALBaseDetailPage::showAt(parent);
    _storedStep = saved().getCurrentStep();
    _storedProgress = saved().getProgressInCurrentStepIdx();
    _storedKeys = saved().getCntResourcesUpdated();
    _target = tilePass().position();
    if (!hasScene()) return;

    constructPassItems();
    showRows();
    showSafe();
    showTopBar(_storedStep == 0 ? 2 : _storedStep, _storedProgress);
    allowTouches(newKeys() < 1);
}

void TPCtlDetailPage::constructPassItems() {
    const float width = _tableArea ? _tableArea->getContentSize().width : Director::get().getVisibleSize().width;
    _rows.add({width, float(pass().getHeaderHeight())}, readScene(pass().getHdrItemResName()));
    for (int step = 1; step <= pass().getTotalSteps(); ++step) {
        _passItems.push_back(CtlPassItem::create());
        _passItems.back()->init(step, &tilePass());
        _rows.add({width, float(pass().getPassItemHeight())}, _passItems.back());
    }
    _safeLayer = Page::createQuiverLayer("tp_奖励_保险箱");
    _rows.add({width, 400}, _safeLayer);
    _rows.add({width, 100});
}

void TPCtlDetailPage::showRows() {
    if (!_tableArea) return;
    tilePass().tableTip->setTableView(_rows.showIn(_tableArea.get()));
    _rows.scrollTo(_storedStep >= 3 ? rowAbove(_storedStep) : 0);
}

void TPCtlDetailPage::doAfterDisplayed() {
    later("SCH_UPDATE_TOPBAR", 0.3f, [this] { updateTopProgBar(); });
}

void TPCtlDetailPage::allowTouches(bool allowed) {
    if (_rows.view()) _rows.view()->touchEnabled = allowed;
    tilePass().tableTip->tipsEnabled = allowed && !isClosing();
}

void TPCtlDetailPage::onNotifyDevelopment(const QuiverNotifyData& told) {
    if (_over) return;
    ALBaseDetailPage::onNotifyDevelopment(told);
    const std::string& name = told.name;
    if (name == "点击关闭") tilePass().tableTip->tipsEnabled = false;
    if (name == "点击关闭" || name == "点击提示" || name == "底部按钮被点击") tilePass().tableTip->hideTip();
    if (name == "绑定倒计时1") showCountdown(told.node, this, [this] { return tilePass().getSecsLeft(); });
    if (name == "绑定滑动区域") _tableArea = told.node;
    if (name == "绑定进度条") _topProgress = dynamic_cast<ProgressTimer*>(told.node);
    if (name == "绑定进度数字") _topNumberLabel = dynamic_cast<Label*>(told.node);
    if (name == "绑定等级数字") _levelLabel = dynamic_cast<Label*>(told.node);
    if (name == "绑定金币标识") _coinMark = told.node;
    if (name == "绑定等级标识") _levelMark = told.node;
}

// ---- Closing

void TPCtlDetailPage::closed() {
    if (_over) return;
    if (!settled) settle();
    _over = true;
    tilePass().tableTip = nullptr;
    if (!saved().isWon()) {
        if (runtime->entry) static_cast<TPCtlEntry&>(*runtime->entry).updateProgress(false);
        return ALBaseDetailPage::closed();
    }
    // Ended first: whoever hears that the page has gone may open the next month's pass.
    runtime->endRound(0);
    giveAllRewards(guarded(this, [this] {
        runtime->system->removeEntry();
        ALBaseDetailPage::closed();
    }));
}

void TPCtlDetailPage::giveAllRewards(Continuation done) {
    RewardList payout;
    for (int step = 1, last = tilePass().position().reached; step <= last; ++step) {
        for (const bool isFree : {true, false}) {
            if (saved().isRewardClaimed(step, isFree)) continue;
            const StepParams4TP params = pass().getStepParamsAt(step, isFree);
            const bool isBox = params.reward.find("box") != std::string::npos;
            for (const auto& [name, amount] : isBox ? params.rewardContent : params.contents())
                addReward(payout, name, amount);
            saved().rewardClaimed(step, isFree);
        }
    }
    if (payout.empty()) return run(done);
    std::ranges::sort(payout);
    runtime->handOut(pass().getPageResName("rewardPage"), payout, std::move(done));
}

}  // namespace actlib
