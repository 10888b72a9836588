#pragma once

#include <atomic>
#include <functional>
#include <map>
#include <memory>
#include <string>
#include <vector>

#include "hollix_sdk/HolliXClass/bridge/SnapshotResults.h"

namespace HollixSDK {

class DataMessage;

/// What a save callback answers.
struct SyncData {
    bool success = false;
    std::string data;
};

/// When downloaded data becomes live.
enum class SyncDownloadCommitType : int {
    None = 0,       ///< Never.
    Immediate = 1,  ///< In the next frame.
    Wait = 2,       ///< At the next `setEnable` or `manualStartCommit`, also after a restart.
};

/// The mode of the download that waits for its commit; it is stored on this device.
void setCommitMode(SyncDownloadCommitType mode);
int getWaitCommitMode();

/// The ten largest entries of the phone's folder in kilobytes, as "a.db:5321_cache:1200_".
std::string getAllFileWithSize();

/// Keeps the player's progress in one snapshot of the host's cloud, and brings it back. The data is that of others, who
/// register callbacks for it. Callbacks and delegates are called in the order of their keys.
///
/// One transfer runs at a time. When a delegate hears of its end, all is stored and the next one may start. A host that
/// doesn't answer within 30 seconds has failed.
class ProgressSyncManager {
public:
    using Text = const std::string&;

    static ProgressSyncManager* getInstance();

    /// Only an enabled manager starts transfers. Either way, a download that waits is committed.
    void setEnable(bool enable);

    // ---- Whose data it is. Each replaces the callback of its key; none may change during a transfer.

    /// Runs on a worker.
    void registerSaveCallback(Text key, std::function<SyncData()> save) { _saveCallbacks[key] = std::move(save); }
    /// Puts the data of its key aside. Runs on a thread of the host.
    void registerLoadCallback(Text key, std::function<bool(Text)> load) { _loadCallbacks[key] = std::move(load); }
    /// Throws away what was put aside earlier. Runs on that thread too, before the first load callback.
    void registerDiscardCallback(Text key, std::function<bool()> discard) {
        _discardCallbacks[key] = std::move(discard);
    }
    /// Makes live what was put aside. The first that fails ends the commit.
    void registerDownloadCommitCallback(Text key, std::function<bool()> commit) {
        _downloadCommitCallbacks[key] = std::move(commit);
    }

    void removeSaveCallback(Text key) { _saveCallbacks.erase(key); }
    void removeLoadCallback(Text key) { _loadCallbacks.erase(key); }
    void removeDiscardCallback(Text key) { _discardCallbacks.erase(key); }
    void removeDownloadCommitCallback(Text key) { _downloadCommitCallbacks.erase(key); }

    /// Under a key that is in use, the caller keeps its delegate.
    void registerProgressSyncDelegate(Text key, std::unique_ptr<ProgressSyncDelegate>&& delegate);
    void removeProgressSyncDelegate(Text key) { _delegates.erase(key); }

    // ---- Transfers. They are refused, and nobody hears of them, while disabled, busy or short of memory.

    /// With `force`, over a snapshot that is in conflict. A `progress` of 0 stands for the highest level reached.
    bool startSyncUploading(bool force, Text description, int64_t progress);
    bool startSyncDownloading(SyncDownloadCommitType type);

    /// False when nothing waited for its commit.
    bool manualStartCommit();

    /// How many bytes an upload would send now; 0 when it would fail. Takes as long as packing does.
    int64_t getSyncDataSize();

private:
    static constexpr char SnapshotName[] = "AutoSaveSnapshot";

    /// The host's answer and the watchdog race for this flag: who sets it tells the outcome.
    using Outcome = std::shared_ptr<std::atomic<bool>>;

    ProgressSyncManager() = default;

    bool _becomeBusy();
    /// From any thread. `timeOut` runs on the main thread, unless the flag is set within the time.
    static Outcome _startWatchdog(std::function<void()> timeOut);
    /// Whether the caller is the first to have an outcome.
    static bool _claim(const Outcome& outcome);
    void _tell(const std::function<void(ProgressSyncDelegate&)>& news);
    /// From any thread.
    void _post(std::function<void(ProgressSyncDelegate&)> news);
    void _updateLastSyncTime(int64_t time);

    void _notifyUploadStart();
    /// Answers the failures that the delegates are to hear of; none when `data` is whole.
    std::vector<std::string> _pack(std::string& data) const;
    bool _collectSyncData(DataMessage& message, std::string& failure) const;
    static bool _compressData(std::string& data);
    void _uploadToPlatform(bool force, Text data, Text description, int64_t progress, int64_t playedTime);
    void _failUpload(const std::vector<std::string>& failures);
    void _handleUploadFinish(SaveSnapshotResult result);

    void _notifyDownloadStart();
    void _downloadFromPlatform(SyncDownloadCommitType type);
    void _takeSnapshot(const LoadSnapshotResult& result, SyncDownloadCommitType type);
    bool _decompressAndLoadData(std::string data) const;
    void _handleDownloadFinish(LoadSnapshotResult result);

    void _handleDownloadCommit();
    void _handleCommitFinish(CommitSnapshotResult result);

    std::atomic<int64_t> _lastSyncTime = 0;
    bool _enabled = false;
    std::atomic<bool> _busy = false;
    std::map<std::string, std::function<SyncData()>> _saveCallbacks;
    std::map<std::string, std::function<bool(Text)>> _loadCallbacks;
    std::map<std::string, std::function<bool()>> _discardCallbacks, _downloadCommitCallbacks;
    std::map<std::string, std::shared_ptr<ProgressSyncDelegate>> _delegates;
};

}  // namespace HollixSDK
