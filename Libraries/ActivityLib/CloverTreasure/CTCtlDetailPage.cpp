#include "ActivityLib/CloverTreasure/CTCtlDetailPage.h"

#include "ActivityLib/Base/ALBaseSystem.h"
#include "ActivityLib/CloverTreasure/CTCtlRuntime.h"
#include "ActivityLib/CloverTreasure/CTCtlStepInfo.h"

namespace actlib {

using namespace engine;

CTCtlRuntime& CTCtlDetailPage::clover() const {
    return static_cast<CTCtlRuntime&>(*runtime);
}

void CTCtlDetailPage::showAt(Node* parent) {
    ALBaseDetailPage::showAt(parent);
    const CTUserData& data = clover().progress();
    if (_bar) _bar->doOwnInit(false, data.getStepIndex(), data.getProgressInStep());
    if (!_listContainer) return;

    constructTableData();
    _tips->setTableView(_rows.showIn(_listContainer));
    const int row = clover().trail().getTotalSteps() - std::max(data.getStepIndex(), 3);
    _rows.scrollTo(row >= 0 ? row : 1);
}

void CTCtlDetailPage::constructTableData() {
    constexpr float Margin = 20;
    CTTreasureConf& trail = clover().trail();
    const float width = _listContainer->getContentSize().width;
    _rows.add({width, Margin});
    for (int step = trail.getTotalSteps(); step >= 1; --step) {
        const auto card = RefPtr<CTCtlStepInfo>::adopt(CTCtlStepInfo::create(&trail, &clover().progress()));
        card->setStepIdx(step, step == trail.getTotalSteps());
        card->tips = _tips.get();
        _rows.add({width, trail.getStepInfoPageSize().height}, card.get());
    }
    _rows.add({width, Margin});
}

void CTCtlDetailPage::initQuiverVars() {
    layer->setCoderDataVar("P-是否结束", yesOrNo(runtime->isRoundTimeout()));
}

void CTCtlDetailPage::onNotifyDevelopment(const QuiverNotifyData& told) {
    ALBaseDetailPage::onNotifyDevelopment(told);
    if (told.name == "绑定进度条") {
        _bar = RefPtr<CTCtlProgressBar>::adopt(
            CTCtlProgressBar::create(told.manager, &clover().trail(), &clover().progress()));
        clover().trail().layOut(*_bar);
    } else if (told.name == "绑定奖励列表") {
        _listContainer = told.node;
    } else if (told.name == "点击play按钮") {
        vibrateClick();
        if (!runtime->isRoundTimeout()) play();
    } else if (told.name == "点击关闭") {
        _tips->tipsEnabled = false;
        _tips->hideTip();
    } else if (told.name == "底部按钮被点击") {
        _tips->hideTip();
    }
}

/// The page goes first: behind a level it would wait.
void CTCtlDetailPage::play() {
    if (!beginClosing()) return;
    ALBaseDelegate& delegate = *runtime->delegate;
    closed();
    delegate.playMetaGame();
}

void CTCtlDetailPage::closed() {
    if (!clover().trail().isInEmbededMode() && runtime->isRoundTimeout()) runtime->system->endRound();
    ALBaseDetailPage::closed();
}

}  // namespace actlib
