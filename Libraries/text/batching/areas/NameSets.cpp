/*
 * Joins sets of frame names, by sheet and by area, and moves them to and from JSON. The merge of
 * areas is built on that of sheets, and that on the one of sets, so a repeated name is kept once.
 * Only `readJson2Map` can lose names, as it replaces a sheet's set.
 */
#include "text/batching/areas/NameSets.h"

namespace mtp {

Names merge2Set(Names names, const Names& more) {
    merge2SetFromSet(names, more);
    return names;
}

void merge2SetFromSet(Names& names, const Names& more) {
    names.insert(more.begin(), more.end());
}

void merge2SetFromVector(Names& names, const std::vector<std::string>& more) {
    names.insert(more.begin(), more.end());
}

void merge2MapFromMap(FramesBySheet& frames, const FramesBySheet& more) {
    // The entry is made first, so a sheet without names is carried over too.
    for (const auto& [sheet, names] : more) merge2SetFromSet(frames[sheet], names);
}

void merge2MapFromMap_2(FramesByArea& areas, const FramesByArea& more) {
    for (const auto& [area, frames] : more) merge2MapFromMap(areas[area], frames);
}

FramesBySheet getPlistFrames(const FramesByArea& areas) {
    FramesBySheet all;
    // Area names are dropped: a sheet with frame a in one area and a, b in another ends up with a,
    // b.
    for (const auto& [area, frames] : areas) merge2MapFromMap(all, frames);
    return all;
}

bool json2SetString(const json::Value& value, Names& names) {
    for (const json::Value& name : value.asList()) names.insert(name.asText());
    return value.isList();
}

void readJson2Map(const json::Value& value, FramesBySheet& frames) {
    for (const auto& [sheet, stored] : value.asObject()) {
        Names names;
        // An entry that is no list leaves the sheet's earlier set alone, while an empty list
        // replaces it.
        if (json2SetString(stored, names)) frames[sheet] = std::move(names);
    }
}

json::Value serializeMap2Json(const FramesBySheet& frames) {
    json::Object sheets;
    for (const auto& [sheet, names] : frames) sheets[sheet] = json::Value(names);
    return sheets;
}

}  // namespace mtp
