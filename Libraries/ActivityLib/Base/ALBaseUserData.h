#pragma once

#include "ActivityLib/Base/values/StoredValues.h"
#include "ActivityLib/Bots/ALBotData.h"
#include "ActivityLib/Rewards/RewardItem.h"
#include "base/Numbers.h"

namespace actlib {

/// What every event with cycles and rounds remembers. Events derive from it, add keys and extend `reset`.
///
/// Times are seconds since 1970, stored in 32 bits; 0 means never.
class ALBaseUserData : public StoredValues {
public:
    using StoredValues::StoredValues;

    /// For a new round: forgets what the last one did. Times and owed rewards stay.
    virtual void reset();

    // ---- The cycle

    void cycleStarted(int64_t time) { store({{".active.ts.cycle", int(time)}, {".acti.cnt", 0}}); }
    int getTSCycleStarted() const { return number(".active.ts.cycle"); }
    void cycleEnded(int64_t time) { store(".end.ts.cycle", int(time)); }
    int getTSCycleEnded() const { return number(".end.ts.cycle"); }
    int getCntRounds() const { return number(".acti.cnt"); }

    // ---- The round

    void activate(int64_t time) {
        store({{".active.ts", int(time)}, {".acti.cnt", base::addClamped(getCntRounds(), 1)}});
    }
    int getTSActivated() const { return number(".active.ts"); }
    void end(int64_t time) { store(".end.ts", int(time)); }
    int getTSEndedLastTime() const { return number(".end.ts"); }
    bool isRoundRunning() const { return getTSActivated() > getTSEndedLastTime(); }

    void someResourcesGot(int count) { store(".resource.got", base::addClamped(getCntResourcesGot(), count)); }
    int getCntResourcesGot() const { return number(".resource.got"); }
    void setWon(bool won) { store(".won", won); }
    bool isWon() const { return flag(".won"); }
    void setFailed(bool failed) { store(".failed", failed); }
    bool isFailed() const { return flag(".failed"); }

    // ---- What the player has seen and done

    void userEntered() { store(".userEntered", true); }
    bool hasUserEntered() const { return flag(".userEntered"); }
    /// Of the icon.
    void clicked(bool clicked) { store(".clicked", clicked); }
    bool isClicked() const { return flag(".clicked"); }
    /// Of the start-up page.
    void popupShowed(bool showed) { store(".popupShowed", showed); }
    bool isPopupShowed() const { return flag(".popupShowed"); }
    void setClaimPagePoped() { store(".claimPagePoped", true); }
    bool isClaimPagePoped() const { return flag(".claimPagePoped"); }
    void setDetailPopedWhileTimeout() { store(".detailPagePoped4Timeout", true); }
    bool isDetailPopedWhileTimeout() const { return flag(".detailPagePoped4Timeout"); }
    void setUpgradeHandled() { store(".upgradeHandled", true); }
    bool isUpgradeHandled() const { return flag(".upgradeHandled"); }

    // ---- Opponents and rank

    void saveBotsData(const std::vector<ALBotData>& bots) { store(".bots", writeBots(bots)); }
    void getBotsData(std::vector<ALBotData>& bots) const { bots = readBots(text(".bots")); }
    void setTSBotsCreated(int64_t time, bool fromNetwork) {
        store({{".tsBotsCreated", int(time)}, {".tsBotsCreated.fromNetwork", fromNetwork}});
    }
    int getTSBotsCreated() const { return number(".tsBotsCreated"); }
    bool isBotsCreatedFromNetwork() const { return flag(".tsBotsCreated.fromNetwork"); }

    /// 1 is the first.
    void setRank(int rank) { store(".rank", rank); }
    int getRank() const { return number(".rank"); }
    void setRankConfirmed() { store(".rankConfirmed", true); }
    bool isRankConfirmed() const { return flag(".rankConfirmed"); }

    // ---- Rewards

    void setEntryRewardOwed() { store(".entryRewardsOwed", true); }
    bool isEntryRewardOwed() const { return flag(".entryRewardsOwed"); }
    void entryRewardGived() { store({{".entryRewardsGived", true}, {".entryRewardsOwed", false}}); }
    bool isEntryRewardGived() const { return flag(".entryRewardsGived"); }
    /// Of the rank.
    void setRewardClaimed() { store(".rewardGot", true); }
    bool isRewardClaimed() const { return flag(".rewardGot"); }

    /// What the event has earned and not handed out yet, as `writeRewards` tells it.
    void saveRewardData(const std::string& rewards) { store(".AllRewardData", rewards); }
    /// A box of them, or an empty item.
    ALRewardItem getRewardData() const;
    void addRewardData(const RewardList& rewards);
    /// Empties the list. Start their hand-out in the same call.
    RewardList takeRewardData();
};

}  // namespace actlib
