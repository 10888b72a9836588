#include "ActivityLib/IslandTreasure/IslandCtlRewardPanel.h"

#include "ActivityLib/Base/pages/RowList.h"
#include "ActivityLib/IslandTreasure/IslandCtlDetailPage.h"
#include "ActivityLib/IslandTreasure/IslandCtlRuntime.h"
#include "base/Numbers.h"
#include "engine/actions/Changes.h"
#include "engine/nodes/Scene.h"
#include "engine/pictures/SpriteFrameCache.h"
#include "engine/sprites/Sprite.h"
#include "engine/stage/Director.h"
#include "vorn_utils/QCore/scenes/NodeHelpers.h"

namespace actlib {

using namespace engine;

namespace {

/// The slots of the claim's scene count from 1.
void fillSlot(const QuiverNotifyData& told, const std::vector<RewardItem>& items) {
    for (size_t i = 0; i < items.size(); ++i) {
        const std::string slot = std::to_string(i + 1);
        if (told.name == "绑定数字" + slot) showText(told.node, items[i].count);
        auto* sprite = told.name == "绑定图片" + slot ? dynamic_cast<Sprite*>(told.node) : nullptr;
        SpriteFrame* frame = sprite ? SpriteFrameCache::get().getFrame(items[i].png) : nullptr;
        if (frame) sprite->setSpriteFrame(frame);
    }
}

}  // namespace

IslandCtlRewardPanel* IslandCtlRewardPanel::create(Node* place, int step, ALBaseRuntime* runtime) {
    auto* panel = new IslandCtlRewardPanel;
    panel->init(place, step, runtime);
    return panel;
}

void IslandCtlRewardPanel::init(Node* place, int step, ALBaseRuntime* runtime) {
    _step = step;
    _runtime = static_cast<IslandCtlRuntime*>(runtime);
    const IslandConf& chain = _runtime->chain();
    const int index = chain.indexOf(step);
    _rewards = chain.paraseRewardItemAt(index);
    _costText = chain.getRewardCost(index);

    _layer = Page::createQuiverLayer(chain.getRewardPanel(index));
    _layer->setName("step_" + std::to_string(step));
    _layer->setAttachment(this);
    _layer->registerOnNotify(guarded(this, [this](const QuiverNotifyData& told) { _onNotifyDevelopment(told); }));
    place->addChild(_layer.get());
    cascadeBelow(_layer.get());
    doOwnInit(step, false);
}

void IslandCtlRewardPanel::doOwnInit(int, bool) {
    _layer->setCoderDataVar("P-已解锁", oneOrZero(_step == _runtime->saved().getCurrentStep()));
    _layer->setCoderDataVar("P-rewardCnt", std::to_string(_rewards.size()));
    _layer->setCoderDataVar("P-isBox", oneOrZero(!_rewards.empty() && !_rewards[0].content.empty()));
    _layer->runBehaviacWhitFunName("初始化");
}

IslandCtlDetailPage* IslandCtlRewardPanel::page() const {
    return static_cast<IslandCtlDetailPage*>(_runtime->detailPage);
}

// ---- What its scene tells

void IslandCtlRewardPanel::_onNotifyDevelopment(const QuiverNotifyData& told) {
    if (!page()) return;
    if (told.name == "绑定奖励") {
        bindReward(told);
    } else if (told.name == "绑定lbCost" || told.name == "绑定lbCostUnlock") {
        showText(told.node, _costText);
    } else if (told.name == "确认领取") {
        claimReward();
    } else if (told.name == "开始退出") {
        page()->hideBoxTip();
        page()->changdeCurrentStep();
    } else if (told.name == "退出完成") {
        removeSoon(_layer.get());
    } else if (!page()->getIsMoving()) {
        onTap(told);
    }
}

void IslandCtlRewardPanel::bindReward(const QuiverNotifyData& told) {
    const size_t index = size_t(base::leadingInteger(told.param)) - 1;
    if (index < _rewards.size()) CtlRewardItem::showIn(told.manager, _runtime, _rewards[index]);
}

void IslandCtlRewardPanel::onTap(const QuiverNotifyData& told) {
    if (told.name == "点击领取") {
        page()->setIsMoving(true);
        page()->hideBoxTip();
        if (_layer->runBehaviacWhitFunName("确认领取").empty()) page()->setIsMoving(false);
    } else if (told.name == "点击详情按钮") {
        _tipAnchor = told.node;
        showTip();
    } else if (told.name == "播放全屏提示") {
        _layer->runBehaviacWhitFunName("锁定反馈");
        page()->hideBoxTip();
        page()->showScreenTip(_step);
    }
}

// ---- The claim

void IslandCtlRewardPanel::claimReward() {
    if (_step != _runtime->saved().getCurrentStep()) return;
    RewardList items;
    for (const ALRewardItem& reward : _rewards) std::ranges::copy(reward.contents(), std::back_inserter(items));
    _runtime->giveSilently(items);
    _runtime->saved().setCurrentStep(_step + 1);
    showClaim(items);
}

void IslandCtlRewardPanel::showClaim(const RewardList& items) const {
    Node* scene = Director::get().getRunningScene();
    Page* claim = addPart(_runtime->chain().getClaimRewardPanel(), scene);
    if (!claim) return;
    claim->setLocalZOrder(1'000'000);
    claim->setPosition(_layer->getPositionIn(scene) + Vec2(items.size() > 1 ? -145 : -100, 20));
    claim->setCoderDataVar("P-rewardCnt", std::to_string(items.size()));
    claim->registerOnNotify([claim, shown = _runtime->conf->withPictures(items)](const QuiverNotifyData& told) {
        fillSlot(told, shown);
        if (told.name == "播放完成") removeSoon(claim);
    });
    claim->runBehaviacWhitFunName("初始化");
    claim->runBehaviacWhitFunName("播放时间线");
}

void IslandCtlRewardPanel::moveToFrontNode(Node* place, int index, int lastIndex) {
    constexpr float Seconds = 0.2f;
    vornutils::changeNodeParent(_layer.get(), place);
    _layer->runAction(MoveTo::create(Seconds, {0, 0}));
    after(Seconds, _layer.get(), guarded(this, [=, this] {
              if (index == 1) _layer->runBehaviacWhitFunName("解锁");
              if (index == lastIndex && page()) page()->generateNewPanel();
          }));
}

// ---- The box's tip

CtlTip* IslandCtlRewardPanel::showTip() {
    if (_tip || !_tipAnchor) {
        hideTip();
        return nullptr;
    }
    Node* sea = _layer->getParent()->getParent();
    const RewardList inBox = _rewards.empty() ? RewardList() : _rewards[0].content;
    _tip = CtlTip::showBubble(_runtime->conf->withPictures(inBox), "", _tipAnchor.get(), TipPos::FarLeft, 0, sea);
    return _tip.get();
}

void IslandCtlRewardPanel::hideTip() {
    if (const auto tip = std::exchange(_tip, nullptr)) tip->disappear(false);
}

}  // namespace actlib
