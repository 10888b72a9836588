#include <fmt/format.h>

#include "hollix_sdk/HolliXClass/bridge/HollixPlatform.h"
#include "hollix_sdk/HolliXClass/cloud_log/EventLog.h"
#include "hollix_sdk/HolliXClass/player/HollixUserData.h"
#include "hollix_sdk/HolliXClass/progress_sync/Common.h"
#include "hollix_sdk/HolliXClass/progress_sync/HXUtils.h"
#include "hollix_sdk/HolliXClass/progress_sync/ProgressSyncManager.h"
#include "hollix_sdk/HolliXClass/tools/ThreadPool.h"
#include "progress_sync/DataMessage.pb.h"

namespace HollixSDK {

namespace {

/// What the host's cloud takes.
constexpr size_t LargestSnapshot = 3u << 20;
constexpr char CollectionFailed[] = "数据收集失败";

}  // namespace

bool ProgressSyncManager::startSyncUploading(bool force, Text description, int64_t progress) {
    if (!_becomeBusy()) return false;
    _notifyUploadStart();
    if (progress == 0) progress = HollixUserData::getMaxLevel();
    const int64_t playedTime = int64_t(HollixUserData::getGameTotalTimeSec()) * 1000;
    ThreadPool::shared().submit(0, [=, this] {
        std::string data;
        const std::vector<std::string> failures = _pack(data);
        failures.empty() ? _uploadToPlatform(force, data, description, progress, playedTime) : _failUpload(failures);
    });
    return true;
}

int64_t ProgressSyncManager::getSyncDataSize() {
    const bool wasBusy = _busy.exchange(true);
    std::string data;
    const std::vector<std::string> failures = _pack(data);
    if (!wasBusy) _busy = false;
    if (failures.empty()) return int64_t(data.size());
    _handleUploadFinish({.message = failures.front()});
    return 0;
}

void ProgressSyncManager::_notifyUploadStart() {
    _tell(&ProgressSyncDelegate::onUploadStart);
}

// ---- On the worker

std::vector<std::string> ProgressSyncManager::_pack(std::string& data) const {
    DataMessage message;
    std::string failure;
    if (!succeeds([&] { return _collectSyncData(message, failure); }))
        return failure.empty() ? std::vector<std::string>{CollectionFailed}
                               : std::vector<std::string>{failure, CollectionFailed};
    if (!succeeds([&] { return message.SerializeToString(&data) && _compressData(data); })) return {"数据压缩失败"};
    return {};
}

bool ProgressSyncManager::_collectSyncData(DataMessage& message, std::string& failure) const {
    for (const auto& [key, save] : _saveCallbacks) {
        SyncData saved = save();
        if (!saved.success) {
            failure = fmt::format("【{}】数据同步保存失败", key);
            return false;
        }
        (*message.mutable_datamap())[key] = std::move(saved.data);
    }
    return true;
}

bool ProgressSyncManager::_compressData(std::string& data) {
    return HXUtils::compressStringInplace(data);
}

void ProgressSyncManager::_uploadToPlatform(bool force, Text data, Text description, int64_t progress,
                                            int64_t playedTime) {
    if (data.size() > LargestSnapshot) {
        _failUpload({"数据过大，上传失败"});
        return vornlog::sendEvent("GSYNC_KSyncDataTooLarge",
                                  {{"size", std::to_string(double(data.size()))}, {"top20", getAllFileWithSize()}});
    }
    const Outcome outcome = _startWatchdog([this] { _failUpload({"上传超时"}); });
    const auto onAnswer = [this, outcome = std::weak_ptr(outcome)](const SaveSnapshotResult& result) {
        if (!_claim(outcome.lock())) return;
        if (result.success) _updateLastSyncTime(result.savedTime);
        _busy = false;
        _handleUploadFinish(result);
        vornlog::sendEvent("GSYNC_KSaveSnapShot", result.toLogData());
    };
    HollixPlatform::saveSnapshot(force, SnapshotName, description, progress, data, _lastSyncTime, playedTime, onAnswer);
}

// ---- The end

void ProgressSyncManager::_failUpload(const std::vector<std::string>& failures) {
    _busy = false;
    for (const std::string& failure : failures) _handleUploadFinish({.message = failure});
}

void ProgressSyncManager::_handleUploadFinish(SaveSnapshotResult result) {
    _post([result = std::move(result)](ProgressSyncDelegate& delegate) { delegate.onUploadFinish(result); });
}

}  // namespace HollixSDK
