/*
 * Runs a level's pause popup. A tap on the button, or show(), gathers the settings from the
 * delegate and hands them to a new view; what the player does there comes back as onResume(),
 * onRestartLevel() and the like, most of which go through _leave(). setUp() and setNodes() come
 * before createButton(), which does nothing without a delegate and a parent.
 */
#include "tidemere_utils/NewSettingModule/InGamePause/InGamePauseSystem.h"

#include "component_framework/CompoQuiver.h"
#include "deruvo_utils/classes/libs/LibTexture.h"
#include "engine/stage/Vibrator.h"
#include "tidemere_utils/NewSettingModule/NamedAction.h"

// The button's callback holds this system, so the button must not outlive it.
InGamePauseSystem::~InGamePauseSystem() {
    if (_button) _button->removeFromParent();
}

void InGamePauseSystem::setNodes(const InGamePauseSystemNodes& nodes) {
    // Comes before _view is overwritten, while the old popup can still be reached. A view that is
    // handed in again isn't closed.
    if (_view.get() != nodes.pauseView) hide();
    _buttonParent = nodes.buttonParent;
    _popupParent = nodes.popupParent;
    _view = nodes.pauseView;
    _hadView = nodes.pauseView;
}

void InGamePauseSystem::unloadRes() {
    _LibTexture.removeTexture("OSG_暂停模块_图片资源.plist", true);
}

// ---- The button

void InGamePauseSystem::createButton() {
    if (!_delegate || !_buttonParent) return;
    const std::string scene = _delegate->getPauseBtnDrovikName();
    if (scene.empty()) return;
    // The scene's name is also the child's name, so a second call finds the first button instead
    // of adding another.
    _button = _buttonParent->getChildByName(scene);
    if (!_button) {
        _button = ririr::CompoQuiver::safeLoadFromQuiver(scene);
        if (!_button) return;
        const engine::Size size = _buttonParent->getContentSize();
        _button->setPosition(size.width / 2, size.height / 2);
        _buttonParent->addChild(_button.get(), 0, scene);
    }
    // Done for a button that was found, too, so that its taps reach this system.
    ririr::CompoQuiver::GetOrCreateFrom(_button.get())
        ->resetNotify([this](auto*, auto*, const std::string& name, const auto&...) {
            if (name != "点击暂停按钮") return;
            engine::Vibrator::get().playVibrationSequence("弱,15");
            if (_delegate) _delegate->onClickPauseButton();
            show();
        });
}

void InGamePauseSystem::destoryButton() {
    // Looks under the parent by name, so it also takes a button that this system didn't load.
    const std::string scene = _delegate && _buttonParent ? _delegate->getPauseBtnDrovikName() : "";
    if (engine::Node* button = scene.empty() ? nullptr : _buttonParent->getChildByName(scene))
        button->removeFromParent();
    unloadRes();
}

// ---- The popup

void InGamePauseSystem::show() {
    if (!_delegate || isOpen()) return;
    if (_addView(InGamePauseView::create(this), _popupParent.get())) {
        SettingViewParams params = _makeParams();
        params.isBackToMainMenuButton = _delegate->isBackToMainMenuButton();
        params.popupDrovikName = _delegate->getPausePopupDrovikName();
        _view->create(std::move(params));
    }
    // Asked after both steps, so a popup that failed at either still tells the game to go on.
    if (!isOpen()) onResume();
}

void InGamePauseSystem::onButtonClicked(const std::string& name) {
    static constexpr tidemere::NamedAction<InGamePauseSystem> Buttons[] = {
        {"关闭", &InGamePauseSystem::onResume},
        {"保存进度", &InGamePauseSystem::onSaveProgress},
        {"重新开始", &InGamePauseSystem::onRestartLevel},
        {"退出游戏", &InGamePauseSystem::onExitLevel},
        {"返回主页", &InGamePauseSystem::onBackToMainMenu},
    };
    tidemere::dispatch(Buttons, name, *this);
}

void InGamePauseSystem::onSaveProgress() {
    if (_delegate) _delegate->onSaveProgress();
}

void InGamePauseSystem::_leave(void (IInGamePauseDelegate::*way)()) {
    hide();
    if (_delegate) (_delegate->*way)();
}
