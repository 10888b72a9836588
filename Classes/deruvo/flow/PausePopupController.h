#pragma once

#include "deruvo/controllers/interfaces/IPausePopupController.h"
#include "deruvo/controllers/interfaces/IPausePopupView.h"

namespace Vellora {

class PausePopupController : public IPausePopupController {
public:
    void init(IGameController* controller, IGameModel* game, IPausePopupView* view) override;
    void open() override;
    void close() override;

private:
    static void toggle(ToggleType type, bool isOn);

    IGameController* _controller = nullptr;
    IPausePopupView* _view = nullptr;
};

}  // namespace Vellora
