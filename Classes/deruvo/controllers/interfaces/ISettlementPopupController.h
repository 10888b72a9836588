#pragma once

#include <functional>

namespace Vellora {

class IGameController;
class IGameModel;
class ISettlementPopupView;

class ISettlementPopupController {
public:
    virtual ~ISettlementPopupController() = default;

    /// Each may be null.
    virtual void init(IGameController* controller, IGameModel* game, ISettlementPopupView* view) = 0;
    /// `closed` comes when the player has left the popup.
    virtual void open(int level, std::function<void()> closed) = 0;
    /// At once, when the level is left otherwise; `closed` isn't called.
    virtual void close() = 0;
};

}  // namespace Vellora
