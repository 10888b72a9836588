/*
 * Derives the paths of house ads from their names and asks the disk whether a folder is there. It
 * keeps no state, so an answer holds only for the moment of the call.
 */
#include "hollix_sdk/HolliXClass/HollixAd/AdFolders.h"

#include "engine/files/Files.h"
#include "hollix_sdk/HolliXClass/tools/HollixTool.h"

namespace house_ads {

std::string downloadDirectory() {
    return engine::Files::get().getInsyncPath() + "house_ads/";
}

std::string folderNameOf(const std::string& address) {
    return HollixTool::getFileNameNoSuffix(HollixTool::getFileNameForPath(address));
}

bool isFolderName(const std::string& name) {
    // The byte is unsigned because the bytes of non-ASCII UTF-8 letters would be negative as
    // signed chars and pass for control characters.
    const auto isControl = [](unsigned char byte) { return byte < ' ' || byte == 0x7f; };
    return !name.empty() && !name.starts_with('.') && std::ranges::none_of(name, isControl);
}

bool hasFolder(const std::string& name) {
    return engine::Files::get().isFolder(downloadDirectory() + name);
}

}  // namespace house_ads
