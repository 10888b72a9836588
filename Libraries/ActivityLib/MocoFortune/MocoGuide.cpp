#include "ActivityLib/MocoFortune/MocoCtlDetailPage.h"
#include "ActivityLib/StepGames/StepRewardListPage.h"

namespace actlib {

// The guide shows the spin button (0), the reels (1), the bar (2), a word on the list (3), the tokens (4) and the
// stake. It borrows the first two from the page.

namespace {

constexpr engine::Vec2 RollButtonPlace{120, 100};

}  // namespace

void MocoCtlDetailPage::newUserGuide() {
    if (!openGuide([this](const QuiverNotifyData& told) { hearGuide(told); })) return;
    guide().set("P-cntDogCoin", game().tokens());
    showGuideStep();
}

void MocoCtlDetailPage::updateGuideStep() {
    if (!isNewUser()) return;
    if (_guideStep == 0) returnRollButton();
    if (_guideStep == 1) moveNode(_rollBarNode.get(), _guideRollBarParent.get());
    ++_guideStep;
    showGuideStep();
}

void MocoCtlDetailPage::hearGuide(const QuiverNotifyData& told) {
    if (told.name == "绑定滚动按钮父节点" && _rollButtonRoot) {
        _guideRollButtonParent = _rollButtonRoot->getParent();
        moveNode(_rollButtonRoot.get(), told.node);
        _rollButtonRoot->setPosition(RollButtonPlace);
    } else if (told.name == "绑定滚动栏父节点" && _rollBarNode) {
        _guideRollBarParent = _rollBarNode->getParent();
        moveNode(_rollBarNode.get(), told.node);
    } else if (told.name == "点击全屏继续按钮") {
        payGuidedSpin();
    } else if (told.name == "点击全屏屏蔽按钮") {
        if (_guideStep == 1) return afterSpin();  // what the guide has borrowed comes back with the next step
        if (_guideStep == 3 || _guideStep >= 5) updateGuideStep();
    } else if (told.name == "点击进度条按钮") {
        if (_guideStep != 2) return;  // a second finger
        MocoRewardListPage::create(runtime);
        updateGuideStep();
    } else if (told.name == "点击代币栏按钮") {
        updateGuideStep();
    } else if (told.name == "点击倍数按钮") {
        endGuide();
        onClickTimesBtn();
    }
}

void MocoCtlDetailPage::returnRollButton() {
    if (!_rollButtonRoot || !_guideRollButtonParent) return;
    moveNode(_rollButtonRoot.get(), _guideRollButtonParent.get());
    _rollButtonRoot->setPosition(RollButtonPlace);
}

void MocoCtlDetailPage::payGuidedSpin() {
    if (_guideStep != 1 || _state != State::Stopped) return;
    moveNode(_rollBarNode.get(), _guideRollBarParent.get());
    guide().play("隐藏自己");
    afterSpin();
}

}  // namespace actlib
