/*
 * Turns what won levels yield into steps along a trail, and shows the result later.
 * `levelFinished` passes the units to `updateProgress`, which stores progress and rewards at once
 * and only asks the game for a pass of the map. There `update` lets the bar catch up or hands out
 * rewards, calling itself again until nothing is new, and then leaves the rest to the base class.
 * An embedded trail skips that loop: its host feeds it through `resCollected`.
 */
#include "ActivityLib/CloverTreasure/CloverTreasureSystem.h"

#include "ActivityLib/CloverTreasure/CTCtlTopBar.h"
#include "hollix_sdk/HolliXClass/player/HollixUserData.h"

namespace actlib {

CloverTreasureSystem* CloverTreasureSystem::create(const std::string& configFile) {
    return assemble<CloverTreasureSystem, CTCtlRuntime, CTTreasureConf, CTUserData>(configFile);
}

void CloverTreasureSystem::init(bool entryOnLeft) {
    takeOverOldTimes();
    ALBaseSystem::init(entryOnLeft);
    if (runtime->delegate && clover().owesRewards()) runtime->delegate->needUpdate(false);
}

/// Early versions knew rounds, but no cycles.
void CloverTreasureSystem::takeOverOldTimes() {
    constexpr int LastWithoutCycles = 41;
    CTUserData& data = progress();
    if (data.getTSCycleStarted() != 0 || data.getTSActivated() == 0) return;
    if (HollixUserData::getFirstAppVersion() > LastWithoutCycles) return;
    data.cycleStarted(data.getTSActivated());
    data.cycleEnded(data.getTSEndedLastTime());
}

void CloverTreasureSystem::removeEntry() {
    if (!trail().isInEmbededMode()) return ALBaseSystem::removeEntry();
    if (const auto entry = runtime->entry) {
        if (entry->layer) entry->layer->removeFromParent();
        entry->exit();
    }
    runtime->active = false;
}

// ---- Progress

void CloverTreasureSystem::levelFinished(int level, bool won, bool doubled, const Collected& collected) {
    ALBaseSystem::levelFinished(level, won, doubled, collected);
    if (!won || !runtime->delegate || !runtime->roundIsValid()) return;
    const auto found = collected.find(getTaskName());
    if (found == collected.end()) return;
    const bool completed = updateProgress(found->second * (doubled ? 2 : 1));
    if (completed || hasNews()) runtime->delegate->needUpdate(!clover().owesRewards());
}

bool CloverTreasureSystem::updateProgress(int units) {
    CTUserData& data = progress();
    const int total = trail().getTotalSteps(), first = data.getStepIndex();
    // With 10 units for step 1 and 20 for step 2, adding 18 to a stored 4 gives 22: step 1 takes
    // 10, and step 2 is stored with 12.
    if (data.isWon() || (units < 1 && first <= total)) return false;

    int step = first, filled = data.getProgressInStep() + units;
    // An exact fit completes the step and leaves 0 for the next. The test for more than 0 keeps a
    // step that costs nothing from completing when no units are left over.
    for (; step <= total && filled > 0 && filled >= trail().getCount(step); ++step) {
        filled -= trail().getCount(step);
        data.addRewardData(trail().getStepParams(step).item().contents());
        runtime->report(CTCtlRuntime::StepCompleted + step);
    }
    // The file may have shrunk below the stored step.
    if (step > total) filled = trail().getCount(std::max(first, total));
    data.updateStepIndex(std::min(step, total));
    data.updateProgressInStep(filled);
    if (step > total) data.setWon(true);
    return step > first;
}

// ---- On the map

bool CloverTreasureSystem::hasNews() const {
    return clover().owesRewards() || (clover().topBar() && clover().topBar()->isBehind());
}

void CloverTreasureSystem::update(Continuation done) {
    // Tokens that fly bring the bar up to date themselves.
    const bool interrupted = runtime->delegate && runtime->delegate->isUpdateInterrupted();
    if (interrupted || runtime->resourcesToShow >= 1 || trail().isInEmbededMode() || !hasNews())
        return ALBaseSystem::update(std::move(done));

    // The same `done` travels through each turn, so it reaches the base class once the bar and the
    // rewards are through. Without a bar, news can only mean owed rewards, hence the direct
    // hand-out.
    const Continuation goOn = guarded(this, [this, done] { update(done); });
    if (CTCtlTopBar* bar = clover().topBar())
        bar->updateProgress(0, goOn);
    else
        clover().handOutRewards(goOn);
}

// ---- Embedded

void CloverTreasureSystem::addEntryInto(engine::Node* host) {
    if (runtime->entry) removeEntry();
    if (host) host->addChild(runtime->createEntry()->layer.get());
}

void CloverTreasureSystem::resCollected(int units, Continuation done) {
    // Counted before `updateProgress`, which may mark the trail as won and would then keep the
    // units that won it out of the count.
    if (!progress().isWon()) progress().someResourcesGot(units);
    updateProgress(units);
    if (CTCtlTopBar* bar = clover().topBar())
        bar->updateProgress(units, std::move(done));
    else
        run(done);
}

}  // namespace actlib
