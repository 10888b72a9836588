#pragma once

#include "ActivityLib/Base/ALBaseDelegate.h"

namespace actlib {

/// What the calendar needs of the game.
class DailyRewardDelegate : public virtual ALBaseDelegate {
public:
    /// Whether the event wants its step early, with the map masked.
    virtual void setNeedPopupClaimPage(bool need) = 0;
};

}  // namespace actlib
