#pragma once

#include <map>
#include <string>

#include "hollix_sdk/HolliXClass/Classes_Ad/AdType.h"
#include "json/Value.h"

namespace ad {

inline constexpr char kBadBiddingPool[] = "【ADRule】配置文件bidding_pool字段错误";
inline constexpr char kUnknownBiddingType[] = "【ADRule】配置文件bidding_pool没有对应的广告类型";

/// The rule file's "bidding_pool": for each ad type a ladder of units by price. One price holds one unit.
class AdBiddingPool {
public:
    explicit AdBiddingPool(const json::List& ladders = {});

    /// The dearest unit that costs no more than that. Without one it is "", and a mistake.
    std::string getAdId(AdType adType, float price) const;
    /// The cheapest has the position 0. "" when there is none.
    std::string getAdIdByLevel(AdType adType, int position) const;

private:
    void readLadder(const json::Value& ladder);

    std::map<AdType, std::map<float, std::string>> _pricedAdIds;
};

}  // namespace ad
