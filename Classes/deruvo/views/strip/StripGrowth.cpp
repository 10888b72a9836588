/*
 * Runs the strip's growth as a chain of states, leaving the way a cell opens to derived classes.
 * `accept` books cells with the manager and queues them; `proceed` slides in a row if one is
 * needed, else calls `openNext`, and ends the batch when the queue is empty. A row passes through
 * Sliding and Settling before `proceed` is called again. Each granted cell also owes the manager a
 * report that it is visible.
 */
#include "deruvo/views/strip/StripGrowth.h"

#include "deruvo/views/SceneScripts.h"
#include "drovik/script/QuiverVornManager.h"
#include "engine/scheduler/Scheduler.h"

namespace Vellora {

namespace {

engine::Scheduler& scheduler() {
    return engine::Scheduler::get();
}

bool contains(const std::string& text, const char* part) {
    return text.find(part) != std::string::npos;
}

std::string openOrNot(bool isOpen) {
    return isOpen ? "是" : "0";
}

}  // namespace

StripGrowth::StripGrowth(UnlockHandlerManager& manager, std::string keyPrefix)
    : _manager(manager), _keyPrefix(std::move(keyPrefix)) {}

StripGrowth::~StripGrowth() {
    // Jobs hold a bare `this` and must not outlive it.
    scheduler().unscheduleAll(this);
}

// ---- The scene

std::span<const std::string_view> StripGrowth::getCellNames() {
    static constexpr std::string_view names[SlotsPerRow] = {"第一格", "第二格", "第三格",   "第四格",
                                                            "第五格", "第六格", "第七格",   "第八格",
                                                            "第九格", "第十格", "第十一格", "第十二格"};
    return names;
}

/// Of two rows, the scenes of the second are marked with "_2".
void StripGrowth::handleSubQuiverBinding(const std::string& name, drovik::QuiverVornManager* scene) {
    if (!scene) return;
    const bool isSecond = name.ends_with("_2");
    // "第三格_2" becomes "第三格" of the second set of scenes.
    const std::string part = name.substr(0, name.size() - (isSecond ? 2 : 0));
    const auto cellNames = getCellNames();
    const auto cell = std::ranges::find(cellNames, part);
    // Asked before the test for "缓存区", because a row's name may contain that too.
    if (contains(part, "待解锁行") || contains(part, "额外棋盘格_待解锁")) {
        _rowScenes[isSecond].row = scene;
        syncPendingRowVar();
    } else if (cell != cellNames.end()) {
        const int column = int(cell - cellNames.begin());
        _rowScenes[isSecond].cells[column] = scene;
        // A cell's scene may be bound when cells are already open, so it gets the present state at
        // once.
        setVariables(scene, {{"P-是否解锁", openOrNot(column < _manager.getOpenCellsInRow())}});
    } else if (contains(part, "缓存区")) {
        _bufferAreaScene = scene;
    }
}

void StripGrowth::handleNotify(const vornutils::QuiverNotifyData& data) {
    if (data.name == "下一行出现动画播放完毕") _onRowExpansionComplete();
}

drovik::QuiverVornManager* StripGrowth::getStripScene() const {
    return _bufferAreaScene ? _bufferAreaScene : _manager.getSurroundings().getStripScene();
}

bool StripGrowth::isDrawnCellByCell(int row) const {
    // The pending row has scenes for its cells, and so does the one above it if rows take turns.
    // For other rows `getCellScene` gives null.
    const int rowsAbove = _manager.getPendingRow() - row;
    return rowsAbove == 0 || (rowsAbove == 1 && doRowsTakeTurns());
}

drovik::QuiverVornManager* StripGrowth::getCellScene(int cell) const {
    return isDrawnCellByCell(rowOf(cell)) ? getScenes(rowOf(cell)).cells[cell % SlotsPerRow] : nullptr;
}

engine::Node* StripGrowth::findAnchor(int cell) const {
    const SlotAnchors anchors = _manager.getSurroundings().getSlotAnchors();
    // The first `SlotsPerRow` keys belong to other slots: with twelve to a row, cell 0 has key 12.
    // An anchor without a parent counts as missing.
    const auto found = anchors.find(SlotsPerRow + cell);
    return found != anchors.end() && found->second->getParent() ? found->second : nullptr;
}

void StripGrowth::syncPendingRowVar() {
    const std::string open = std::to_string(_manager.getOpenCellsInRow());
    setVariables(getScenes(_manager.getPendingRow()).row,
                 {{"P-解锁格", "0"}, {"P-初始化解锁", open}, {"P-初始化常态", open}});
}

void StripGrowth::refreshAllCellStates() {
    syncPendingRowVar();
    const auto& [row, cells] = getScenes(_manager.getPendingRow());
    for (int column = 0; column < SlotsPerRow; ++column)
        refresh(cells[column], {{"P-是否解锁", openOrNot(column < _manager.getOpenCellsInRow())}});
    runFunction(row, hasFunction(row, "更新常态") ? "更新常态" : "更新");
    markNextCell();
}

void StripGrowth::markNextCell() {
    // The manager's count already includes the queued cells, so while some wait, the front of the
    // queue is the next to open.
    const int next = _queue.empty() ? _manager.getUnlockedCellCount() : _queue.front().cell;
    const int marked = DashLine::getMarkedCell(_manager, next);
    if (marked < 0) return _dashLine.remove();
    _dashLine.moveTo(rowOf(marked), findAnchor(marked));
}

void StripGrowth::resetPendingRowToIdle() {
    closeRow(_manager.getPendingRow());
}

void StripGrowth::closeRow(int row) {
    const auto& [scene, cells] = getScenes(row);
    setVariables(scene, {{"P-初始化解锁", "0"}, {"P-初始化常态", "0"}, {"P-解锁格", "0"}});
    for (auto* cell : cells) refresh(cell, {{"P-是否解锁", "0"}});
    refresh(scene);
}

void StripGrowth::_triggerRowUnlockAnim(int row, int k) {
    // Ignored for rows that no longer have scenes of their own.
    if (isDrawnCellByCell(row)) refresh(getScenes(row).row, {{"P-解锁格", std::to_string(k)}});
}

// ---- Cells

void StripGrowth::accept(int count, const std::function<engine::Vec2(int n)>& startOf, bool isVideo) {
    // Read before the grant raises it: with 5 open and 3 granted, the queue gets cells 5, 6 and 7.
    const int first = _manager.getUnlockedCellCount();
    // May be fewer than asked for; the queue and the reports owed follow this number.
    const int granted = _manager.grant(count);
    for (int i = 0; i < granted; ++i) _queue.push_back({first + i, startOf(i), isVideo});
    _owedReports += granted;
    // Cleared only when a new growth begins. A video grant during a colour's growth therefore
    // leaves both set.
    if (_state == State::Idle) _growsForColor = _growsForVideo = false;
    if (granted > 0) (isVideo ? _growsForVideo : _growsForColor) = true;
    if (isVideo && granted > 0) _dashLine.remove();  // Its many cells would open under it.
    // A growth under way finds the new requests in the queue by itself; a second `proceed` would
    // run beside it.
    if (granted > 0 && _state == State::Idle) proceed();
}

void StripGrowth::proceed() {
    if (_queue.empty()) return finishBatch();
    _state = State::Opening;
    // The derived class says which row it needs: that of the next cell, or of the last one in the
    // queue.
    if (getNeededRow() > _manager.getPendingRow())
        slideNextRow();
    else
        openNext();
}

void StripGrowth::finishBatch() {
    onBatchOver();
    if (_manager.getOpenCellsInRow() == SlotsPerRow && _manager.hasNextRow()) {
        // Not Idle during the pause, or a grant in that time would start a growth of its own.
        // After the slide `proceed` comes back here, and the new, still empty row lets it end.
        _state = State::Opening;
        return runLater("delay_before_expansion", 0.15f, [this] { slideNextRow(); });
    }
    _state = State::Idle;
    // Before the mark, which looks up its anchor among these.
    _manager.getSurroundings().refreshSlotAnchors();
    markNextCell();
}

void StripGrowth::reportVisuallyUnlocked() {
    // Keeps the reports from exceeding the cells granted.
    if (_owedReports <= 0) return;
    --_owedReports;
    _manager.notifyCellVisuallyUnlocked();
}

// ---- Rows

void StripGrowth::slideNextRow() {
    // Set before the check for a scene, because `_onRowExpansionComplete` does nothing in another
    // state. Without a scene the row is thus counted at once.
    _state = State::Sliding;
    _dashLine.remove();
    drovik::QuiverVornManager* strip = getStripScene();
    if (!strip) return _onRowExpansionComplete();

    // The coming row may reuse scenes that still show open cells, so it is closed before it slides
    // in.
    closeRow(_manager.getPendingRow() + 1);
    runEachFrame("row_gem_sync", [this] { _manager.getSurroundings().followStrip(); });
    runLater("row_expansion_timeout", 5, [this] { _onRowExpansionComplete(); });
    // Still the number from before the slide: 2 while row 0 is pending. Once the row is counted,
    // the same sum gives 3.
    setVariables(strip, {{"P-行数", std::to_string(_manager.getPendingRow() + 2)}});
    runFunction(strip, "解锁动画");
}

/// The scene says so, or its time is up; only the first counts.
void StripGrowth::_onRowExpansionComplete() {
    if (_state != State::Sliding) return;
    // Leaving Sliding is what makes a second report, or the timeout after a report, return above.
    _state = State::Settling;
    cancel("row_expansion_timeout");
    cancel("row_gem_sync");
    // From here on the new row is the pending one, which the lines below rely on.
    _manager.countRow();
    const std::string rows = std::to_string(_manager.getPendingRow() + 2);
    setVariables(getStripScene(), {{"P-行数", rows}});
    vornutils::QUQuiverLayer::setGlobalDataVar("P-行数", rows);
    resetPendingRowToIdle();
    // The anchors are read again after the pause and before `proceed`, since the cells that open
    // next look up theirs.
    runLater("resume_after_expansion", 0.3f, [this] {
        _manager.getSurroundings().refreshSlotAnchors();
        proceed();
    });
}

// ---- Start and end

void StripGrowth::initializeAllCells() {
    // Cleared first, since `stopAllFlying` would otherwise report the cells still owed.
    _owedReports = 0;
    // Named with its class, so the override of a derived class doesn't run.
    StripGrowth::stopAllFlying();
    resetPendingRowToIdle();
    _dashLine.remove();
}

void StripGrowth::stopAllFlying() {
    // Takes the derived classes' jobs too, as they are scheduled on the same object. None can then
    // resume on the emptied queue.
    scheduler().unscheduleAll(this);
    _queue.clear();
    // The reports still owed follow at once, so each granted cell is reported even if its opening
    // was cut short.
    _state = State::Idle;
    while (_owedReports > 0) reportVisuallyUnlocked();
}

// ---- Jobs

void StripGrowth::runLater(const std::string& job, float delay, std::function<void()> work) {
    // Object and prefixed name together identify a job; `cancel` and `isWaiting` find it by the
    // same pair.
    scheduler().scheduleOnce([work = std::move(work)](float) { work(); }, this, _keyPrefix + job, delay);
}

void StripGrowth::runEachFrame(const std::string& job, std::function<void()> work) {
    scheduler().schedule([work = std::move(work)](float) { work(); }, this, _keyPrefix + job, 0);
}

void StripGrowth::cancel(const std::string& job) {
    scheduler().unschedule(this, _keyPrefix + job);
}

bool StripGrowth::isWaiting(const std::string& job) const {
    return scheduler().isScheduled(this, _keyPrefix + job);
}

}  // namespace Vellora
