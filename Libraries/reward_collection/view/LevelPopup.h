#pragma once

#include "reward_collection/view/Rows.h"

/// One card's picture, shown large.
namespace rc {

struct RCCollectionPopupResolvedMedia {
    std::string imageName, plistName;
    bool usedFallback = false;
};

struct RCCollectionPopupMediaController {
    /// The card's own picture if it can be found, else the one that is configured for the popup.
    static RCCollectionPopupResolvedMedia resolvePopupImageAndPlist(const RCViewRowItemData& item);
};

struct RCCollectionLevelPopupPresenter {
    /// Started, and without a parent. Null when the scene is missing. Without `adaptation` no placeholder is fitted.
    static vornutils::QUQuiverLayer* createLayer(const RCViewRowItemData& item,
                                                 const RCCollectionViewAdaptationHelper* adaptation,
                                                 vornutils::QUQuiverLayer::NotifyCallback handler);
};

}  // namespace rc
