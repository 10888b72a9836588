/*
 * Decides whether an ad must not be preloaded, from lists of banned ids, types and formats in a
 * config. The action turns each list it finds into one method, whose constructor reads the entries
 * into the set _banned. A query then goes to the methods in turn, and the base template looks up
 * the one argument that has the type of its set.
 */
#include "hollix_sdk/HolliXClass/Classes_Ad/rules/actions/AdStopPreloadAction.h"

#include <algorithm>

#include "hollix_sdk/HolliXClass/Classes_Ad/rules/actions/Reading.h"

namespace ad {

AdBanFixAdIdMethod::AdBanFixAdIdMethod(const json::Value& ids) {
    mistakes::expect(ids.isList(), "AdBanFixAdIdMethod config error, banAdIds is not array");
    initBanAdIds(ids.asList());
}

void AdBanFixAdIdMethod::initBanAdIds(const json::List& ids) {
    // An entry that is not a text is reported and skipped, and the others still count.
    for (const json::Value& id : ids)
        if (mistakes::expect(id.isText(), "AdBanFixAdIdMethod config error, ad id is not string"))
            _banned.insert(id.asText());
}

AdBanFixAdTypeMethod::AdBanFixAdTypeMethod(const json::Value& names) {
    mistakes::expect(names.isList(), "AdBanFixAdTypeMethod config error, banAdTypes is not array");
    initBanAdTypes(names.asList());
}

void AdBanFixAdTypeMethod::initBanAdTypes(const json::List& names) {
    // merge adds to what the set already holds, so a second call widens the ban and does not
    // replace it.
    _banned.merge(readNames(names, kStringAdTypeMap, "AdBanFixAdTypeMethod config error, invalid ad type"));
}

AdBanFixAdShowTypeMethod::AdBanFixAdShowTypeMethod(const json::Value& names) {
    mistakes::expect(names.isList(), "AdBanFixAdShowTypeMethod config error, banAdShowTypes is not array");
    initBanAdShowTypes(names.asList());
}

void AdBanFixAdShowTypeMethod::initBanAdShowTypes(const json::List& names) {
    _banned.merge(
        readNames(names, kStringAdShowTypeMap, "AdBanFixAdShowTypeMethod config error, invalid ad show type"));
}

AdStopPreloadAction::AdStopPreloadAction(const json::Value& config) {
    // The test for a list comes before the method is made, so a config may leave out any of the
    // three members without a message from that method's own check.
    if (const auto& ids = config["adId"]; ids.isList()) _methods.push_back(std::make_shared<AdBanFixAdIdMethod>(ids));
    if (const auto& types = config["adType"]; types.isList())
        _methods.push_back(std::make_shared<AdBanFixAdTypeMethod>(types));
    if (const auto& formats = config["adShowType"]; formats.isList())
        _methods.push_back(std::make_shared<AdBanFixAdShowTypeMethod>(formats));
}

bool AdStopPreloadAction::isStopPreload(AdShowType showType, AdType adType, const std::string& adId) const {
    // One match is enough: an ad of a banned format is stopped whatever its id. Without methods
    // the answer is false, so a config with none of the lists stops nothing.
    return std::ranges::any_of(_methods,
                               [&](const auto& method) { return method->isStopPreload(showType, adType, adId); });
}

}  // namespace ad
