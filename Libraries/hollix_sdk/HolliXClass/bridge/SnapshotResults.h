#pragma once

#include <cstdint>
#include <map>
#include <string>

/// How the cloud save went. All times are milliseconds, moments since 1970.
namespace HollixSDK {

struct SaveSnapshotResult {
    bool success = false;
    std::string message;    ///< Why not.
    int64_t savedTime = 0;  ///< 0 when the host doesn't tell.

    /// Nothing was stored, because the cloud holds another snapshot: the one that the remaining fields describe.
    bool onConflict = false;
    std::string onConflictData;
    std::string onConflictDescription;
    int64_t onConflictProgress = 0;  ///< The level.
    int64_t onConflictLastModified = 0;
    int64_t onConflictPlayedTime = 0;

    /// The properties of an analytics event: all but the other snapshot's data and progress.
    std::map<std::string, std::string> toLogData() const;
};

struct LoadSnapshotResult {
    bool success = false;
    std::string message;
    std::string snapshotName;
    std::string snapshotDescription;
    int64_t progress = 0;  ///< The level.
    int64_t lastModifiedTime = 0;
    std::string data;  ///< Compressed.

    /// Every field for the log; of the data, which is the player's, only the length.
    std::string toDebugString() const;
};

struct CommitSnapshotResult {
    bool success = false;  ///< Everybody took the downloaded data.
    int64_t reserved = 0;
};

/// Hears of the cloud save. `onUploadStart` comes on the thread that started the upload, all else on the main thread.
class ProgressSyncDelegate {
public:
    virtual ~ProgressSyncDelegate() = default;

    virtual void onUploadStart() = 0;
    virtual void onUploadFinish(const SaveSnapshotResult& result) = 0;
    virtual void onDownloadStart() = 0;
    virtual void onDownloadFinish(const LoadSnapshotResult& result) = 0;
    virtual void onCommitFinish(const CommitSnapshotResult& result) = 0;
};

}  // namespace HollixSDK
