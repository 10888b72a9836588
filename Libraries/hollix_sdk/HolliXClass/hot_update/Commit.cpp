#include "hollix_sdk/HolliXClass/hot_update/Commit.h"

#include "hollix_sdk/HolliXClass/hot_update/PatchFiles.h"
#include "hollix_sdk/HolliXClass/tools/Closing.h"

namespace HXHotUpdate {

namespace {

constexpr char NotCommitted[] = "资源提交失败: ";

}  // namespace

std::string Commit::run() {
    for (PatchUpdateInfo& patch : *_site.progress.mutable_patches())
        if (patch.commitstage() != PATCH_COMMITED) commitPatch(patch);
    for (const KVInfo& set : _site.progress.kvinfos())
        if (!set.applied()) recordSet(set);
    return _failure;
}

void Commit::commitPatch(PatchUpdateInfo& patch) {
    LocalPatchInfo* record = findPatch(_site.installed, patch.patchname());
    if (!record) record = createRecord(patch.patchname());
    if (!record) {
        patch.set_commitstage(PATCH_COMMIT_ERROR);
        _failure = "创建本地补丁失败: " + patch.patchname();
        return;
    }
    if (!commitEntries(patch, *record)) {
        // The old version stays on record, so the next run brings this one again.
        patch.set_commitstage(PATCH_COMMIT_ERROR);
        if (!closing::hasBegun() && record->version() != patch.toversion()) removeAll(patch.patchfoldername());
        return;
    }
    patch.set_commitstage(PATCH_COMMITED);
    {
        const std::lock_guard guard(_site.lock);
        record->add_temppaths(patch.patchfoldername());
        record->set_version(patch.toversion());
    }
    _site.stateChanged();
    removeOtherVersions(patch.patchname());
}

bool Commit::commitEntries(PatchUpdateInfo& patch, LocalPatchInfo& record) {
    const std::string& folder = patch.patchfoldername();
    std::map<std::string, int> uses;
    for (const AssetCommitState& entry : patch.commitlist()) ++uses[entry.assetid()];
    for (AssetCommitState& entry : *patch.mutable_commitlist()) {
        if (closing::hasBegun()) return false;
        const bool isNeededAgain = --uses[entry.assetid()] > 0;
        if (!staysInside(entry.assetid()) || !staysInside(entry.assetrelativepath())) {
            fail(entry, NotCommitted);
        } else if (entry.operation() == Add) {
            addFile(entry, folder, isNeededAgain);
        } else if (entry.operation() == Remove) {
            removeFile(entry, record);
        }
        _site.entryChanged();
        if (entry.commitstage() == ASSET_COMMIT_ERROR) return false;
    }
    if (bringToDisk(folder)) return true;
    _failure = NotCommitted + patch.patchname();
    return false;
}

LocalPatchInfo* Commit::createRecord(const std::string& name) {
    const std::string folder = _site.root + "/" + name;
    // What lies there is left of a record that was lost.
    if (!isPatchName(name) || !removeAll(folder) || !makeFolder(folder)) return nullptr;
    const std::lock_guard guard(_site.lock);
    LocalPatchInfo* const record = _site.installed.add_patches();
    record->set_patchname(name);
    record->set_mainpath(folder);
    return record;
}

void Commit::addFile(AssetCommitState& entry, const std::string& folder, bool isNeededAgain) {
    const std::string source = folder + "/" + entry.assetid(), target = folder + entry.assetrelativepath();
    if (entry.commitstage() == ASSET_COMITED || isFile(target)) return;
    if (!isFile(source)) return fail(entry, "Commit错误:下载资源不存在: ");
    if (entry.commitstage() != ASSET_WAIT_COMMIT) return;
    if (!(isNeededAgain ? copyFile : moveFile)(source, target)) return fail(entry, NotCommitted);
    entry.set_commitstage(ASSET_COMITED);
}

/// The file leaves for a folder that a later run deletes: it may be in use.
void Commit::removeFile(AssetCommitState& entry, LocalPatchInfo& record) {
    const std::string file = record.mainpath() + entry.assetrelativepath();
    if (entry.commitstage() == ASSET_COMITED || !isFile(file)) return;
    const std::string bin = versionFolder(_site.root, record.patchname(), int32_t(record.version())) + "_delete";
    if (!makeFolder(bin)) return fail(entry, "创建删除文件夹失败: ");

    std::unique_lock guard(_site.lock);
    const bool isFirst = record.needdeletetemppaths().empty();
    record.add_needdeletetemppaths(bin);
    guard.unlock();
    isFirst ? _site.stateChanged() : _site.entryChanged();

    if (!moveFile(file, bin + entry.assetrelativepath())) return fail(entry, NotCommitted);
    entry.set_commitstage(ASSET_COMITED);
}

void Commit::fail(AssetCommitState& entry, const std::string& reason) {
    entry.set_commitstage(ASSET_COMMIT_ERROR);
    _failure = reason + entry.assetrelativepath();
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

void Commit::recordSet(const KVInfo& set) {
    const std::lock_guard guard(_site.lock);
    for (const KVInfo& installed : _site.installed.kvinfos())
        if (installed.id() == set.id()) return;
    *_site.installed.add_kvinfos() = set;
}

}  // namespace HXHotUpdate
