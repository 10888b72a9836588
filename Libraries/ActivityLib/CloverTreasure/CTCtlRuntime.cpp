#include "ActivityLib/CloverTreasure/CTCtlRuntime.h"

#include "ActivityLib/CloverTreasure/CTCtlDetailPage.h"
#include "ActivityLib/CloverTreasure/CTCtlTopBar.h"

namespace actlib {

CTCtlTopBar* CTCtlRuntime::topBar() const {
    return static_cast<CTCtlTopBar*>(entry.get());
}

void CTCtlRuntime::checkTime() {
    if (!trail().isInEmbededMode() && roundIsValid() && isRoundTimeout()) endRound(0);
    ALBaseRuntime::checkTime();
}

void CTCtlRuntime::endRound(int64_t time) {
    ALBaseRuntime::endRound(time != 0 ? time : endOfRound());
}

void CTCtlRuntime::doAfterInit() {
    ALBaseRuntime::doAfterInit();
    if (trail().isInEmbededMode()) active = false;
}

bool CTCtlRuntime::startANewCycle() {
    const bool started = ALBaseRuntime::startANewCycle();
    if (active) startANewRound();
    if (trail().isInEmbededMode()) active = false;
    return started;
}

bool CTCtlRuntime::startANewRound() {
    if (!ALBaseRuntime::startANewRound()) return false;
    if (topBar()) topBar()->showStoredState();
    return true;
}

void CTCtlRuntime::updateCfg(const std::string& file) {
    if (vornutils::BaseConf* read = EventFile::read(file)) conf = engine::make<CTTreasureConf>(read);
}

ALBaseEntry* CTCtlRuntime::createEntry() {
    const auto bar = engine::RefPtr<CTCtlTopBar>::adopt(CTCtlTopBar::create(this));
    bar->setStepAndProgress(progress().getStepIndex(), progress().getProgressInStep());
    trail().layOut(*bar);
    return bar.get();
}

void CTCtlRuntime::showDetailPage(Continuation done) {
    open(new CTCtlDetailPage, std::move(done));
}

void CTCtlRuntime::handOutRewards(Continuation done) {
    if (!owesRewards()) return run(done);
    handOut(conf->getPageResName("rewardPage"), userData->takeRewardData(), std::move(done));
}

}  // namespace actlib
