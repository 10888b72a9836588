/*
 * Reads a list of floors and keeps them in one map, keyed by unit id, ad type or format. A lookup
 * tries these from the narrowest to the widest. The map holds methods and not prices, so a floor
 * is worked out each time it is asked for.
 */
#include "hollix_sdk/HolliXClass/Classes_Ad/rules/actions/AdBoundPriceAction.h"

#include "hollix_sdk/HolliXClass/Classes_Ad/rules/Mistakes.h"
#include "hollix_sdk/HolliXClass/Classes_Ad/rules/Names.h"

namespace ad {

float AdBoundPriceAction::getBoundPrice(AdShowType showType, AdType adType, const std::string& adId) const {
    // The first target with a method ends the search, even if its floor is lower: 0 for the id
    // hides 5 for its type. The variant's index is part of the key, so a type and a format with
    // the same number don't meet.
    for (const AdBoundPriceTarget& target : std::initializer_list<AdBoundPriceTarget>{adId, adType, showType})
        if (const auto found = _methods.find(target); found != _methods.end()) return found->second->getBoundPrice();
    return 0;
}

// An entry for which no method can be made is passed over, and the others still count.
void AdBoundPriceAction::_calculateBoundPrice(const json::Value& entries) {
    mistakes::expect(entries.isList(), "AdBoundPriceAction config error, bounds is not array");
    for (const json::Value& entry : entries.asList())
        if (const Method method = generateBoundPriceMethod(entry["type"].asText(), entry))
            _processTarget(entry["target"], method);
}

// Only the narrowest key of an entry is used. One with both "adId" and "adType" sets the floor of
// that unit alone, and one with no known key sets nothing.
void AdBoundPriceAction::_processTarget(const json::Value& target, const Method& method) {
    if (target.has("adId"))
        _methods[target["adId"].asText()] = method;
    else if (target.has("adType"))
        _processAdType(target["adType"].asText(), method);
    else if (target.has("adShowType"))
        _processAdShowType(target["adShowType"].asText(), method);
}

// An unknown name is reported and dropped, so that it can't put a floor on some other type.
void AdBoundPriceAction::_processAdType(const std::string& name, const Method& method) {
    const auto type = findNamed(kStringAdTypeMap, name);
    if (mistakes::expect(type.has_value(), "AdBoundPriceAction config error, invalid adType")) _methods[*type] = method;
}

void AdBoundPriceAction::_processAdShowType(const std::string& name, const Method& method) {
    const auto format = findNamed(kStringAdShowTypeMap, name);
    if (mistakes::expect(format.has_value(), "AdBoundPriceAction config error, invalid adShowType"))
        _methods[*format] = method;
}

}  // namespace ad
