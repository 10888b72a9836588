#pragma once

namespace Vellora {

class IGameController;
class IGameModel;
class IPausePopupView;

class IPausePopupController {
public:
    virtual ~IPausePopupController() = default;

    /// Each may be null.
    virtual void init(IGameController* controller, IGameModel* game, IPausePopupView* view) = 0;
    /// Pauses the level; nothing without a view.
    virtual void open() = 0;
    /// Goes on with the level.
    virtual void close() = 0;
};

}  // namespace Vellora
