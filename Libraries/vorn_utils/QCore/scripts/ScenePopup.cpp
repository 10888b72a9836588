/*
 * Holds at most one open scene layer and one that is on its way out. A scene is loaded, connected
 * to its callbacks, given its variables, added to a parent and only then started. A layer that is
 * closed is silenced first, then stopped and removed; closing it later does the silencing at once
 * and leaves the rest to a scheduled job.
 */
#include "vorn_utils/QCore/scripts/ScenePopup.h"

#include "drovik/script/NotifyDevelopmentDelegate.h"
#include "drovik/script/QuiverVornManager.h"
#include "engine/scheduler/Scheduler.h"

namespace vornutils {

namespace {

using Layer = engine::RefPtr<QUQuiverLayer>;

// Leaves the enter and exit callbacks of the layer in place, so the exit callback is still called
// when the layer is removed.
void silence(const Layer& layer) {
    layer->registerOnNotify(nullptr);
    layer->registerOnUpdateSubQuiverVarsNotify(nullptr);
}

void takeAway(const Layer& layer) {
    if (!layer) return;
    silence(layer);
    layer->stopAllActions();
    layer->stopAllBehaviacs();
    layer->removeFromParent();
}

}  // namespace

ScenePopup::~ScenePopup() {
    close();
}

bool ScenePopup::open(const std::string& file, engine::Node* parent, int localZ, OnNotify onNotify,
                      OnSubScene onSubScene, SceneVariables variables) {
    close();
    if (!parent || !load(file, std::move(onNotify), std::move(onSubScene))) return false;
    // A scene without a manager passes this check; only one with a manager can fail for a lost
    // script.
    if (getScene() && !getScene()->hasAllScripts()) {
        close();
        return false;
    }
    set(variables);
    parent->addChild(_layer.get(), localZ);
    run("初始化");
    return true;
}

bool ScenePopup::load(const std::string& file, OnNotify onNotify, OnSubScene onSubScene) {
    hold(loadSceneLayer(file));
    if (!_layer) return false;
    _layer->registerOnNotify(std::move(onNotify));
    if (onSubScene)
        _layer->registerOnUpdateSubQuiverVarsNotify(
            [onSubScene = std::move(onSubScene)](const drovik::UpdateSubQuiverVarsNotifyData& data) {
                // Requests without an inner manager are dropped, so `onSubScene` can count on a
                // scene that isn't null.
                if (data.subManager) onSubScene(data.displayName, data.subManager);
            });
    return true;
}

void ScenePopup::hold(QUQuiverLayer* layer) {
    close();
    _layer = layer;
}

void ScenePopup::close() {
    // Drops the job of `closeSoon` as well, so its `done` never comes; the layer it would have
    // removed goes in the next step.
    engine::Scheduler::get().unscheduleAll(this);
    // The member is emptied before the layer is taken away, so code that runs during the removal
    // no longer finds it here.
    takeAway(std::exchange(_leaving, nullptr));
    takeAway(std::exchange(_layer, nullptr));
}

void ScenePopup::closeSoon(std::function<void()> done) {
    if (!_layer) return;
    // A layer still leaving from an earlier call goes at once, and the open one takes its place.
    // From here `getScene` answers null, so `set` and `run` do nothing.
    takeAway(std::exchange(_leaving, std::exchange(_layer, nullptr)));
    silence(_leaving);
    const auto leave = [this, done = std::move(done)](float) {
        takeAway(std::exchange(_leaving, nullptr));
        if (done) done();
    };
    engine::Scheduler::get().scheduleOnce(leave, this, "popup_leaves", 0);
}

Layer ScenePopup::letGo() {
    if (_layer) silence(_layer);
    return std::exchange(_layer, nullptr);
}

drovik::QuiverVornManager* ScenePopup::getScene() const {
    return _layer ? _layer->getQuiverVornManager() : nullptr;
}

}  // namespace vornutils
