#include "ActivityLib/TilePass/CtlPassItem.h"

#include "ActivityLib/Base/values/Counting.h"
#include "ActivityLib/TilePass/TPCtlRuntime.h"
#include "engine/actions/Changes.h"
#include "engine/nodes/Scene.h"
#include "engine/stage/Director.h"
#include "engine/widgets/Control.h"

namespace actlib {

using namespace engine;

void CtlPassItem::init(int step, TPCtlRuntime* runtime) {
    _step = step;
    _runtime = runtime;
    setName("step_" + std::to_string(step));
}

// ---- The scene

void CtlPassItem::onEnter() {
    Node::onEnter();
    if (!_layer) build();
    if (!_progressBar) return;
    _progressBar->stopAllActions();
    _progressBar->setPercentage(_percent);
}

void CtlPassItem::build() {
    _layer = Page::createQuiverLayer(_runtime->pass().getPassItemResName());
    addChild(_layer);
    setVariables();
    _layer->registerOnNotify(guarded(this, [this](const QuiverNotifyData& told) { onNotifyDevelopment(told); }));
    play("初始化");
    if (_levelLabel && _step > 1) _levelLabel->setString(std::to_string(_step - 1));
    _percent = std::max(_percent, storedPercent());
}

void CtlPassItem::setVariables() {
    _layer->setCoderDataVar("P-tState", _step == 1 ? "unlocked" : _runtime->saved().describeStep(_step));
    _layer->setCoderDataVar("P-tIsFirst", _step == 1 ? "yes" : "no");
}

float CtlPassItem::storedPercent() const {
    const TPUserData& saved = _runtime->saved();
    if (_step < 2 || _step != saved.getCurrentStep()) return _step <= saved.getCurrentStep() ? 100 : 0;
    return percentOf(saved.getProgressInCurrentStepIdx(), _runtime->pass().costOf(_step));
}

void CtlPassItem::play(const char* function) {
    if (_layer) _layer->runBehaviacWhitFunName(function);
}

void CtlPassItem::onNotifyDevelopment(const QuiverNotifyData& told) {
    if (told.name == "绑定按钮" && _runtime->tableTip)
        _runtime->tableTip->addItemClickable(dynamic_cast<Control*>(told.node), [this] { return showStepTip(); });
    if (told.name == "绑定进度条") _progressBar = dynamic_cast<ProgressTimer*>(told.node);
    if (told.name == "绑定免费奖励") _freePanel = makePanel(told.manager, true);
    if (told.name == "绑定付费奖励") _passPanel = makePanel(told.manager, false);
    if (told.name == "绑定等级数字") _levelLabel = dynamic_cast<Label*>(told.node);
    if (told.name == "绑定等级提示节点") _tipAnchor = told.node;
}

RefPtr<TPCtlRewardPanel> CtlPassItem::makePanel(drovik::QuiverVornManager* manager, bool freeRow) const {
    auto panel = RefPtr<TPCtlRewardPanel>::adopt(TPCtlRewardPanel::create(manager, _runtime));
    panel->doOwnInit(_step, freeRow);
    return panel;
}

CtlTip* CtlPassItem::showStepTip() {
    if (_step < _runtime->saved().getCurrentStep() || !_tipAnchor) return nullptr;
    return CtlTip::showBubble({}, _runtime->pass().getTip4Step(), _tipAnchor, TipPos{});
}

// ---- New keys

void CtlPassItem::updateProgress(int added, int already, Filled done) {
    constexpr float Seconds = 0.2f;
    const int cost = _runtime->pass().costOf(_step);
    const int leftover = cost == 0 ? added : added + already - cost;
    _percent = std::min(percentOf(added + already, cost), 100.f);
    if (_progressBar && isRunning()) _progressBar->runAction(ProgressTo::create(Seconds, _percent));

    // The row may leave the sight meanwhile, and its own jobs would wait for it.
    const auto tell = [=, step = _step](float) { done(step, leftover >= 0, std::max(leftover, 0)); };
    Director::get().getRunningScene()->scheduleOnce(tell, "SCH_TP_ITEM_UpdateProg_" + std::to_string(_step), Seconds);
}

void CtlPassItem::showState() {
    _percent = storedPercent();
    if (!_layer) return;
    if (_progressBar) _progressBar->setPercentage(_percent);
    setVariables();
    if (_layer->hasBehaviacWithFuncName("刷新")) play("刷新");
    for (TPCtlRewardPanel* panel : {_freePanel.get(), _passPanel.get()})
        if (panel) panel->showState();
}

void CtlPassItem::displayClaim() {
    for (TPCtlRewardPanel* panel : {_freePanel.get(), _passPanel.get()})
        if (panel) panel->unlock();
}

}  // namespace actlib
