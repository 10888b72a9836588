#pragma once

#include <functional>
#include <string>
#include <vector>

namespace engine {
class Node;
}

namespace Vellora {

class IBoardView;
class IEnergyPopupView;
class IGameHUDView;
class IPausePopupView;
class ISettlementPopupView;
class IShopPopupView;
class ITutorialView;

/// Everything that is seen of a level. The one view serves all levels, one after another.
class IGameView {
public:
    using Callback = std::function<void()>;
    using VideoRequest = std::function<void(const std::string& placement, std::function<void(bool success)> done)>;

    virtual ~IGameView() = default;

    /// Loads the main scene and puts the board into it. Once; later calls change nothing.
    virtual void buildUI() = 0;
    /// For a new level: the strip with its rows, and the board between its edges.
    virtual void resetBufferZoneState() = 0;
    virtual void cancelAllFlyAnimations() = 0;
    /// Gives back one reference, as the counted object's own function does.
    virtual void release() = 0;
    /// Ends the program.
    virtual void quit() = 0;

    // ---- Its parts. Shop and energy have none.

    virtual IBoardView* getBoardView() const = 0;
    virtual IGameHUDView* getGameHUDView() const = 0;
    virtual IShopPopupView* getShopPopupView() const = 0;
    virtual IEnergyPopupView* getEnergyPopupView() const = 0;
    virtual IPausePopupView* getPausePopupView() const = 0;
    virtual ISettlementPopupView* getSettlementPopupView() const = 0;
    virtual ITutorialView* getTutorialView() const = 0;
    /// Always null: boosters have no nodes of their own.
    virtual engine::Node* getPropNode(const std::string& name) const = 0;
    /// The nodes are found by themselves; does nothing.
    virtual void setViewNodes(engine::Node* board, engine::Node* hud, engine::Node* popups, engine::Node* props) = 0;

    // ---- What it asks and reports

    virtual void setOnGetSlotCapacityRequest(std::function<int()> query) = 0;
    virtual void setOnGetMaxSlotCapacityRequest(std::function<int()> query) = 0;
    // Only the strip that grows by finished colours calls these.
    virtual void setOnCellVisuallyUnlockedCallback(Callback callback) = 0;
    virtual void setOnTargetCapacityChangedCallback(std::function<void(int capacity)> callback) = 0;
    virtual void setOnRequestRewardAdCallback(VideoRequest callback) = 0;
    /// Booster buttons, by type: 1 magic wand, 2 broom, 3 magnet.
    virtual void setOnItemClick(std::function<void(int type)> callback) = 0;
    virtual void setOnPropButtonClicked(std::function<void(const std::string& name)> callback) = 0;

    // ---- Boosters and tips

    virtual void updatePropVisuals(int type, int count, bool isUnlocked, int unlockLevel, int price) = 0;
    virtual void updateMagicWandState(int count, int price, bool isUnlocked) = 0;
    virtual void showPropUsageEffect(int type) = 0;
    virtual void showNoAdTip() = 0;

    // ---- The camera, in levels that are played block by block. `done` comes when the move has ended.

    virtual void playBlockFocusAnimation(const std::vector<int>& cells, Callback done) = 0;
    virtual void playBlockTransitionAnimation(const std::vector<int>& cells, Callback done) = 0;
    virtual void playZoomOutToBoardOverview(Callback done) = 0;
};

}  // namespace Vellora
