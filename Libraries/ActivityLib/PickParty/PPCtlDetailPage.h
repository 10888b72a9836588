#pragma once

#include "ActivityLib/Base/ALBaseDetailPage.h"
#include "ActivityLib/PickParty/CtlListView4Bots.h"

namespace actlib {

/// A ranking's page: the list of all players, and after the round's time the rank and its reward.
///
/// Nothing is settled until the opponents have been brought to the round's end by the server's time.
class PPCtlDetailPage : public ALBaseDetailPage {
public:
    static PPCtlDetailPage* create() { return new PPCtlDetailPage; }

    void initQuiverVars() override { updateQuiverVars(); }
    void doAfterDisplayed() override;
    void botsUpdated(bool updated) override;
    void pageClicked(bool closing) override;
    void onNotifyDevelopment(const QuiverNotifyData& told) override;
    /// The page stays until its rewards are handed out.
    void closed() override;

    virtual void claimRewards(Continuation done);
    /// Stores the final rank, and shows it.
    virtual void checkAndShowRank();
    /// A tap on the list that meant none of its buttons.
    virtual void tableViewClicked() {}

    void updateQuiverVars();
    void showAllPlayers();
    void refreshUI();
    /// Ends the round; only the first call does.
    void btnClaimClicked();

private:
    bool awaitsRank() const;
    void settleUnseen();

    engine::WeakPtr<engine::Node> _listArea, _loadingNode;
    engine::RefPtr<CtlTableViewTip> _tips = engine::make<CtlTableViewTip>();
    engine::RefPtr<CtlListView4Bots> _listView;
    bool _playersShown = false, _roundOver = false, _waitingForStandings = false;
    bool _roundEnded = false, _claiming = false;
};

}  // namespace actlib
