/*
 * Declares the view that shows a level's rewards and lets them fly to the bars. Callers set the
 * callbacks, call show, and may then change the amounts or start the flight again. The popup owns
 * the scene, while the nodes and nested scenes kept here only point into it and are forgotten
 * whenever it closes.
 */
#pragma once

#include "deruvo/controllers/interfaces/ISettlementPopupView.h"
#include "deruvo/views/SceneScripts.h"
#include "deruvo/views/hud/RewardFlyHandler.h"

namespace Vellora {

class SettlementPopupView : public ISettlementPopupView {
public:
    /// Not owned.
    explicit SettlementPopupView(engine::Node* parent) : _parentNode(parent) {}
    // Scheduled jobs and the scene's notices capture `this`, so they must end before the object
    // does.
    ~SettlementPopupView() override { forceCleanup(); }

    void show(const Data& data) override;
    void removeUI() override;
    void forceCleanup() override;

    // The popup itself has no buttons for next and home.
    void setOnNextLevelClick(Callback callback) override { _onNextLevel = std::move(callback); }
    void setOnHomeClick(Callback callback) override { _onHome = std::move(callback); }
    void setOnDoubleClaimClick(Callback callback) override { _onDoubleClaim = std::move(callback); }
    void setOnCloseComplete(Callback callback) override { _onCloseComplete = std::move(callback); }
    void setOnRewardFlyComplete(std::function<void(int, int)> callback) override {
        _onRewardFlyComplete = std::move(callback);
    }

    // Uses the amounts from show, or those from the last updateRewardDouble.
    void playRewardFly() override { playRewardFly(_data.coinReward, _data.lifeReward); }
    void playRewardFly(int coins, int lives) override;
    void updateRewardDouble(int coins, int lives) override;
    void updateCoinsDisplay(int coins) override;
    void updateLifeDisplay(int lives) override;

private:
    void onNotify(const vornutils::QuiverNotifyData& data);
    void onSubScene(const std::string& name, drovik::QuiverVornManager* scene);
    void swallowTouches();
    void _updateRewardItemVariables();
    void _schedulePlayRewardFly(const char* key, int coins, int lives, float delay);
    void _playBaseRewardFly(int coins, int lives);
    void _handleExitAnimationComplete();
    engine::Node* getNode(const std::string& part) const;

    engine::Node* _parentNode;
    ScenePopup _popup;
    engine::RefPtr<RewardFlyHandler> _rewardFlyHandler = RewardFlyHandler::create();
    Data _data;
    // These three belong to the open scene. They are null until onSubScene has delivered them, and
    // again after closing.
    drovik::QuiverVornManager* _rewardItems = nullptr;
    drovik::QuiverVornManager* _coinBar = nullptr;
    drovik::QuiverVornManager* _lifeBar = nullptr;
    std::map<std::string, engine::WeakPtr<engine::Node>> _nodes;  ///< By the part that they play.
    // Tries made so far while the anchors are missing; set back once a flight starts or the popup
    // closes.
    int _retries = 0;
    // The exit animation's end drops these four, so they must be set again for the next show. The
    // one below stays.
    Callback _onNextLevel, _onHome, _onDoubleClaim, _onCloseComplete;
    std::function<void(int, int)> _onRewardFlyComplete;
};

}  // namespace Vellora
