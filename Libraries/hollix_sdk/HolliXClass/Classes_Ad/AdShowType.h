#pragma once

#include <map>
#include <string>

namespace ad {

/// The format of an ad. The numbers are stored and sent.
enum class AdShowType : int { Banner = 0, Interstitial = 1, Video = 2, Unknown = 999 };

/// As events name it: "banner", "inter", "video" or "unknown".
std::string getAdshowTypeString(AdShowType type);

/// As ad rules name it: "BANNER", "INTERSTITIAL", "VIDEO" and "Unknown".
extern const std::map<std::string, AdShowType> kStringAdShowTypeMap;
extern const std::map<AdShowType, std::string> kAdShowTypeStringMap;

}  // namespace ad
