// What the controller tells of the installed state.

#include "hollix_sdk/HolliXClass/hot_update/HotUpdateController.h"
#include "hollix_sdk/HolliXClass/hot_update/StateFiles.h"
#include "hollix_sdk/HolliXClass/tools/Lists.h"

namespace HXHotUpdate {

namespace {

json::List listOf(const auto& items, auto toValue) {
    json::List list;
    for (const auto& item : items) list.push_back(toValue(item));
    return list;
}

json::Object describePatch(const LocalPatchInfo& patch) {
    return {{"patch_name", patch.patchname()},
            {"version", int32_t(patch.version())},
            {"main_path", patch.mainpath()},
            {"temp_paths", listOf(patch.temppaths(), std::identity())},
            {"need_delete_temp_paths", listOf(patch.needdeletetemppaths(), std::identity())}};
}

json::Object describePair(const LocalKeyValuePairs& pair) {
    return {{"key", pair.key()}, {"value", pair.value()}, {"type", pair.type()}};
}

json::Object describeSet(const KVInfo& set) {
    return {{"id", set.id()}, {"applied", set.applied()}, {"kv_pairs", listOf(set.pairs(), describePair)}};
}

}  // namespace

LocalState HotUpdateController::getCurrentLocalState() const {
    const std::lock_guard guard(_stateLock);
    return *_local;
}

std::string HotUpdateController::getCurrentHotUpdatePatchInfo() const {
    return join(getCurrentLocalState().patches(), '_',
                [](const auto& patch) { return patch.patchname() + ":" + std::to_string(patch.version()); });
}

std::string HotUpdateController::getCurrentHotUpdateKVInfo() const {
    return join(getCurrentLocalState().kvinfos(), '_', [](const KVInfo& set) { return set.id(); });
}

json::Value HotUpdateController::getCurrentLocalStateDebugInfo() const {
    const LocalState state = getCurrentLocalState();
    return json::Object{{"last_local_request_time", int32_t(state.lastlocalrequesttime())},
                        {"patches", listOf(state.patches(), describePatch)},
                        {"kv_infos", listOf(state.kvinfos(), describeSet)}};
}

}  // namespace HXHotUpdate
