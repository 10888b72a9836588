#pragma once

#include <map>
#include <string>
#include <vector>

#include "engine/values/Ref.h"
#include "hollix_sdk/HolliXClass/Classes_Ad/AdType.h"
#include "hollix_sdk/HolliXClass/Classes_Ad/loading/RequestInfo.h"
#include "hollix_sdk/HolliXClass/Classes_Ad/units/AdBiddable.h"
#include "json/Value.h"

namespace ad {

/// What happened to a unit or a bidder. The numbers are sent.
enum class AdFlowLogState : int {
    Reset = 0,
    PriceRequested = 1,
    PriceReady = 2,
    PriceFailed = 3,
    Loading = 4,
    Loaded = 5,
    LoadFailed = 6,
    PriceTimedOut = 7,
    LatePrice = 8,
    PreloadTimedOut = 9,
    LateLoad = 10,
    Paused = 11,
    Shown = 12,
    Closed = 14,
    Unavailable = 15,
};

/// A short trace of what the ads of one format did, kept in memory for events to take along.
class AdFlowLogHandle : public engine::Ref {
public:
    using Texts = std::map<std::string, std::string>;

    /// Whatever is no banner and no interstitial shares the videos' log.
    static AdFlowLogHandle* share(AdShowType type);

    /// Both are off at first. Durations are kept in any case.
    static void setFlowLogMode(bool on) { _isLog = on; }
    static void setAdRequestLogMode(bool on) { _isRequest = on; }

    // ---- The flow. It holds 121 entries; later ones are dropped until it is emptied.

    void addAdStateInfo(const std::string& adId, AdType type, AdFlowLogState state);
    void addAuctionResult(const std::vector<AdBiddable>& ranking);
    void addServerBidLossAuctionResult(const AdAdapter* adapter, float price);
    /// The entries, joined by "*" into at most six texts of under 100 characters.
    std::vector<std::string> getAdFlowInfo(bool clear);
    /// Adds the first of those as "flow_0", "flow_1" and so on, to a map from texts to JSON values.
    void getAdFlowInfo(auto& properties, int most, bool clear) {
        const std::vector<std::string> chunks = getAdFlowInfo(clear);
        for (int i = 0; i < most && i < int(chunks.size()); ++i) properties["flow_" + std::to_string(i)] = chunks[i];
    }
    void clearInfo() { _flow.clear(); }

    // ---- The last run of each pool

    /// Moves from the record.
    void addAdPoolRequestStrategy(const std::string& pool, RequestInfo& record);
    RequestInfo getAdPlatformRequestInfo(const std::string& pool) const;
    Texts getAdRequestInfos() const;

    // ---- How long requests took, by network. Reading empties.

    void addPoolRequestTime(const std::string& network, const std::string& adId, int seconds, bool success);
    void addRequestPriceRequestTime(const std::string& network, const std::string& adId, int seconds, bool success);
    Texts getPoolRequestTimeInfo();
    Texts getRequestPriceRequestTimeInfo();
    /// One request, as those texts list it.
    static std::string describeRequest(const std::string& adId, int seconds, bool success);

private:
    static int _getAdShowWeight(const std::string& adId);
    bool hasRoom() const;
    void addPrice(const char* kind, const AdAdapter* adapter, float price);

    static inline bool _isLog = false, _isRequest = false;

    std::vector<std::string> _flow;
    std::map<std::string, RequestInfo> _requestStrategies;
    Texts _poolRequestTimes, _priceRequestTimes;
};

}  // namespace ad
