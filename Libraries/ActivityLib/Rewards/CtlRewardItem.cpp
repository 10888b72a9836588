/*
 * Fills a reward's scene with variables and plays its named functions. The scene answers through
 * hear: it hands over the manager of the nested amount scene, and it tells when the vanishing
 * animation has ended. doOwnInit has to come first, as it brings the configuration that
 * refreshVars needs.
 */
#include "ActivityLib/Rewards/CtlRewardItem.h"

#include "ActivityLib/Base/ALBaseRuntime.h"
#include "ActivityLib/Rewards/Amounts.h"

namespace actlib {

using drovik::QuiverVornManager;

CtlRewardItem* CtlRewardItem::create(QuiverVornManager* manager) {
    auto* item = new CtlRewardItem;
    item->_manager = manager;
    return item;
}

CtlRewardItem* CtlRewardItem::showIn(QuiverVornManager* manager, ALBaseRuntime* runtime, const ALRewardItem& reward) {
    // Takes over the reference from create. After the return the root node's attachment is what
    // keeps the item, so the caller gets a pointer it doesn't own.
    const auto item = engine::RefPtr<CtlRewardItem>::adopt(create(manager));
    manager->getRootNode()->setAttachment(item.get());
    item->doOwnInit(runtime, reward);
    return item.get();
}

void CtlRewardItem::setVariables(QuiverVornManager& manager, QuiverVornManager* numberManager, const ALBaseConf& conf,
                                 const ALRewardItem& reward, bool finished) {
    manager.setCoderDataVar("P-tFinished", oneOrZero(finished));
    manager.setCoderDataVar("P-tType", reward.style == "box" ? "3" : reward.style == "coin" ? "2" : "1");
    manager.setCoderDataVar("P-tPlist", conf.getRewardResPlist(reward.name));
    manager.setCoderDataVar("P-tResPng", conf.getRewardResPng(reward.name));
    if (!numberManager) return;
    // Coins never count as time. "20" is shown as "x20", while "1h" stays "1h".
    const bool isTime = reward.name != "coin" && isDuration(reward.count);
    numberManager->setCoderDataVar("P-tType", isTime ? "2" : "1");
    numberManager->setCoderDataVar("P-tNumStr", isTime ? reward.count : "x" + reward.count);
}

void CtlRewardItem::doOwnInit(ALBaseRuntime* runtime, const ALRewardItem& reward) {
    _reward = reward;
    _conf = runtime->conf;
    // Listening starts before the first play, so that the amount's manager is heard if the scene
    // tells of it during that call.
    listen();
    play("本地初始化");
    refreshVars();
    play("刷新");
}

void CtlRewardItem::refreshVars() {
    if (_manager && _conf) setVariables(*_manager.get(), _numberManager.get(), *_conf, _reward, _finished);
}

void CtlRewardItem::goIn() {
    refreshVars();
    play("出现");
}

void CtlRewardItem::goOut(Continuation done) {
    // Stored before playing, so that an end told during play finds it. If nothing can be played,
    // no end will be told, and the callback runs at once.
    _goOutCallback = std::move(done);
    if (!play("消失")) runOnce(_goOutCallback);
}

void CtlRewardItem::hear(const QuiverNotifyData& told) {
    if (told.name == "绑定数字提示") _numberManager = told.manager;
    if (told.name == "消失动画播放完成") runOnce(_goOutCallback);
}

}  // namespace actlib
