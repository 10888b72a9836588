#pragma once

#include "ActivityLib/Base/ALBaseSystem.h"

namespace actlib {

class DailyRewardCtlRuntime;

/// The login calendar: a gift on each day, boxes along thirty of them, and a welcome for who has been away.
///
/// It looks at the date at the program's start, after levels and when its page opens, and goes by that date until the
/// next look.
class DailyRewardSystem : public ALBaseSystem {
public:
    static DailyRewardSystem* create(const std::string& configFile);

    void init(bool entryOnLeft) override;
    void levelFinished(int level, bool won, bool doubled, const Collected& collected) override;
    /// The return reward first, then the calendar's page.
    void update(Continuation done) override;

    /// The day check. Asks for the page when there is something to claim.
    void checkTimeNeedPopup();
    /// The calendar as it is today, behind the return reward when that is owed.
    void showPage(Continuation done);
    bool hasClaimReward() const;
    /// False too while the server's time is unknown.
    bool canClaim() const { return _checkTime > 0 && !hasClaimReward(); }
    void savePopupTime();
    void saveReturnPopupTime();

private:
    DailyRewardCtlRuntime& calendar() const;
    void lookAtDate();
    void showWhatIsOwed(Continuation done);
    void needClaimPage(bool need);

    bool _isNewDay = false, _hasReturned = false;
    int64_t _checkTime = 0;
    int _daysAway = 0;
};

}  // namespace actlib
