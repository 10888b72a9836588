#pragma once

#include <utility>

#include "reward_collection/model/RCCollectionViewModel.h"

namespace rc {

/// Decides when the entry's badge changes: it goes at once, but comes only when a new card has landed.
struct RCCollectionEntryFeedbackController {
    enum Action { Nothing = 0, RefreshBadge = 1, PlayFlight = 2 };

    bool badgeShown = false;
    bool hasNewCollection = false;
    int lastCollectionCount = 0;

    Action handleEntryStateEvent(const RCVMEntryStateEvent& event, int collectionCount, bool entryShown) {
        const bool hasGrown = std::exchange(lastCollectionCount, collectionCount) < collectionCount;
        hasNewCollection = event.hasNewCollection;
        if (hasNewCollection) return hasGrown && entryShown ? PlayFlight : Nothing;
        badgeShown = false;
        return RefreshBadge;
    }

    void markFeedbackCompleted() { badgeShown = hasNewCollection; }
};

}  // namespace rc
