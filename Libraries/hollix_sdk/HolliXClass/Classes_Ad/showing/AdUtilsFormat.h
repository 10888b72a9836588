#pragma once

#include <climits>
#include <string>

#include "hollix_sdk/HolliXClass/Classes_Ad/loading/AdPreloader.h"
#include "hollix_sdk/HolliXClass/Classes_Ad/showing/AdPage.h"
#include "json/Value.h"

namespace ad {

/// What banners, interstitials and videos each have: the pools, bidders and pages of their section of the ad file, with
/// an auction and a preloader. All is empty until that is read.
class AdUtilsFormat : public engine::Ref {
public:
    /// The units of all pools, the highest positions first.
    engine::Vector<AdPoolItem> getAllPoolMap() const { return _poolItems; }
    /// Of what the page would show now; 0 without an ad or such a page.
    float getMaxReadyPrice(const std::string& page) const;
    /// Loads, if the player hasn't reached any of the pages yet.
    void preloadAllAdWithPageCheckFalse();
    void reloadModel();
    void onPause();
    /// Loads, if all loaded ads have grown too old meanwhile.
    virtual void onResume();

protected:
    explicit AdUtilsFormat(AdShowType format) : _format(format) {}

    /// The first cycle comes 5 s later.
    void readSection(json::Value section);
    /// Null for one that the file lacks, which is logged.
    AdPage* findPage(const std::string& name, const char* mistake = "没有配置好的page") const;
    void askForCycle();
    /// Counts a show against the pools that it doesn't come from.
    void countShow(const AdBiddable& shown);
    void reportFailure(const std::string& reason) const;
    void reportFailedCheck() const { reportFailure("show_condition_check_fail"); }
    void reportNoAd() const;
    bool isStoppedByShowRule() const;
    bool isStoppedByPreloadRule() const;

    const AdShowType _format;
    AdPages _pages;
    AdBidders _bidders;

private:
    int _minPageLevel = INT_MAX;
    engine::Vector<AdPoolItem> _poolItems;
    AdPools _pools;
    engine::RefPtr<AdAuction> _auction;
    engine::RefPtr<AdPreloader> _preloader;
};

}  // namespace ad
