#pragma once

#include <string>

/// A referrer is the query that a store page was opened with. Nothing in it is decoded.
namespace adsource {

/// What follows the first "key=", up to the next "&". The match may begin inside a longer key.
std::string readUrlParam(const std::string& text, const std::string& key);

/// The channel that a referrer names or gives away; "" when it does neither.
std::string parseGoogleReferrerBoradcast(const std::string& referrer);
inline std::string parseGoogleReferrerApi(const std::string& referrer) {
    return parseGoogleReferrerBoradcast(referrer);
}

/// Touches nothing unless the referrer begins with the prefix below, and `fbDeeplink` only when it names a creative.
void parseFacebookApiReferrer(const std::string& referrer, std::string& subChannelFrom, std::string& subChannelCreative,
                              std::string& country, float& price, std::string& campaignId, std::string& fbDeeplink);

/// How the game's deep links from Facebook begin, by "app.txt". An empty one matches nothing.
std::string deepLinkPrefix();

}  // namespace adsource
