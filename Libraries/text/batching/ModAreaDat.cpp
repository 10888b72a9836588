/*
 * Turns the state of an area into JSON and back. initWithJson() and dump2Obj() share their keys
 * and nesting, so a key that changes in one must change in the other, and data stored under the
 * old key would no longer be read.
 */
#include "text/batching/ModAreaDat.h"

namespace mtp {
namespace {

void addNames(const json::Value& stored, Names& names) {
    for (const json::Value& name : stored.asList()) names.insert(name.asText());
}

}  // namespace

// Adds to the sets and maps without clearing them, so it belongs on a fresh object: on a filled
// one, old and stored names would mix.
void ModAreaDat::initWithJson(const json::Value& stored) {
    status = stored["status"].asInt();
    version = stored["version"].asInt();
    scale = float(stored["scale"].asNumber(1));
    addNames(stored["plist"], plist);
    addNames(stored["sigleFrameNames"], sigleFrameNames);
    for (const auto& [name, font] : stored["oldFntInfo"].asObject())
        oldFntInfo[name] = {font["newFntName"].asText(), font["needPickFnt"].asBool()};
    for (const auto& [name, font] : stored["newFntInfo"].asObject()) {
        newFntInfo[name].isMerged = font["isMerged"].asBool();
        // The characters are stored as one UTF-8 text and become a set of code points again: "ABA"
        // gives the two entries A and B.
        stringInsertToUtf32CodePoint(font["charSet"].asText(), newFntInfo[name].charSet);
    }
    for (const auto& [sheet, frames] : stored["rawPlistInfo"].asObject()) addNames(frames, rawPlistInfo[sheet]);
}

json::Value ModAreaDat::dump2Obj() const {
    json::Object oldFonts, newFonts, sheets;
    for (const auto& [name, font] : oldFntInfo)
        oldFonts[name] = json::Object{{"newFntName", font.newFntName}, {"needPickFnt", font.needPickFnt}};
    for (const auto& [name, font] : newFntInfo)
        newFonts[name] = json::Object{{"isMerged", font.isMerged}, {"charSet", codePointSetToUtf8String(font.charSet)}};
    for (const auto& [sheet, frames] : rawPlistInfo) sheets[sheet] = json::Value(frames);
    return json::Object{{"status", status},       {"version", version},
                        {"scale", scale},         {"plist", json::Value(plist)},
                        {"oldFntInfo", oldFonts}, {"newFntInfo", newFonts},
                        {"rawPlistInfo", sheets}, {"sigleFrameNames", json::Value(sigleFrameNames)}};
}

}  // namespace mtp
