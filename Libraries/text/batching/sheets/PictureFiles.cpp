/*
 * Lists a folder's files and picks the pictures among them by their endings.
 */
#include "text/batching/sheets/PictureFiles.h"

#include "base/Log.h"
#include "engine/files/Files.h"

namespace pkr {

// Without a slash, npos + 1 wraps to 0 and the whole path is returned.
std::string lastPathComponent(const std::string& path) {
    return path.substr(path.rfind('/') + 1);
}

std::vector<std::string> getFilePathVector(const std::string& folder) {
    const engine::Files& files = engine::Files::get();
    // Only logs; the listing is still attempted.
    if (!files.isFolder(folder)) base::log::error("batching", "cannot open %s", folder.c_str());
    std::vector<std::string> names = files.listFolder(folder);
    std::erase_if(names, [&](const std::string& name) { return !files.isFile(folder + "/" + name); });
    return names;
}

std::vector<std::string> getImagesFromDir(const std::string& folder) {
    std::vector<std::string> paths;
    for (const std::string& name : getFilePathVector(folder)) {
        // Case matters: "a.PNG" is passed over. A name without a dot is compared whole.
        const std::string ending = name.substr(name.rfind('.') + 1);
        if (ending == "webp" || ending == "png" || ending == "jpg") paths.push_back(folder + "/" + name);
    }
    return paths;
}

}  // namespace pkr
