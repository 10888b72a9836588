#pragma once

#include <functional>
#include <mutex>
#include <string>

#include "hollix_sdk/HolliXClass/hot_update/StateFiles.h"

namespace HXHotUpdate {

/// Puts what a run has downloaded at its place, and records patches and sets as installed.
///
/// Only the run changes a patch's name, folder and version, and no record ever goes. So it reads those without the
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

private:
    void commitPatch(PatchUpdateInfo& patch);
    bool commitEntries(PatchUpdateInfo& patch, LocalPatchInfo& record);
    LocalPatchInfo* createRecord(const std::string& name);
    void addFile(AssetCommitState& entry, const std::string& folder, bool isNeededAgain);
    void removeFile(AssetCommitState& entry, LocalPatchInfo& record);
    void fail(AssetCommitState& entry, const std::string& reason);
    void removeOtherVersions(const std::string& name);
    void recordSet(const KVInfo& set);

    const Site _site;
    std::string _failure;
};

}  // namespace HXHotUpdate
