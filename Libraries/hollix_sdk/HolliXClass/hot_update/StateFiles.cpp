#include "hollix_sdk/HolliXClass/hot_update/StateFiles.h"

#include <sstream>

#include "base/Log.h"
#include "base/SafeFile.h"
#include "hollix_sdk/HolliXClass/hot_update/PatchFiles.h"

using engine::Value;

namespace HXHotUpdate {

namespace {

void moveBelow(const std::string& root, std::string& path) {
    const std::string name = path.substr(path.rfind('/') + 1);
    path = root + "/" + (isPatchName(name) ? name : "___lost");
}

/// Whether the text begins with such a number.
template <class Number>
bool isConvertibleTo(const std::string& text, Number& number) {
    return bool(std::istringstream(text) >> number);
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

LocalPatchInfo* findPatch(LocalState& state, const std::string& name) {
    const auto found = std::ranges::find(*state.mutable_patches(), name, &LocalPatchInfo::patchname);
    return found == state.mutable_patches()->end() ? nullptr : &*found;
}

std::optional<Value> valueOf(const LocalKeyValuePairs& pair) {
    const std::string &type = pair.type(), &text = pair.value();
    if (int32_t whole = 0; type == "int" && isConvertibleTo(text, whole)) return Value(whole);
    if (float number = 0; type == "float" && isConvertibleTo(text, number)) return Value(number);
    if (type == "bool" && (text == "true" || text == "false")) return Value(text == "true");
    if (type == "string") return Value(text);
    return std::nullopt;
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
