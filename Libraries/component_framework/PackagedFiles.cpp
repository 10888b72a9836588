/*
 * Finds the picture that belongs to a path by trying other endings in its place.
 */
#include "component_framework/PackagedFiles.h"

#include "engine/files/Files.h"

namespace ririr {

std::string getImagePath(const std::string& path) {
    const size_t point = path.rfind('.');
    if (point == path.npos) return "";
    for (const char* ending : {"webp", "png", "jpg"}) {
        // The point is kept: "a/b.json" is tried as "a/b.webp" first.
        std::string picture = path.substr(0, point + 1) + ending;
        if (engine::Files::get().isFile(picture)) return picture;
    }
    return "";
}

}  // namespace ririr
