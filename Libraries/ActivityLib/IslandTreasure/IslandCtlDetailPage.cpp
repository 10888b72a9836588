#include "ActivityLib/IslandTreasure/IslandCtlDetailPage.h"

#include "ActivityLib/Base/pages/Pages.h"
#include "ActivityLib/IslandTreasure/IslandCtlRuntime.h"
#include "engine/nodes/Scene.h"
#include "engine/stage/Director.h"
#include "vorn_utils/QCore/scenes/QCoreLayer.h"

namespace actlib {

using namespace engine;

namespace {

std::string slideJob(size_t place) {
    return "SCH_moveToFrontNode" + std::to_string(place);
}

}  // namespace

void IslandCtlDetailPage::onNotifyDevelopment(const QuiverNotifyData& told) {
    ALBaseDetailPage::onNotifyDevelopment(told);
    if (told.name.starts_with("绑定ndPanel")) {
        addPlace(told.node);
    } else if (told.name == "点击空白区域" && !_moving) {
        hideBoxTip();
    } else if (told.name == "点击关闭按钮" && !_moving && beginClosing()) {
        if (layer->runBehaviacWhitFunName("退出").empty()) closed();
    } else if (told.name == "开始退出") {
        hideBoxTip();
        hideScreenTip();
        for (size_t place = 1; place < _panels.size(); ++place) layer->unschedule(slideJob(place));
    } else if (told.name == "退出完成") {
        closed();
    }
}

// ---- The chain

void IslandCtlDetailPage::addPlace(Node* place) {
    if (!place) return;
    _firstStep = static_cast<IslandCtlRuntime*>(runtime)->saved().getCurrentStep();
    _places.push_back(place);
    _panels.push_back(makePanel(_places.size() - 1));
}

RefPtr<IslandCtlRewardPanel> IslandCtlDetailPage::makePanel(size_t place) const {
    return RefPtr<IslandCtlRewardPanel>::adopt(
        IslandCtlRewardPanel::create(_places[place], _firstStep + int(place), runtime));
}

void IslandCtlDetailPage::changdeCurrentStep() {
    _moving = true;
    const size_t last = _panels.size() - 1;
    if (last == 0) return generateNewPanel();
    for (size_t place = 1; place <= last; ++place) {
        const auto slide = [=, this](float) {
            _panels[place]->moveToFrontNode(_places[place - 1], int(place), int(last));
            _panels[place - 1] = _panels[place];
        };
        layer->scheduleOnce(guarded(this, slide), slideJob(place), 0.1f * float(place));
    }
}

void IslandCtlDetailPage::generateNewPanel() {
    ++_firstStep;
    _panels.back() = makePanel(_places.size() - 1);
    _moving = false;
}

// ---- Tips

void IslandCtlDetailPage::hideBoxTip() {
    for (const auto& panel : _panels) panel->hideTip();
}

void IslandCtlDetailPage::showScreenTip(int step) {
    hideScreenTip();
    auto* tip = readScene(static_cast<IslandCtlRuntime*>(runtime)->chain().getTipsPage());
    if (!tip) return;
    _screenTip = tip;
    Director::get().getRunningScene()->addChild(tip);
    const auto remove = [tip](float) { tip->removeFromParent(); };
    tip->playAnim("文本提示_解锁提示位置" + std::to_string((step - _firstStep + 2) / 2), remove, "SCH_screenTip");
}

void IslandCtlDetailPage::hideScreenTip() {
    if (const auto tip = std::exchange(_screenTip, nullptr)) tip->removeFromParent();
}

}  // namespace actlib
