#include "ActivityLib/StepGames/StepRewardCtlStepInfo.h"

#include "ActivityLib/Base/pages/RowList.h"
#include "engine/widgets/Control.h"

namespace actlib {

StepRewardCtlStepInfo* StepRewardCtlStepInfo::create(ALBaseRuntime* runtime, CtlTableViewTip* tipCtl) {
    auto* row = engine::create<StepRewardCtlStepInfo>(&Node::init);
    row->init(runtime, tipCtl);
    return row;
}

void StepRewardCtlStepInfo::init(ALBaseRuntime* runtime, CtlTableViewTip* tipCtl) {
    _runtime = static_cast<StepsRuntime*>(runtime);
    _tipCtl = tipCtl;
    _stepLayer = addPart(_runtime->steps().getStepInfoPageResName(), this,
                         [this](const QuiverNotifyData& told) { onNotifyDevelopment(told); });
    _stepLayer.play("初始化");
    cascadeBelow(this);
}

void StepRewardCtlStepInfo::setStepIdx(int step, bool top) {
    const int current = _runtime->progress().getStepIndex();
    _stepIdx = step;
    setName("step" + std::to_string(step));
    if (_rewardIcon) {
        _rewardIcon->setStepParam(step, current);
        _rewardIcon->doOwnInit(_runtime, _runtime->steps().paraseRewardItemAt(step));
    }
    _card.set("P-tLocked", current < step);
    _stepLayer.set("P-tPosition", step == 1 ? 0 : top ? 2 : 1).set("P-tStepIdx", step);
    _stepLayer.set("P-tFinished", step < current).set("P-tIsNow", step == current).play("刷新");
}

void StepRewardCtlStepInfo::onNotifyDevelopment(const QuiverNotifyData& told) {
    if (told.name == "绑定区域节点" && told.node) _rowSize = told.node->getContentSize();
    if (told.name == "绑定奖励")
        _rewardIcon = CtlRewardItem::showIn(told.manager, _runtime, _runtime->steps().paraseRewardItemAt(1));
    if (told.name == "绑定card") _card = told.manager;
    if (auto* button = dynamic_cast<engine::Control*>(told.node); told.name == "绑定按钮" && button && _tipCtl)
        _tipCtl->addItemClickable(button, [this, button] { return showTip(button); });
}

CtlTip* StepRewardCtlStepInfo::showTip(engine::Node* button) const {
    if (_stepIdx < _runtime->progress().getStepIndex()) return nullptr;
    const StepsConf& conf = _runtime->steps();
    return CtlTip::showStepBubble(conf.withPictures(conf.paraseRewardItemAt(_stepIdx).content), conf.getTip(), button);
}

}  // namespace actlib
