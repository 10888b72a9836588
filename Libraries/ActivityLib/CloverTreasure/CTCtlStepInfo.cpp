#include "ActivityLib/CloverTreasure/CTCtlStepInfo.h"

#include "ActivityLib/Base/pages/RowList.h"
#include "engine/widgets/Control.h"

namespace actlib {

using namespace engine;

CTCtlStepInfo* CTCtlStepInfo::create(CTTreasureConf* conf, CTUserData* userData) {
    auto* card = new CTCtlStepInfo;
    card->init(conf, userData);
    return card;
}

bool CTCtlStepInfo::init(CTTreasureConf* conf, CTUserData* userData) {
    _conf = conf;
    _userData = userData;
    return true;
}

void CTCtlStepInfo::setStepIdx(int step, bool topCard) {
    _step = step;
    _topCard = topCard;
    setName("step_" + std::to_string(step));
}

void CTCtlStepInfo::onEnter() {
    Node::onEnter();
    if (_layer) return;
    _layer = Page::createQuiverLayer(_conf->getStepInfoPageResName());
    addChild(_layer);
    _layer->registerOnNotify(guarded(this, [this](const QuiverNotifyData& told) { onNotifyDevelopment(told); }));
    _layer->runBehaviacWhitFunName("初始化");
    cascadeBelow(_layer);
    showState();
}

void CTCtlStepInfo::showState() {
    const int current = _userData->getStepIndex();
    const bool finished = _userData->hasCompleted(_step, _conf->getCount(_step));
    _layer->setCoderDataVar("P-tPosition", _step == 1 ? "0" : _topCard ? "2" : "1");
    _layer->setCoderDataVar("P-tFinished", oneOrZero(finished));
    _layer->setCoderDataVar("P-tIsNow", oneOrZero(!finished && _step == current));
    _layer->setCoderDataVar("P-tStepIdx", std::to_string(_step));
    if (_cardManager) _cardManager->setCoderDataVar("P-tLocked", oneOrZero(current < _step));
    _layer->runBehaviacWhitFunName("刷新");
}

void CTCtlStepInfo::onNotifyDevelopment(const QuiverNotifyData& told) {
    if (told.name == "绑定奖励") {
        _reward = RefPtr<CTCtlRewardItem>::adopt(CTCtlRewardItem::create(told.manager, _conf.get(), _userData.get()));
        _reward->setStepIdx(_step);
        _reward->doOwnInit();
    } else if (told.name == "绑定card") {
        _cardManager = told.manager;
    } else if (told.name == "绑定按钮" && tips) {
        tips->addItemClickable(dynamic_cast<Control*>(told.node),
                               [this, button = told.node] { return showTip(button); });
    }
}

CtlTip* CTCtlStepInfo::showTip(const Node* button) const {
    if (_step < _userData->getStepIndex()) return nullptr;
    return CtlTip::showStepBubble(_conf->withPictures(_conf->getStepParams(_step).content), _conf->getTip(), button);
}

}  // namespace actlib
