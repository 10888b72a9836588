#include "ActivityLib/SpaceMission/SpaceMCtlRuntime.h"

#include "ActivityLib/Base/ALBaseSystem.h"
#include "ActivityLib/Bots/Opponents.h"
#include "ActivityLib/SpaceMission/SpaceMCtlDetailPage.h"
#include "ActivityLib/SpaceMission/SpaceMCtlEntry.h"

namespace actlib {

void SpaceMCtlRuntime::doAfterInit() {
    ALBaseRuntime::doAfterInit();
    if (!roundIsValid()) return;
    const bool wasDecided = race().isCompetitionFinished();
    checkBots();
    if (wasDecided) askForResult();
}

bool SpaceMCtlRuntime::startANewCycle() {
    if (!ALBaseRuntime::startANewCycle()) return false;
    race().setStageIdx(1);
    return true;
}

bool SpaceMCtlRuntime::startANewRound() {
    if (!ALBaseRuntime::startANewRound()) return false;
    raceDecided = playerWon = false;
    if (bots) bots->initBots4SpaceLike(stages().getPlayersAtStage(stage()), finishCount(), stage());
    return true;
}

void SpaceMCtlRuntime::checkBots() {
    if (!bots) return;
    if (!race().isCompetitionFinished()) syncBotsWithNetworkTime();
    const int own = userData->getCntResourcesGot();
    int best = own;
    for (const ALBotData& bot : opponentsOf(*this)) best = std::max(best, bot.score);
    if (best < finishCount()) return;
    raceDecided = true;
    playerWon = own == best;
    race().setCompetitionFinished();
}

void SpaceMCtlRuntime::askForResult() {
    if (!userData->isClaimPagePoped()) askFor(detailPagePending);
}

void SpaceMCtlRuntime::playerWin() {
    constexpr int StageWon = 100;
    report(StageWon + stage());
    race().setStageIdx(std::min(stage() + 1, conf->getStagesCnt()));
}

// ---- Icon and pages

ALBaseEntry* SpaceMCtlRuntime::createEntry() {
    return makeEntry<SpaceMCtlEntry>();
}

void SpaceMCtlRuntime::showStartupPage(Continuation done) {
    if (!system->renew()) return ALBaseRuntime::showStartupPage(std::move(done));
    run(done);
}

void SpaceMCtlRuntime::setQuiver4StartupPage(Page* page) {
    page->setCoderDataVar("P-当前阶段", std::to_string(stage()));
}

void SpaceMCtlRuntime::showDetailPage(Continuation done) {
    open(SpaceMCtlDetailPage::create(), std::move(done));
}

std::string SpaceMCtlRuntime::getDetailPageResName() {
    if (race().getStageIdx() != stage()) race().setStageIdx(stage());
    return stages().getDetailPageResNameAtStage(stage());
}

}  // namespace actlib
