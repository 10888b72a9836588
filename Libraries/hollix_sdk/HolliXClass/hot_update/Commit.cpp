#include "hollix_sdk/HolliXClass/hot_update/Commit.h"

#include "hollix_sdk/HolliXClass/hot_update/PatchFiles.h"
#include "hollix_sdk/HolliXClass/tools/Closing.h"

namespace HXHotUpdate {

namespace {

constexpr char NotCommitted[] = "资源提交失败: ";

}  // namespace

std::string Commit::run() {
    auto& patches = *_site.progress.mutable_patches();
    for (PatchUpdateInfo& patch : patches)
        if (patch.commitstage() != PATCH_COMMITED) _commitPatch(patch);
    for (const KVInfo& set : _site.progress.kvinfos())
        if (!set.applied()) _commitKVUpdate(set);
    // Last, as one run may bring several versions of a patch.
    for (const PatchUpdateInfo& patch : patches)
        if (patch.commitstage() == PATCH_COMMITED) removeOtherVersions(patch.patchname());
    return _failure;
}

void Commit::_commitPatch(PatchUpdateInfo& patch) {
    LocalPatchInfo* installed = findLocalPatch(patch.patchname());
    if (!installed) installed = _createLocalPatchWithDownloadPatch(patch);
    if (!installed) {
        patch.set_commitstage(PATCH_COMMIT_ERROR);
        _failure = "创建本地补丁失败: " + patch.patchname();
        return;
    }
    if (!_commitEntries(patch, *installed)) {
        // The old version stays on record, so the next run brings this one again.
        patch.set_commitstage(PATCH_COMMIT_ERROR);
        if (!closing::hasBegun() && installed->version() != patch.toversion()) removeAll(patch.patchfoldername());
        return;
    }
    patch.set_commitstage(PATCH_COMMITED);
    {
        const std::lock_guard guard(_site.lock);
        installed->add_temppaths(patch.patchfoldername());
        installed->set_version(patch.toversion());
    }
    _site.stateChanged();
}

bool Commit::_commitEntries(PatchUpdateInfo& patch, LocalPatchInfo& installed) {
    std::map<std::string, int> uses;
    for (const AssetCommitState& entry : patch.commitlist()) ++uses[entry.assetid()];
    for (AssetCommitState& entry : *patch.mutable_commitlist()) {
        if (closing::hasBegun()) return false;
        _commitAsset(entry, patch.patchfoldername(), &installed, --uses[entry.assetid()]);
        _site.entryChanged();
        if (entry.commitstage() == ASSET_COMMIT_ERROR) return false;
    }
    if (bringToDisk(patch.patchfoldername())) return true;
    _failure = NotCommitted + patch.patchname();
    return false;
}

LocalPatchInfo* Commit::_createLocalPatchWithDownloadPatch(const PatchUpdateInfo& patch) {
    const std::string folder = _site.root + "/" + patch.patchname();
    // What lies there is left of a record that was lost.
    if (!isPatchName(patch.patchname()) || !removeAll(folder) || !makeFolder(folder)) return nullptr;
    const std::lock_guard guard(_site.lock);
    LocalPatchInfo* const installed = _site.installed.add_patches();
    installed->set_patchname(patch.patchname());
    installed->set_mainpath(folder);
    return installed;
}

void Commit::_commitAsset(AssetCommitState& entry, const std::string& folder, LocalPatchInfo* installed,
                          int remaining) {
    if (!staysInside(entry.assetid()) || !staysInside(entry.assetrelativepath()))
        return _failEntry(entry, NotCommitted);
    if (entry.operation() == Add) _commitAddOperation(entry, folder, remaining);
    if (entry.operation() == Remove) _commitRemoveOperation(entry, installed);
}

void Commit::_commitAddOperation(AssetCommitState& entry, const std::string& folder, int remaining) {
    const std::string source = folder + "/" + entry.assetid(), target = folder + entry.assetrelativepath();
    if (entry.commitstage() == ASSET_COMITED || isFile(target)) return;
    if (!isFile(source)) return _failEntry(entry, "Commit错误:下载资源不存在: ");
    if (entry.commitstage() != ASSET_WAIT_COMMIT) return;
    if (!(remaining > 0 ? copyFile : moveFile)(source, target)) return _failEntry(entry, NotCommitted);
    entry.set_commitstage(ASSET_COMITED);
}

/// The file leaves for a folder that a later run deletes: it may be in use. It also lies in each version that isn't yet
/// merged into the main folder. The newest is in force, so it goes last.
void Commit::_commitRemoveOperation(AssetCommitState& entry, LocalPatchInfo* installed) {
    if (!installed || entry.commitstage() == ASSET_COMITED) return;
    std::vector<std::string> files = {installed->mainpath()};
    files.insert(files.end(), installed->temppaths().begin(), installed->temppaths().end());
    for (std::string& file : files) file += entry.assetrelativepath();
    std::erase_if(files, [](const std::string& file) { return !isFile(file); });
    if (files.empty()) return;
    std::string bin;
    if (!_createDeleteFolder(installed->patchname(), int32_t(installed->version()), bin))
        return _failEntry(entry, "创建删除文件夹失败: ");

    std::unique_lock guard(_site.lock);
    const bool isFirst = installed->needdeletetemppaths().empty();
    installed->add_needdeletetemppaths(bin);
    guard.unlock();
    isFirst ? _site.stateChanged() : _site.entryChanged();

    for (const std::string& file : files)
        if (!moveFile(file, bin + entry.assetrelativepath())) return _failEntry(entry, NotCommitted);
    entry.set_commitstage(ASSET_COMITED);
}

void Commit::_failEntry(AssetCommitState& entry, const std::string& reason) {
    entry.set_commitstage(ASSET_COMMIT_ERROR);
    _failure = reason + entry.assetrelativepath();
}

bool Commit::_createDeleteFolder(const std::string& name, int32_t version, std::string& folder) {
    folder = versionFolder(_site.root, name, version) + "_delete";
    if (!makeFolder(folder)) folder.clear();
    return !folder.empty();
}

/// Those whose download broke off before a newer one came. What a record names is still in use.
void Commit::removeOtherVersions(const std::string& name) {
    std::set<std::string> used;
    {
        const std::lock_guard guard(_site.lock);
        for (const LocalPatchInfo& patch : _site.installed.patches()) {
            used.insert(patch.mainpath());
            used.insert(patch.temppaths().begin(), patch.temppaths().end());
        }
    }
    for (const std::string& folder : listVersionFolders(_site.root, name))
        if (!used.contains(folder)) removeAll(folder);
}

void Commit::_commitKVUpdate(const KVInfo& set) {
    const std::lock_guard guard(_site.lock);
    for (const KVInfo& installed : _site.installed.kvinfos())
        if (installed.id() == set.id()) return;
    *_site.installed.add_kvinfos() = set;
}

}  // namespace HXHotUpdate
