/*
 * Reads price ladders from the rule file and finds units on them, either by what a price can pay
 * for or by position. Both lookups rely on the inner map being sorted by price, cheapest first.
 * Ladders are filled only in the constructor, so later lookups just read them.
 */
#include "hollix_sdk/HolliXClass/Classes_Ad/rules/actions/AdBiddingPool.h"

#include "hollix_sdk/HolliXClass/Classes_Ad/rules/Mistakes.h"
#include "hollix_sdk/HolliXClass/Classes_Ad/rules/Names.h"

namespace ad {

AdBiddingPool::AdBiddingPool(const json::List& ladders) {
    for (const json::Value& ladder : ladders) readLadder(ladder);
}

void AdBiddingPool::readLadder(const json::Value& ladder) {
    const auto adType = findNamed(kStringAdTypeMap, ladder["adType"].asText());
    // The unknown type is reported only if the field is a text at all, so one bad field gives one
    // message.
    if (mistakes::expect(ladder["adType"].isText(), "【ADRule】配置文件bidding_pool字段错误, adType字段错误"))
        mistakes::expect(adType.has_value(), kUnknownBiddingType);
    mistakes::expect(ladder["pool"].isObject(), "【ADRule】配置文件bidding_pool字段错误, pool字段错误");
    for (const auto& [adId, price] : ladder["pool"].asObject()) {
        mistakes::expect(price.isNumber(), kBadBiddingPool);
        // Prices are checked even under an unknown type, but then not stored. Of two units with
        // the same price the later one replaces the earlier.
        if (adType) _pricedAdIds[*adType][float(price.asNumber())] = adId;
    }
}

std::string AdBiddingPool::getAdId(AdType adType, float price) const {
    const auto ladder = _pricedAdIds.find(adType);
    if (!mistakes::expect(ladder != _pricedAdIds.end(), "【ADRule】配置文件bidding_pool字段需要有对应的广告类型"))
        return "";
    // Costs rise through the loop, so the last match is the dearest. With units at 1, 5 and 10 and
    // a price of 7, the one at 5 is left.
    std::string dearest;
    for (const auto& [cost, adId] : ladder->second)
        if (cost <= price) dearest = adId;
    mistakes::expect(!dearest.empty(), kBadBiddingPool);
    return dearest;
}

// Unlike `getAdId`, a missing type or a position off the ladder is no mistake here and is answered
// quietly.
std::string AdBiddingPool::getAdIdByLevel(AdType adType, int position) const {
    const auto ladder = _pricedAdIds.find(adType);
    if (ladder == _pricedAdIds.end() || position < 0 || position >= std::ssize(ladder->second)) return "";
    return std::next(ladder->second.begin(), position)->second;
}

}  // namespace ad
