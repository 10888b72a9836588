// What a request for bids says.

#include <cstring>

#include "base/Numbers.h"
#include "hollix_sdk/HolliXClass/AdSource/IDFATool.h"
#include "hollix_sdk/HolliXClass/Classes_Ad/configuration/AdConfig.h"
#include "hollix_sdk/HolliXClass/Classes_Ad/loading/AdPreloader.h"
#include "hollix_sdk/HolliXClass/Classes_Ad/server_bids/AdServerBidPreloader.h"
#include "hollix_sdk/HolliXClass/analytics/VornGoogleAnalytics.h"
#include "hollix_sdk/HolliXClass/bridge/HollixPlatform.h"
#include "hollix_sdk/HolliXClass/config/HollixAppConfig.h"
#include "hollix_sdk/HolliXClass/player/HollixFile.h"
#include "hollix_sdk/HolliXClass/tools/HollixTool.h"

namespace ad {

namespace {

constexpr char RequestIndexKey[] = "VornGoogleBidRequestIdx";
constexpr int ApiVersion = 301;

/// Proves to the service, which knows the frame too, that the request is this game's.
std::string makeValidation(const std::string& user, int time) {
    // The configured frame is filled in and hashed. Each search goes on behind the inserted value,
    // so a value that contains a mark cannot make the loop run for ever. With "{user}{time}", user
    // "ab" and time 100, the hashed text is "ab100".
    std::string text = HollixAppConfig::getInstance()->getConfigStringValue("s2s_bidding", "validation_frame");
    if (text.empty()) text = "{user}{time}";
    for (const auto& [mark, value] : {std::pair{"{time}", std::to_string(time)}, std::pair{"{user}", user}})
        for (size_t at = 0; (at = text.find(mark, at)) != text.npos; at += value.size())
            text.replace(at, std::strlen(mark), value);
    return HollixTool::getMD5(text);
}

/// What the bids are up against.
void addBestPrice(json::Object& body, const char* priceName, const char* platformName, AdShowType format) {
    AdPreloader* preloader = AdPreloader::shared(format);
    // Without a preloader the price is 0 and the platform empty, so the request has both fields in
    // any case.
    const auto [price, platform] = preloader ? preloader->getNowMaxPriceAd() : std::pair<float, std::string>();
    body[priceName] = price;
    body[platformName] = platform;
}

}  // namespace

void AdServerBidPreloader::_init() {
    // The index goes on from the last run of the game, and starts at 0 when none was saved.
    _requestIndex = HollixPlatform::getIntForKey(RequestIndexKey, 0);
}

void AdServerBidPreloader::_request() {
    // This has to come before the packaging, which empties the lists of points and uses up an
    // index.
    if (!mayRequest() || (_googlePoints.empty() && _facebookPoints.empty() && _amazonPoints.empty())) return;
    const HollixAppConfig& config = *HollixAppConfig::getInstance();
    const std::string body = json::Value(_packagingVornServerRequestParams()).toText();
    // Each new request starts with the shortest pause. Retries go straight to _postRequest() and
    // so keep their doubled one.
    _retryDelay = FirstRetryDelay;
    // The packaging has already moved the index on. If it was 7, the body says 7, _requestIndex is
    // now 8, and the post carries 8 - 1 = 7, by which its answer is recognised.
    _postRequest({config.getAdmobBidPath() + "/" + config.getFirebaseProjectId(), body, _requestIndex - 1});
}

// Builds the body and also changes state: the waiting points are moved into it and the counters
// advance. Call it once per request; a retry sends the finished text again.
json::Object AdServerBidPreloader::_packagingVornServerRequestParams() {
    const std::string user = HollixFile::getInstance()->getRandomUUID();
    // Read once, because "timestamp" and the hash in "validation" must come from the same second,
    // just as both use the same user.
    const int now = int(HollixTool::getCurTimeSec());
    json::Object body{{"api_version", ApiVersion},
                      {"project_id", HollixAppConfig::getInstance()->getFirebaseProjectId()},
                      {"user_id", user},
                      {"bundle", HollixPlatform::getPackageName()},
                      {"bundle_version", std::to_string(HollixPlatform::getAppVersion())},
                      {"user_reg_timestamp", HollixFile::getInstance()->getFirstLaunchSec()},
                      {"timestamp", now},
                      {"validation", makeValidation(user, now)},
                      {"request_index", _requestIndex},
                      {"timing_type", _requestsSinceShow[AdShowType::Interstitial]},
                      {"ua", HollixPlatform::getHttpUserAgent()}};
    addBestPrice(body, "inter_price", "inter_platform", AdShowType::Interstitial);
    addBestPrice(body, "rv_price", "rv_platform", AdShowType::Video);
    addBestPrice(body, "banner_price", "banner_platform", AdShowType::Banner);
    // The exchange leaves an empty list behind, so these points are not asked for again by the
    // next request unless they are added anew.
    if (!_googlePoints.empty()) body["google_bid_points"] = std::exchange(_googlePoints, {});
    if (!_amazonPoints.empty()) body["amazon_bid_points"] = std::exchange(_amazonPoints, {});
    if (!_facebookPoints.empty()) body["meta_placements"] = _packageFacebookPoints();

    // The event comes before the counters move, so that it reports the same index as the body.
    _sendBidRequestEvent();
    _addRequestIdx();
    return body;
}

json::Object AdServerBidPreloader::_packageFacebookPoints() {
    return {{"app_id", AdConfig::_facebookAppId},
            {"ifa", IDFATool::getInstance()->getIDFAForUnity()},
            {"coppa", 0},
            {"dnt", 0},
            {"buyer_uid", _facebookBidderToken},
            {"placement_info", std::exchange(_facebookPoints, {})}};
}

void AdServerBidPreloader::_sendBidRequestEvent() const {
    json::Object properties{{"requet_index", _requestIndex}, {"requet_session_idx", _sessionRequestCount}};
    vornAnalytics::VornGoogleAnalytics::getInstance()->onGoogbigRequest(properties);
}

void AdServerBidPreloader::_addRequestIdx() {
    // The count of requests since a show goes up for each format in the map, whichever formats
    // this request has points for.
    for (auto& [format, count] : _requestsSinceShow) ++count;
    ++_sessionRequestCount;
    _requestIndex = base::addClamped(_requestIndex, 1);
    // Saved with every request under the key that _init() reads, so that a restart does not repeat
    // an index.
    HollixPlatform::setIntForKey(RequestIndexKey, _requestIndex);
}

}  // namespace ad
