// The end of the lava's page: the prize, and closing.
#include "ActivityLib/Base/ALBaseSystem.h"
#include "ActivityLib/Bots/Opponents.h"
#include "ActivityLib/Lava/LavaCtlDetailPage.h"

namespace actlib {

namespace {

constexpr int Prize = 10'000;
constexpr size_t FacesOfWinners = 6;

}  // namespace

void LavaCtlDetailPage::finishStage() {
    isPrizeOwed() ? claimReward(guarded(this, [this] { quitPage(); })) : enableClose();
}

int LavaCtlDetailPage::prizeShare() const {
    return Prize / std::max(1, playersLeft());
}

int LavaCtlDetailPage::takePrize() {
    runtime->endRound(0);
    race().setRewardClaimed();
    return prizeShare();
}

void LavaCtlDetailPage::claimReward(Continuation then) {
    Page* settlement = openPage("lava_结算_1", nullptr, layer->getParent());
    const auto pay = [=, this] {
        runtime->delegate->giveReward2Coin(_posCoinFrom, takePrize(), guarded(this, [=, this] {
                                               enableClose();
                                               if (settlement) settlement->removeFromParent();
                                               run(then);
                                           }));
    };
    if (!settlement) return pay();

    settlement->registerOnNotify(guarded(this, [=, this](const QuiverNotifyData& told) {
        if (told.name == "绑定金币节点" && told.node) _posCoinFrom = told.node->getPositionIn(nullptr);
        if (told.name == "点击关闭" && isPrizeOwed()) pay();
    }));
    showWinners(*settlement);
    settlement->runBehaviacWhitFunName("初始化");
    layer->runBehaviacWhitFunName("消失");
}

void LavaCtlDetailPage::showWinners(Page& settlement) const {
    ALBaseDelegate& game = *runtime->delegate;
    settlement.setCoderDataVar("P-金币数量", std::to_string(prizeShare()));
    settlement.setCoderDataVar("P-其他玩家数量", std::to_string(playersLeft() - 1));
    settlement.setCoderDataVar("P-玩家头像plist", game.getPicturesPlist(0));
    settlement.setCoderDataVar("P-当前玩家头像png", game.getPictureName(game.getUserPictureId()));
    const auto field = opponentsOf(*runtime);
    for (size_t i = 0; i < std::min(FacesOfWinners, field.size()); ++i)
        settlement.setCoderDataVar("P-玩家" + std::to_string(i + 1) + "头像png",
                                   game.getPictureName(field[i].pictureId));
}

// ---- Closing

void LavaCtlDetailPage::quitPage() {
    later(0.05f, [this] {
        layer->removeFromParent();
        closed();
    });
}

void LavaCtlDetailPage::doWhileTimeOut() {
    if (runtime->roundIsValid()) runtime->endRound(0);
}

void LavaCtlDetailPage::closed() {
    if (isPrizeOwed()) runtime->giveSilently({{"coin", std::to_string(takePrize())}});  // the page couldn't show it
    if (runtime->roundIsValid() && hasLost()) {
        race().setFailed(true);
        runtime->endRound(0);
    } else if (!runtime->roundIsValid() && race().isWon()) {
        runtime->system->removeEntry();
    }
    ALBaseDetailPage::closed();
}

}  // namespace actlib
