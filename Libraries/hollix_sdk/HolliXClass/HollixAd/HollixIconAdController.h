#pragma once

#include "hollix_sdk/HolliXClass/HollixAd/SinglePlacement.h"

/// The catalogue for an icon on the map, which shows the maker's other games in turn. Before `init` it has no icon.
class HollixIconAdController : public house_ads::SinglePlacement {
public:
    static HollixIconAdController* getInstance();
    void init(const std::string& placementId);

    /// Moves on to the next entry that has an icon.
    IconCcbiPathData getNextIconPath();
    /// -1 before the first icon.
    int getCurShowAdIndex() const { return _curShowAdIndex; }
    HollixAd* getHollixAd() { return getModel(); }

    // ---- Of the current entry

    json::Value getAdResData();
    void showAd();
    void clickAd();
    void closeAd() {}

private:
    int _curShowAdIndex = -1;
};
