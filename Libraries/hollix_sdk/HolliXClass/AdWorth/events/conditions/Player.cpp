/*
 * Answers questions about the player's group, country, channel, app type, settings and ad
 * earnings. The parameters are read once, but the player's side is fetched at each getResult, so a
 * later change counts. IsListed and Matches share this pattern: a subclass hands them a function
 * that returns the current text.
 */
#include "hollix_sdk/HolliXClass/AdWorth/events/conditions/Player.h"

#include "hollix_sdk/HolliXClass/AdSource/AdSourceUtils.h"
#include "hollix_sdk/HolliXClass/AdWorth/AdWorthDataUtils.h"
#include "hollix_sdk/HolliXClass/AdWorth/AdWorthUtils.h"
#include "hollix_sdk/HolliXClass/AdWorth/Common.h"
#include "hollix_sdk/HolliXClass/AdWorth/events/AdWorthEventDataUtils.h"
#include "hollix_sdk/HolliXClass/config/HollixAppConfig.h"
#include "hollix_sdk/HolliXClass/entry/HollixSdk.h"

namespace ad::event {

using adsource::AdSourceUtils;

bool AWECUserGroup::getResult(const AdWorthEvent*) {
    return _group == HollixSdk::getInstance()->getUserGroup();
}

bool AWECCustom::getResult(const AdWorthEvent*) {
    // An empty key is false without a look at the settings.
    return !_key.empty() && worth::settings().getBool(_key);
}

bool AWECCostRecovery::getResult(const AdWorthEvent*) {
    const float cost = data().getCountryWorth(AdWorthUtils::getInstance()->getUserCountry());
    // The earnings are divided down to dollars to match the cost. At a cost of 1.35, earnings of
    // 1.50 hold and 1.20 don't. A country that isn't in the table costs 0 and never holds.
    return cost > 0 && cost <= AdWorthDataUtils::getInstance()->getUserTotalAdWorth() / worth::PerDollar;
}

// The set drops duplicates, and an empty list never holds.
IsListed::IsListed(const json::List& list, std::string (*text)()) : _text(text) {
    for (const json::Value& item : list) _list.insert(item.asText());
}

// The lambda must capture nothing, or it wouldn't convert to the plain function pointer.
AWECCountry::AWECCountry(Parameters parameters)
    : IsListed(listOf("include", parameters, Optional), [] { return AdWorthUtils::getInstance()->getUserCountry(); }) {}

AWECAppType::AWECAppType(Parameters parameters)
    : IsListed(listOf("types", parameters, Required), [] { return HollixAppConfig::getInstance()->getAppType(); }) {}

AWECChannelName::AWECChannelName(Parameters parameters)
    : Matches(parameters, [] { return AdSourceUtils::getInstance()->getCurrentChannel(); }) {}

AWECSubChannelName::AWECSubChannelName(Parameters parameters)
    : Matches(parameters, [] { return AdSourceUtils::getInstance()->getCurrentSubChannelFrom(); }) {}

}  // namespace ad::event
