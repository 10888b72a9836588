#include "ActivityLib/MocoFortune/MocoCtlDetailPage.h"

#include "base/Log.h"
#include "base/Numbers.h"
#include "engine/widgets/Control.h"
#include "vorn_utils/QCore/scenes/NodeHelpers.h"

namespace actlib {

using namespace engine;

void MocoCtlDetailPage::initQuiverVars() {
    _bar.init(&machine(), layer.get());
    _flights.init(&conf(), layer.get());
    if (isNewUser()) {
        const int gift = conf().number("global", "defaultCoinNum");
        data().someResourcesGot(gift);
        runtime->report(stat::Collected, gift);
    }
    scene().set("P-resGot", game().tokens());
    _stage = data().getRewardTimesStage();
}

void MocoCtlDetailPage::doAfterDisplayed() {
    if (_rollManagers.empty()) return closeFor("reels");
    if (game().areAllStepsDone())
        scene().play("浮层结算界面");
    else if (isNewUser())
        newUserGuide();
    timesButton().play("刷新");
    rollButton().play("刷新");
    later("SCH_newUserGuideInput", 0.6f, [this] {
        if (!_bar.isFull()) return endSpin();
        collectBonesAndUpdateProgress(data().getCurBoneCnt() - _bar.shown(), false);
    });
}

// ---- What the scene tells

void MocoCtlDetailPage::onNotifyDevelopment(const QuiverNotifyData& told) {
    StepsDetailPage::onNotifyDevelopment(told);
    _bar.onNotifyDevelopment(told);
    react(reactions(), *this, told);
}

const Reactions<MocoCtlDetailPage>& MocoCtlDetailPage::reactions() {
    // clang-format off
    static const Reactions<MocoCtlDetailPage> table = {
        {"绑定滚动节点", [](auto& page, auto& told) { page._rollManagers.push_back(told.manager); }},
        {"png", [](auto& page, auto& told) {
            const auto reel = size_t(base::leadingInteger(told.param));
            if (reel < page._reelSprites.size()) page._reelSprites[reel].push_back(told.node);
        }},
        {"绑定滚动栏节点", [](auto& page, auto& told) { page._rollBarNode = told.node; }},
        {"绑定老虎机收集物节点", [](auto& page, auto& told) { page._collectibleNodes.push_back(told.node); }},
        {"绑定动画收集物数量", [](auto& page, auto& told) { page._collectCountManagers.push_back(told.manager); }},
        {"绑定骨头位置", [](auto& page, auto& told) { page._bonePosNode = told.node; }},
        {"滚动完成", [](auto& page, auto&) { page.reelsStopped(); }},

        {"绑定滚动按钮", [](auto& page, auto& told) { page._rollButton = told.manager; page.rollButton().play("刷新"); }},
        {"绑定滚动按钮总节点", [](auto& page, auto& told) { page._rollButtonRoot = told.node; }},
        {"绑定spinBtn", [](auto& page, auto& told) {
            page._spinBtn = told.node;
            page.bindButton(told.node, &MocoCtlDetailPage::onTouchBegan);
        }},
        {"绑定freeBtn", [](auto& page, auto& told) { page.bindButton(told.node, &MocoCtlDetailPage::onFreeTouchBegan); }},
        {"自动状态", [](auto& page, auto&) { page.isNewUser() ? page.stopAutoSpin() : void(page._autoSpin = true); }},
        {"停止自动", [](auto& page, auto&) { page.stopAutoSpin(); }},
        {"转为免费按钮完成", [](auto& page, auto&) { page._freeSwitching = false; }},

        {"绑定倍数按钮", [](auto& page, auto& told) { page._timesButton = told.manager; page.timesButton().play("刷新"); }},
        {"绑定倍数栏", [](auto& page, auto& told) { page._timesBar = told.manager; }},
        {"点击倍数按钮", [](auto& page, auto&) { if (!page.isNewUser()) page.onClickTimesBtn(); }},

        {"绑定游戏代币栏", [](auto& page, auto& told) { page._coinBar = told.manager; page.showTokens(); }},
        {"绑定代币栏弹框", [](auto& page, auto& told) { page._coinBarPopup = told.manager; }},
        {"绑定代币动画终点", [](auto& page, auto& told) { page._coinAnimEnd = told.node; }},
        {"点击代币栏按钮", [](auto& page, auto&) { if (!page.isNewUser()) page.toggleCoinBarPopup(); }},

        {"绑定全屏大奖反馈", [](auto& page, auto& told) { page._bigRewardFeedback = told.manager; }},
        {"绑定免费次数反馈", [](auto& page, auto& told) { page._freeFeedback = told.manager; page._freeFeedbackNode = told.node; }},
        {"绑定背景图", [](auto& page, auto& told) {
            if (told.node) vornutils::smartScaleHeight(told.node, page.runtime->delegate->getDesignResolutionSize(), {});
        }},
        {"点击空白区域", [](auto& page, auto&) { page.hideTip(); }},
    };
    // clang-format on
    return table;
}

// ---- The spin button

void MocoCtlDetailPage::bindButton(Node* node, void (MocoCtlDetailPage::*handler)(Ref*, int)) {
    const auto touched = [this, handler](Ref* sender, int event) { (this->*handler)(sender, event); };
    if (auto* button = dynamic_cast<Control*>(node))
        button->addTarget(this, guarded(this, touched), TouchDown | TouchUpInside | TouchUpOutside | TouchCancel);
}

bool MocoCtlDetailPage::feelsFinger(const Ref* button) const {
    return !_freeSwitching && dynamic_cast<const Control*>(button);
}

const SceneHandle& MocoCtlDetailPage::rollButton() const {
    return _rollButton.set("P-免费", data().getFreeCnt() > 0).set("P-免费次数", data().getFreeCnt());
}

void MocoCtlDetailPage::onTouchBegan(Ref* button, int event) {
    if (!feelsFinger(button)) return;
    _rollButton.set("P-免费", 0);
    if (event != TouchDown) {
        if (!_autoSpin) _rollButton.play("动画抬起");
        return;
    }
    hideTip();
    if (!userCanInput() || !startSpin("normal")) return void(_rollButton.play("动画按下"));
    _rollButton.play("动画自动");
    if (!isGuideAt(0)) return;
    returnRollButton();
    guide().play("隐藏自己");
}

void MocoCtlDetailPage::onFreeTouchBegan(Ref* button, int event) {
    if (!feelsFinger(button)) return;
    if (event == TouchDown) {
        hideTip();
        const bool spins = userCanInput() && startSpin("free");
        rollButton().set("P-免费", 1).play(spins ? "动画自动" : "动画按下");
        if (spins) _rollButton.play("刷新免费次数");
    } else if (!_autoSpin || data().getFreeCnt() <= 0) {
        stopAutoSpin();
        _rollButton.play("刷新免费次数");
    }
}

void MocoCtlDetailPage::stopAutoSpin() {
    _autoSpin = false;
    rollButton().play("动画抬起");
}

// ---- The stake, and tips

void MocoCtlDetailPage::onClickTimesBtn() {
    hideTip();
    if (!userCanInput() || _autoSpin || data().getFreeCnt() > 0) {
        timesButton().play("播放动画不变");
        if (!userCanInput()) return;
        base::log::debug("events", "[moco]%s",
                         _autoSpin ? "自动的时候不能切换倍数，点按钮等于按停止" : "免费的时候不能切换倍数");
        if (_autoSpin) stopAutoSpin();
        return;
    }
    _timesBar.set("P-当前倍数档", _stage).play("显示倍数栏");
    _stage = _stage % MocoConf::Stages + 1;
    timesButton().play("播放动画");
    _timesBar.set("P-当前倍数档", _stage).play("播放动画");
    data().setRewardTimesStage(_stage);
}

void MocoCtlDetailPage::toggleCoinBarPopup() {
    _coinBarPopupShown = !_coinBarPopupShown;
    _coinBarPopup.set("P-当前倍数", data().getCurrentMagRatio()).play(_coinBarPopupShown ? "播放时间线" : "隐藏");
}

void MocoCtlDetailPage::showTip(const std::string& name) {
    if (!_tipsLayer) _tipsLayer = addScene("tipsPage", 0);
    if (!_tipsLayer) return;
    _tipsLayer->setVisible(true);
    SceneHandle(_tipsLayer.get()).set("P-TipName", name).play("播放Tip");
}

void MocoCtlDetailPage::hideTip() {
    if (_tipsLayer) _tipsLayer->setVisible(false);
    _coinBarPopup.play("隐藏");
    scene().play("隐藏弹窗");
}

// ---- Leaving

void MocoCtlDetailPage::leave(Exit exit) {
    showClaimPopup(nullptr, exit == Exit::WithSettlement, exit == Exit::RoundEnds);
}

void MocoCtlDetailPage::showClaimPopup(Continuation done, bool settle, bool end) {
    const RewardList pendingRewards = data().getRewardData().content;
    if (!pendingRewards.empty()) return machine().showClaimPopup(pendingRewards, std::move(done), settle, end);
    run(done);
    if (end) game().finishRound();
}

}  // namespace actlib
