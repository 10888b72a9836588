#pragma once

#include <functional>
#include <memory>
#include <string>

#include "deruvo/controllers/interfaces/IGameHUDView.h"
#include "engine/values/Geometry.h"
#include "engine/values/Ref.h"

namespace drovik {
class QuiverVornManager;
}
namespace engine {
class Node;
}
namespace vornutils {
struct QuiverNotifyData;
}

namespace Vellora {

class StripGrowth;

/// What the growing strip needs of the game view around it.
class IStripSurroundings {
public:
    virtual ~IStripSurroundings() = default;

    /// Null while the strip isn't there.
    virtual drovik::QuiverVornManager* getStripScene() = 0;
    virtual SlotAnchors getSlotAnchors() = 0;
    /// The strip has changed: anchors are looked up again and handed to the board.
    virtual void refreshSlotAnchors() = 0;
    /// The strip moves: its gems follow, and the board makes room. To be called every frame.
    virtual void followStrip() = 0;
    /// The middle of the board.
    virtual engine::Vec2 getBoardCenter() = 0;
    /// The most slots that the level allows.
    virtual int getMaxSlotCapacity() = 0;
};

/// The buffer strip of the mode in which finished colours open it: counts its cells and runs one of three ways to open
/// them.
///
/// Extra cells count from 0 in the order in which they open. Cell c is slot 12 + c of the board, in row c / 12 of the
/// extra rows; the row that is being filled is the pending row. Requests are ignored while the level allows no growth.
class UnlockHandlerManager : public engine::Ref {
public:
    /// Null without surroundings, which are not owned.
    static UnlockHandlerManager* create(IStripSurroundings* surroundings);
    UnlockHandlerManager();
    ~UnlockHandlerManager() override;
    bool init(IStripSurroundings* surroundings);

    // ---- The scene

    void handleNotify(const vornutils::QuiverNotifyData& data);
    void handleSubQuiverBinding(const std::string& name, drovik::QuiverVornManager* scene);
    /// Cells fly on a layer of this node. Null: on the running scene.
    void setupFlyContainer(engine::Node* node);

    // ---- A new level, in this order

    void initializeAllCells();
    void setUnlockedCellCount(int count);
    void syncPendingRowVar();
    void refreshAllCellStates();
    void resetPendingRowToIdle();

    // ---- Opening cells

    /// In place, one by one.
    void unlockCells(int count);
    /// With elements that fly in from a place in the world.
    void unlockCellsFly(int count, engine::Vec2 from);
    /// After a video.
    void unlockCellsAd();
    /// While true, the strip isn't to be touched.
    bool isCellUnlockFlying() const;
    // As `isCellUnlockFlying`, for one kind of strip: without a button for videos, and with one.
    bool isFlyLogicFlying() const;
    bool isGroup11LogicFlying() const;
    /// Everything that was granted counts as open.
    void stopAllFlying();

    // ---- Who hears of it

    /// Once for each cell that is seen open.
    std::function<void()> onCellVisuallyUnlocked;
    /// The slots that the strip will have, as soon as cells are granted.
    std::function<void(int capacity)> onTargetCapacityChanged;
    using VideoRequest = std::function<void(const std::string& placement, std::function<void(bool success)> done)>;
    void setOnRequestRewardAd(VideoRequest request) { _onRequestRewardAd = std::move(request); }

    // ---- For the ways to open cells

    IStripSurroundings& getSurroundings() const { return *_surroundings; }
    int getUnlockedCellCount() const { return _unlockedCellCount; }
    /// Rows that are full and have been followed by another.
    int getUnlockedRowCount() const { return _unlockedRowCount; }
    int getMostCells() const;
    /// The pending row; the last one once all are there.
    int getPendingRow() const;
    /// Open cells of the pending row.
    int getOpenCellsInRow() const;
    bool hasNextRow() const;
    /// Grants as many of these cells as there is room for, and answers the number.
    int grant(int count);
    /// Leaves the count of rows as it is.
    void setUnlockedCellCountInternal(int count) { _unlockedCellCount = count; }
    void countRow() { ++_unlockedRowCount; }
    void notifyCellVisuallyUnlocked();
    void notifyTargetCapacityChanged(int capacity);
    const VideoRequest& getVideoRequest() const { return _onRequestRewardAd; }

private:
    IStripSurroundings* _surroundings = nullptr;
    int _unlockedCellCount = 0;
    int _unlockedRowCount = 0;
    VideoRequest _onRequestRewardAd;
    std::unique_ptr<StripGrowth> _growth;
};

}  // namespace Vellora
