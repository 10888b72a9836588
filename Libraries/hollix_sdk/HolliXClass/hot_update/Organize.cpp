// Each patch becomes one folder again, and those that are switched off leave the disk.

#include "hollix_sdk/HolliXClass/hot_update/HotUpdateController.h"
#include "hollix_sdk/HolliXClass/hot_update/PatchFiles.h"
#include "hollix_sdk/HolliXClass/hot_update/StateFiles.h"

namespace HXHotUpdate {

namespace {

bool organize(const LocalPatchInfo& patch) {
    // A version that stays behind would later be merged over the newer ones, so the first failure ends it.
    for (const std::string& folder : patch.temppaths())
        if (!moveTempFilesToPatch(folder, patch.mainpath())) return false;
    bool areGone = true;
    for (const std::string& folder : patch.needdeletetemppaths()) areGone &= removeAll(folder);
    return areGone;
}

}  // namespace

void HotUpdateController::_syncHotUpdatePatchs() {
    _organizeLocalPatch();
    if (_progress->stage() == Error) return;
    _cleanPatch();
    _progress->set_stage(SyncComplete);
}

void HotUpdateController::_organizeLocalPatch() {
    const LocalState state = getCurrentLocalState();
    for (const LocalPatchInfo& patch : state.patches()) {
        ensureDirectoryExists(patch.mainpath());
        if (patch.version() == 0 || (patch.temppaths().empty() && patch.needdeletetemppaths().empty())) continue;
        if (!organize(patch)) return _setErrorState("整理本地补丁失败: " + patch.mainpath());
        {
            const std::lock_guard guard(_stateLock);
            LocalPatchInfo* const record = findPatch(*_local, patch.patchname());
            record->clear_temppaths();
            record->clear_needdeletetemppaths();
        }
        _storeState();
    }
}

void HotUpdateController::_cleanPatch() {
    _progress->set_stage(Syncing);
    const LocalState state = getCurrentLocalState();
    for (const LocalPatchInfo& patch : state.patches()) {
        if (patch.version() != 0) continue;
        removeAll(patch.mainpath());
        for (const std::string& folder : patch.temppaths()) removeAll(folder);
        for (const std::string& folder : patch.needdeletetemppaths()) removeAll(folder);
    }
}

}  // namespace HXHotUpdate
