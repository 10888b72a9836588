/*
 * Starts the SDK's transfers and, at launch, commits a download that the run before left waiting.
 * The SDK's sync switch links the two: it is turned on for a transfer, and turning it off is what
 * triggers the commit.
 */
#include "tidemere_utils/AccountModule/services/ProgressSyncService.h"

#include "hollix_sdk/HolliXClass/progress_sync/ProgressSyncManager.h"
#include "tidemere_utils/ModuleLog.h"

using HollixSDK::SyncDownloadCommitType;
using tidemere::accountLog;

namespace {

HollixSDK::ProgressSyncManager& manager() {
    return *HollixSDK::ProgressSyncManager::getInstance();
}

}  // namespace

bool ProgressSyncService::saveDataTrial(int level) {
    accountLog.info("[{}] 开始存档试保存");
    manager().setEnable(true);
    const bool isStarted = manager().startSyncUploading(false, "Trial saving data", level);
    if (isStarted) manager().setEnable(false);
    return isStarted;
}

bool ProgressSyncService::saveDataToRemote(int level) {
    accountLog.info("[{}] 开始上传存档到云端");
    manager().setEnable(true);
    const bool isStarted = manager().startSyncUploading(true, "Force saving data", level);
    manager().setEnable(false);
    return isStarted;
}

bool ProgressSyncService::loadDataFromRemote() {
    accountLog.info("[{}] 开始从云端下载存档");
    manager().setEnable(true);
    if (manager().manualStartCommit()) accountLog.info("[{}] 检测到待提交的数据，先提交后再下载");
    const bool isStarted = manager().startSyncDownloading(SyncDownloadCommitType::Wait);
    // Only a refused start is switched off here. Once a download runs, the adapter does it on
    // failure, and after a success the sync stays on.
    if (!isStarted) manager().setEnable(false);
    return isStarted;
}

bool ProgressSyncService::syncByChoice(bool isRemoteChosen, int level) {
    return isRemoteChosen ? loadDataFromRemote() : saveDataToRemote(level);
}

bool ProgressSyncService::commitWaitingDownload(const std::function<void()>& lastStep) {
    constexpr char Key[] = "account";  // after the SDK's own keys, which begin with "__"
    // Stays true unless the callback below runs. When nothing waits it is false from the start,
    // and the method returns true.
    bool isWaiting = HollixSDK::getWaitCommitMode() == int(SyncDownloadCommitType::Wait);
    manager().registerDownloadCommitCallback(Key, [&] {
        lastStep();
        isWaiting = false;
        return true;
    });
    manager().setEnable(false);
    // The callback refers to isWaiting and lastStep on this stack frame, so it must be gone before
    // the method returns.
    manager().removeDownloadCommitCallback(Key);
    return !isWaiting;
}
