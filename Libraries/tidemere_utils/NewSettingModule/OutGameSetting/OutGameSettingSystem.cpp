/*
 * Runs the settings popup of the map. The entrance button or show() reads the game's state from
 * the delegate into parameters and opens a view with them; the view's notifications come back as
 * the on... methods, which pass them to the delegate. The delegate and the parents have to be
 * filled in before the button or the popup is asked for. Apart from closing and leaving a guild,
 * the actions leave the popup open.
 */
#include "tidemere_utils/NewSettingModule/OutGameSetting/OutGameSettingSystem.h"

#include "component_framework/QuiverCompt.h"
#include "tidemere_utils/NewSettingModule/NamedAction.h"
#include "tidemere_utils/NewSettingModule/OutGameSetting/OutGameSettingView.h"
#include "tidemere_utils/NewSettingModule/OutGameSetting/PlatformShareHelper.h"

// The entrance's callback holds this system, so the button goes with it.
OutGameSettingSystem::~OutGameSettingSystem() {
    if (_entrance) _entrance->removeFromParent();
}

// ---- The button

void OutGameSettingSystem::initSettingEntrance() {
    if (!delegate || !entranceParent) return;
    const std::string scene = delegate->getSettingBtnDrovikName();
    // A child of that name is left as it is, with whatever callback it has.
    if (entranceParent->getChildByName(scene)) return;
    ririr::QuiverCompt* scripts = ririr::loadQuivrCompt(scene);
    _entrance = scripts->getOwner();
    if (!_entrance) return;
    entranceParent->addChild(_entrance.get(), 0, scene);
    scripts->notifyCallback = [this](const vornutils::QuiverNotifyData& told) {
        if (told.name == "设置页面进入") show();
    };
}

void OutGameSettingSystem::destorySettingEntrance() {
    if (!delegate || !entranceParent) return;
    if (engine::Node* entrance = entranceParent->getChildByName(delegate->getSettingBtnDrovikName()))
        entrance->removeFromParent();
}

// ---- The popup

void OutGameSettingSystem::initView() {
    if (!isOpen()) _addView(OutGameSettingView::create(this), popupParent.get());
}

void OutGameSettingSystem::show() {
    // The order counts: a view is made only when there is a delegate and no open popup, and the
    // delegate is questioned only when the view has found its place.
    if (!delegate || isOpen() || !_addView(OutGameSettingView::create(this), popupParent.get())) return;
    SettingViewParams params = _makeParams();
    params.isInGuild = delegate->isInGuild();
    params.isChatOn = delegate->isChatOn();
    params.isCanChangeUserName = delegate->isCanChangeUserName();
    params.currentLanguage = delegate->getCurrentLanguage();
    params.availableLanguages = delegate->getAvailableLanguages();
    params.popupDrovikName = delegate->getSettingPopupDrovikName();
    _view->create(std::move(params));
}

OutGameSettingView* OutGameSettingSystem::settingView() const {
    // The cast holds because initView() and show() put nothing but an OutGameSettingView there.
    // Code that adds another kind of view must change this too.
    return static_cast<OutGameSettingView*>(_view.get());
}

void OutGameSettingSystem::onButtonClicked(const std::string& name) {
    static constexpr tidemere::NamedAction<OutGameSettingSystem> Buttons[] = {
        {"反馈", &OutGameSettingSystem::onShowFeedback},
        {"隐私政策", &OutGameSettingSystem::onShowPrivacy},
        {"保存进度", &OutGameSettingSystem::onSaveProgress},
        {"分享好友", &OutGameSettingSystem::onShare},
        {"关闭", &OutGameSettingSystem::hide},
    };
    tidemere::dispatch(Buttons, name, *this);
}

// Passes on news that needs no argument. The call through the member pointer is virtual, so it
// reaches the game's own override.
void OutGameSettingSystem::_tell(void (IOutGameSettingDelegate::*news)()) {
    if (delegate) (delegate->*news)();
}

void OutGameSettingSystem::onShare() {
    if (!delegate) return;
    // Kept in a variable so that the text is asked for before the address; C++ leaves the order of
    // a call's arguments open.
    const std::string text = delegate->getShareText();
    PlatformShareHelper::shareWithSystemDialog(text, delegate->getShareUrl());
}

void OutGameSettingSystem::onOpenOfficialAccount(const std::string& name) {
    if (delegate) delegate->onOpenOfficialAccount(name);
}

void OutGameSettingSystem::onLanguageSelected(const std::string& code) {
    if (delegate) delegate->setCurrentLanguage(code);
}

void OutGameSettingSystem::onClickChat() {
    if (!delegate || !_hadView) return;
    delegate->onClickChat();
    // The view is checked after the delegate's call, which may have closed it, and isChatOn() is
    // read then to show the new state.
    if (_view) settingView()->updateGuildSwitch(delegate->isChatOn());
}

// The delegate hears of it while the popup is still there; the popup closes even without a
// delegate.
void OutGameSettingSystem::onClickLeaveTeam() {
    _tell(&IOutGameSettingDelegate::onClickLeaveTeam);
    hide();
}
