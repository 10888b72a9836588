/*
 * Turns the record of an area into a JSON object and back. Both directions have to use the same
 * keys, or a field is lost at the next start. Reading adds to the sets and maps without emptying
 * them, so it gives exactly the stored record only on a fresh object.
 */
#include "text/batching/areas/ModAreaDat.h"

namespace mtp {

void ModAreaDat::initWithJson(const json::Value& stored) {
    status = stored["status"].asInt();
    version = stored["version"].asInt();
    // An empty record gives scale 1, the same as a new object has.
    scale = float(stored["scale"].asNumber(1));
    json2SetString(stored["plist"], plist);
    mergedSize = stored["mergedSize"].asInt();
    json2SetString(stored["sigleFrameNames"], sigleFrameNames);
    for (const auto& [name, font] : stored["oldFntInfo"].asObject())
        oldFntInfo[name] = {font["newFntName"].asText(), font["needPickFnt"].asBool()};
    for (const auto& [name, font] : stored["newFntInfo"].asObject()) {
        newFntInfo[name].isMerged = font["isMerged"].asBool();
        stringInsertToUtf32CodePoint(font["charSet"].asText(), newFntInfo[name].charSet);
    }
    readJson2Map(stored["rawPlistInfo"], rawPlistInfo);
}

json::Value ModAreaDat::dump2Obj() const {
    json::Object oldFonts, newFonts;
    for (const auto& [name, font] : oldFntInfo)
        oldFonts[name] = json::Object{{"newFntName", font.newFntName}, {"needPickFnt", font.needPickFnt}};
    // A character set goes out as one UTF-8 text, not as a list of numbers; reading splits it into
    // code points again.
    for (const auto& [name, font] : newFntInfo)
        newFonts[name] = json::Object{{"isMerged", font.isMerged}, {"charSet", codePointSetToUtf8String(font.charSet)}};
    return json::Object{{"status", status},
                        {"version", version},
                        {"scale", scale},
                        {"plist", json::Value(plist)},
                        {"mergedSize", mergedSize},
                        {"oldFntInfo", oldFonts},
                        {"newFntInfo", newFonts},
                        {"rawPlistInfo", serializeMap2Json(rawPlistInfo)},
                        {"sigleFrameNames", json::Value(sigleFrameNames)}};
}

}  // namespace mtp
