#pragma once

#include "ActivityLib/Base/ALBaseSystem.h"
#include "ActivityLib/Base/pages/Pages.h"

namespace actlib {

class WinStreakTenUserData;

/// The win streak: the tenth won level brings a prize. Only from then on does a loss clear the count.
class WinStreakTenSystem : public ALBaseSystem {
public:
    static constexpr int Goal = 10;

    static WinStreakTenSystem* create(const std::string& configFile);

    void init(bool entryOnLeft) override;
    /// Nothing counts twice here.
    void levelFinished(int level, bool won, bool doubled, const Collected& collected) override;
    void update(Continuation done) override;

    bool getIsWinStreakTenOn() const { return getWinStreakTenCnt() == Goal; }
    /// 0 to 10.
    int getWinStreakTenCnt() const;
    /// Clears the count.
    void resetUI();

    /// The prize flies out of the icon into a popup. Closing that pays it.
    void showClaimPopup(Continuation done);
    /// Pays the prize, and lets it fly from the popup to the level button.
    void flyReward2Playbtn(Continuation done);

private:
    WinStreakTenUserData& streak() const;
    /// No more than the levels that were won since the event opened.
    int effective(int count) const;
    void needClaimPage(bool need);
    void flyRewardIn();

    engine::WeakPtr<engine::Node> _rewardNode;
    engine::WeakPtr<Page> _claimLayer;
};

}  // namespace actlib
