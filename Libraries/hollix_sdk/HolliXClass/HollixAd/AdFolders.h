#pragma once

#include <string>

/// Where the files of house ads lie: a folder for each, named after its archive. For any thread.
namespace house_ads {

inline constexpr char Tag[] = "house ads";
inline constexpr char InterstitialScene[] = "VornInterstitialAd.ccbi";

/// Ends in "/".
std::string downloadDirectory();

/// Of "https://host/ad7.zip" it is "ad7".
std::string folderNameOf(const std::string& address);

/// False for a name that could mean the directory itself, its parent, or the place where downloads arrive.
bool isFolderName(const std::string& name);

bool hasFolder(const std::string& name);

}  // namespace house_ads
