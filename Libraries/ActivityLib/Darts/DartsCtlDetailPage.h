#pragma once

#include "ActivityLib/Darts/DartsCtlRuntime.h"
#include "ActivityLib/PickParty/PPCtlDetailPage.h"

namespace actlib {

/// A ranking's page with the trail's bar and the ratio above its list. Closing it pays the trail, then the rank.
class DartsCtlDetailPage : public PPCtlDetailPage {
public:
    static DartsCtlDetailPage* create() { return new DartsCtlDetailPage; }
    ~DartsCtlDetailPage() override { removeBar(); }

    void initQuiverVars() override;
    void doAfterDisplayed() override;
    void pageClicked(bool closing) override;
    void tableViewClicked() override;
    void onNotifyDevelopment(const QuiverNotifyData& told) override;
    /// Waits until the trail's bar stands still.
    void checkAndShowRank() override;
    void closed() override;
    void claimRewards(Continuation done) override;
    void giveCTRewards(Continuation next);

private:
    DartsCtlRuntime& board() const { return static_cast<DartsCtlRuntime&>(*runtime); }
    void feedTrail();
    void playRatioChange();
    void hideRatioTip();
    void removeBar();

    engine::WeakPtr<engine::Node> _ctHostNode;
    engine::WeakPtr<CloverTreasureSystem> _trail;  ///< While its bar is here.
    bool _magRTipShown = false, _collectingRes = false, _rankCheckPending = false;
};

}  // namespace actlib
