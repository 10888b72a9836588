// What a catalogue sends to the gateways.

#include "hollix_sdk/HolliXClass/HollixAd/HollixAd.h"
#include "hollix_sdk/HolliXClass/HollixAd/HollixAdController.h"
#include "hollix_sdk/HolliXClass/bridge/HollixPlatform.h"
#include "hollix_sdk/HolliXClass/gateway/HollixNet.h"
#include "hollix_sdk/HolliXClass/player/HollixFile.h"
#include "hollix_sdk/HolliXClass/tools/HollixTool.h"

namespace {

// In `requestAdArray`, 2700 gets no list and 2701 does.
constexpr int LeastMegabytes = 2701;
constexpr int ReportRetries = 3;

int launchDay() {
    // Whole days, counted from 1: 1439 minutes give day 1, 1440 give day 2.
    return HollixTool::getIntervalMinForFirstLaunch() / (24 * 60) + 1;
}

/// A request's own members and those that all have, scrambled.
std::string payload(const std::string& placementId, const std::string& deviceId, json::Object members) {
    // `members` came by value, so it can be filled up here and then moved into the text.
    members.insert({{"placementId", placementId},
                    {"DeviceID", deviceId},
                    {"country", HollixPlatform::getCountryCode()},
                    {"lan", HollixTool::getCurrentLanguageCode()},
                    {"launchDay", launchDay()},
                    {"maxLevel", HollixFile::getInstance()->getMaxLevel()}});
    return HollixTool::encrypt(json::Value(std::move(members)).toText(json::Spacing::Blanks));
}

void report(NET_ACT act, const std::string& data) {
    // No callback: nothing here waits for the answer to a report.
    HollixNet::getInstance()->sendHttp(act, data, nullptr, ReportRetries);
}

}  // namespace

std::string HollixAd::getRequestAdUrl(Text placementId, Text orientation, Text deviceId) {
    // These come from the ads of all placements, not only from this one's list.
    const json::List installed = HollixAdController::getInstance()->getInstalledAdArray();
    return payload(placementId, deviceId, {{"screen", orientation}, {"adPList", installed}, {"sdkVersion", 2}});
}

std::string HollixAd::getShowAdUrl(Text placementId, Text deviceId, Text adsId) {
    return payload(placementId, deviceId, {{"cmd", "Impressions"}, {"adsId", adsId}});
}

std::string HollixAd::getClickAdUrl(Text placementId, Text deviceId, Text adsId) {
    return payload(placementId, deviceId, {{"cmd", "Click"}, {"adsId", adsId}});
}

std::string HollixAd::getClickAdUrl_s2s(Text productId, Text placementId, Text deviceId, Text adsId) {
    // Unlike the other three, this is a query of plain `key=value` pairs, in which the device's id
    // alone is scrambled.
    return "dd=" + HollixTool::encrypt(deviceId) + "&placementId=" + placementId + "&adsId=" + adsId +
           "&pn=" + productId + "&lan=" + HollixTool::getCurrentLanguageCode() +
           "&country=" + HollixPlatform::getCountryCode() + "&launchDay=" + std::to_string(launchDay()) +
           "&maxLevel=" + std::to_string(HollixFile::getInstance()->getMaxLevel());
}

void HollixAd::requestAdArray(Text deviceId) {
    // Kept before the memory check: the reports of `showAd` and `clickAd` send it even when no
    // list is asked for.
    _deviceId = deviceId;
    if (HollixPlatform::getTotalMemory() < LeastMegabytes) return;
    // The answer goes to this very object, so a catalogue must not be destroyed or moved once it
    // has asked.
    HollixNet::getInstance()->sendHttp(NET_ACT_HOUSE_AD_LIST,
                                       getRequestAdUrl(_placementId, HollixPlatform::getScreenOrientation(), deviceId),
                                       [this](Text body) { takeReply(body); });
}

void HollixAd::showAd(int index) {
    // `getEntry` hands out a copy, so no lock is needed while the report is made. An index without
    // an entry reports nothing.
    if (const auto entry = getEntry(index))
        report(NET_ACT_HOUSE_AD_SHOW, getShowAdUrl(_placementId, _deviceId, entry->adsId));
}

void HollixAd::clickAd(int index) {
    const auto entry = getEntry(index);
    if (!entry) return;
    // The click goes out twice, as scrambled JSON and as the tracking query, before the store is
    // opened.
    report(NET_ACT_HOUSE_AD_CLICK, getClickAdUrl(_placementId, _deviceId, entry->adsId));
    report(NET_ACT_HOUSE_AD_TRACKING, getClickAdUrl_s2s(entry->productId, _placementId, _deviceId, entry->adsId));
    HollixPlatform::showMarketForHollix(entry->productId);
}
