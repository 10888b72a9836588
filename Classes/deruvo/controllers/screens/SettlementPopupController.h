#pragma once

#include <string>

#include "deruvo/controllers/interfaces/ISettlementPopupController.h"
#include "deruvo/controllers/interfaces/ISettlementPopupView.h"

namespace Vellora {

/// Counts the reward into the popup's own numbers. Nothing is paid here: the popup only shows.
class SettlementPopupController : public ISettlementPopupController {
public:
    ~SettlementPopupController() override;

    void init(IGameController* controller, IGameModel* game, ISettlementPopupView* view) override;
    void open(int level, std::function<void()> closed) override;
    void close() override;
    /// With any reward, to look at it.
    void openWithTestData(const ISettlementPopupView::Data& data, std::function<void()> closed);

    void onNextLevelClick();
    void onDoubleClaimClick();
    void onHomeClick();
    void onCloseComplete();
    void onRewardFlyComplete(int coins, int lives);

private:
    static ISettlementPopupView::Data _buildSettlementData(int level);
    void _openInternal(const ISettlementPopupView::Data& data, std::function<void()> closed);
    void _setupCallbacks();
    void _initCoinsAndLifeDisplay();
    void showDoubled(const ISettlementPopupView::Data& single);
    /// Replaces the job of the same key.
    void runLater(const char* key, float delay, std::function<void()> job);

    IGameController* _controller = nullptr;
    IGameModel* _game = nullptr;
    ISettlementPopupView* _view = nullptr;
    ISettlementPopupView::Data _data;
    std::function<void()> _closed;
    int _opening = 0;         ///< A video may end after the popup that asked for it has gone.
    bool _isDoubled = false;  ///< The button is there for a moment longer.
    int _coins = 0;
    int _lives = 0;
};

}  // namespace Vellora
