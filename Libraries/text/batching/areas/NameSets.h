#pragma once

#include <string>
#include <unordered_map>
#include <unordered_set>
#include <vector>

#include "json/Value.h"
#include "local_storage/JsonLists.h"

namespace mtp {

using ririr::jsonToIntArray, ririr::jsonToIntArray2, ririr::jsonToStrArray, ririr::jsonToStrArray2;
using ririr::jsonToMapII, ririr::mapIIToJson, ririr::readJsonFile, ririr::readJsonFile2Object;

using Names = std::unordered_set<std::string>;

/// Sheets with the names of their frames. Single pictures stand under "".
using FramesBySheet = std::unordered_map<std::string, Names>;
using FramesByArea = std::unordered_map<std::string, FramesBySheet>;

// ---- Each adds the second to the first.

Names merge2Set(Names names, const Names& more);
void merge2SetFromSet(Names& names, const Names& more);
void merge2SetFromVector(Names& names, const std::vector<std::string>& more);
void merge2MapFromMap(FramesBySheet& frames, const FramesBySheet& more);
void merge2MapFromMap_2(FramesByArea& areas, const FramesByArea& more);

/// Of all areas together.
FramesBySheet getPlistFrames(const FramesByArea& areas);

// ---- As JSON: a list of texts, and an object of such lists. What is of another kind adds nothing.

/// False when it is no list.
bool json2SetString(const json::Value& value, Names& names);
/// Takes the place of sheets that are there.
void readJson2Map(const json::Value& value, FramesBySheet& frames);
json::Value serializeMap2Json(const FramesBySheet& frames);

}  // namespace mtp
