#pragma once

#include "ActivityLib/Base/ALBaseRuntime.h"

namespace actlib {

/// The clock and the pages of a ranking.
class PPCtlRuntime : public ALBaseRuntime {
public:
    /// Pays, without a page, what an ended round still owes. From now on the icon's rank keeps up with the time.
    void doAfterInit() override;
    void roundTimeout() override;
    void showDetailPage(Continuation done) override;
    /// Its play button takes the detail page away too, whose callback then never comes.
    void showInfoPage() override;

    /// What the rank pays, once a round. Start its hand-out in the same call.
    RewardList takeRankReward();

private:
    void followOpponents();
    void leaveForLevel(vornutils::QUQuiverLayer* infoPage);
};

}  // namespace actlib
