// A download puts the snapshot's data aside; its commit makes that live.

#include "engine/scheduler/Scheduler.h"
#include "hollix_sdk/HolliXClass/bridge/HollixPlatform.h"
#include "hollix_sdk/HolliXClass/cloud_log/EventLog.h"
#include "hollix_sdk/HolliXClass/progress_sync/Common.h"
#include "hollix_sdk/HolliXClass/progress_sync/HXUtils.h"
#include "hollix_sdk/HolliXClass/progress_sync/ProgressSyncManager.h"
#include "hollix_sdk/HolliXClass/tools/ThreadPool.h"
#include "progress_sync/DataMessage.pb.h"

namespace HollixSDK {

namespace {

constexpr char ModeKey[] = "AutoSaveSnapshot";

DataSaveSpace& modeSpace() {
    static DataSaveSpace& space = *DataSave::getInstance()->InsyncSpace("progress_sync");
    return space;
}

/// Up to the first that fails.
bool allSucceed(const std::map<std::string, std::function<bool()>>& callbacks) {
    return std::ranges::all_of(callbacks, [](const auto& entry) { return succeeds(entry.second); });
}

}  // namespace

void setCommitMode(SyncDownloadCommitType mode) {
    modeSpace().setIntegerForKey(ModeKey, int(mode));
}

int getWaitCommitMode() {
    return modeSpace().getIntegerForKey(ModeKey);
}

// ---- The download

bool ProgressSyncManager::startSyncDownloading(SyncDownloadCommitType type) {
    if (!_becomeBusy()) return false;
    _notifyDownloadStart();
    ThreadPool::shared().submit(0, [this, type] { _downloadFromPlatform(type); });
    return true;
}

void ProgressSyncManager::_notifyDownloadStart() {
    _post(&ProgressSyncDelegate::onDownloadStart);
}

void ProgressSyncManager::_downloadFromPlatform(SyncDownloadCommitType type) {
    const Outcome watched = _startWatchdog([this] { _handleDownloadFinish({.message = "下载超时"}); });
    const auto onAnswer = [this, type, watched = std::weak_ptr(watched)](const LoadSnapshotResult& result) {
        const Outcome outcome = watched.lock();
        if (_claim(outcome)) return _takeSnapshot(result, type);
        if (outcome) vornlog::sendEvent("GSYNC_KLoadSnapshotTimeout");
    };
    HollixPlatform::loadSnapshot(SnapshotName, onAnswer);
}

void ProgressSyncManager::_takeSnapshot(const LoadSnapshotResult& result, SyncDownloadCommitType type) {
    if (!result.success) {
        _handleDownloadFinish(result);
        return vornlog::sendEvent("GSYNC_KLoadSnapshotFailed", {{"message", result.message}});
    }
    if (!succeeds([&] { return _decompressAndLoadData(result.data); })) {
        _handleDownloadFinish({.message = "数据解压应用失败"});
        return vornlog::sendEvent("GSYNC_KDecompressDataFailed");
    }
    const bool isImmediate = type == SyncDownloadCommitType::Immediate;
    deviceSpace().setInt64ForKey(WaitingTimeKey, result.lastModifiedTime);
    if (!isImmediate) setCommitMode(type);
    _handleDownloadFinish(result);
    if (isImmediate) engine::Scheduler::get().runOnMainThread([this] { _handleDownloadCommit(); });
    vornlog::sendEvent("GSYNC_KLoadSnapshotSuccess",
                       {{"snapshotName", result.snapshotName}, {"progress", std::to_string(result.progress)}});
}

bool ProgressSyncManager::_decompressAndLoadData(std::string data) const {
    DataMessage message;
    if (!HXUtils::decompressStringInplace(data) || !message.ParseFromString(data)) return false;

    // From here on, what an earlier download has put aside is no longer whole.
    setCommitMode(SyncDownloadCommitType::None);
    if (!allSucceed(_discardCallbacks)) return false;

    bool isLoaded = true;
    for (const auto& [key, load] : _loadCallbacks) {
        const auto blob = message.datamap().find(key);
        if (blob != message.datamap().end()) isLoaded &= load(blob->second);
    }
    return isLoaded;
}

void ProgressSyncManager::_handleDownloadFinish(LoadSnapshotResult result) {
    _busy = false;
    _post([result = std::move(result)](ProgressSyncDelegate& delegate) { delegate.onDownloadFinish(result); });
}

// ---- The commit

bool ProgressSyncManager::manualStartCommit() {
    if (getWaitCommitMode() == int(SyncDownloadCommitType::None)) return false;
    _handleDownloadCommit();
    return true;
}

/// The mode goes last: a commit that is killed before that runs again.
void ProgressSyncManager::_handleDownloadCommit() {
    const bool wasBusy = _busy.exchange(true);
    const bool isLive = allSucceed(_downloadCommitCallbacks);
    if (isLive) {
        _updateLastSyncTime(deviceSpace().getInt64ForKey(WaitingTimeKey));
        deviceSpace().setInt64ForKey(WaitingTimeKey, 0);
    }
    setCommitMode(SyncDownloadCommitType::None);
    if (!wasBusy) _busy = false;
    _handleCommitFinish({isLive});
}

void ProgressSyncManager::_handleCommitFinish(CommitSnapshotResult result) {
    _post([result](ProgressSyncDelegate& delegate) { delegate.onCommitFinish(result); });
    // At the launch, the event log doesn't stand yet.
    engine::Scheduler::get().runOnMainThread([result] {
        vornlog::sendEvent("GSYNC_KLoadSnapshotResult", {{"result", result.success ? "1" : "0"}});
    });
}

}  // namespace HollixSDK
