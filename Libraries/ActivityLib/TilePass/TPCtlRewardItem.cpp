#include "ActivityLib/TilePass/TPCtlRewardItem.h"

namespace actlib {

TPCtlRewardItem* TPCtlRewardItem::create(drovik::QuiverVornManager* manager, TPConf* conf, TPUserData* userData) {
    auto* item = new TPCtlRewardItem;
    item->init(manager, conf, userData);
    return item;
}

void TPCtlRewardItem::init(drovik::QuiverVornManager* manager, TPConf* conf, TPUserData*) {
    _manager = manager;
    _conf = conf;
}

void TPCtlRewardItem::doOwnInit(int step, bool freeRow) {
    const StepParams4TP params = _conf->getStepParamsAt(step, freeRow);
    const bool isTime = params.rewardCnt.find_first_of("hm") != std::string::npos;
    listen();
    set("P-tStyle", params.rewardStyle);
    set("P-tCntReward", isTime ? params.rewardCnt : "X" + params.rewardCnt);
    set("P-tPlist", _conf->getRewardResPlist(params.reward));
    set("P-tResPng", _conf->getRewardResPng(params.reward));
    play("本地初始化");
}

}  // namespace actlib
