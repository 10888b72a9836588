/*
 * Names the ad formats in two ways, one for events and one for ad rules, with a map for each
 * direction of the latter.
 */
#include "hollix_sdk/HolliXClass/Classes_Ad/AdShowType.h"

namespace ad {

using enum AdShowType;

std::string getAdshowTypeString(AdShowType type) {
    return type == Banner ? "banner" : type == Interstitial ? "inter" : type == Video ? "video" : "unknown";
}

const std::map<std::string, AdShowType> kStringAdShowTypeMap = {
    {"BANNER", Banner}, {"INTERSTITIAL", Interstitial}, {"VIDEO", Video}, {"Unknown", Unknown}};

// Turned around from the map above, which must stay defined first in this file to be filled by
// then.
const std::map<AdShowType, std::string> kAdShowTypeStringMap = [] {
    std::map<AdShowType, std::string> names;
    for (const auto& [name, type] : kStringAdShowTypeMap) names[type] = name;
    return names;
}();

}  // namespace ad
