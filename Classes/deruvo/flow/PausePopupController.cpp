#include "deruvo/flow/PausePopupController.h"

#include "deruvo/controllers/interfaces/IGameController.h"
#include "sound/VornWise.h"

namespace Vellora {

using Switch = VornWise::Switch;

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
    switch (type) {
        case ToggleType::BGM:
            VornWise::setEnabled(Switch::Music, isOn);
            VornWise::post(isOn ? "Bgm_play" : "Bgm_stop");
            return;
        case ToggleType::SFX:
            return VornWise::setEnabled(Switch::Effects, isOn);
        case ToggleType::Vibrate:
            return VornWise::setEnabled(Switch::Vibration, isOn);
    }
}

void PausePopupController::open() {
    if (!_view) return;
    if (_controller) _controller->pauseGame();
    _view->show({VornWise::isEnabled(Switch::Music), VornWise::isEnabled(Switch::Effects),
                 VornWise::isEnabled(Switch::Vibration)});
}

void PausePopupController::close() {
    if (_controller) _controller->resumeGame();
    if (_view) _view->removeUI();
}

}  // namespace Vellora
