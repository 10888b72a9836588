// What an `AdPreloader` tells the analytics of its cycles.

#include "base/Texts.h"
#include "hollix_sdk/HolliXClass/Classes_Ad/configuration/AdConfig.h"
#include "hollix_sdk/HolliXClass/Classes_Ad/loading/AdPreloader.h"
#include "hollix_sdk/HolliXClass/Classes_Ad/pricing/StrategyConfigUtils.h"
#include "hollix_sdk/HolliXClass/analytics/VornGoogleAnalytics.h"

namespace ad {

namespace {

using Texts = AdFlowLogHandle::Texts;

constexpr size_t ChunkLength = 100, MostReadyAds = 10;
constexpr int MostFlowChunks = 15;

vornAnalytics::VornGoogleAnalytics& analytics() {
    return *vornAnalytics::VornGoogleAnalytics::getInstance();
}

/// Packs the texts into "loaded_ad_0", "loaded_ad_1" and so on, with a comma after each.
void addLoadedAds(json::Object& properties, const std::vector<std::string>& ads) {
    // The check runs before an ad is added, so no ad is split between two keys. With ads of 30
    // characters, three take 93 with their commas; 93 + 30 is over 100, so the fourth opens
    // "loaded_ad_1".
    std::string key = "loaded_ad_0", chunk;
    for (const std::string& ad : ads) {
        if (chunk.size() + ad.size() > ChunkLength) {
            properties[key] = std::exchange(chunk, "");
            ++key.back();
        }
        chunk += ad + ",";
    }
    // The loop stores a chunk only when the next ad doesn't fit, so the last one is still waiting
    // here. Without ads, no key is written at all.
    if (!chunk.empty()) properties[key] = chunk;
}

}  // namespace

json::Object AdPreloader::describeCycle() const {
    return {{"other_idx", getOtherIdx()}, {"ad_format", getAdshowTypeString(_showType)}};
}

void AdPreloader::_sendRequestStart() const {
    json::Object properties = describeCycle();
    addLoadedAds(properties, _auction->getCurrentLoadedAdInfo());
    analytics()._onVornANACustomEvent("Ad_Request_Start", std::move(properties));
}

void AdPreloader::sendFlow(const char* event) const {
    json::Object properties = describeCycle();
    // The flow is written into the same object, beside the two entries that tell which cycle and
    // format it belongs to.
    AdFlowLogHandle::share(_showType)->getAdFlowInfo(properties, MostFlowChunks, false);
    analytics()._onVornANACustomEvent(event, std::move(properties));
}

void AdPreloader::_sendRequestEnd() const {
    // A cycle without pools has no requests to sum up, so nothing is sent.
    if (_pools.empty()) return;
    Texts properties = AdFlowLogHandle::share(_showType)->getAdRequestInfos();
    properties["pos"] = getAdshowTypeString(_showType);
    properties["req_idx"] = std::to_string(_preloadIdx);
    properties["model_ver"] = std::to_string(StrategyConfigUtils::getInstance()->getModelCurVersion());
    properties["admob_type"] = AdConfig::_mediation;
    analytics().onAdRequestEnd(properties);
}

void AdPreloader::_sendRequestTime(std::string kind) const {
    // At most one of the two can be true, as `kind` has one value. After the return below, "not of
    // pools" therefore means "of bids", and the later choices test only `isOfPools`. A kind with
    // nothing behind it, or an unknown one, sends no event.
    const bool isOfPools = kind == "pool" && !_pools.empty();
    const bool isOfBids = kind == "bid_request" && !_biddersByPlatform.empty();
    if (!isOfPools && !isOfBids) return;
    AdFlowLogHandle& log = *AdFlowLogHandle::share(_showType);
    Texts properties = isOfPools ? log.getPoolRequestTimeInfo() : log.getRequestPriceRequestTimeInfo();
    properties["time_req_start"] = std::to_string(isOfPools ? _poolPreloadStartTime : _priceRequestStartTime);
    properties["adShowType"] = getAdshowTypeString(_showType);
    properties["other_idx"] = getOtherIdx();
    analytics()._onVornANACustomEvent("RequestTime", properties);
}

void AdPreloader::_sendCurrentPoolInfo() const {
    std::vector<AdBiddable> ready = AdAuction::poolsToBiddables(_pools, true);
    // Sorting has to come before the cut, or the ten that are reported would be the first by pool
    // and not by price. They get the keys "ad_info_0" to "ad_info_9"; with fewer ready ads, the
    // later keys are absent.
    AdAuction::sortPrice(ready);
    Texts properties = {{"pos", getAdshowTypeString(_showType)}};
    for (size_t i = 0; i < std::min(ready.size(), MostReadyAds); ++i) {
        const AdAdapter& unit = *ready[i]._adapter;
        // A unit of type 1 with the key "abc" and a price of 0.5 becomes "1;abc;0.50".
        properties["ad_info_" + std::to_string(i)] =
            base::format("%d;%s;%0.2f", int(unit._adType), unit._adKey.c_str(), ready[i].getStatisticPrice());
    }
    analytics()._onVornANACustomEvent("CurrentAdPoolInfo", properties);
}

}  // namespace ad
