#pragma once

#include <map>
#include <string>

#include "deruvo/controllers/interfaces/IGameHUDController.h"

namespace Vellora {

class IBoardController;

/// Keeps its own copy of what the main scene shows, and follows the models by their changes.
class GameHUDController : public IGameHUDController {
public:
    ~GameHUDController() override;

    void init(IGameModel* game, IGameController* controller, IGameHUDView* view) override;
    void showView() override;
    void showView(const IGameHUDView::Data& data) override;
    void hideView() override;

    void onBtnPauseClick() override;
    void onBtnShopClick() override {}
    void onBtnPropClick(const std::string& propId) override;
    void onMsgCoinChanged(int delta) override;
    void onMsgPropChanged(const std::string& prop, int delta) override;
    void onMsgLifeChanged(int lives) override;

    PropState getPropState(const std::string& propId) const override;
    bool enterAimingState(const std::string& propId) override;
    void exitAimingState() override;
    void confirmUseProp() override;
    std::string getAimingPropId() const override { return _aimingPropId; }

private:
    struct Prop {
        int stock = 0;
        bool isUnlocked = false;
        PropState state = PropState::Locked;
    };

    PropState _calculatePropState(const std::string& propId) const;
    void _handlePropEmpty(const std::string& propId);
    void followModels();
    bool isCoolingDown() const;
    void noteEndOfAiming();
    IBoardController* getBoard() const;

    IGameModel* _game = nullptr;
    IGameController* _controller = nullptr;
    IGameHUDView* _view = nullptr;
    int _coins = 0;
    int _lives = 0;
    std::map<std::string, Prop> _props;  ///< By the id of the button.
    std::string _aimingPropId;
    double _lastAimingEnd = -1;
};

}  // namespace Vellora
