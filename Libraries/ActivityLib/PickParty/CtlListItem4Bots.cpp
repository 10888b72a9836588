#include "ActivityLib/PickParty/CtlListItem4Bots.h"

#include "ActivityLib/Base/ALBaseRuntime.h"
#include "ActivityLib/Base/pages/RowList.h"
#include "engine/widgets/Control.h"

namespace actlib {

using namespace engine;

std::string shortName(const std::string& name) {
    size_t end = std::min<size_t>(name.size(), 10);
    while (end > 0 && (name[end] & 0xC0) == 0x80) --end;
    return name.substr(0, end);
}

CtlListItem4Bots* CtlListItem4Bots::create(ALBaseRuntime* runtime, const ALBotData& player, int place,
                                           CtlTableViewTip* tips) {
    auto* row = engine::create<CtlListItem4Bots>();
    row->_runtime = runtime;
    row->_player = player;
    row->_place = place;
    row->_tips = tips;
    row->setName(player.isMe ? "own_row" : "row");
    return row;
}

void CtlListItem4Bots::onEnter() {
    Node::onEnter();
    if (std::exchange(_built, true)) return;
    Page* scene = addPart(_runtime->conf->getRes4ListItem(), this,
                          [this](const QuiverNotifyData& told) { onNotifyDevelopment(told); });
    if (!scene) return;
    scene->setCascadeOpacityEnabled(true);
    scene->setCascadeColorEnabled(true);
    setVariables(*scene);
    scene->runBehaviacWhitFunName("初始化");
}

void CtlListItem4Bots::setVariables(Page& scene) const {
    const ALBaseConf& conf = *_runtime->conf;
    ALBaseDelegate& game = *_runtime->delegate;
    const std::string reward = conf.getRewardItemForRank(_place).name;
    scene.setCoderDataVar("P-玩家姓名", shortName(_player.name));
    scene.setCoderDataVar("P-名次", std::to_string(_place));
    scene.setCoderDataVar("P-数量", std::to_string(_player.score));
    scene.setCoderDataVar("P-显示奖品", yesOrNo(!reward.empty()));
    scene.setCoderDataVar("P-是当前玩家", yesOrNo(_player.isMe));
    scene.setCoderDataVar("P-头像尺寸", _player.isMe ? std::to_string(game.getUserPictureSize()) : "229");
    scene.setCoderDataVar("P-头像png", game.getPictureName(_player.pictureId));
    scene.setCoderDataVar("P-头像plist", game.getPicturesPlist(0));
    if (reward.empty()) return;
    scene.setCoderDataVar("P-宝箱png", conf.getRewardResPng(reward));
    scene.setCoderDataVar("P-宝箱plist", conf.getRewardResPlist(reward));
}

void CtlListItem4Bots::onNotifyDevelopment(const QuiverNotifyData& told) {
    auto* button = dynamic_cast<Control*>(told.node);
    if (told.name == "绑定奖品节点" && button && _tips)
        _tips->addItemClickable(button, [this, button] { return showRewardTip(button); });
}

CtlTip* CtlListItem4Bots::showRewardTip(Node* button) const {
    const RewardList content = _runtime->conf->getRewardItemForRank(_place).content;
    if (content.empty()) return nullptr;
    return CtlTip::showBubble(_runtime->conf->withPictures(content), "", button, TipPos::Left);
}

}  // namespace actlib
