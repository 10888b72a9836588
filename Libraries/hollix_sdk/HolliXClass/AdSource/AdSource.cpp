/*
 * Holds one answer about an install's origin, stores it as JSON and derives a rank, an ad network
 * and a shortened link from it. Records read from JSON pass through the same init() as those built
 * from single values, so the check of the price covers both. The derived values are computed from
 * the fields on each call, so they follow a change of the public fields at once.
 */
#include "hollix_sdk/HolliXClass/AdSource/AdSource.h"

#include <algorithm>
#include <cmath>

#include "base/Log.h"
#include "base/Utf8.h"
#include "hollix_sdk/HolliXClass/AdSource/Referrers.h"
#include "hollix_sdk/HolliXClass/config/HollixAppConfig.h"
#include "hollix_sdk/HolliXClass/statistics/tools/GTTools.h"

namespace adsource {

namespace {

/// By kind.
constexpr int Priorities[] = {4, 2, 1, 1, 6, 3, 5};

// Names are compared whole and with their case, which is why "applovin" and "Applovin" both stand
// here.
constexpr std::pair<std::string_view, ChannelPlatform> kChannelPlatformTable[] = {
    {"facebook", kChannelFacebook},
    {"(not%20set)", kChannelFacebook},
    {"GoogleS2S", kChannelGoogle},
    {"google-play", kChannelGoogle},
    {"gclid", kChannelGoogle},
    {"google", kChannelGoogle},
    {"adsplayload", kChannelGoogle},
    {"youtubeads", kChannelGoogle},
    {"Google Ads ACI", kChannelGoogle},
    {"push", kChannelPush},
    {"unityads", kChannelUnityAds},
    {"ironsource", kChannelIronSource},
    {"chartboost", kChannelChartboost},
    {"vungle", kChannelVungle},
    {"tapjoy", kChannelTapjoy},
    {"applovin", kChannelAppLovin},
    {"Applovin", kChannelAppLovin},
    {"mintegral", kChannelMintegral},
    {"Apple Search Ads", kChannelAppleSearchAds},
    {"Tik Tok For Business", kChannelTikTok},
};

constexpr size_t LongestDeepLink = 100;

bool isFacebookHost(const std::string& channel) {
    // The configuration holds the hosts as one text; the channel has to equal a whole entry of it.
    const std::string hosts = HollixAppConfig::getInstance()->getConfigStringValue("attribution", "facebook_hosts");
    return std::ranges::count(split1(hosts, ", "), channel) > 0;
}

}  // namespace

bool AdSource::init() {
    // The other fields keep what they have, which is their defaults in a new record.
    fromType = kFromNone;
    return true;
}

bool AdSource::init(AdSourceFromType fromType, Text channel, Text subChannelFrom, Text subChannelCreative, Text country,
                    float price, Text campaignId, Text fbDeeplink) {
    if (!std::isfinite(price)) base::log::warning("attribution", "A source's price is no number, and counts as 0.");
    this->fromType = fromType;
    this->channel = channel;
    this->subChannelFrom = subChannelFrom;
    this->subChannelCreative = subChannelCreative;
    this->country = country;
    // JSON has no number for NaN or infinity, and toJson() writes this field.
    this->price = std::isfinite(price) ? price : 0;
    this->campaignId = campaignId;
    this->fbDeeplink = fbDeeplink;
    return true;
}

bool AdSource::initWithJsonObject(const json::Object& members) {
    if (members.empty()) return true;
    const json::Value record = members;
    // The keys must stay the same as in toJson(). A record without "ft" becomes kFromNone and so
    // ranks 0.
    return init(AdSourceFromType(record["ft"].asInt(kFromNone)), record["ch"].asText(), record["scf"].asText(),
                record["scc"].asText(), record["c"].asText(), float(record["p"].asNumber()), record["cmpid"].asText(),
                record["fbdl"].asText());
}

json::Object AdSource::toJson() const {
    return {{"ft", int(fromType)}, {"ch", channel}, {"scf", subChannelFrom}, {"scc", subChannelCreative},
            {"c", country},        {"p", price},    {"cmpid", campaignId},   {"fbdl", fbDeeplink}};
}

int AdSource::getPriority() const {
    // A referrer that names Facebook ranks like Facebook's own answer: kFromGoogleReferrerApi
    // rises from 1 to 4.
    const bool isReferrer = fromType == kFromGoogleReferrerBroadcast || fromType == kFromGoogleReferrerApi;
    return getPriorityByFromType(isReferrer && channel == "facebook" ? kFromFacebookApi : fromType);
}

int AdSource::getPriorityByFromType(AdSourceFromType fromType) {
    // The cast turns negative numbers into huge ones, so one comparison guards both ends.
    // kFromNone, 99, is beyond the table and gives 0, while kFromAdjust, 5, gives 3.
    return size_t(fromType) < std::size(Priorities) ? Priorities[fromType] : 0;
}

ChannelPlatform AdSource::getChannelPlatform() const {
    if (channel.empty()) return kChannelUnknown;
    for (const auto& [name, platform] : kChannelPlatformTable)
        if (name == channel) return platform;
    // The configuration is asked just for names that the table doesn't have, so it can't override
    // an entry.
    return isFacebookHost(channel) ? kChannelFacebook : kChannelOther;
}

std::string AdSource::getProcessedFbDeeplink() const {
    // The link may carry the creative under either key, and the text to delete has to match the
    // one in use.
    const char* creativeKey = fbDeeplink.find("creative_name") != fbDeeplink.npos ? "&creative_name=" : "&video=";
    std::string link = fbDeeplink;
    // Each part goes just while the link is still too long. If 130 bytes lose 20 and then 15, the
    // 95 that are left keep their "pid=" part.
    for (const std::string& known : {deepLinkPrefix(), creativeKey + subChannelCreative, "pid=" + subChannelFrom})
        if (link.size() > LongestDeepLink) link = deleteSubString(link, known);
    // A link of exactly 100 bytes stays whole; a longer one is cut with a limit of 99.
    return link.size() > LongestDeepLink ? base::cutUtf8(link, LongestDeepLink - 1) : link;
}

}  // namespace adsource
