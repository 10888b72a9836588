// The hub's reports of levels, rewards and purchases, and of what is known of the install.

#include "base/Utf8.h"
#include "hollix_sdk/HolliXClass/analytics/VornGoogleAnalytics.h"
#include "hollix_sdk/HolliXClass/statistics/tools/Common.h"

namespace vornAnalytics {

using hollix::statistics::settings;

namespace {

// The last reported country and address are kept under these keys. Under other names the stored
// values would not be found, and installs would report them once more.
constexpr char CountryKey[] = "ana20201231_k2cou", AddressKey[] = "onGotIPAndServerTime_VornANAEventLog";
// The limit for "sub_channel_from" alone; "sub_channel_creative" goes out uncut.
constexpr size_t LongestSubChannel = 98;

/// Items travel as one text, which holds JSON.
json::Object withItems(json::Object properties, const VornGoogleAnalytics::Items& items) {
    // JSON keys must be texts, so the ids are converted: two of item 3 become an object with "3"
    // set to 2, which is then written out as one text.
    json::Object counts;
    for (const auto& [id, count] : items) counts[std::to_string(id)] = count;
    // Without items the property is left out, so an event never carries an empty list.
    if (!counts.empty()) properties["items"] = json::Value(std::move(counts)).toText();
    return properties;
}

}  // namespace

// ---- Levels

void VornGoogleAnalytics::onLevelStart(int level) {
    // The enumerator's name is also the event's name, so "ANA_kLevelStart" is what the switch file
    // has to list. The same holds for the other reports that go through send.
    send(ANA_kLevelStart, {{"level_id", level}});
}

void VornGoogleAnalytics::onLevelEnd(int level, ANA_LEVEL_END_TYPE endType, int seconds, int moves,
                                     const std::map<std::string, json::Value>& extras) {
    // Level 12 lost after 40 seconds gives "level_id" 12, "end_type" 2 and "level_time" 40, with
    // no "moves".
    Properties properties{{"level_id", level}, {"end_type", int(endType)}, {"level_time", seconds}};
    if (endType == LevelWon) properties["moves"] = moves;
    // The extras come last, which lets them replace what was set above. An extra named "moves"
    // gets through even when the level wasn't won.
    for (const auto& [key, value] : extras) properties[key] = value;
    send(ANA_kLevelEnd, std::move(properties));
}

// ---- Rewards and purchases

void VornGoogleAnalytics::getReward(int timing, int level, const Items& items) {
    send(ANA_GetRvReward, withItems({{"timing", timing}, {"level_id", level}}, items));
}

void VornGoogleAnalytics::initPurchase(int product, int timing, int level) {
    send(ANA_InitPurchase, {{"sku", product}, {"timing", timing}, {"level_id", level}});
}

void VornGoogleAnalytics::inAppPurchased(int product, int level, int timing, const Items& items) {
    send(ANA_InAppPurchase, withItems({{"sku", product}, {"level_id", level}, {"timing", timing}}, items));
}

void VornGoogleAnalytics::consume(int product, int count, int level, const Items& items) {
    send(ANA_Consume, withItems({{"sku", product}, {"count", count}, {"level_id", level}}, items));
}

void VornGoogleAnalytics::PaymentAction(int shopId, int timing, int action, int error) {
    send(ANA_PaymentAction, {{"shop_id", shopId}, {"timing", timing}, {"action", action}, {"error", error}});
}

// ---- The install

void VornGoogleAnalytics::onAdSourceGot(Text api, Text channel, Text subChannelFrom, Text subChannelCreative,
                                        Text country, float price, Text campaignId, Text deepLink) {
    // Where the switch file lists properties for this event, a key must match that list letter by
    // letter, including the capital in "campaign_Id", or it is pruned before sending.
    send(ANA_kAdSourceGot, {{"api", api},
                            {"channel", channel},
                            {"sub_channel_from", base::cutUtf8(subChannelFrom, LongestSubChannel)},
                            {"sub_channel_creative", subChannelCreative},
                            {"country", country},
                            {"price", hollix::statistics::thousandths(price)},
                            {"campaign_Id", campaignId},
                            {"fb_deeplink", deepLink}});
}

void VornGoogleAnalytics::onAdWorthCountryGot(Text country) {
    // An empty country skips the comparison and is reported on each call. Any other is reported
    // only when it differs from the stored one.
    if (!country.empty() && country == settings().getText(CountryKey)) return;
    send(ANA_kUpdateCountry, {{"country", country}});
    // Stored whether or not the event got past the switch, so a report that was dropped is not
    // made up for on the next call with the same country.
    settings().set(CountryKey, country);
}

void VornGoogleAnalytics::onGotIPAndServerTime(Text address, int) {
    // Here an empty address is compared like any other, unlike an empty country.
    if (address == settings().getText(AddressKey)) return;
    send(ANA_kGotIP, {{"ip", address}});
    settings().set(AddressKey, address);
}

}  // namespace vornAnalytics
