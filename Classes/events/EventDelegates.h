#pragma once

#include "ActivityLib/CloverTreasure/CloverTreasureDelegate.h"
#include "ActivityLib/DailyReward/DailyRewardDelegate.h"
#include "ActivityLib/Darts/DartsDelegate.h"
#include "ActivityLib/IslandTreasure/IslandTreasureDelegate.h"
#include "ActivityLib/Lava/LavaDelegate.h"
#include "ActivityLib/MagicCauldron/MagicCauldronDelegate.h"
#include "ActivityLib/MocoFortune/MocoFortuneDelegate.h"
#include "ActivityLib/PickParty/PickPartyDelegate.h"
#include "ActivityLib/SpaceMission/SpaceMissionDelegate.h"
#include "ActivityLib/TilePass/TilePassDelegate.h"
#include "ActivityLib/WinStreakTen/WinStreakTenDelegate.h"
#include "config/ActivityConf.h"
#include "events/ActBaseDelegateImpl.h"

// The shell's delegate for each event. Their names and source ids stand in `EventTable.cpp`.

/// Answers an event's own interface with what all delegates do.
template <class Self, class Interface>
class EventDelegate : public Interface, public ActBaseDelegateImpl {
public:
    /// The caller holds one reference.
    static Self* create() { return new Self; }
    /// For the events that have one for the whole program.
    static Self* getInstance() {
        static Self* const only = create();
        return only;
    }
};

/// Its steps come early, and all others wait for them.
template <class Self, class Interface, int Priority>
class UrgentDelegate : public EventDelegate<Self, Interface> {
public:
    int getPriority() override { return Priority; }
    bool isOtherExcluded() override { return true; }
};

/// Blocks the map while its event has a page to claim, and only then.
template <class Self, class Interface>
class ClaimPageDelegate : public EventDelegate<Self, Interface> {
public:
    void setNeedPopupClaimPage(bool need) override { _claimPagePending = need; }

    bool needDoWhileMapIsReady(bool& nonBlocking) const override {
        if (!_claimPagePending) return ActBaseDelegateImpl::needDoWhileMapIsReady(nonBlocking);
        nonBlocking = false;
        return true;
    }
    int getPriority() override { return _claimPagePending ? this->PagePriority : this->QuietPriority; }
    bool isOtherExcluded() override { return _claimPagePending; }

private:
    bool _claimPagePending = false;
};

class CTreasureDelegateImpl : public UrgentDelegate<CTreasureDelegateImpl, actlib::CloverTreasureDelegate, 1000> {};
class LavaTreasureDelegateImpl : public UrgentDelegate<LavaTreasureDelegateImpl, actlib::LavaDelegate, 1'000'000> {};

class TilePassDelegateImpl : public EventDelegate<TilePassDelegateImpl, actlib::TilePassDelegate> {};
class PickPartyDelegateImpl : public EventDelegate<PickPartyDelegateImpl, actlib::PickPartyDelegate> {};
class IslandTreasureDelegateImpl : public EventDelegate<IslandTreasureDelegateImpl, actlib::IslandTreasureDelegate> {};
class SpaceMissionDelegateImpl : public EventDelegate<SpaceMissionDelegateImpl, actlib::SpaceMissionDelegate> {};
class DartsDelegateImpl : public EventDelegate<DartsDelegateImpl, actlib::DartsDelegate> {};
class MagicCauldronDelegateImpl : public EventDelegate<MagicCauldronDelegateImpl, actlib::MagicCauldronDelegate> {};

class MocoFortuneDelegateImpl : public EventDelegate<MocoFortuneDelegateImpl, actlib::MocoFortuneDelegate> {
public:
    engine::Size getDesignResolutionSize() override { return {}; }
};

class DailyRewardDelegateImpl : public ClaimPageDelegate<DailyRewardDelegateImpl, actlib::DailyRewardDelegate> {};

class WinStreakTenDelegateImpl : public ClaimPageDelegate<WinStreakTenDelegateImpl, actlib::WinStreakTenDelegate> {
public:
    int getWinStreakCount() override { return 0; }
    void onClickPlayBtn() override { playMetaGame(); }
    bool getIsReneging() override { return false; }

    /// The streak's prize is time in which levels count twice.
    void giveReward(const std::string& reward, const std::string& count) override {
        if (reward != "win_streak_10") return ActBaseDelegateImpl::giveReward(reward, count);
        ActBaseDelegateImpl::giveReward("reward_double", ActivityConf::_instance->getDoubleTime4WinStreak());
    }
};
