#include "ActivityLib/StepGames/StepRewardListPage.h"

#include "ActivityLib/Base/ALBaseDetailPage.h"
#include "ActivityLib/StepGames/StepRewardCtlStepInfo.h"

namespace actlib {

StepRewardListPage* StepRewardListPage::create(ALBaseRuntime* runtime) {
    if (!runtime->detailPage) return nullptr;
    const auto page = engine::make<StepRewardListPage>();
    return page->init(runtime) ? page.get() : nullptr;
}

bool StepRewardListPage::init(ALBaseRuntime* runtime) {
    _runtime = static_cast<StepsRuntime*>(runtime);
    _listLayer = addPart(_runtime->steps().getRewardPageResName(), runtime->detailPage->layer.get(),
                         [this](const QuiverNotifyData& told) { onNotifyDevelopment(told); });
    if (!_listLayer) return false;
    _listLayer->setAttachment(this);
    _listLayer->setLocalZOrder(10000);
    _listLayer->runBehaviacWhitFunName("初始化");
    if (_listNode) showTable();
    return true;
}

StepRewardListPage::~StepRewardListPage() {
    _tipCtl->hideTip();
}

void StepRewardListPage::constructTableData(float width) {
    constexpr float Margin = 20;
    const int total = _runtime->steps().getTotalSteps();
    _stepRows.add({width, Margin});
    for (int step = total; step >= 1; --step) {
        auto* row = StepRewardCtlStepInfo::create(_runtime, _tipCtl.get());
        row->setStepIdx(step, step == total);
        _stepRows.add({width, row->getSize().height}, row);
    }
    _stepRows.add({width, Margin});
}

void StepRewardListPage::showTable() {
    constructTableData(_listNode->getContentSize().width);
    vornutils::QUTableView* table = _stepRows.showIn(_listNode.get());
    table->setBounceable(true);
    _tipCtl->setTableView(table);
    const int total = _runtime->steps().getTotalSteps(), step = std::max(_runtime->progress().getStepIndex(), 4);
    _stepRows.scrollTo(total >= step ? total - step : 1, 0.01f);
}

void StepRewardListPage::onNotifyDevelopment(const QuiverNotifyData& told) {
    if (told.name == "底部按钮被点击") _tipCtl->hideTip();
    if (told.name == "绑定奖励列表") _listNode = told.node;
    if (told.name == "点击关闭按钮" && std::exchange(_tipCtl->tipsEnabled, false)) {
        _tipCtl->hideTip();
        onCloseCliked();
    }
}

void StepRewardListPage::onCloseCliked() {
    after(1, _listLayer, [layer = _listLayer] { layer->removeFromParent(); });
}

}  // namespace actlib
