#include "ActivityLib/CloverTreasure/CTCtlRewardItem.h"

#include "ActivityLib/Rewards/CtlRewardItem.h"

namespace actlib {

CTCtlRewardItem* CTCtlRewardItem::create(drovik::QuiverVornManager* manager, CTTreasureConf* conf,
                                         CTUserData* userData) {
    auto* item = new CTCtlRewardItem;
    item->init(manager, conf, userData);
    return item;
}

bool CTCtlRewardItem::init(drovik::QuiverVornManager* manager, CTTreasureConf* conf, CTUserData* userData) {
    _manager = manager;
    _conf = conf;
    _userData = userData;
    return true;
}

void CTCtlRewardItem::doOwnInit() {
    listen();
    play("本地初始化");
    refresh();
}

void CTCtlRewardItem::refreshVars(bool entering) {
    if (!_manager) return;
    const StepParams step = _conf->getStepParams(_step);
    CtlRewardItem::setVariables(*_manager.get(), _numberManager.get(), *_conf, step.item(),
                                !entering && _userData->hasCompleted(_step, step.cnt));
}

void CTCtlRewardItem::refresh() {
    refreshVars(false);
    play(std::exchange(_isOut, false) ? "出现" : "刷新");
}

void CTCtlRewardItem::goOut(Continuation done) {
    _isOut = true;
    _afterDisappear = std::move(done);
    if (!play("消失")) runOnce(_afterDisappear);
}

void CTCtlRewardItem::goIn() {
    _isOut = false;
    refreshVars(true);
    play("出现");
}

void CTCtlRewardItem::hear(const QuiverNotifyData& told) {
    if (told.name == "绑定数字提示") _numberManager = told.manager;
    if (told.name == "消失动画播放完成") runOnce(_afterDisappear);
}

}  // namespace actlib
