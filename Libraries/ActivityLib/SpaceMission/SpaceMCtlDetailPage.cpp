#include "ActivityLib/SpaceMission/SpaceMCtlDetailPage.h"

#include "ActivityLib/Base/ALBaseSystem.h"
#include "ActivityLib/Bots/Opponents.h"
#include "ActivityLib/Rewards/CtlRewardProcessV1.h"

namespace actlib {

void SpaceMCtlDetailPage::initQuiverVars() {
    referee().checkBots();
    if (referee().raceDecided) runtime->userData->setClaimPagePoped();
    if (!runtime->bots) return;
    int best = runtime->userData->getCntResourcesGot(), track = 1;
    _leaderTrack = track;
    if (best >= referee().finishCount()) return;
    for (const ALBotData& bot : opponentsOf(*runtime)) {
        if (++track > referee().getBotsCnt() + 1) break;
        if (bot.score <= best) continue;
        best = bot.score;
        _leaderTrack = track;
    }
}

void SpaceMCtlDetailPage::onNotifyDevelopment(const QuiverNotifyData& told) {
    ALBaseDetailPage::onNotifyDevelopment(told);
    if (told.name == "绑定顶部区域") _topArea = told.node;
    if (told.name == "绑定赛道") addTrack(told.manager);
}

// ---- The tracks

void SpaceMCtlDetailPage::addTrack(drovik::QuiverVornManager* manager) {
    const auto opponents = opponentsOf(*runtime);
    if (!_topArea || _tracks.size() > opponents.size()) return manager->getRootNode()->setVisible(false);

    const int number = int(_tracks.size()) + 1;
    const auto track = engine::RefPtr<SpaceMBotTrack>::adopt(SpaceMBotTrack::create(manager));
    track->runtime = &referee();
    track->racer = _tracks.empty() ? playerOf(*runtime) : opponents[_tracks.size() - 1];
    track->topPosition = _topArea->convertToWorldSpace({0, -10});
    track->displayed = referee().race().getProgressDisplayedInTrack(number);
    track->leads = number == _leaderTrack;
    track->doOwnInit();
    _tracks.push_back(track);
}

void SpaceMCtlDetailPage::doAfterDisplayed() {
    if (runtime->roundIsValid()) later("SCH_UpdateProg", 1.0f, [this] { updateProgress(); });
}

void SpaceMCtlDetailPage::updateProgress() {
    if (_settled) return;  // what is stored may be the next round's
    int number = 0;
    for (const auto& track : _tracks) {
        referee().race().setProgressDisplayedInTrack(++number, track->racer.score);
        track->updateProgress();
    }
}

void SpaceMCtlDetailPage::pageClicked(bool) {
    for (const auto& track : _tracks) track->hideHint();
}

// ---- Settling

bool SpaceMCtlDetailPage::isRewardReached() const {
    return _tracks.empty() ? referee().playerWon : _tracks.front()->hasArrived();
}

void SpaceMCtlDetailPage::closed() {
    if (std::exchange(_settled, true)) return;
    const Continuation leave = guarded(this, [this] { ALBaseDetailPage::closed(); });
    if (!runtime->roundIsValid()) return leave();
    if (isRewardReached()) return handOutReward(leave);
    if (referee().playerWon || !(referee().raceDecided || runtime->isRoundTimeout())) return leave();
    runtime->endRound(0);
    runtime->showStartupPage(leave);
}

void SpaceMCtlDetailPage::handOutReward(const Continuation& done) {
    const int stage = referee().stage();
    const auto items = runtime->conf->withPictures(referee().stages().getRewardAtStage(stage).contents());
    auto* process = CtlRewardProcessV1::create();
    process->setDelegate(runtime->delegate);
    process->setCBWhileFinished(guarded(this, [this, done] {
        if (!runtime->isRoundTimeout()) return runtime->showStartupPage(done);
        runtime->system->removeEntry();
        done();
    }));
    process->initWith(runtime->conf->getPageResName("rewardPage"), items, [&](Page* page) {
        page->setCoderDataVar("P-奖励物个数", std::to_string(items.size()));
        page->setCoderDataVar("P-宝箱类型", std::to_string(stage));
    });
    runtime->endRound(0);
    referee().playerWin();
    if (runtime->isRoundTimeout()) runtime->system->removeEntry();
}

}  // namespace actlib
