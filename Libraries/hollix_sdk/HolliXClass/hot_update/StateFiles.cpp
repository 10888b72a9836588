#include "hollix_sdk/HolliXClass/hot_update/StateFiles.h"

#include "base/Log.h"
#include "base/SafeFile.h"
#include "hollix_sdk/HolliXClass/hot_update/PatchFiles.h"

namespace HXHotUpdate {

namespace {

void moveBelow(const std::string& root, std::string& path) {
    const std::string name = path.substr(path.rfind('/') + 1);
    path = root + "/" + (isPatchName(name) ? name : "___lost");
}

}  // namespace

void serializeHotUpdateState(const google::protobuf::MessageLite& state, const std::string& path) {
    std::string bytes;
    if (!state.SerializeToString(&bytes) || (base::readFile(path) != bytes && !base::replaceFile(path, bytes)))
        base::log::error(Tag, "Failed to write hot update state.");
}

bool deserializeHotUpdateState(google::protobuf::MessageLite& state, const std::string& path) {
    if (const auto bytes = base::readFile(path); bytes && state.ParseFromString(*bytes)) return true;
    state.Clear();
    base::log::error(Tag, "Failed to parse hot update state.");
    return false;
}

void moveBelowRoot(LocalState& state, const std::string& root) {
    for (LocalPatchInfo& patch : *state.mutable_patches()) {
        moveBelow(root, *patch.mutable_mainpath());
        for (std::string& path : *patch.mutable_temppaths()) moveBelow(root, path);
        for (std::string& path : *patch.mutable_needdeletetemppaths()) moveBelow(root, path);
    }
}

void moveBelowRoot(DownloadState& state, const std::string& root) {
    for (PatchUpdateInfo& patch : *state.mutable_patches()) moveBelow(root, *patch.mutable_patchfoldername());
}

}  // namespace HXHotUpdate
