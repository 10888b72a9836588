#pragma once

#include <string>
#include <vector>

#include "text/batching/areas/NameSets.h"

namespace mtp {

/// The pictures of an area that shall share a sheet.
struct RequestMergeImage {
    struct ReqPlist {
        std::string plist;
        Names frames;  ///< Empty for all.
    };

    std::string areaId;
    int version = 0;          ///< A higher one than before merges anew.
    bool forceMerge = false;  ///< So does this.
    bool clearOldMergedFrames = false, clearSourceFrames = false;
    Names singleImages;
    std::vector<ReqPlist> plists;
};

/// The bitmap fonts of an area, which get smaller ones with the letters of these texts.
struct RequestMergeFont1 {
    struct ReqFnt {
        std::string fntFile, newFntName;
        /// A text of a language file; without a key, all texts of the file.
        std::string localizationKey, localizationFile;
        std::string text;
    };
    std::vector<ReqFnt> fonts;
};

struct MergeTaskData {
    RequestMergeImage images;
    RequestMergeFont1 fonts;
};

}  // namespace mtp
