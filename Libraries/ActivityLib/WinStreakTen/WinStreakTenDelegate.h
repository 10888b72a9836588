#pragma once

#include "ActivityLib/Base/ALBaseDelegate.h"

namespace actlib {

/// What the win streak needs of the game.
class WinStreakTenDelegate : public virtual ALBaseDelegate {
public:
    virtual int getWinStreakCount() = 0;
    virtual void onClickPlayBtn() = 0;
    virtual bool getIsReneging() = 0;
    /// Whether the event wants its step early, with the map masked.
    virtual void setNeedPopupClaimPage(bool need) = 0;
};

}  // namespace actlib
