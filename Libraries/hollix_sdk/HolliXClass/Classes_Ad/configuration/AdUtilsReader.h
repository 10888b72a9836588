#pragma once

#include <string>

#include "hollix_sdk/HolliXClass/Classes_Ad/showing/AdPage.h"
#include "json/Value.h"

namespace ad {

inline constexpr char kPreloadStrategyKey[] = "preload_strategy";
inline constexpr char kPreloadTimingKey[] = "preload_timing";
inline constexpr char kStaticPreloadStrategyName[] = "Static";
inline constexpr char kDynamicPreloadStrategyName[] = "Dynamic";
inline constexpr char kBinaryPreloadStrategyName[] = "Binary";
inline constexpr char kGroupingPreloadStrategyName[] = "Grouping";
inline constexpr char kCombinationPreloadStrategyName[] = "Combination";

/// One network is left out while another program plays music, which it would stop.
bool _isPlatformActive(const std::string& platform);

/// Makes pools, bidders and pages, in this order, from one format's section of the ad file, and registers their units.
/// A mistake costs a dialog or a line in the log; what is missing reads as empty. A section that is missing as a whole
/// is the caller's to report.
class AdUtilsReader {
    using Text = const std::string&;

public:
    AdUtilsReader(AdShowType format, json::Value section) : _format(format), _section(std::move(section)) {}

    /// The items come with the highest positions first.
    void readPoolInfo(engine::Vector<AdPoolItem>& items, AdPools& pools) { _readPoolsConfig(items, pools); }
    void readBiddersInfo(AdBidders& bidders);
    /// Lowers `minLevel` to the first level at which one of the pages shows ads.
    void readPageInfo(const AdPools& pools, const AdBidders& bidders, AdPages& pages, int& minLevel);

    /// The key of a format's section.
    static std::string getAdTypeKeyString(AdShowType format);

private:
    void _readPoolsConfig(engine::Vector<AdPoolItem>& items, AdPools& pools);
    engine::RefPtr<AdPool> readPool(Text name, const json::Value& settings, engine::Vector<AdPoolItem>& items);
    void _addAdUnitsToPool(AdPool& pool, const json::List& adIds, engine::Vector<AdPoolItem>& items);
    void _setPoolLoadStrategy(AdPool& pool, Text strategyName, Text timing);
    AdBidder* readBidder(Text platform, Text adId, int priority);
    engine::RefPtr<AdPage> readPage(Text name, const json::Value& settings, const AdPools& pools,
                                    const AdBidders& bidders);
    AdCheckChain* readCheckChain(const json::Value& ctrl) const;
    bool isSourceActive(Text name) const;

    AdShowType _format;
    json::Value _section;
};

}  // namespace ad
