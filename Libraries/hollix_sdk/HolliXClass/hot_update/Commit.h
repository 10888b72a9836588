#pragma once

#include <functional>
#include <mutex>
#include <string>

#include "hollix_sdk/HolliXClass/hot_update/StateFiles.h"

namespace HXHotUpdate {

/// Puts what a run has downloaded at its place, and records patches and sets as installed.
///
/// Only the run changes a patch's name, folders and version, and no record ever goes. So it reads those without the
/// lock.
class Commit {
public:
    struct Site {
        std::string root;  ///< Where all patches lie.
        DownloadState& progress;
        LocalState& installed;
        std::mutex& lock;                    ///< Guards `installed`.
        std::function<void()> stateChanged;  ///< The disk must know it before anything else happens.
        std::function<void()> entryChanged;
    };

    explicit Commit(Site site) : _site(std::move(site)) {}

    /// A patch that fails holds no other back. Answers why the last one did, "" when none has.
    std::string run();

    /// The record of an installed patch, or null.
    LocalPatchInfo* findLocalPatch(const std::string& name) { return findPatch(_site.installed, name); }

private:
    void _commitPatch(PatchUpdateInfo& patch);
    bool _commitEntries(PatchUpdateInfo& patch, LocalPatchInfo& installed);
    LocalPatchInfo* _createLocalPatchWithDownloadPatch(const PatchUpdateInfo& patch);
    /// `remaining` entries after this one need the same download.
    void _commitAsset(AssetCommitState& entry, const std::string& folder, LocalPatchInfo* installed, int remaining);
    void _commitAddOperation(AssetCommitState& entry, const std::string& folder, int remaining);
    void _commitRemoveOperation(AssetCommitState& entry, LocalPatchInfo* installed);
    void _failEntry(AssetCommitState& entry, const std::string& reason);
    /// The folder is empty when it can't be made.
    bool _createDeleteFolder(const std::string& name, int32_t version, std::string& folder);
    void removeOtherVersions(const std::string& name);
    void _commitKVUpdate(const KVInfo& set);

    const Site _site;
    std::string _failure;
};

}  // namespace HXHotUpdate
