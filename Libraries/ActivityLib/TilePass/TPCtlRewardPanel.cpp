#include "ActivityLib/TilePass/TPCtlRewardPanel.h"

#include "ActivityLib/TilePass/TPCtlDetailPage.h"
#include "engine/nodes/Scene.h"
#include "engine/stage/Director.h"
#include "engine/widgets/Control.h"

namespace actlib {

using namespace engine;

TPCtlRewardPanel* TPCtlRewardPanel::create(drovik::QuiverVornManager* manager, TPCtlRuntime* runtime) {
    auto* panel = new TPCtlRewardPanel;
    panel->init(manager, runtime);
    return panel;
}

void TPCtlRewardPanel::init(drovik::QuiverVornManager* manager, TPCtlRuntime* runtime) {
    _manager = manager;
    _runtime = runtime;
}

bool TPCtlRewardPanel::isReached() const {
    return _step < _runtime->saved().getCurrentStep();
}

bool TPCtlRewardPanel::isClaimed() const {
    return _runtime->saved().isRewardClaimed(_step, _freeRow);
}

// ---- The scene

void TPCtlRewardPanel::doOwnInit(int step, bool freeRow) {
    _step = step;
    _freeRow = freeRow;
    listen();
    setVariables();
    play("本地初始化");
    if (_icon) _icon->doOwnInit(step, freeRow);
}

void TPCtlRewardPanel::setVariables() {
    set("P-tState", _runtime->saved().describeStep(_step));
    set("P-tIsClaimed", isClaimed() ? "claimed" : "notClaimed");
}

void TPCtlRewardPanel::showState() {
    setVariables();
    play("刷新");
}

void TPCtlRewardPanel::unlock() {
    if (!isClaimed()) play("变成可claim状态");
}

void TPCtlRewardPanel::hear(const QuiverNotifyData& told) {
    if (told.name == "claim" || told.name == "点击claim") claimReward();
    if (told.name == "绑定按钮" && _runtime->tableTip)
        _runtime->tableTip->addItemClickable(dynamic_cast<Control*>(told.node), [this] { return onTap(); });
    if (told.name == "绑定奖励区域")
        _icon = RefPtr<TPCtlRewardItem>::adopt(
            TPCtlRewardItem::create(told.manager, &_runtime->pass(), &_runtime->saved()));
    if (told.name == "绑定上飞节点") _flyUpNode = told.node;
    if (told.name == "绑定提示节点") _tipAnchor = told.node;
}

// ---- A tap

CtlTip* TPCtlRewardPanel::onTap() {
    if (!isReached() || isClaimed()) return showTip();
    claimReward();
    return nullptr;
}

CtlTip* TPCtlRewardPanel::showTip() {
    if (!_tipAnchor) return nullptr;
    const TPConf& pass = _runtime->pass();
    const RewardList inBox = isClaimed() ? RewardList() : pass.getStepParamsAt(_step, _freeRow).rewardContent;
    return CtlTip::showBubble(pass.withPictures(inBox), pass.getTip(_freeRow, !isReached(), true), _tipAnchor.get(),
                              _freeRow ? TipPos::Right : TipPos::Left);
}

void TPCtlRewardPanel::claimReward() {
    const auto* page = static_cast<TPCtlDetailPage*>(_runtime->detailPage);
    if (!page || !page->settled || isClaimed()) return;
    const RewardList rewards = _runtime->pass().getStepParamsAt(_step, _freeRow).contents();
    _runtime->giveSilently(rewards);
    _runtime->saved().rewardClaimed(_step, _freeRow);

    setVariables();
    play("claim");
    for (size_t i = 0; _flyUpNode && i < rewards.size(); ++i)
        after(0.4f * float(i), _flyUpNode.get(), guarded(this, [this, name = rewards[i].first] { flyUp(name); }));
}

void TPCtlRewardPanel::flyUp(const std::string& reward) const {
    Node* scene = Director::get().getRunningScene();
    SceneHandle(addFlier("tp_奖励上飞", scene, _flyUpNode->getPositionIn(scene), 1'000'000, "播放完成"))
        .set("P-tPng", _runtime->conf->getRewardResPng(reward))
        .set("P-tPngPlist", _runtime->conf->getRewardResPlist(reward))
        .play("初始化");
}

}  // namespace actlib
