#pragma once

#include <array>
#include <deque>
#include <functional>
#include <span>
#include <string>

#include "deruvo/data/LevelData.h"
#include "deruvo/views/strip/DashLine.h"
#include "deruvo/views/strip/UnlockHandlerManager.h"

namespace Vellora {

/// Opens granted cells one after another, and brings in the next row when it is needed. How a cell opens is up to the
/// subclass.
///
///     Idle -> Opening -> Sliding -> Settling -> Opening … -> Idle
///
/// Grants that come meanwhile wait their turn. What is granted counts at once, what is seen open is reported to the
/// manager; the two agree again whenever it is idle or was stopped.
class StripGrowth {
public:
    /// Jobs are known by `keyPrefix` and their name.
    StripGrowth(UnlockHandlerManager& manager, std::string keyPrefix);
    virtual ~StripGrowth();

    /// What the strip calls the scenes of a row's cells, from the left.
    static std::span<const std::string_view> getCellNames();

    virtual void handleNotify(const vornutils::QuiverNotifyData& data);
    void handleSubQuiverBinding(const std::string& name, drovik::QuiverVornManager* scene);
    virtual void setupFlyContainer(engine::Node* node) {}

    /// For a new level: forgets what was under way.
    virtual void initializeAllCells();
    void syncPendingRowVar();
    virtual void refreshAllCellStates();
    void resetPendingRowToIdle();

    virtual void unlock(int count) {}
    virtual void unlockFly(int count, engine::Vec2 from) {}
    virtual void unlockCellsAd() {}
    virtual bool isFlying() const = 0;
    /// Ends all motion. Cells that were granted count as open.
    virtual void stopAllFlying();

protected:
    enum class State { Idle, Opening, Sliding, Settling };

    struct Request {
        int cell = 0;
        engine::Vec2 from;  ///< In the world.
        bool isVideo = false;
    };

    /// Takes as many cells as there is room for. `startOf` tells where the element of the n-th one starts, from 0.
    void accept(int count, const std::function<engine::Vec2(int n)>& startOf, bool isVideo = false);
    /// The next step, to be called whenever one has ended.
    void proceed();
    void slideNextRow();

    /// Opens the first cell of the queue, whose row is there, and later calls `proceed`.
    virtual void openNext() = 0;
    /// The row that must be there before any cell of the queue opens.
    virtual int getNeededRow() const = 0;
    /// All cells of the queue are open.
    virtual void onBatchOver() {}

    void markNextCell();
    void reportVisuallyUnlocked();
    /// The row plays the opening of its k-th cell, from 1.
    void _triggerRowUnlockAnim(int row, int k);
    void _triggerPendingRowUnlockAnim(int k) { _triggerRowUnlockAnim(_manager.getPendingRow(), k); }
    /// Null for rows that are no longer drawn cell by cell.
    drovik::QuiverVornManager* getCellScene(int cell) const;
    engine::Node* findAnchor(int cell) const;
    static int rowOf(int cell) { return cell / SlotsPerRow; }

    void runLater(const std::string& job, float delay, std::function<void()> work);
    void runEachFrame(const std::string& job, std::function<void()> work);
    void cancel(const std::string& job);
    bool isWaiting(const std::string& job) const;

    UnlockHandlerManager& _manager;
    std::deque<Request> _queue;
    State _state = State::Idle;
    /// What the strip grows for since it last was idle.
    bool _growsForColor = false, _growsForVideo = false;

private:
    /// A row that is drawn cell by cell, with the scene of each cell.
    struct RowScenes {
        drovik::QuiverVornManager* row = nullptr;
        std::array<drovik::QuiverVornManager*, SlotsPerRow> cells{};
    };

    bool doRowsTakeTurns() const { return _rowScenes[1].row; }
    const RowScenes& getScenes(int row) const { return _rowScenes[doRowsTakeTurns() ? row % 2 : 0]; }
    bool isDrawnCellByCell(int row) const;
    void closeRow(int row);
    void finishBatch();
    void _onRowExpansionComplete();
    drovik::QuiverVornManager* getStripScene() const;

    std::string _keyPrefix;
    drovik::QuiverVornManager* _bufferAreaScene = nullptr;
    /// Where the strip has two, rows take turns, and one goes on opening its cells while the next comes in.
    RowScenes _rowScenes[2];
    int _owedReports = 0;
    DashLine _dashLine;
};

}  // namespace Vellora
