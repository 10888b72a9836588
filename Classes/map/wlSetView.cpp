#include "map/wlSetView.h"

#include <unordered_map>

#include "base/Texts.h"
#include "component_framework/CompoQuiver.h"
#include "config/GameConf.h"
#include "config/VornABTest.h"
#include "drovik/script/QuiverVornManager.h"
#include "hollix_sdk/HolliXClass/bridge/HollixPlatform.h"
#include "hollix_sdk/HolliXClass/entry/HollixSdk.h"
#include "hollix_sdk/HolliXClass/player/HollixFile.h"
#include "map/Feedback.h"
#include "map/MapUIController.h"
#include "sound/VornWise.h"

namespace {

using feedback::click;
using feedback::vibrate;

using Switch = VornWise::Switch;

const char* stateOf(bool on) {
    return on ? "开启" : "关闭";
}

void writeToSupport() {
    const std::string body = "\n\n\n\n\n\n" + HollixFile::getInstance()->getDeviceId();
    HollixPlatform::getInstance()->sendMail(GameConf::getInstance()->getSupportMail(), "Feedback", body);
}

using Action = void (*)(wlSetView& popup);

/// What the popup does when its scene tells something. A switch that goes on is heard or felt at once.
const std::unordered_map<std::string, Action> actions = {
    {"音乐被关闭",
     [](wlSetView&) {
         click();
         VornWise::setEnabled(Switch::Music, false);
         feedback::sound("Bgm_stop");
     }},
    {"音乐被开启",
     [](wlSetView&) {
         click();
         VornWise::setEnabled(Switch::Music, true);
         feedback::sound("Bgm_play");
     }},
    {"声音被关闭",
     [](wlSetView&) {
         vibrate();
         VornWise::setEnabled(Switch::Effects, false);
     }},
    {"声音被开启",
     [](wlSetView&) {
         click();
         VornWise::setEnabled(Switch::Effects, true);
     }},
    {"振动被关闭",
     [](wlSetView&) {
         feedback::sound("Click");
         VornWise::setEnabled(Switch::Vibration, false);
     }},
    {"振动被开启",
     [](wlSetView&) {
         VornWise::setEnabled(Switch::Vibration, true);
         click();
     }},
    {"点击退出按钮", [](wlSetView& popup) { popup.quit(); }},
    {"点击重玩按钮", [](wlSetView& popup) { popup.replay(); }},
    {"关闭主页界面_设置界面", [](wlSetView& popup) { popup.leave(); }},
    {"关闭剧情界面_设置界面", [](wlSetView& popup) { popup.leave(); }},
    {"点击support按钮",
     [](wlSetView&) {
         click();
         writeToSupport();
     }},
    {"点击隐私政策详情按钮",
     [](wlSetView&) {
         click();
         HollixSdk::getInstance()->showGDPRPrivacySettings();
     }},
    {"点击ChangeName",
     [](wlSetView& popup) {
         vibrate();
         popup.destorySetView();
     }},
    {"点击Chat", [](wlSetView&) { vibrate(); }},
    {"点击LeaveTeam", [](wlSetView&) { vibrate(); }},
    {"点击SearchTeam", [](wlSetView&) { vibrate(); }},
};

}  // namespace

wlSetView* wlSetView::getInstance() {
    static wlSetView popup;
    return &popup;
}

void wlSetView::setCallback(Callback closed, Callback replay, Callback quit) {
    _onClose = std::move(closed);
    _onReplay = std::move(replay);
    _onQuit = std::move(quit);
}

void wlSetView::createSetView() {
    if (!_params.parent) return;
    const std::string file = VornABTest::getInstance()->getSettingPageDrovik();
    engine::Node* popup = _params.parent->getChildByName(file);
    if (!popup) {
        popup = CompoQuiver::safeLoadFromQuiver(file);
        const auto* scripts = popup ? popup->getAttachment<drovik::QuiverVornManager>() : nullptr;
        if (!scripts || !scripts->hasAllScripts()) return;  // It could not be left.
        _params.parent->addChild(popup, _params.zOrder, file);
    }
    feedback::sound("Common_popup");

    CompoQuiver* scene = CompoQuiver::GetOrCreateFrom(popup);
    scene->resetNotify([this](drovik::QuiverVornManager*, drovik::NotifyDevelopmentWaiter*, const std::string& name,
                              const std::string&, bool, engine::Node*) {
        const auto action = actions.find(name);
        if (action != actions.end()) action->second(*this);
    });
    scene->setCoderVar("P-是否有聊天", "否");
    scene->setCoderVar("P-是否可修改名", "否");
    scene->setCoderVar("P-是否有公会", "否");
    scene->setCoderVar("P-声音按钮状态", stateOf(VornWise::isEnabled(Switch::Effects)));
    scene->setCoderVar("P-音乐按钮状态", stateOf(VornWise::isEnabled(Switch::Music)));
    scene->setCoderVar("P-振动按钮状态", stateOf(VornWise::isEnabled(Switch::Vibration)));
    scene->setCoderVar("P-在游戏内", _params.inGame ? "Yes" : "No");
    scene->runFunc("进入主界面_设置界面");
}

void wlSetView::close(const Callback& then, const char* event) {
    feedback::sound(event);
    vibrate();
    if (const Callback callback = then) callback();
    destorySetView();
}

void wlSetView::quit() {
    close(_onQuit, "Common_quit");
    if (MapUIController* map = MapUIController::getInstance()) map->refreshMeta();
}

void wlSetView::destorySetView() {
    setCallback(nullptr, nullptr, nullptr);
    engine::Node* parent = _params.parent.get();
    const engine::RefPtr<engine::Node> popup =
        parent ? parent->getChildByName(VornABTest::getInstance()->getSettingPageDrovik()) : nullptr;
    if (!popup) return;
    popup->removeFromParent();
    // Its script still runs: it lives a moment longer.
    const std::string job = base::format("destorySetView:%p", static_cast<void*>(popup.get()));
    parent->scheduleOnce([popup](float) {}, job, 0.02f);
}
