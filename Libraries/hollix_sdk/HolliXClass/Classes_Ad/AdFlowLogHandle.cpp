/*
 * Collects three kinds of notes for each ad format: a flow of short entries, the last request
 * record of each pool, and request durations by network. The add methods turn an event into
 * compact text at once, and the get methods pack those texts for sending. The flow and the records
 * are gathered only while their switches are on, and the switches apply to all three logs. Units
 * appear by their weight, not by their id.
 */
#include "hollix_sdk/HolliXClass/Classes_Ad/AdFlowLogHandle.h"

#include <utility>

#include "base/Texts.h"
#include "hollix_sdk/HolliXClass/AdWorth/AdWorthStatistic.h"
#include "hollix_sdk/HolliXClass/Classes_Ad/units/AdAdapter.h"

namespace ad {

namespace {

using Texts = AdFlowLogHandle::Texts;

// Limits on what is kept and sent: entries in the flow, texts made from them, characters in a
// text, and characters of durations for one network.
constexpr size_t MostEntries = 121, MostChunks = 6, ChunkLength = 99, DurationsLength = 1000;

// The length is checked before adding, so a text may pass 1000 characters by one request; after
// that, further ones are dropped.
void appendDuration(std::string& durations, const std::string& request) {
    if (durations.size() <= DurationsLength) durations += request;
}

// Leaves an empty map behind, so each duration is handed out once. With nothing recorded, the
// result still holds "type".
Texts handOver(Texts& durations, const char* type) {
    durations["type"] = type;
    return std::exchange(durations, {});
}

}  // namespace

// The three logs are made on the first call and live as long as the app.
AdFlowLogHandle* AdFlowLogHandle::share(AdShowType type) {
    static auto* logs = new AdFlowLogHandle[3];
    return &logs[type == AdShowType::Banner ? 0 : type == AdShowType::Interstitial ? 1 : 2];
}

int AdFlowLogHandle::_getAdShowWeight(const std::string& adId) {
    return AdWorthStatistic::getInstance()->getPriority(adId);
}

// ---- The flow

bool AdFlowLogHandle::hasRoom() const {
    return _isLog && _flow.size() < MostEntries;
}

// State, type and weight: a Loaded unit of type 3 with weight 12 gives "5_3_12".
void AdFlowLogHandle::addAdStateInfo(const std::string& adId, AdType type, AdFlowLogState state) {
    if (hasRoom()) _flow.push_back(base::format("%d_%d_%d", int(state), int(type), _getAdShowWeight(adId)));
}

void AdFlowLogHandle::addAuctionResult(const std::vector<AdBiddable>& ranking) {
    for (const AdBiddable& entry : ranking) addPrice("A", entry._adapter, entry.getStatisticPrice());
}

void AdFlowLogHandle::addServerBidLossAuctionResult(const AdAdapter* adapter, float price) {
    addPrice("SA", adapter, price);
}

// "A" marks a place in an auction's ranking and "SA" a lost server bid, as in "A_3_12_0.250". A
// missing adapter is skipped.
void AdFlowLogHandle::addPrice(const char* kind, const AdAdapter* adapter, float price) {
    if (!adapter || !hasRoom()) return;
    _flow.push_back(
        base::format("%s_%d_%d_%0.3f", kind, int(adapter->_adType), _getAdShowWeight(adapter->_adId), price));
}

// Entries are never split. 90 characters and an entry of 8 are joined to 99 with the "*", but an
// entry of 9 opens a new text. What doesn't fit into six texts is left out, and clearing drops
// that as well.
std::vector<std::string> AdFlowLogHandle::getAdFlowInfo(bool clear) {
    std::vector<std::string> chunks;
    for (const std::string& entry : _flow) {
        if (!chunks.empty() && chunks.back().size() + entry.size() < ChunkLength)
            chunks.back() += "*" + entry;
        else if (chunks.size() < MostChunks)
            chunks.push_back(entry);
        else
            break;
    }
    if (clear) clearInfo();
    return chunks;
}

// ---- Runs

void AdFlowLogHandle::addAdPoolRequestStrategy(const std::string& pool, RequestInfo& record) {
    // While the switch is off, the caller's record isn't moved from. A new record replaces the
    // pool's last one.
    if (_isRequest) _requestStrategies[pool] = std::move(record);
}

// An unknown pool gives an empty record and isn't added to the map.
RequestInfo AdFlowLogHandle::getAdPlatformRequestInfo(const std::string& pool) const {
    return _requestStrategies.contains(pool) ? _requestStrategies.at(pool) : RequestInfo();
}

Texts AdFlowLogHandle::getAdRequestInfos() const {
    Texts infos;
    // Both texts of a pool share a number, so it is raised only in the second line: the first pool
    // gets "info_channel_1" and "info_feature_1".
    for (int number = 1; const auto& [pool, record] : _requestStrategies) {
        infos[base::format("info_channel_%d", number)] = pool + ";" + record.formatInfo2String();
        infos[base::format("info_feature_%d", number++)] = pool + ";" + record.formatFeatures();
    }
    return infos;
}

// ---- Durations

std::string AdFlowLogHandle::describeRequest(const std::string& adId, int seconds, bool success) {
    // Weight, seconds and 1 or 0 for success: "12:3_1;". The semicolon lets requests be strung
    // together.
    return base::format("%d:%d_%d;", _getAdShowWeight(adId), seconds, success);
}

void AdFlowLogHandle::addPoolRequestTime(const std::string& network, const std::string& adId, int seconds,
                                         bool success) {
    appendDuration(_poolRequestTimes[network], describeRequest(adId, seconds, success));
}

void AdFlowLogHandle::addRequestPriceRequestTime(const std::string& network, const std::string& adId, int seconds,
                                                 bool success) {
    appendDuration(_priceRequestTimes[network], describeRequest(adId, seconds, success));
}

Texts AdFlowLogHandle::getPoolRequestTimeInfo() {
    return handOver(_poolRequestTimes, "pool");
}

Texts AdFlowLogHandle::getRequestPriceRequestTimeInfo() {
    return handOver(_priceRequestTimes, "bid_request");
}

}  // namespace ad
