#include "ActivityLib/PickParty/PPCtlDetailPage.h"

#include "ActivityLib/Base/ALBaseSystem.h"
#include "ActivityLib/Bots/Opponents.h"
#include "ActivityLib/PickParty/PPCtlRuntime.h"
#include "engine/actions/Changes.h"

namespace actlib {

namespace {

constexpr int Won = 5, Lost = 6, LeftWaiting = 7, Ranked = 100;
constexpr int MostPlayersOfShortList = 5;
constexpr float NetworkPatience = 3;

}  // namespace

void PPCtlDetailPage::updateQuiverVars() {
    const ALBaseConf& conf = *runtime->conf;
    _roundOver |= runtime->roundIsValid() && runtime->getSecondsLeftInRound() < 0;
    const bool settled = _roundOver && runtime->userData->isRankConfirmed();
    layer->setCoderDataVar("P-显示结算", yesOrNo(settled));
    if (!settled) return;

    const int rank = runtime->userData->getRank();
    const std::string reward = conf.getRewardItemForRank(rank).name;
    layer->setCoderDataVar("P-排名", std::to_string(rank));
    layer->setCoderDataVar("P-显示奖励", yesOrNo(!reward.empty()));
    if (reward.empty()) return;
    layer->setCoderDataVar("P-礼盒plist", conf.getRewardResPlist(reward));
    layer->setCoderDataVar("P-礼盒png", conf.getRewardResPng(reward));
}

void PPCtlDetailPage::onNotifyDevelopment(const QuiverNotifyData& told) {
    ALBaseDetailPage::onNotifyDevelopment(told);
    if (told.name == "绑定滚动区域") _listArea = told.node;
    if (told.name == "绑定加载动画") _loadingNode = told.node;
    if (told.name == "底部按钮被点击") pageClicked(false);
    if (told.name == "点击结算") {
        _tips->hideTip();
        btnClaimClicked();
    }
}

void PPCtlDetailPage::pageClicked(bool closing) {
    _tips->hideTip();
    if (closing) _tips->tipsEnabled = false;
}

// ---- The standings

void PPCtlDetailPage::doAfterDisplayed() {
    _playersShown = false;
    if (_listArea && runtime->conf->getPlayersCnt() > MostPlayersOfShortList)
        _listArea->setContentSize({_listArea->getContentSize().width, _listArea->getPosition().y});
    if (!isNetworkAvailable()) return;

    _waitingForStandings = awaitsRank();
    if (runtime->isRoundTimeout() && !_waitingForStandings) return showAllPlayers();
    runtime->syncBotsWithNetworkTime();
    if (_waitingForStandings) return;
    later("SCH_WaitNetwork", NetworkPatience, [this] {
        if (!_playersShown) showAllPlayers();
    });
}

bool PPCtlDetailPage::awaitsRank() const {
    return runtime->roundIsValid() && runtime->isRoundTimeout() && !runtime->userData->isRankConfirmed();
}

void PPCtlDetailPage::botsUpdated(bool updated) {
    if (_claiming) return;
    if (!awaitsRank()) {
        if (!_playersShown) showAllPlayers();
    } else if (updated) {
        _waitingForStandings = false;
        checkAndShowRank();
    } else {
        later("SCH_SyncTimeAgain", NetworkPatience, [this] { runtime->syncBotsWithNetworkTime(); });
    }
}

void PPCtlDetailPage::checkAndShowRank() {
    if (!awaitsRank()) return;
    ALBaseUserData& data = *runtime->userData;
    const int rank = runtime->bots ? runtime->bots->rankOf(data.getCntResourcesGot()) : 1;
    data.setRank(rank);
    rank == 1 ? data.setWon(true) : data.setFailed(true);
    data.setRankConfirmed();
    runtime->report(rank == 1 ? Won : Lost);
    runtime->report(Ranked + rank);
    refreshUI();
}

void PPCtlDetailPage::refreshUI() {
    updateQuiverVars();
    layer->runBehaviacWhitFunName("刷新");
    showAllPlayers();
}

void PPCtlDetailPage::showAllPlayers() {
    const auto opponents = opponentsOf(*runtime);
    if (opponents.empty() || !_listArea) return;
    _playersShown = true;
    _tips->hideTip();  // its row goes
    if (_loadingNode) _loadingNode->runAction(engine::FadeOut::create(0.2f));

    std::vector<ALBotData> players{playerOf(*runtime)};  // in front, so a tie goes to the player
    for (const ALBotData& bot : opponents) players.push_back({bot.name, bot.pictureId, bot.score, {}});
    std::stable_sort(players.begin(), players.end());

    if (!_listView) {
        cascadeBelow(_listArea.get());
        _listView = engine::RefPtr<CtlListView4Bots>::adopt(CtlListView4Bots::createAt(_listArea.get(), runtime));
        _listView->setTipCtl(_tips.get());
        _tips->blankClickCallback = guarded(this, [this] { tableViewClicked(); });
    }
    _listView->initBots(players, !_roundOver && runtime->conf->alwaysShowMe());
}

// ---- The settlement

void PPCtlDetailPage::btnClaimClicked() {
    if (std::exchange(_roundEnded, true)) return;
    runtime->endRound(0);
    quit();
    runtime->system->removeEntry();
}

/// Without the scene, no button will ever ask for it.
void PPCtlDetailPage::settleUnseen() {
    if (awaitsRank() && isNetworkAvailable()) {
        runtime->syncBotsWithNetworkTime();
        PPCtlDetailPage::checkAndShowRank();
    }
    if (runtime->roundIsValid() && runtime->userData->isRankConfirmed()) btnClaimClicked();
}

void PPCtlDetailPage::closed() {
    if (std::exchange(_claiming, true)) return;
    if (!hasScene()) settleUnseen();
    PPCtlDetailPage::pageClicked(true);
    if (_waitingForStandings) runtime->report(LeftWaiting);
    claimRewards(guarded(this, [this] { ALBaseDetailPage::closed(); }));
}

void PPCtlDetailPage::claimRewards(Continuation done) {
    const RewardList rewards = static_cast<PPCtlRuntime*>(runtime)->takeRankReward();
    if (rewards.empty()) return hasScene() ? later("SCH_Close", 0.01f, std::move(done)) : run(done);

    const std::string count = std::to_string(rewards.size()), scene = runtime->conf->getPageResName("rewardPage");
    if (scene.empty()) return runtime->handOut("pp_结算_" + count + ".drovik", rewards, std::move(done));
    runtime->handOut(scene, rewards, std::move(done), [&](Page* page) {
        page->setCoderDataVar("P-奖励物个数", count);
        page->setCoderDataVar("P-宝箱类型", std::to_string(runtime->userData->getRank()));
        page->setCoderDataVar("P-有无宝箱", yesOrNo(rewards.size() > 1));
    });
}

}  // namespace actlib
