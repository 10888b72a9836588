#pragma once

#include <string>
#include <vector>

namespace rc {

enum class RCLevelDifficulty { Normal = 0, Hard = 1, SuperHard = 2 };

/// A finished level. Levels count from 1.
struct RCLevelInfo {
    int level = 0;
    RCLevelDifficulty difficulty = RCLevelDifficulty::Normal;

    bool operator==(const RCLevelInfo&) const = default;
};

/// All that the album saves.
struct RCStorageData {
    bool entryClicked = false;                ///< It has ever been opened.
    int lastAcknowledgedCollectionCount = 0;  ///< So many levels were in it then.

    bool operator==(const RCStorageData&) const = default;
};

/// Pictures for a level whose board wasn't saved. A name with a plist is a frame of that sheet; one without, a file.
struct RCSkinLevelItem {
    int level = 0;
    std::string popupImageName, popupPlistName;
    std::string thumbImageName, thumbPlistName;
};

struct RCSkinConfigData {
    std::vector<std::string> preloadPlists;
    std::vector<RCSkinLevelItem> levelSkinList;
};

}  // namespace rc
