// The hub's events that go by the caller's name.

#include "hollix_sdk/HolliXClass/AdWorth/events/AdWorthEventDataUtils.h"
#include "hollix_sdk/HolliXClass/analytics/VornGoogleAnalytics.h"
#include "hollix_sdk/HolliXClass/player/HollixUserData.h"
#include "hollix_sdk/HolliXClass/statistics/tools/Common.h"

namespace vornAnalytics {

// ---- Custom events

void VornGoogleAnalytics::_onVornANACustomEvent(Text name, const Texts& properties) {
    // The texts are copied pair by pair into a property object, so both overloads take the same
    // path from here on.
    sendCustom(name, Properties(properties.begin(), properties.end()), true);
}

void VornGoogleAnalytics::_onVornANACustomEvent(Text name, Properties properties) {
    sendCustom(name, properties, true);
}

void VornGoogleAnalytics::onVornANACustomEvent(Text name, const Texts& properties) {
    sendCustom(name, Properties(properties.begin(), properties.end()), false);
}

void VornGoogleAnalytics::onVornANACustomEvent(Text name, Properties properties) {
    sendCustom(name, properties, false);
}

// Both kinds of custom event meet here and differ only in whether the switch is checked. The
// prefixed object is a local one, so the pruning and the base properties that follow don't reach
// the caller's object.
void VornGoogleAnalytics::sendCustom(Text name, const Properties& properties, bool checksSwitch) {
    Properties prefixed = _perprocessCustomEventProperties(name, properties);
    addOtherEventInfoAndSend(name, ANA_kCustomEvent, prefixed, checksSwitch);
}

// Puts two properties of its own first, then the caller's under prefixed keys. For the name "shop"
// and a property "level", the result holds "vornctm_firstver", "vornctm_event_name" with
// "ANA_kce_shop", and "vornctm_level".
json::Object VornGoogleAnalytics::_perprocessCustomEventProperties(Text name, const Properties& properties) {
    Properties prefixed{{"vornctm_firstver", std::to_string(HollixUserData::getFirstAppVersion())},
                        {"vornctm_event_name", "ANA_kce_" + name}};
    // This runs after the two entries above, so a caller's "event_name" or "firstver" replaces
    // them.
    for (const auto& [key, value] : properties) prefixed["vornctm_" + key] = value;
    return prefixed;
}

// Unlike the custom events, the keys go out as the caller wrote them, without a prefix.
void VornGoogleAnalytics::sendRFcEvent(Text name, Properties properties) {
    addOtherEventInfoAndSend(name, RFcEventType, properties, false);
}

// ---- Events of ad worth

void VornGoogleAnalytics::onVornAnalyticsEventNoParam(Text name) {
    Properties properties{{"event_type_int", int(ANA_kAdWorthEvent)}};
    // The name is compared with the enumerator's own spelling, so renaming that enumerator also
    // changes which event gets the ad figures.
    if (name == _getEventNameWithEventType(ANA_kVornGeneralEvent_5Mins_Ad_Shows))
        for (const auto& [key, value] : ad::event::AdWorthEventDataUtils::getInstance()->getAdShowInfoInMins())
            properties[key] = value;
    addOtherEventInfoAndSend(name, ANA_kAdWorthEvent, properties, false);
}

void VornGoogleAnalytics::onVornAnalyticsEventPurchase(Text name, float dollars) {
    Properties properties;
    _addAdWorthEventArgs(properties, dollars);
    addOtherEventInfoAndSend(name, ANA_kAdWorthEvent, properties, false);
}

void VornGoogleAnalytics::_addAdWorthEventArgs(Properties& properties, float dollars) {
    // Both keys carry the same number. JSON can't write infinity or NaN, so the amount goes
    // through finiteOrZero first.
    properties["vorn_ad_purchase"] = properties["value"] = hollix::statistics::finiteOrZero(dollars);
    properties["currency"] = "USD";
}

// Sends an ad worth event of one cent: "value" and "vorn_ad_purchase" are 0.01 and "currency" is
// "USD". Registration calls it for a new install, but not for an updated one.
void VornGoogleAnalytics::_sendTestLoginDayWeightWorthEvent() {
    onVornAnalyticsEventPurchase(_getEventNameWithEventType(ANA_AdWorth001_kLoginDays_230601), 0.01f);
}

}  // namespace vornAnalytics
