#include "ActivityLib/Base/ALBaseRuntime.h"

#include "ActivityLib/Base/ALBaseDetailPage.h"
#include "ActivityLib/Base/ALBaseEntry.h"
#include "ActivityLib/Base/ALBaseSystem.h"
#include "ActivityLib/Base/pages/StartupPage.h"
#include "ActivityLib/Base/values/CycleWindows.h"
#include "ActivityLib/Bots/ALCtlBots.h"
#include "ActivityLib/Rewards/CtlRewardProcess.h"
#include "engine/nodes/Scene.h"
#include "engine/stage/Director.h"
#include "hollix_sdk/HolliXClass/bridge/HollixPlatform.h"
#include "vorn_utils/QCore/time/NetTime.h"

namespace actlib {

using engine::Scheduler;

namespace {

int64_t deviceTime() {
    return vornutils::NetTime::getInstance()->getUserDeviceTime();
}

}  // namespace

int64_t serverTime() {
    return vornutils::NetTime::getInstance()->getCurrentTime();
}

bool isNetworkAvailable() {
    return HollixPlatform::isNetworkAvailable();
}

ALBaseRuntime::ALBaseRuntime() = default;

ALBaseRuntime::~ALBaseRuntime() {
    Scheduler::get().unscheduleAll(this);
    entry = nullptr;
    if (detailPage) detailPage->discard();
}

void ALBaseRuntime::askFor(bool& pendingPage) {
    pendingPage = true;
    delegate->needUpdate(false);
}

// ---- The clock

int64_t ALBaseRuntime::getTimeNow() const {
    const int64_t now = serverTime();
    return now > 0 ? now : deviceTime();
}

int64_t ALBaseRuntime::endOf(int64_t start, int duration) const {
    const int64_t now = serverTime();
    return now > 0 ? now : std::max(start + 1, std::min(deviceTime(), start + duration));
}

int64_t ALBaseRuntime::endOfRound() const {
    const int64_t start = userData->getTSActivated();
    const int duration = conf->getDurOfRound();
    return std::min(endOf(start, duration), start + duration);
}

void ALBaseRuntime::checkTime() {
    if (!delegate) return;
    active = false;
    const int64_t now = getTimeNow(), start = userData->getTSCycleStarted(), end = userData->getTSCycleEnded();
    if (start == 0) {
        if (delegate->getMaxLvId() > conf->getLvid2Activate()) startANewCycle();
    } else if (end > start) {
        if (now > end + conf->getCooldownOfCycle()) startANewCycle();
    } else if (userData->isRoundRunning()) {
        active = true;
    } else if (closeCycle()) {
        startANewCycle();
    } else {
        active = mayStartRound(now);
    }
}

bool ALBaseRuntime::mayOpenSoon() const {
    const int64_t soon = getTimeNow() + 2, end = userData->getTSCycleEnded();
    if (end <= userData->getTSCycleStarted() && getSecondsLeftInCycle() >= 2) return mayStartRound(soon);
    return soon > end + conf->getCooldownOfCycle() && secondsIntoWindow(conf->getTimeLimit(), soon);
}

bool ALBaseRuntime::mayStartRound(int64_t now) const {
    if (now <= int64_t(userData->getTSEndedLastTime()) + conf->getCooldownOfRound()) return false;
    if (userData->isWon() && conf->endIfWin()) return false;
    const int limit = conf->getCntOfRoundsInCycle();
    return limit < 1 || userData->getCntRounds() < limit;
}

void ALBaseRuntime::doAfterInit() {
    if (active && userData->isRoundRunning() && !bots && conf->getPlayersCnt() >= 2) {
        bots = engine::RefPtr<ALCtlBots>::adopt(ALCtlBots::create(this, conf->getPlayersCnt() - 1));
        syncBotsWithNetworkTime();
    }
    if (roundIsValid()) startTimeoutChecking();
}

// ---- Cycles

bool ALBaseRuntime::startANewCycle() {
    if (!delegate || !delegate->canBeginNewCircle()) return false;
    const int64_t now = serverTime(), lastEnd = userData->getTSCycleEnded();
    if (now < 1) return false;
    const auto open = secondsIntoWindow(conf->getTimeLimit(), now);
    if (!open || now - lastEnd < conf->getCooldownOfCycle()) return false;

    active = true;
    const int64_t start = startOfCycle(now, *open);
    if (lastEnd >= start) userData->cycleEnded(start - conf->getCooldownOfCycle() - 100);
    report(stat::CycleStarted);
    userData->cycleStarted(start);
    userData->setWon(false);
    userData->setFailed(false);
    return true;
}

/// Cycles follow each other from the window's opening on, or else from the last one's cool-down.
int64_t ALBaseRuntime::startOfCycle(int64_t now, int secondsIntoWindow) const {
    const int64_t lastEnd = userData->getTSCycleEnded(), duration = conf->getDurOfCycle();
    if (secondsIntoWindow < 0 && lastEnd < 1) return now;
    const int64_t passed = secondsIntoWindow >= 0 ? secondsIntoWindow : now - lastEnd - conf->getCooldownOfCycle();
    return now - (duration != 0 ? passed % duration : passed);
}

void ALBaseRuntime::endCycle(int64_t time) {
    userData->cycleEnded(time != 0 ? time : endOf(userData->getTSCycleStarted(), conf->getDurOfCycle()));
}

bool ALBaseRuntime::closeCycle() {
    if (isCycleTimeOut()) return true;
    if (userData->isRoundRunning() || getSecondsLeftInCycle() >= 0) return false;
    if (serverTime() > 0) endCycle(int64_t(userData->getTSCycleStarted()) + conf->getDurOfCycle());
    return true;
}

bool ALBaseRuntime::isCycleTimeOut() {
    return userData->getTSCycleEnded() > userData->getTSCycleStarted();
}

int ALBaseRuntime::getSecondsLeftInCycle() const {
    return int(userData->getTSCycleStarted() - getTimeNow() + conf->getDurOfCycle());
}

// ---- Rounds

bool ALBaseRuntime::startANewRound() {
    const int64_t now = serverTime(), cycleStart = userData->getTSCycleStarted();
    if (cycleStart < userData->getTSCycleEnded() || now < 1) return false;

    userData->reset();
    const int64_t lastEnd = userData->getTSEndedLastTime();
    if (conf->roundWillResetTime()) {
        if (lastEnd > now) userData->end(now);  // by a device whose date was ahead
        userData->activate(lastEnd >= now ? now + 1 : now);
    } else {
        if (lastEnd >= cycleStart) userData->end(0);
        userData->activate(cycleStart);
    }
    report(stat::RoundStarted);
    if (delegate) delegate->roundStarted();

    if (const int count = getBotsCnt(); count >= 2) {
        bots = engine::RefPtr<ALCtlBots>::adopt(ALCtlBots::create(this, count));
        userData->setTSBotsCreated(now, true);
    }
    startTimeoutChecking();
    return true;
}

void ALBaseRuntime::endRound(int64_t time) {
    const int64_t end = time != 0 ? time : endOf(userData->getTSActivated(), conf->getDurOfRound());
    userData->end(end);
    if (delegate) delegate->roundEnded();
    userData->clicked(false);
    userData->popupShowed(false);
    if (std::max(end, serverTime()) >= int64_t(userData->getTSCycleStarted()) + conf->getDurOfCycle()) endCycle(end);
}

bool ALBaseRuntime::roundIsValid() {
    return userData->getTSActivated() >= 1 && userData->isRoundRunning();
}

bool ALBaseRuntime::isRoundTimeout() {
    return serverTime() >= 1 && getSecondsLeftInRound() < 0;
}

bool ALBaseRuntime::isInRoundCooldown() {
    const int64_t now = serverTime();
    return now >= 1 && now < int64_t(userData->getTSEndedLastTime()) + conf->getCooldownOfRound();
}

int ALBaseRuntime::getSecondsLeftInRound() const {
    return int(userData->getTSActivated() - getTimeNow() + conf->getDurOfRound());
}

void ALBaseRuntime::startTimeoutChecking() {
    const std::string job = "SCH_CycleTimeCheck_" + conf->getKey4UserData();
    const auto check = [this, job](float) {
        if (!active || !roundIsValid() || !isRoundTimeout()) return;
        Scheduler::get().unschedule(this, job);
        roundTimeout();
    };
    Scheduler::get().schedule(check, this, job, 1.0f);
}

bool ALBaseRuntime::canSettle() {
    return roundIsValid() && isRoundTimeout() && isNetworkAvailable();
}

void ALBaseRuntime::checkIfNeedPopupDetailPg() {
    if (!delegate || !canSettle() || userData->isDetailPopedWhileTimeout()) return;
    askFor(detailPagePending);
}

// ---- Opponents

int ALBaseRuntime::secondsOfBots() const {
    const int64_t now = userData->isBotsCreatedFromNetwork() ? serverTime() : deviceTime();
    return int(std::min<int64_t>(now - userData->getTSBotsCreated(), conf->getDurOfRound()));
}

void ALBaseRuntime::syncBotsWithNetworkTime() {
    const int elapsed = secondsOfBots();
    const bool updated = elapsed >= 1 && isNetworkAvailable();
    if (updated && bots) bots->updateBotsData(elapsed);

    if (!detailPage || !detailPage->layer) return;
    const auto tell = [page = detailPage, updated](float) { page->botsUpdated(updated); };
    detailPage->layer->scheduleOnce(guarded(detailPage, tell), "SCH_BotsUpdated", 0.01f);
}

// ---- Icon and pages

ALBaseEntry* ALBaseRuntime::createEntry() {
    return makeEntry<ALBaseEntry>();
}

void ALBaseRuntime::showDetailPage(Continuation done) {
    run(done);
}

void ALBaseRuntime::open(ALBaseDetailPage* page, Continuation done) {
    if (canSettle()) userData->setDetailPopedWhileTimeout();
    page->init(this);
    page->closeCallback = std::move(done);
    page->showAt(engine::Director::get().getRunningScene());
}

void ALBaseRuntime::showStartupPage(Continuation done) {
    userData->popupShowed(true);
    StartupPage::show(this, std::move(done));
}

void ALBaseRuntime::showInfoPage() {
    if (Page* page = openClosable(conf->getInfoPageResName(), 0.01f)) page->runBehaviacWhitFunName("初始化");
}

void ALBaseRuntime::giveEntryRewards(Continuation done) {
    userData->entryRewardGived();
    const RewardList rewards = conf->getEntryRewards().contents();
    if (rewards.empty()) return run(done);
    handOut(conf->getAnim4EntryRewards(), rewards, std::move(done));
}

void ALBaseRuntime::handOut(const std::string& scene, const RewardList& rewards, Continuation done,
                            const std::function<void(Page*)>& setUp) {
    auto* process = CtlRewardProcess::create();
    process->setDelegate(delegate);
    process->setCBWhileFinished(guarded(this, [done] { run(done); }));
    process->initWith(scene, conf->withPictures(rewards), setUp);
}

void ALBaseRuntime::giveSilently(const RewardList& rewards) {
    if (!delegate) return;
    for (const auto& [name, count] : rewards) delegate->giveRewardSilently(name, count);
}

void ALBaseRuntime::report(int code, int value) {
    if (delegate) delegate->behavStat(system ? system->getName() : conf->getKey4UserData(), code, value);
}

}  // namespace actlib
