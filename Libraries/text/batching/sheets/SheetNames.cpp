/*
 * Reads the frame names of sheets and finds their pictures. The two public searches use the same
 * two helpers in opposite order, so they can differ when a sheet names one picture and another
 * lies beside it.
 */
#include "text/batching/sheets/SheetNames.h"

#include "engine/files/Files.h"
#include "engine/files/PropertyList.h"

namespace mtp {
namespace {

// For "ui/a.plist" it tries "ui/a.webp", then "ui/a.png", then "ui/a.jpg".
std::string findPictureBeside(const std::string& plist) {
    const std::string base = plist.substr(0, plist.rfind('.'));
    for (const char* ending : {".webp", ".png", ".jpg"}) {
        std::string path = engine::Files::get().getFullPath(base + ending);
        if (!path.empty()) return path;
    }
    return "";
}

std::string findNamedPicture(const engine::Value& sheet, const std::string& plist) {
    const std::string named = sheet["metadata"]["textureFileName"].asString();
    return named.empty() ? "" : engine::Files::get().getFullPathBeside(named, plist);
}

}  // namespace

Names getSpriteFramesNamesFromPlistFile(const std::string& plist) {
    Names names;
    const engine::Value sheet = engine::readPropertyList(plist);
    for (const auto& [name, frame] : sheet["frames"].asMap()) names.insert(name);
    return names;
}

std::string getExistTextureFullPathOfPlistName(const std::string& plist) {
    // Otherwise the bare endings would be looked up as file names.
    if (plist.empty()) return plist;
    const std::string path = findPictureBeside(plist);
    // The sheet is read only if no picture lies beside it.
    return path.empty() ? findNamedPicture(engine::readPropertyList(plist), plist) : path;
}

std::string findPictureOfSheet(const engine::Value& sheet, const std::string& plist) {
    const std::string path = findNamedPicture(sheet, plist);
    return path.empty() ? findPictureBeside(plist) : path;
}

}  // namespace mtp
