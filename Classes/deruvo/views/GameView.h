#pragma once

#include <memory>

#include "deruvo/controllers/interfaces/IGameView.h"
#include "deruvo/views/SceneScripts.h"
#include "deruvo/views/strip/UnlockHandlerManager.h"
#include "drovik/reader/NodeLoaderListener.h"
#include "drovik/reader/VORNMemberVariableAssigner.h"
#include "drovik/reader/VORNSelectorResolver.h"
#include "engine/nodes/Layer.h"

namespace Vellora {

class BlockFocusHandler;
class BoardView;
class EffectPlayer;
class GameHUDView;
class GameViewQuiverHandler;
class PausePopupView;
class PropButtonHandler;
class SettlementPopupView;
class TutorialView;
class ZoomPipeline;

/// Owns everything that is seen of a level, and ties it together: the board lies in the main scene, the strip's scene
/// holds its parked gems, and the camera keeps the board between the two edges that the scene marks.
class GameView : public engine::Layer,
                 public IGameView,
                 public drovik::VORNMemberVariableAssigner,
                 public drovik::VORNSelectorResolver,
                 public drovik::NodeLoaderListener,
                 private IStripSurroundings {
public:
    static GameView* create();
    GameView();
    ~GameView() override;
    /// Makes all its parts; `buildUI` loads their scenes.
    bool init() override;

    void buildUI() override;
    void resetBufferZoneState() override;
    void cancelAllFlyAnimations() override;
    void release() override { engine::Layer::release(); }
    void quit() override;

    virtual engine::Node* getRootNode() { return this; }
    IBoardView* getBoardView() const override;
    IGameHUDView* getGameHUDView() const override;
    IShopPopupView* getShopPopupView() const override { return nullptr; }
    IEnergyPopupView* getEnergyPopupView() const override { return nullptr; }
    IPausePopupView* getPausePopupView() const override;
    ISettlementPopupView* getSettlementPopupView() const override;
    ITutorialView* getTutorialView() const override;
    engine::Node* getPropNode(const std::string&) const override { return nullptr; }
    void setViewNodes(engine::Node*, engine::Node*, engine::Node*, engine::Node*) override {}

    void setOnGetSlotCapacityRequest(std::function<int()> query) override { _getSlotCapacity = std::move(query); }
    void setOnGetMaxSlotCapacityRequest(std::function<int()> query) override { _getMaxSlotCapacity = std::move(query); }
    void setOnCellVisuallyUnlockedCallback(Callback callback) override;
    void setOnTargetCapacityChangedCallback(std::function<void(int)> callback) override;
    void setOnRequestRewardAdCallback(VideoRequest callback) override;
    void setOnItemClick(std::function<void(int)> callback) override;
    void setOnPropButtonClicked(std::function<void(const std::string&)> callback) override;

    void updatePropVisuals(int type, int count, bool isUnlocked, int unlockLevel, int price) override;
    void updateMagicWandState(int count, int price, bool isUnlocked) override;
    void showPropUsageEffect(int type) override;
    void showNoAdTip() override;
    /// There is nothing to show alerts with: `closed` comes at once. It may be empty.
    virtual void showAlert(const std::string& title, const std::string& message, const Callback& closed);

    void playBlockFocusAnimation(const std::vector<int>& cells, Callback done) override;
    void playBlockTransitionAnimation(const std::vector<int>& cells, Callback done) override;
    void playZoomOutToBoardOverview(Callback done) override;

    // ---- As the owner of a scene

    /// Takes "m_topUI" and "m_boardNode".
    bool onAssignVORNMemberVariable(engine::Ref* target, const std::string& name, engine::Node* node) override;
    MenuItemHandler onResolveVORNCCMenuItemSelector(engine::Ref* target, const std::string& name) override;
    ControlHandler onResolveVORNCCControlSelector(engine::Ref* target, const std::string& name) override;
    void onNodeLoaded(engine::Node*, drovik::NodeLoader*) override {}
    void onMenuClicked(engine::Ref* sender) {}
    void onControlClicked(engine::Ref* sender, int event) {}

    // ---- For the main scene's notifications

    /// Fits the board between the edges, unless an animation moves it or a block is framed.
    void _alignBoardScaleToBufferBottom();
    void setGameAreaEdges(engine::Node* top, engine::Node* bottom);
    void refreshSlotAnchors() override;
    void followStrip() override;
    /// Null while the strip isn't there.
    drovik::QuiverVornManager* getStripScene() override;
    int getSlotCapacity() const;
    BoardView* getBoard() const { return _boardView.get(); }
    PropButtonHandler& getPropButtons() const { return *_propButtonHandler; }

private:
    // Wiring (GameView.cpp)
    void wireBoard();
    void wireHUD();
    void _mountBoard();
    void _configureBufferArea();
    void _handleSlotUnlockAnim(int value);

    // The strip (GameViewStrip.cpp)
    SlotAnchors getSlotAnchors() override;
    engine::Vec2 getBoardCenter() override;
    int getMaxSlotCapacity() override;
    void showStripRows();
    void settleStrip();

    engine::RefPtr<BoardView> _boardView;
    std::unique_ptr<ZoomPipeline> _zoomPipeline;
    std::unique_ptr<BlockFocusHandler> _blockFocusHandler;
    std::unique_ptr<GameHUDView> _hudView;
    engine::RefPtr<PropButtonHandler> _propButtonHandler;
    engine::RefPtr<GameViewQuiverHandler> _quiverHandler;
    std::unique_ptr<PausePopupView> _pausePopupView;
    std::unique_ptr<SettlementPopupView> _settlementPopupView;
    std::unique_ptr<TutorialView> _tutorialView;
    engine::RefPtr<EffectPlayer> _effectPlayer;
    /// Only where finished colours open the strip.
    engine::RefPtr<UnlockHandlerManager> _unlockManager;
    engine::WeakPtr<engine::Node> m_topUI;
    engine::WeakPtr<engine::Node> m_boardNode;  ///< Holds the board, unless this view does.
    ScenePopup _noAdTip;
    std::function<int()> _getSlotCapacity, _getMaxSlotCapacity;
};

}  // namespace Vellora
