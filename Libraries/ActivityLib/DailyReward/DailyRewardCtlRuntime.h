#pragma once

#include "ActivityLib/Base/ALBaseRuntime.h"
#include "ActivityLib/DailyReward/DailyConf.h"
#include "ActivityLib/DailyReward/DailyUserData.h"

namespace actlib {

class DailyRewardSystem;

/// Opens the calendar's page, and the one for a player who returns.
class DailyRewardCtlRuntime : public ALBaseRuntime {
public:
    DailyRewardSystem& calendar() const;
    DailyConf& days() const { return static_cast<DailyConf&>(*conf); }
    DailyUserData& claims() const { return static_cast<DailyUserData&>(*userData); }

    /// Starts the round too: later it would forget the days that were claimed meanwhile.
    bool startANewCycle() override { return ALBaseRuntime::startANewCycle() && startANewRound(); }

    void showDetailPage(Continuation done) override;
    void showStartupPage(Continuation done) override { showDetailPage(std::move(done)); }
    void openCalendar(Continuation done);
    /// Hands out the box of a return tier.
    void showClaimPopup(int tier, Continuation done);
};

}  // namespace actlib
