#pragma once

#include <functional>
#include <set>
#include <string>
#include <utility>
#include <vector>

#include "engine/values/Geometry.h"

namespace engine {
class Node;
}

namespace Vellora {

/// The drawn board, as the puzzle's rules drive it.
///
/// Gem nodes are known by the index of their cell or slot, as in the board model. Rows are drawn upwards. Completions
/// are called exactly once and may be empty.
class IBoardView {
public:
    using Done = std::function<void()>;
    using CellClick = std::function<void(const std::vector<int>& candidates)>;
    using PictureOf = std::function<std::string(int color)>;
    using FlyEffect = std::function<void(int color, engine::Vec2 from, engine::Vec2 to, const std::string& picture,
                                         float startScale, float endScale, Done arrived, bool flies)>;

    struct Data {
        std::vector<int> gridData;    ///< Gem colours, first of the cells, then of the slots; -1 for none.
        std::vector<int> cellColors;  ///< -1: no cell of the picture.
        int rows = 0;
        int cols = 0;
        std::string theme;
    };

    virtual ~IBoardView() = default;

    // ---- The board as a whole

    virtual void show(const Data& data) = 0;
    virtual void removeUI() = 0;
    /// Null before the board is shown. Jobs that animate gems have it as their target and end with it.
    virtual engine::Node* getBoardNode() const = 0;
    /// What zooms and scrolls.
    virtual engine::Node* getGridRoot() const = 0;
    /// Place and size of the gem there; all zero without one.
    virtual engine::Rect getCellWorldPosAndSize(int index) const = 0;
    /// False when there is no such cell.
    virtual bool getBoardGridCellWorldRect(int row, int col, engine::Rect* rect) const = 0;
    /// Zoomed in, a cell may lie under what covers the board, or beside the window.
    virtual bool isCellInSight(int index) const = 0;
    virtual float getBoardBottomWorldY() const = 0;

    // ---- Selection

    virtual void updateSelection(int index, bool selected) = 0;
    /// While true, gems that are let go stay lifted. Afterwards all are put down.
    virtual void setSuppressSelectionEffects(bool suppress) = 0;
    /// Lets gems be put down again, but these stay lifted.
    virtual void unsuppressKeepingSelection(const std::set<int>& indices) = 0;

    // ---- Gems

    virtual void updateGemImage(int index, const std::string& picture) = 0;
    /// Nothing when one lies there already.
    virtual void createGem(int index, int color) = 0;
    virtual void removeGem(int index) = 0;
    /// Cells that are not in play yet are faint, and light up when they open.
    virtual void setCellsOpen(const std::vector<int>& indices, bool open) = 0;
    virtual void setGemResourceResolver(PictureOf resolver) = 0;
    virtual void setGemWrongResourceResolver(PictureOf resolver) = 0;
    virtual void setBaseResourceResolver(PictureOf resolver) = 0;

    // ---- Effects and animations

    /// Answers how long it takes.
    virtual float playPartialCompleteEffect(const std::vector<int>& indices, bool success, Done done,
                                            float duration) = 0;
    /// Answers how long it takes.
    virtual float playDiagonalSweepEffect(const std::vector<int>& indices, int rows, int cols, float stagger,
                                          Done done) = 0;
    virtual void playSingleGemSweep(int index) = 0;
    virtual void playSlotUnlockAnim(int row, Done done) = 0;
    /// Opens `count` cells of the strip, from the cell `anchor` of the board. The view reports each that is done.
    virtual void playColorMatchCellUnlock(int first, int count, int anchor) = 0;
    /// Moves the gem known as `from` to the place of `to`. With both the same it flies from where it is drawn.
    virtual void playMoveAnim(int from, int to, Done done, bool flies) = 0;
    /// Knows a gem under another index, without moving it on screen.
    virtual void preRelocateGemNode(int from, int to) = 0;
    virtual void ensureGemVisible(int index) = 0;
    /// Every gem is seen in its place at once, also one that still flies there.
    virtual void putGemsToRest() = 0;
    virtual void playSwapAnim(int a, int b, Done done, bool flies) = 0;
    /// `arrived` hears the new index of each gem.
    virtual void playBatchTeleportAnim(const std::vector<std::pair<int, int>>& moves,
                                       std::function<void(int index)> arrived) = 0;
    virtual void playMagnetEffect(Done done) = 0;
    virtual void playBroomEffect(Done done) = 0;
    virtual void playBroomEmptyInputEffect(Done done) = 0;
    virtual void playInvalidOperationAnim(int index) = 0;
    virtual void playExtrusionAnim(int index) = 0;
    virtual void cancelAllAnimations() = 0;

    // ---- Camera

    virtual void setCameraFocus(int row, int col, float scale) = 0;
    virtual void focusOnBlockRange(const std::vector<int>& indices) = 0;
    virtual void setZoom(float scale) = 0;
    virtual float getZoom() const = 0;
    virtual float getMinScale() const = 0;
    virtual void setDragLocked(bool locked) = 0;

    // ---- What the player does. Clicks use what was set before `show`.

    virtual void setOnCellClick(CellClick callback) = 0;
    virtual void setOnBlankClick(Done callback) = 0;
    virtual void setOnSlotUnlockRequest(Done callback) = 0;
    virtual void setOnSwapRequest(std::function<void(int a, int b)> callback) = 0;
    virtual void setOnFlyEffectRequest(FlyEffect callback) = 0;
    virtual void setOnCellUnlockFlyingQuery(std::function<bool()> query) = 0;
    /// Whether a cell of the strip still flies open.
    virtual bool isCellUnlockFlying() const = 0;

    // ---- Magic wand

    virtual void setWandNode(engine::Node* wand) = 0;
    virtual void setWandMode(bool on) = 0;
    virtual void resetWandPosition() = 0;
    /// Hears the cell on which the player lets the wand go.
    virtual void setOnWandAction(std::function<void(int index)> callback) = 0;
    virtual void playWandEffect(Done done) = 0;
};

}  // namespace Vellora
