/*
 * Reads the channel and the campaign's details out of an install referrer by plain text search.
 * The channel is sought in a fixed order and the first hit wins: the named source, the deep link
 * prefix, the markers, and last a leading "gclid". The campaign's details are read only when the
 * referrer begins with that prefix, which is asked of the configuration each time.
 */
#include "hollix_sdk/HolliXClass/AdSource/Referrers.h"

#include "base/Numbers.h"
#include "hollix_sdk/HolliXClass/config/HollixAppConfig.h"

namespace adsource {

namespace {

/// What gives a channel away, wherever it stands.
constexpr std::pair<const char*, const char*> Markers[] = {
    {"mat_click_id", "mat_click_id"},
    {"adsplayload=CAE", "adsplayload"},
    {"campaigntype=a&network=", "campaigntype=a"},
    {"pcampaignid=inline|youtubeads", "youtubeads"},
};

// An empty prefix has to be refused here, since every text starts with the empty text.
bool isDeepLink(const std::string& referrer) {
    const std::string prefix = deepLinkPrefix();
    return !prefix.empty() && referrer.starts_with(prefix);
}

}  // namespace

std::string deepLinkPrefix() {
    return HollixAppConfig::getInstance()->getConfigStringValue("attribution", "deep_link_prefix");
}

std::string readUrlParam(const std::string& text, const std::string& key) {
    const size_t match = text.find(key + "=");
    if (match == text.npos) return "";
    const size_t start = match + key.size() + 1;
    // Without a further "&", `find` gives npos, and the length is then large enough for `substr`
    // to run to the end. For "pid=a&x=1" and "pid", `start` is 4 and the length 5 - 4 = 1.
    return text.substr(start, text.find('&', start) - start);
}

std::string parseGoogleReferrerBoradcast(const std::string& referrer) {
    if (std::string source = readUrlParam(referrer, "utm_source"); !source.empty()) return source;
    if (isDeepLink(referrer)) return "facebook";
    for (const auto& [marker, channel] : Markers)
        if (referrer.find(marker) != referrer.npos) return channel;
    return referrer.starts_with("gclid") ? "gclid" : "";
}

void parseFacebookApiReferrer(const std::string& referrer, std::string& subChannelFrom, std::string& subChannelCreative,
                              std::string& country, float& price, std::string& campaignId, std::string& fbDeeplink) {
    if (!isDeepLink(referrer)) return;
    // This choice decides both the creative's key and the price's: "creative_name" goes with
    // "ecpm", "video" with "price".
    const bool namesCreative = referrer.find("creative_name") != referrer.npos;
    subChannelFrom = readUrlParam(referrer, "pid");
    subChannelCreative = readUrlParam(referrer, namesCreative ? "creative_name" : "video");
    country = readUrlParam(referrer, "country");
    price = float(base::leadingNumber(readUrlParam(referrer, namesCreative ? "ecpm" : "price")));
    campaignId = readUrlParam(referrer, "campaign_id");
    if (namesCreative) fbDeeplink = referrer;
}

}  // namespace adsource
