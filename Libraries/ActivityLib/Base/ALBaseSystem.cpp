#include "ActivityLib/Base/ALBaseSystem.h"

#include "ActivityLib/Base/ALBaseEntry.h"
#include "base/Log.h"

namespace actlib {

namespace {

/// A level that ends so soon after its round still counts.
constexpr int GraceSeconds = 10;

}  // namespace

ALBaseSystem::~ALBaseSystem() {
    engine::Scheduler::get().unscheduleAll(this);
}

// ---- Coming and going

bool ALBaseSystem::canWork(const ALBaseConf& conf) {
    const std::string key = conf.findFault();
    if (key.empty()) return true;
    const std::string& value = conf.text("global", key);
    base::log::warning("events", "The event \"%s\" stays off: its \"%s\" can't work%s.", conf.getKey4UserData().c_str(),
                       key.c_str(), value.empty() ? "" : (" as \"" + value + '"').c_str());
    return false;
}

void ALBaseSystem::init(bool entryOnLeft) {
    if (!runtime->delegate) return;
    runtime->checkTime();
    runtime->doAfterInit();
    runtime->entryOnLeft = entryOnLeft;
    const ALBaseUserData& data = *runtime->userData;
    if (data.isEntryRewardOwed()) askForEntryRewards();
    if (!isActive() || !placeEntry()) return;
    if (!data.isRoundRunning() && !data.isPopupShowed() && !runtime->isInRoundCooldown()) askForStartupPage();
    runtime->checkIfNeedPopupDetailPg();
}

bool ALBaseSystem::placeEntry() {
    if (runtime->entry) {
        const bool active = runtime->active;
        ALBaseSystem::removeEntry();
        runtime->active = active;
    }
    ALBaseEntry* entry = runtime->createEntry();
    entry->init(runtime.get());
    if (runtime->delegate->addEntry(entry->layer.get())) return true;
    entry->exit();
    runtime->active = false;
    return false;
}

void ALBaseSystem::removeEntry() {
    if (const auto entry = runtime->entry) {
        runtime->delegate->entryRemoved(entry->layer.get());
        entry->exit();
    }
    runtime->active = false;
}

bool ALBaseSystem::leaveOldCycle() {
    if (!runtime->closeCycle()) return false;
    removeEntry();
    runtime->startupPagePending = false;
    return true;
}

bool ALBaseSystem::renew() {
    if (!leaveOldCycle()) return false;
    runtime->checkTime();
    if (isActive()) placeEntry();
    return true;
}

void ALBaseSystem::endRound() {
    runtime->endRound(0);
    removeEntry();
}

void ALBaseSystem::askForStartupPage() {
    if (!runtime->conf->needUserStart() && !runtime->conf->needPopupWhileStart()) return;
    runtime->askFor(runtime->startupPagePending);
}

void ALBaseSystem::askForEntryRewards() {
    runtime->askFor(runtime->entryRewardsPending);
}

// ---- Levels

void ALBaseSystem::levelFinished(int level, bool won, bool doubled, const Collected& collected) {
    const int first = runtime->conf->getLvid2Activate();
    if (!runtime->delegate || level < first || (level == first && !won)) return;
    if (!isActive() || (!runtime->detailPage && leaveOldCycle())) return openWith(level, won);
    if (won) {
        startRoundByWin();
        count(doubled, collected);
    }
    if (isActive()) runtime->checkIfNeedPopupDetailPg();
}

void ALBaseSystem::openWith(int level, bool won) {
    runtime->checkTime();
    if (!isActive() && won && level == runtime->conf->getLvid2Activate()) runtime->startANewCycle();
    if (isActive() && placeEntry()) askForStartupPage();
}

void ALBaseSystem::startRoundByWin() {
    ALBaseUserData& data = *runtime->userData;
    if (data.isRoundRunning() || runtime->conf->needUserStart() || !runtime->startANewRound()) return;
    if (!data.isEntryRewardGived()) {
        if (runtime->conf->getEntryRewards().contents().empty()) {
            runtime->delegate->needUpdate(true);
        } else {
            data.setEntryRewardOwed();
            askForEntryRewards();
        }
    }
    if (runtime->entry) runtime->entry->refresh();
}

void ALBaseSystem::count(bool doubled, const Collected& collected) {
    ALBaseUserData& data = *runtime->userData;
    if (!data.isRoundRunning() || runtime->getSecondsLeftInRound() <= -GraceSeconds) return;
    const auto found = collected.find(runtime->conf->getResName());
    if (found == collected.end() || data.isWon() || data.isFailed()) return;

    runtime->resourcesToShow += found->second;
    runtime->resourcesDoubled = doubled && runtime->conf->isDoubleEnabled();
    runtime->delegate->needUpdate(true);
    const int amount = found->second * (runtime->resourcesDoubled ? 2 : 1);
    data.someResourcesGot(amount);
    if (amount >= 1) runtime->report(stat::Collected, amount);
}

// ---- On the map

void ALBaseSystem::update(Continuation done) {
    if (runtime->delegate && runtime->delegate->isUpdateInterrupted()) return;
    const Continuation goOn = guarded(this, [this, done] { update(done); });
    const Continuation goOnSoon = guarded(this, [this, goOn] {
        engine::Scheduler::get().scheduleOnce([goOn](float) { goOn(); }, this, "SCH_SysUpdate_" + getName(), 0.01f);
    });
    if (std::exchange(runtime->startupPagePending, false)) return runtime->showStartupPage(goOnSoon);
    if (runtime->resourcesToShow >= 1) return showResources(goOn);
    if (std::exchange(runtime->entryRewardsPending, false)) return runtime->giveEntryRewards(goOnSoon);
    if (std::exchange(runtime->detailPagePending, false))
        return runtime->showDetailPage(guarded(this, [this, goOn] { openNext(goOn); }));
    run(done);
}

/// The page may have settled yesterday's round, and today's waits for no other level. None opens in the second in which
/// another has ended, so the map waits for the next second, if there is something to wait for.
void ALBaseSystem::openNext(const Continuation& goOn) {
    if (runtime->entry) return goOn();
    const bool hasJustEnded = runtime->getTimeNow() <= runtime->userData->getTSEndedLastTime();
    const auto open = [this, goOn](float) {
        runtime->checkTime();
        if (isActive() && placeEntry()) askForStartupPage();
        goOn();
    };
    const float delay = hasJustEnded && runtime->mayOpenSoon() ? 1.1f : 0.01f;
    engine::Scheduler::get().scheduleOnce(guarded(this, open), this, "SCH_SysUpdate_" + getName(), delay);
}

void ALBaseSystem::showResources(Continuation goOn) {
    runtime->syncBotsWithNetworkTime();
    const int count = std::exchange(runtime->resourcesToShow, 0);
    const auto entry = runtime->entry;
    if (!entry) return goOn();
    entry->showCollectAnim(count, runtime->resourcesDoubled,
                           guarded(this, [this, goOn] { doAfterResCollected(goOn); }));
}

void ALBaseSystem::skipCollectingRes() {
    if (runtime->entry) runtime->entry->skipCollecting();
    runtime->resourcesToShow = 0;
}

// ---- How it stands

std::string ALBaseSystem::getName() {
    return runtime && runtime->conf ? runtime->conf->getKey4UserData() : "";
}

bool ALBaseSystem::participated() {
    return runtime->userData->getTSCycleEnded() < runtime->userData->getTSActivated();
}

bool ALBaseSystem::hasFinished() {
    return runtime->userData->getTSEndedLastTime() > runtime->userData->getTSActivated();
}

bool ALBaseSystem::owesPage() const {
    return runtime->startupPagePending || runtime->entryRewardsPending || runtime->detailPagePending;
}

// ---- For tools

bool ALBaseSystem::updateCfg(const std::string& text) {
    if (!runtime || runtime->roundIsValid()) return false;
    runtime->updateCfg(text);
    return true;
}

void ALBaseSystem::setDuration(const std::string& duration) {
    if (runtime && runtime->conf) runtime->conf->setDuration(duration);
}

}  // namespace actlib
