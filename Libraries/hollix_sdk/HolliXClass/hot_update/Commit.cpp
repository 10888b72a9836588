// Puts downloaded files at their places and records patches and sets as installed.
//
// Only the run changes a patch's name, folder and version, and no record ever goes. So the run reads those without
// the lock.

#include "hollix_sdk/HolliXClass/hot_update/HotUpdateController.h"
#include "hollix_sdk/HolliXClass/hot_update/PatchFiles.h"
#include "hollix_sdk/HolliXClass/hot_update/StateFiles.h"
#include "hollix_sdk/HolliXClass/tools/Closing.h"

namespace HXHotUpdate {

namespace {

constexpr char NotCommitted[] = "资源提交失败: ";

}  // namespace

void HotUpdateController::_commitResources() {
    for (PatchUpdateInfo& patch : *_progress->mutable_patches()) {
        if (patch.commitstage() != PATCH_COMMITED) _commitPatch(patch);
        _hasFailedCommit |= patch.commitstage() == PATCH_COMMIT_ERROR;
    }
    for (const KVInfo& set : _progress->kvinfos())
        if (!set.applied()) _commitKVUpdate(set);
    _progress->set_stage(CommitComplete);
    _onStateChanged();
}

void HotUpdateController::_commitPatch(PatchUpdateInfo& patch) {
    LocalPatchInfo* installed = findLocalPatch(patch.patchname());
    if (!installed) installed = _createLocalPatchWithDownloadPatch(patch);
    if (!installed) {
        patch.set_commitstage(PATCH_COMMIT_ERROR);
        return _setErrorState("创建本地补丁失败: " + patch.patchname());
    }
    if (!_commitEntries(patch, *installed)) {
        // The old version stays on record, so the next run brings this one again.
        patch.set_commitstage(PATCH_COMMIT_ERROR);
        if (!closing::hasBegun() && installed->version() != patch.toversion()) removeAll(patch.patchfoldername());
        return;
    }
    patch.set_commitstage(PATCH_COMMITED);
    {
        const std::lock_guard guard(_stateLock);
        installed->add_temppaths(patch.patchfoldername());
        installed->set_version(patch.toversion());
    }
    _onStateChanged();
}

bool HotUpdateController::_commitEntries(PatchUpdateInfo& patch, LocalPatchInfo& installed) {
    std::map<std::string, int> uses;
    for (const AssetCommitState& entry : patch.commitlist()) ++uses[entry.assetid()];
    for (AssetCommitState& entry : *patch.mutable_commitlist()) {
        if (closing::hasBegun()) return false;
        _commitAsset(entry, patch.patchfoldername(), &installed, --uses[entry.assetid()]);
        _onEntryChanged();
        if (entry.commitstage() == ASSET_COMMIT_ERROR) return false;
    }
    if (bringToDisk(patch.patchfoldername())) return true;
    _setErrorState(NotCommitted + patch.patchname());
    return false;
}

LocalPatchInfo* HotUpdateController::findLocalPatch(const std::string& name) {
    for (LocalPatchInfo& patch : *_local->mutable_patches())
        if (patch.patchname() == name) return &patch;
    return nullptr;
}

LocalPatchInfo* HotUpdateController::_createLocalPatchWithDownloadPatch(const PatchUpdateInfo& patch) {
    const std::string folder = _root + "/" + patch.patchname();
    // What lies there is left of a record that was lost.
    if (!isPatchName(patch.patchname()) || !removeAll(folder) || !makeFolder(folder)) return nullptr;
    const std::lock_guard guard(_stateLock);
    LocalPatchInfo* const installed = _local->add_patches();
    installed->set_patchname(patch.patchname());
    installed->set_mainpath(folder);
    return installed;
}

void HotUpdateController::_commitAsset(AssetCommitState& entry, const std::string& folder, LocalPatchInfo* installed,
                                       int remaining) {
    if (!staysInside(entry.assetid()) || !staysInside(entry.assetrelativepath()))
        return _failEntry(entry, NotCommitted);
    if (entry.operation() == Add) _commitAddOperation(entry, folder, remaining);
    if (entry.operation() == Remove) _commitRemoveOperation(entry, installed);
}

void HotUpdateController::_commitAddOperation(AssetCommitState& entry, const std::string& folder, int remaining) {
    const std::string source = folder + "/" + entry.assetid(), target = folder + entry.assetrelativepath();
    if (entry.commitstage() == ASSET_COMITED || isFile(target)) return;
    if (!isFile(source)) return _failEntry(entry, "Commit错误:下载资源不存在: ");
    if (entry.commitstage() != ASSET_WAIT_COMMIT) return;
    if (!(remaining > 0 ? copyFile : moveFile)(source, target)) return _failEntry(entry, NotCommitted);
    entry.set_commitstage(ASSET_COMITED);
}

void HotUpdateController::_commitRemoveOperation(AssetCommitState& entry, LocalPatchInfo* installed) {
    if (!installed || entry.commitstage() == ASSET_COMITED) return;
    const std::string file = installed->mainpath() + entry.assetrelativepath();
    if (!isFile(file)) return;
    std::string bin;
    if (!_createDeleteFolder(installed->patchname(), int32_t(installed->version()), bin))
        return _failEntry(entry, "创建删除文件夹失败: ");

    std::unique_lock guard(_stateLock);
    const bool isFirst = installed->needdeletetemppaths().empty();
    installed->add_needdeletetemppaths(bin);
    guard.unlock();
    isFirst ? _onStateChanged() : _onEntryChanged();

    if (!moveFile(file, bin + entry.assetrelativepath())) return _failEntry(entry, NotCommitted);
    entry.set_commitstage(ASSET_COMITED);
}

void HotUpdateController::_failEntry(AssetCommitState& entry, const std::string& reason) {
    entry.set_commitstage(ASSET_COMMIT_ERROR);
    _setErrorState(reason + entry.assetrelativepath());
}

bool HotUpdateController::_createDeleteFolder(const std::string& name, int32_t version, std::string& folder) {
    folder = _root + "/" + name + "___" + std::to_string(version) + "_delete";
    if (!makeFolder(folder)) folder.clear();
    return !folder.empty();
}

void HotUpdateController::_commitKVUpdate(const KVInfo& set) {
    const std::lock_guard guard(_stateLock);
    for (const KVInfo& installed : _local->kvinfos())
        if (installed.id() == set.id()) return;
    *_local->add_kvinfos() = set;
}

}  // namespace HXHotUpdate
