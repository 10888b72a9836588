#pragma once

#include "deruvo/controllers/interfaces/IBoardView.h"
#include "deruvo/views/board/BoardParts.h"
#include "drovik/script/QuiverVornManager.h"
#include "engine/nodes/Node.h"

namespace Vellora {

class BoardAnimator;
class BoardBorderRenderer;
class BoardEffectHandler;
class BoardTouchHandler;
class GemAnimHelper;
class SpriteFeedbackNew;
class WandDragHandler;
class ZoomPipeline;

/// Draws the board, turns touches into clicks and plays everything that happens to gems.
///
/// All of it lies on the grid root, which the player zooms and drags. Gems of the buffer strip lie in the strip's own
/// scene. The board keeps slots, callbacks and resolvers from level to level; `show` makes the rest anew.
class BoardView : public engine::Node, public IBoardView {
public:
    static BoardView* create();
    BoardView();
    ~BoardView() override;

    // ---- The board as a whole (BoardView.cpp)

    void show(const Data& data) override;
    void removeUI() override;
    engine::Node* getBoardNode() const override { return const_cast<BoardView*>(this); }
    engine::Node* getGridRoot() const override { return _parts.gridRoot.get(); }
    const BoardLayout& getLayout() const { return _parts.layout; }
    /// Where a gem rests: on a cell in the space of the grid root, on a slot in that of this view.
    engine::Vec2 getCalculatedPosition(int index) const;

    // ---- Gems and their selection (BoardGems.cpp)

    void updateSelection(int index, bool selected) override;
    void setSuppressSelectionEffects(bool suppress) override;
    void unsuppressKeepingSelection(const std::set<int>& indices) override;
    void updateGemImage(int index, const std::string& picture) override;
    void createGem(int index, int color) override;
    void removeGem(int index) override;
    void setCellsOpen(const std::vector<int>& indices, bool open) override;
    void ensureGemVisible(int index) override;
    void putGemsToRest() override;
    engine::Rect getCellWorldPosAndSize(int index) const override;
    void setGemResourceResolver(PictureOf resolver) override { _gemPicture = std::move(resolver); }
    void setGemWrongResourceResolver(PictureOf resolver) override { _wrongGemPicture = std::move(resolver); }
    void setBaseResourceResolver(PictureOf resolver) override { _basePicture = std::move(resolver); }

    // ---- The buffer strip's scene (BoardSlots.cpp). Nodes are not retained.

    /// Holds the gems of the strip. Without one, the parent of the anchors does.
    void setBufferContainer(engine::Node* container) { _parts.bufferContainer = container; }
    /// A finger that moves over it never drags the board.
    void setBufferZoneTouchNode(engine::Node* node);
    /// The middle of each anchor is the place of its slot. The gems in the strip move there.
    void setSlotAnchors(const std::map<int, engine::Node*>& anchors);
    /// To be called while anchors move.
    void syncGemsToSlotAnchors();

    // ---- Moves (BoardMoves.cpp)

    void playMoveAnim(int from, int to, Done done, bool flies) override;
    void playSwapAnim(int a, int b, Done done, bool flies) override;
    void playBatchTeleportAnim(const std::vector<std::pair<int, int>>& moves,
                               std::function<void(int index)> arrived) override;
    void preRelocateGemNode(int from, int to) override;
    void cancelAllAnimations() override;
    void setOnFlyEffectRequest(FlyEffect callback) override;
    void playInvalidOperationAnim(int) override {}
    void playExtrusionAnim(int) override {}

    // ---- Growth of the strip: asks the game view (BoardMoves.cpp)

    void playSlotUnlockAnim(int row, Done done) override;
    void playColorMatchCellUnlock(int first, int count, int anchor) override;
    void onSlotUnlockRequest();
    void setOnSlotUnlockRequest(Done callback) override { _onSlotUnlockRequest = std::move(callback); }
    /// Hears the row that opens, or a negative number: minus a hundred times the cells, and more.
    void setOnSlotUnlockAnimRequest(std::function<void(int)> callback) { _onSlotUnlockAnim = std::move(callback); }
    /// Hears how many cells open, the strip's extra cells then, and the place in the world that they come from.
    using ColorMatchUnlock = std::function<void(int count, int extraCells, engine::Vec2 from)>;
    void setOnColorMatchUnlockRequest(ColorMatchUnlock callback) { _onColorMatchUnlock = std::move(callback); }
    void setOnCellUnlockFlyingQuery(std::function<bool()> query) override { _isCellUnlockFlying = std::move(query); }
    bool isCellUnlockFlying() const override { return _isCellUnlockFlying && _isCellUnlockFlying(); }

    // ---- Light on finished gems (BoardLights.cpp)

    /// Cells without a gem stay dark. A flash that is under way ends at once.
    float playPartialCompleteEffect(const std::vector<int>& indices, bool success, Done done, float duration) override;
    /// Runs from the top left to the bottom right while the camera goes back to the whole board.
    float playDiagonalSweepEffect(const std::vector<int>& indices, int rows, int cols, float stagger,
                                  Done done) override;
    void playSingleGemSweep(int index) override;
    /// The longer light of a gem that completes a group.
    void _createSweepOverlayDirect(int index);
    /// The same light for a gem that may be lifted: it is set down afterwards.
    void _playCompleteOnGem(int index);
    /// Called when the sweep begins, before the camera goes back.
    std::function<void()> onBeforeWinSweep;

    // ---- Camera (BoardCamera.cpp)

    void setCameraFocus(int row, int col, float scale) override;
    void focusOnBlockRange(const std::vector<int>& indices) override;
    void setZoom(float scale) override;
    float getZoom() const override;
    float getMinScale() const override;
    void updateMinScale(float scale);
    void setDragLocked(bool locked) override;
    bool getBoardGridCellWorldRect(int row, int col, engine::Rect* rect) const override;
    bool isCellInSight(int index) const override { return _parts.isCellInSight(index); }
    /// The edges of the picture; 0 while no board is shown.
    float getBoardTopWorldY() const;
    float getBoardBottomWorldY() const override;
    float getBoardLeftWorldX() const;
    float getBoardRightWorldX() const;
    /// Where the grid root rests when it is zoomed out all the way.
    void setTouchHandlerTopAlignedPosition(engine::Vec2 position);
    void clearTouchHandlerTopAlignedPosition();
    /// Between them the board is seen; elsewhere taps reach slots alone. Neither is retained, and without them it is
    /// seen in all of the window.
    void setEdgeNodes(engine::Node* top, engine::Node* bottom);
    /// What must stay in sight, in units of the grid root.
    void setTouchContentBounds(float minX, float maxX, float minY, float maxY);
    void clearTouchContentBounds();
    /// Where the grid root rests since the level began, as the pipeline tells whoever asks.
    void setLevelEntryGridTransform(float scale, engine::Vec2 position);
    void setOnZoomChanged(std::function<void(float scale, engine::Vec2 position)> callback);
    /// Not owned.
    void setZoomPipeline(ZoomPipeline* pipeline) { _zoomPipeline = pipeline; }

    // ---- Touches. Clicks use what was set before `show`.

    void setOnCellClick(CellClick callback) override { _onCellClick = std::move(callback); }
    void setOnBlankClick(Done callback) override { _onBlankClick = std::move(callback); }
    void setOnSwapRequest(std::function<void(int a, int b)> callback) override { _onSwapRequest = std::move(callback); }
    /// The touch that is under way is no tap beside the board.
    void markTouchHandled();

    // ---- Boosters (BoardBoosters.cpp)

    /// The strip's scene sweeps itself, unless there is a scene for the broom alone. Neither is retained.
    void setCacheQuiverManager(drovik::QuiverVornManager* strip) { _stripScene = strip; }
    void setBroomAnimQuiverManager(drovik::QuiverVornManager* broom) { _broomScene = broom; }

    void playMagnetEffect(Done done) override;
    void playBroomEffect(Done done) override;
    void playBroomEmptyInputEffect(Done done) override;
    void setWandNode(engine::Node* wand) override;
    void setWandMode(bool on) override;
    void resetWandPosition() override;
    void setOnWandAction(std::function<void(int index)> callback) override;
    void playWandEffect(Done done) override;

private:
    // Building (BoardView.cpp)
    void _cleanupBeforeShow();
    void takeAllDown();
    void _applyAutoScale();
    void _createShowRootNodes();
    bool isPlayable(int cell) const;
    void _renderBases();
    void _renderBorder();
    void _configureTouchHandler();

    // Gems (BoardGems.cpp)
    bool _shouldUseWrongGemAppearance(int index, int color) const;
    BoardGem makeGem(int index, int color) const;
    void _createAndPlaceGem(int index, int color);
    void _activateOverlay(int index);
    void _deactivateOverlay(int index, bool animate);
    void _removeFeedbackOverlay(int index) { _deactivateOverlay(index, false); }
    std::vector<int> getLiftedGems() const;

    /// A lifted gem that moves on starts from where it hovers.
    void _takeOff(int index);            // BoardMoves.cpp
    void _repositionSlotGem(int index);  // BoardSlots.cpp

    // Light (BoardLights.cpp)
    void prepareLights();
    struct SweepPlan;
    SweepPlan planSweep(const std::vector<int>& indices, int rows, int cols) const;
    void beginSweep(const SweepPlan& plan, float stagger, float total);
    void _runWinSweepGridReset(float duration);
    void _beginWinSweepGridTransformLock();
    void _endWinSweepGridTransformLock();
    void _stopWinSweepGridResetAnimation();
    void _clearBatchSweepNode();
    /// The completion of a flash that ends early is kept for the caller, or never called.
    Done _clearSharkAllBatchNode();
    void sweepGem(int index, const std::string& timeline);
    /// The sweeps that still shine on single gems go back to their pool.
    void _recycleSweeps();

    BoardParts _parts;
    std::vector<int> _cellColors;
    std::map<int, engine::Node*> _bases;  ///< Below the gems, by cell. Children of the grid root.

    engine::RefPtr<BoardTouchHandler> _touchHandler;
    engine::RefPtr<BoardAnimator> _animator;
    engine::RefPtr<BoardBorderRenderer> _border;
    engine::RefPtr<GemAnimHelper> _gemAnimator;
    engine::RefPtr<BoardEffectHandler> _effectHandler;
    engine::RefPtr<SpriteFeedbackNew> _feedback;
    engine::RefPtr<WandDragHandler> _wandHandler;
    engine::WeakPtr<drovik::QuiverVornManager> _stripScene, _broomScene;
    ZoomPipeline* _zoomPipeline = nullptr;

    engine::RefPtr<engine::Node> _sweepRoot;
    engine::RefPtr<engine::Node> _sweepLight, _flashLight;
    Done _flashDone;
    bool _winSweepTransformLock = false;

    bool _selectionEffectsSuppressed = false;
    bool _pickupSoundPlayed = false;

    PictureOf _gemPicture, _wrongGemPicture, _basePicture;
    CellClick _onCellClick;
    Done _onBlankClick, _onSlotUnlockRequest;
    std::function<void(int, int)> _onSwapRequest;
    std::function<void(int)> _onSlotUnlockAnim;
    ColorMatchUnlock _onColorMatchUnlock;
    std::function<bool()> _isCellUnlockFlying;
};

}  // namespace Vellora
