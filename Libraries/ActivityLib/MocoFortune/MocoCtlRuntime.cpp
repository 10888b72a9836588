/*
 * Makes the icon, opens the page of the slot machine and hands out rewards, with what has to
 * follow packed into one continuation.
 */
#include "ActivityLib/MocoFortune/MocoCtlRuntime.h"

#include "ActivityLib/MocoFortune/MocoCtlDetailPage.h"
#include "ActivityLib/MocoFortune/MocoCtlEntry.h"

namespace actlib {

ALBaseEntry* MocoCtlRuntime::createEntry() {
    return makeEntry<MocoCtlEntry>();
}

void MocoCtlRuntime::showDetailPage(Continuation done) {
    open(MocoCtlDetailPage::create(), std::move(done));
}

void MocoCtlRuntime::showClaimPopup(const RewardList& items, Continuation done, bool settle, bool end) {
    // Holds copies, so it can run after this call has returned. The settlement page comes before
    // `done`, and the round ends last.
    const auto finished = [=, this] {
        if (settle) showSetlePage();
        run(done);
        if (end) finishRound();
    };
    handOut(conf->getPageResName("rewardPage"), items, finished,
            [&](Page* page) { SceneHandle(page).set("P-奖励物数量", items.size()); });
    userData->saveRewardData("");
}

}  // namespace actlib
