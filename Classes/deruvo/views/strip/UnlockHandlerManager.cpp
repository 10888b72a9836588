/*
 * Counts the extra cells of the strip and passes what the game asks for on to one growth object,
 * which `init` picks from the configuration. The growth works back on the same manager: cells are
 * counted and the new capacity announced in `grant`, before they are seen open. Cells and full
 * rows are counted apart, so the row count may lag behind while a row still opens. `init` has to
 * succeed before any request is passed on.
 */
#include "deruvo/views/strip/UnlockHandlerManager.h"

#include <typeinfo>

#include "deruvo/data/GlobalConfig.h"
#include "deruvo/views/strip/Group11UnlockLogic.h"
#include "deruvo/views/strip/OneByOneUnlockLogic.h"
#include "deruvo/views/strip/StripRows.h"

namespace Vellora {

namespace {

// The style decides first: unless it is "fly", the slot count for videos isn't looked at.
std::unique_ptr<StripGrowth> makeGrowth(UnlockHandlerManager& manager) {
    if (GlobalConfig::colorMatchUnlockStyle != "fly") return std::make_unique<OneByOneUnlockLogic>(manager);
    if (GlobalConfig::adUnlockSlotCount != 0) return std::make_unique<Group11UnlockLogic>(manager);
    return std::make_unique<FlyUnlockLogic>(manager);
}

template <class Logic>
bool isFlyingWith(const StripGrowth& growth) {
    // Compares the exact type, so a strip whose class merely derives from `Logic` doesn't count,
    // as it would with a dynamic_cast.
    return typeid(growth) == typeid(Logic) && growth.isFlying();
}

bool mayGrow() {
    return GlobalConfig::isSlotExpansionEnabledForCurrentLevel();
}

}  // namespace

UnlockHandlerManager* UnlockHandlerManager::create(IStripSurroundings* surroundings) {
    return engine::create<UnlockHandlerManager>(&UnlockHandlerManager::init, surroundings);
}

UnlockHandlerManager::UnlockHandlerManager() = default;

bool UnlockHandlerManager::init(IStripSurroundings* surroundings) {
    _surroundings = surroundings;
    if (!surroundings) return false;
    setUnlockedCellCount(0);
    _growth = makeGrowth(*this);
    return true;
}

UnlockHandlerManager::~UnlockHandlerManager() {
    // There is no growth if `init` failed. Stopping here, and not in a member's destructor, leaves
    // the counts and callbacks intact for whatever the growth still reports.
    if (_growth) _growth->stopAllFlying();
}

void UnlockHandlerManager::handleNotify(const vornutils::QuiverNotifyData& data) {
    _growth->handleNotify(data);
}

void UnlockHandlerManager::handleSubQuiverBinding(const std::string& name, drovik::QuiverVornManager* scene) {
    _growth->handleSubQuiverBinding(name, scene);
}

void UnlockHandlerManager::setupFlyContainer(engine::Node* node) {
    _growth->setupFlyContainer(node);
}

void UnlockHandlerManager::initializeAllCells() {
    _growth->initializeAllCells();
}

void UnlockHandlerManager::syncPendingRowVar() {
    _growth->syncPendingRowVar();
}

void UnlockHandlerManager::refreshAllCellStates() {
    _growth->refreshAllCellStates();
}

void UnlockHandlerManager::resetPendingRowToIdle() {
    _growth->resetPendingRowToIdle();
}

void UnlockHandlerManager::unlockCells(int count) {
    if (mayGrow()) _growth->unlock(count);
}

void UnlockHandlerManager::unlockCellsFly(int count, engine::Vec2 from) {
    if (mayGrow()) _growth->unlockFly(count, from);
}

void UnlockHandlerManager::unlockCellsAd() {
    if (mayGrow()) _growth->unlockCellsAd();
}

bool UnlockHandlerManager::isCellUnlockFlying() const {
    return _growth->isFlying();
}

bool UnlockHandlerManager::isFlyLogicFlying() const {
    return isFlyingWith<FlyUnlockLogic>(*_growth);
}

bool UnlockHandlerManager::isGroup11LogicFlying() const {
    return isFlyingWith<Group11UnlockLogic>(*_growth);
}

void UnlockHandlerManager::stopAllFlying() {
    _growth->stopAllFlying();
}

void UnlockHandlerManager::notifyCellVisuallyUnlocked() {
    // Calls a copy, so the callback may replace or clear the member while it runs.
    if (const auto callback = onCellVisuallyUnlocked) callback();
}

void UnlockHandlerManager::notifyTargetCapacityChanged(int capacity) {
    if (const auto callback = onTargetCapacityChanged) callback(capacity);
}

// ---- Counting

void UnlockHandlerManager::setUnlockedCellCount(int count) {
    _unlockedCellCount = count;
    _unlockedRowCount = count / SlotsPerRow;
}

int UnlockHandlerManager::getMostCells() const {
    // The first row isn't an extra one: a level maximum of 60 leaves 48 cells, and 12 or less
    // leaves none.
    return std::clamp(_surroundings->getMaxSlotCapacity(), SlotsPerRow, MostSlots) - SlotsPerRow;
}

int UnlockHandlerManager::getPendingRow() const {
    // With 48 cells the rows are 0 to 3, so a count of 4 full rows still answers 3. The inner
    // maximum keeps the upper bound from falling to -1 when there are no extra cells.
    return std::clamp(_unlockedRowCount, 0, std::max(getMostCells() / SlotsPerRow - 1, 0));
}

int UnlockHandlerManager::getOpenCellsInRow() const {
    // 17 cells with one row counted give 5. While that row isn't counted yet, the same 17 give 12,
    // a full row.
    return std::clamp(_unlockedCellCount - getPendingRow() * SlotsPerRow, 0, SlotsPerRow);
}

bool UnlockHandlerManager::hasNextRow() const {
    return (getPendingRow() + 1) * SlotsPerRow < getMostCells();
}

int UnlockHandlerManager::grant(int count) {
    // With 46 of 48 cells granted, a request for 5 gets 2. A negative count becomes 0, which also
    // keeps the bounds of the clamp in order.
    const int granted = std::clamp(getMostCells() - _unlockedCellCount, 0, std::max(count, 0));
    if (granted == 0) return 0;
    // The row count stays, so the pending row doesn't change until `countRow` is called.
    setUnlockedCellCountInternal(_unlockedCellCount + granted);
    notifyTargetCapacityChanged(SlotsPerRow + _unlockedCellCount);
    return granted;
}

}  // namespace Vellora
