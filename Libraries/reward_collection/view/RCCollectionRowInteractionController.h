#pragma once

#include <optional>

#include "reward_collection/view/Rows.h"

namespace rc {

/// Knows which card a row's scene speaks of, and whether a tap on it is meant as one.
class RCCollectionRowInteractionController {
public:
    void recordScrollOccurred();
    /// For 200 ms after a scroll: such a tap only stops the list.
    bool shouldSuppressCardClick() const;

    /// 0 or 1; -1 for an inner scene that is no card.
    static int resolveRowItemIndex(const drovik::UpdateSubQuiverVarsNotifyData& asked);
    /// By the parameter, which is a level or names a card; else by the scene that speaks; else the first card's. -1
    /// without cards.
    static int resolveLevelFromRowNotify(const vornutils::QuiverNotifyData& told,
                                         const std::vector<RCViewRowItemData>& items,
                                         const RCCollectionRowBuildData::Managers& managersByLevel);

private:
    std::optional<int64_t> _lastScrollMs;
};

}  // namespace rc
