#pragma once

#include <string>
#include <unordered_map>

#include "json/Value.h"
#include "text/batching/areas/NameSets.h"
#include "text/batching/fonts/CodePoints.h"

namespace mtp {

struct OldFNTData {
    std::string newFntName;    ///< The smaller font that stands for this one.
    bool needPickFnt = false;  ///< Some text is drawn with it.
};

struct NewFNTData {
    bool isMerged = false;  ///< It was built, with every character of the set.
    CodePoints charSet;
};

/// What is known of an area, from one start of the game to the next.
struct ModAreaDat {
    enum Status { Never = 0, Merged = 1, Merging = 2 };

    int version = 0;  ///< Of the request that made the merged sheets.
    float scale = 1;
    int status = Never;
    Names plist;         ///< The merged sheets.
    int mergedSize = 0;  ///< Bytes of merged sheets and fonts together. Files of another size are not these.
    std::unordered_map<std::string, OldFNTData> oldFntInfo;
    std::unordered_map<std::string, NewFNTData> newFntInfo;
    FramesBySheet rawPlistInfo;  ///< All that was ever asked for, fonts' pages too.
    Names sigleFrameNames;       ///< The single pictures among it.

    void initWithJson(const json::Value& stored);
    json::Value dump2Obj() const;
};

}  // namespace mtp
