#include "deruvo/flow/PausePopupController.h"

#include "deruvo/controllers/interfaces/IGameController.h"
#include "sound/VornWise.h"

namespace Vellora {

void PausePopupController::init(IGameController* controller, IGameModel*, IPausePopupView* view) {
    _controller = controller;
    _view = view;
    if (!_view || !_controller) return;
    _view->setOnResumeClick([this] { _controller->resumeGame(); });
    _view->setOnQuitClick([this] { _controller->requestAbortLevel(); });
    _view->setOnRestartClick([this] {
        _controller->resumeGame();
        _controller->requestRestartLevel();
    });
    _view->setOnToggleChanged(toggle);
}

void PausePopupController::toggle(ToggleType type, bool isOn) {
    VornWise& sound = *VornWise::getInstance();
    switch (type) {
        case ToggleType::BGM:
            sound.setBGMEnable(isOn);
            sound.postEvent(isOn ? "Bgm_play" : "Bgm_stop", true);
            return;
        case ToggleType::SFX:
            return sound.setSFXEnable(isOn);
        case ToggleType::Vibrate:
            return sound.setVibrateEnable(isOn);
    }
}

void PausePopupController::open() {
    if (!_view) return;
    if (_controller) _controller->pauseGame();
    const VornWise& sound = *VornWise::getInstance();
    _view->show({sound.isBGMEnable(), sound.isSFXEnable(), sound.isVibrateEnable()});
}

void PausePopupController::close() {
    if (_controller) _controller->resumeGame();
    if (_view) _view->removeUI();
}

}  // namespace Vellora
