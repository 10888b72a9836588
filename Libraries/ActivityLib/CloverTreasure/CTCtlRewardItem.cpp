#include "ActivityLib/CloverTreasure/CTCtlRewardItem.h"

namespace actlib {

CTCtlRewardItem* CTCtlRewardItem::create(drovik::QuiverVornManager* manager, CTTreasureConf* conf,
                                         CTUserData* userData) {
    auto* item = new CTCtlRewardItem;
    item->init(manager, conf, userData);
    return item;
}

bool CTCtlRewardItem::init(drovik::QuiverVornManager* manager, CTTreasureConf* conf, CTUserData* userData) {
    _manager = manager;
    _conf = _trail = conf;
    _userData = userData;
    return true;
}

void CTCtlRewardItem::doOwnInit() {
    listen();
    play("本地初始化");
    refresh();
}

void CTCtlRewardItem::refreshVars(bool entering) {
    const StepParams step = _trail->getStepParams(_step);
    _reward = step.item();
    _finished = !entering && _userData->hasCompleted(_step, step.cnt);
    CtlRewardItem::refreshVars();
}

void CTCtlRewardItem::refresh() {
    refreshVars(false);
    play(std::exchange(_isOut, false) ? "出现" : "刷新");
}

void CTCtlRewardItem::goOut(Continuation done) {
    _isOut = true;
    CtlRewardItem::goOut(std::move(done));
}

void CTCtlRewardItem::goIn() {
    _isOut = false;
    refreshVars(true);
    play("出现");
}

}  // namespace actlib
