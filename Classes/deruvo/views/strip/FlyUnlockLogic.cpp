/*
 * Opens cells by sending an element to each. `openNext` takes one request off the queue, launches
 * it and lets the "launcher" job bring the next; a landing opens the cell's scene and notes the
 * cell. Once nothing is in the air and no launch is waiting, `proceed` goes on with the queue or
 * ends the batch, and then the landed cells glow and are reported.
 */
#include "deruvo/views/strip/FlyUnlockLogic.h"

#include "deruvo/data/GlobalConfig.h"
#include "deruvo/views/SceneScripts.h"
#include "engine/nodes/Scene.h"
#include "engine/stage/Director.h"

namespace Vellora {

void FlyUnlockLogic::setupFlyContainer(engine::Node* node) {
    if (_flyContainer) _flyContainer->removeFromParent();
    _flyContainer = nullptr;
    // Without a container, elements are added to the running scene.
    if (!node) return;
    _flyContainer = engine::Node::create();
    _flyContainer->setName(getContainerName());
    node->addChild(_flyContainer.get(), 10000);
}

void FlyUnlockLogic::initializeAllCells() {
    removeFlights();
    StripGrowth::initializeAllCells();
}

void FlyUnlockLogic::stopAllFlying() {
    removeFlights();
    StripGrowth::stopAllFlying();
}

void FlyUnlockLogic::removeFlights() {
    _landedCells.clear();
    // The map is emptied first, so a landing reported during the removal finds no flight. The
    // listeners go as well, since they hold a bare `this`.
    for (const auto& [cell, layer] : std::exchange(_flights, {})) {
        layer->registerOnNotify(nullptr);
        layer->stopAllActions();
        layer->stopAllBehaviacs();
        layer->removeFromParent();
    }
}

// ---- Launching

/// The elements start side by side.
void FlyUnlockLogic::unlockFly(int count, engine::Vec2 from) {
    // The third element, n = 2, starts 40 further along both axes than the first.
    accept(count, [from](int n) { return from + engine::Vec2(20, 20) * float(n); });
}

void FlyUnlockLogic::openNext() {
    const Request request = _queue.front();
    _queue.pop_front();
    _launchOneFly(request);
    // A grant that came meanwhile may reach into a row that isn't there yet.
    if (!_queue.empty() && rowOf(_queue.front().cell) <= _manager.getPendingRow()) waitToLaunch(_queue.front());
}

/// Elements of a finished colour leave every fourth frame, those of a video a little later each.
void FlyUnlockLogic::waitToLaunch(const Request& next) {
    if (next.isVideo) return runLater("launcher", 0.08f, [this] { openNext(); });
    runEachFrame("launcher", [this, frames = std::make_shared<int>(0)] {
        if (++*frames < 4) return;
        // Cancelled before `openNext`, which may schedule a job of the same name.
        cancel("launcher");
        openNext();
    });
}

void FlyUnlockLogic::_launchOneFly(const Request& request) {
    const int cell = request.cell;
    const engine::Node* anchor = findAnchor(cell);
    auto* layer = anchor ? loadSceneLayer(GlobalConfig::colorMatchFlyDrovikFile) : nullptr;
    // Entered even when null, since `_onFlyLanded` ignores a cell without an entry, and this one
    // must still open.
    _flights[cell] = layer;
    // First, since the element may arrive before the call that starts it returns.
    runLater("timeout_" + std::to_string(cell), 3, [this, cell] { _onFlyLanded(cell); });
    if (!layer) return _onFlyLanded(cell);

    const engine::Vec2 to = anchor->getPositionIn(nullptr);
    layer->registerOnNotify([this, cell](const vornutils::QuiverNotifyData& data) {
        if (data.name == "格子元素飞行结束了") _onFlyLanded(cell);
    });
    engine::Node* container = _flyContainer ? _flyContainer.get() : engine::Director::get().getRunningScene();
    if (container) container->addChild(layer, 1000);
    setVariables(layer->getQuiverVornManager(), {{"P-飞行起点坐标X", std::to_string(request.from.x)},
                                                 {"P-飞行起点坐标Y", std::to_string(request.from.y)},
                                                 {"P-飞行终点坐标X", std::to_string(to.x)},
                                                 {"P-飞行终点坐标Y", std::to_string(to.y)}});
    runFunction(layer->getQuiverVornManager(), "获得元素");
}

// ---- Landing

void FlyUnlockLogic::_onFlyLanded(int cell) {
    // Taking the entry out makes the landing count once; a later report or timeout finds nothing.
    const auto flight = _flights.extract(cell);
    if (flight.empty()) return;
    cancel("timeout_" + std::to_string(cell));
    if (const auto& layer = flight.mapped()) removeSoon(layer.get());
    setVariables(getCellScene(cell), {{"P-是否解锁", "是"}});
    runFunction(getCellScene(cell), "解锁动画");
    // Columns count from one here: with twelve cells to a row, cell 14 gives 3.
    _triggerRowUnlockAnim(rowOf(cell), cell % SlotsPerRow + 1);
    _landedCells.insert(cell);
    // Put off because a flight that can't start lands inside `openNext`, before the next launch is
    // scheduled. Checked at once, the batch would seem to be over.
    runLater("complete", 0, [this] { goOnOnceAllLanded(); });
}

void FlyUnlockLogic::goOnOnceAllLanded() {
    if (_flights.empty() && !isWaiting("launcher")) proceed();
}

void FlyUnlockLogic::onBatchOver() {
    // Before the glow, which takes the place of the opening that the row plays for it.
    _triggerPendingRowUnlockAnim(_manager.getOpenCellsInRow());
    for (const int cell : std::exchange(_landedCells, {})) {
        runFunction(getCellScene(cell), "发光");
        reportVisuallyUnlocked();
    }
}

}  // namespace Vellora
